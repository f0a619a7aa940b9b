#include "rewards/treasure/scroll.h"
#include "engine/tweens/tween.h"

COMPONENT(Scroll)

void Scroll::Created() {
    for (Drawable* each : object().AllBelow<Drawable>(Hidden::Included)) each->Alpha(0);
}

void Scroll::OpenScroll(bool showEmblem, const std::string& setText) {
    constexpr float time = 1.2f;
    Vec2 open = spriteBackground->Size();
    spriteBackground->Size({60, open.y});
    Tween(SizeTo(spriteBackground->object(), open), {.time = time, .ease = Ease::BackOut});
    for (auto& [end, side] : {std::pair(spriteEndLeft, -1), std::pair(spriteEndRight, 1)})
        Tween(LocalMoveXTo(end->object(), side * open.x / 2), {.time = time, .ease = Ease::BackOut});
    for (auto& each : {spriteBackground, spriteEndLeft, spriteEndRight}) Tween(FadeTo(*each, 1), {.time = 0.3f});
    if (showEmblem) Tween(FadeTo(*spriteEmblem, 1), {.time = 0.5f, .delay = 0.8f});
    SetText(setText);
}

void Scroll::SetText(const std::string& setText) {
    textMessage->Words(setText);
    Tween(FadeTo(*textMessage, 1), {.time = 0.8f, .delay = 0.6f});
}
