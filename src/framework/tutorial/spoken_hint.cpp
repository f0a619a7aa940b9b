/*
 * Speaks a hint in a loop and lets its buttons hop in time with it. `Speak` waits for quiet, plays
 * the clip, runs `PointOut` beside it and then sits out a `Hesitation`. `EveryFrame` works against
 * that loop from outside: it cuts the sound while a box lies above, and ends or restarts the whole
 * task when a higher hint comes or goes.
 */
#include "framework/tutorial/spoken_hint.h"
#include "app/resources/resource.h"
#include "app/sound/voice.h"
#include "engine/clock.h"
#include "engine/input/input.h"
#include "engine/interface/canvas.h"
#include "engine/scene/scenes.h"
#include "engine/tweens/tween.h"
#include <algorithm>

COMPONENT(SpokenHint)

/// What holds only the input leaves time and sound to the scene below: it would call whoever types there.
bool SpokenHint::IsBelowBox() const { return !Input::Reaches(object()) && !Clock::IsHeld(); }

/// The pause menu comes over a box that speaks, too. A game's own hints are held by then.
bool SpokenHint::IsBelowAnother() const {
    if (!object().RunsWithoutTimeScale()) return false;
    auto height = [](const SpokenHint& hint) { return hint.object().GetAbove<Canvas>()->Order(); };
    // The search meets this hint, too, but it is not higher than itself. Of two on orders 10 and
    // 20 the lower falls silent; equal orders silence neither. A hint that gets this far needs a
    // canvas above it.
    return std::ranges::any_of(Scenes::All<SpokenHint>(), [&](SpokenHint* other) {
        return other->object().RunsWithoutTimeScale() && height(*other) > height(*this);
    });
}

void SpokenHint::EveryFrame() {
    if (IsBelowBox()) Need<SoundSource>().Stop();
    // Goes on only when the state changes; otherwise the task would be started anew in each frame.
    if (IsBelowAnother() == isSilenced) return;
    isSilenced = !isSilenced;
    // The task must end as well as the sound, or it would play the clip again after its pause. The
    // restart begins with `wait`.
    StopTasks();
    Need<SoundSource>().Stop();
    if (!isSilenced) Start(Speak());
}

Task SpokenHint::Speak() {
    if (wait > 0) co_await Hesitation(wait);
    while (true) {
        // With the clock held it speaks at once, without asking whether another voice is playing.
        co_await Until([this] { return Clock::IsHeld() || !(IsBelowBox() || LocalizationManager::IsPlaying()); });
        Need<SoundSource>().Play(TxResource::Load<SoundClip>(clip));
        co_await PointOut();
        co_await Until([this] { return !Need<SoundSource>().IsPlaying(); });
        co_await Hesitation(pause);
    }
}

Task SpokenHint::PointOut() {
    auto timing = TxResource::Find<TextAsset>(clip);
    std::vector<float> marks = LocalizationManager::ParseTiming(timing ? timing->text : "");
    std::vector<Ref<Object>> named = buttons;
    // Hidden buttons go before the counting, so the second mark belongs to the second button
    // shown.
    std::erase_if(named, [](auto& button) { return !button->IsShown(); });  // what isn't offered has no mark
    for (size_t i = 0; i < std::min(marks.size(), named.size()); i++) {
        co_await Until([this, mark = marks[i]] {
            auto& source = Need<SoundSource>();
            // A stopped clip never reaches its mark; without this the task would hang here.
            return source.Place() >= mark || !source.IsPlaying();
        });
        Tween(PunchPlace(*named[i], {0, 60}, 3, 0), {.time = 0.9f});
    }
}

Task SpokenHint::Hesitation(float seconds) {
    auto isBusy = [this] { return IsBelowBox() || Input::AnythingWentDown(this); };
    // A touch sets the count back to the full time: with 12 seconds, one after 10 means another
    // 12. Lying below a box does the same, so the count starts afresh when the box goes.
    for (float left = seconds; left > 0; left = isBusy() ? seconds : left - FrameTime()) co_await NextFrame{};
}
