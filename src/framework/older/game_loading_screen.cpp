/*
 * Fades the loading pictures in and out with tweens, while a task bobs the percent text and
 * EveryFrame turns the trail as long as `show` is set. ShowScreen and HideScreen both go through
 * Interrupt first, so that what an earlier call began can't work against the new one.
 */
#include "framework/older/game_loading_screen.h"
#include "engine/drawing/camera.h"
#include "engine/scene/scenes.h"

COMPONENT(LoadingScreen)

static constexpr int tweenGroup = 44;
static constexpr Colour colorVisible{1, 1, 1, 1}, colorInvisible{1, 1, 1, 0};

void LoadingScreen::Started() {
    trail->Hide();
    progressPercent(0);
    // Bobbing moves this text, so Interrupt needs the place to put it back. At least one percent
    // text must be there.
    textPlace = textPercent.at(0)->object().LocalPosition();
    Scenes::Loaded.Add(this, [this](const std::string&) {
        if (Camera::Main()) object().Position(Camera::Main()->object().Position() + Vec3{0, 0, 10});
    });
}

void LoadingScreen::EveryFrame() {
    if (show) trail->LocalAngles({0, 0, currentRotation += 100 * FrameTime()});
}

void LoadingScreen::progressPercent(int percent) {
    for (auto& text : textPercent) text->Words(percent > 0 ? std::to_string(percent) : "");
}

void LoadingScreen::PlaceBeforeCamera(float distance) {
    object().Position(Vec3(object().Position().XY(), Camera::Main()->object().Position().z + distance));
}

/// Whatever an earlier showing or hiding still has to do is left undone.
void LoadingScreen::Interrupt() {
    StopTasks();
    Tweens::StopBelow(object());
    // Only after the tweens are stopped, or the bobbing would move it away again.
    textPercent[0]->object().LocalPosition(textPlace);
}

void LoadingScreen::ShowScreen() {
    Interrupt();
    PlaceBeforeCamera(20);
    Start(Bob());
    trail->Show();
    show = true;
    for (auto& picture : Pictures()) {
        picture->object().Show();
        Tween(ColourTo(*picture, colorVisible), {.time = 0.5f, .id = tweenGroup});
    }
}

Task LoadingScreen::Bob() {
    // When the screen is hidden within these two seconds, Interrupt ends the task before it shows
    // the text.
    co_await Seconds(2);
    textPercent[0]->object().Show();
    Tween(LocalMoveBy(textPercent[0]->object(), {0, 30}), {.time = 1, .loops = -1});
}

void LoadingScreen::HideScreen() {
    // Brings a fade-in that is still running to its end, so the pictures fade away from their full
    // colour.
    Tweens::Complete(tweenGroup);
    Interrupt();
    textPercent[0]->object().Hide();
    trail->Hide();
    show = false;
    Start(FadeAway());
}

Task LoadingScreen::FadeAway() {
    // The Ref is copied for each picture, because onEnd runs long after the loop and its array are
    // gone.
    for (Ref<Sprite> picture : Pictures())
        Tween(ColourTo(*picture, colorInvisible),
              {.time = 1, .delay = 0.5f, .onEnd = [=] { picture->object().Hide(); }});
    co_await Seconds(1);
    progressPercent(0);
}

void LoadingScreen::ShowGameEnd() {
    PlaceBeforeCamera(30);
    for (auto& picture : {spriteSphereFront, spriteSphereBack, spriteRavolin}) {
        picture->object().Show();
        Tween(ColourTo(*picture, picture == spriteRavolin ? colorVisible.WithAlpha(0.33f) : colorVisible), {.time = 3});
    }
}
