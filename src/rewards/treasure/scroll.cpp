/*
 * Keeps the scroll invisible from its creation until `OpenScroll` widens the paper, moves its two
 * ends apart and fades everything in.
 */
#include "rewards/treasure/scroll.h"
#include "engine/tweens/tween.h"

COMPONENT(Scroll)

void Scroll::Created() {
    for (Drawable* each : object().AllBelow<Drawable>(Hidden::Included)) each->Alpha(0);
}

void Scroll::OpenScroll(bool showEmblem, const std::string& setText) {
    const TweenOptions opening{.time = 1.5f, .delay = 1.5f, .ease = Ease::BackOut};
    // The size set in the scene is the open one, so it is read before the paper is narrowed to 60.
    Vec2 open = spriteBackground->Size();
    spriteBackground->Size({60, open.y});
    Tween(SizeTo(spriteBackground->object(), open), opening);
    for (auto& [end, side] : {std::pair(spriteEndLeft, -1), std::pair(spriteEndRight, 1)})
        Tween(LocalMoveXTo(end->object(), side * open.x / 2), opening);
    for (auto& each : {spriteBackground, spriteEndLeft, spriteEndRight})
        Tween(FadeTo(*each, 1), {.time = 1.5f, .ease = Ease::QuintOut});
    if (showEmblem) Tween(FadeTo(*spriteEmblem, 1), {.time = 1, .delay = 2});
    SetText(setText);
}

void Scroll::SetText(const std::string& setText) {
    textMessage->Words(setText);
    Tween(FadeTo(*textMessage, 1), {.time = 1.5f, .delay = 2});
}
