/*
 * Animates the zeppelin and its postman, scrolls the map's picture below them, and runs the
 * postcard scene. The sky is the canvas of the reward, used for the opening as well, and each
 * change of its opacity first stops the fade before it. Several tasks end before the tweens they
 * started, so a caller can go on during the movement.
 */
#include "games/reading/treasure_map/zeppelin.h"
#include "app/utility.h"
#include "engine/data/names.h"
#include "engine/log.h"
#include "framework/reading/sounds.h"

COMPONENT(m4g06_ZeppelinController)
COMPONENT(PackageRandomizer)

using enum ZeppelinAnimations;

static constexpr float flight = 500;  // units from stop to stop

void m4g06_ZeppelinController::ZeppelinAnimator(ZeppelinAnimations animation) {
    Log(">>> >>> Zepplin Trigger: {}", EnumName(animation));
    // The enumerator's name is the animation's name, so renaming one also changes which animation
    // is asked for.
    animZeppelin->Fade(EnumName(animation));
    if (animation == postmanPositive) {
        postman->Fade("happy");
        TxUtility::PlayClipSafe(audioWin);
    } else if (animation == postmanNegative) {
        postman->Fade("sad");
        TxUtility::PlayClipSafe(audioFail);
    }
}

// ---- flying

Task m4g06_ZeppelinController::FlyIn() {
    envelope->Hide();
    co_await NextFrame();
    ZeppelinAnimator(flying);
    co_await Tween(AnchoredMoveTo(*zeppelin, {0, 0}), {.time = 5});
    ZeppelinAnimator(idle);
}

Task m4g06_ZeppelinController::ZeppelinMoveToNextStop() {
    ZeppelinAnimator(flying);
    auto flyTo = [this](float units) {
        flown = units;
        // The offset is a share of the picture's width: 500 units on a picture 2000 wide give
        // 0.25.
        map->Offset({flown / map->Natural().x, 0});
    };
    // The goal counts from the very start, not from the present place: the third flight ends at
    // 1500 even if the second was still under way.
    Tween(ValueTo(
              *this, [this] { return flown; }, flyTo, flight * float(++mapFlightsDone)),
          {.time = 2, .ease = Ease::SineInOut, .onEnd = [this] { ZeppelinAnimator(idle); }});
    co_await Seconds(0.5f);
}

Task m4g06_ZeppelinController::ZeppelinAnswerAnimation(bool correct) {
    if (!correct) {
        // The wind gets a second's lead before the postman reacts. It stays on until
        // SetWind(false).
        Start(SetWind(true));
        co_await Seconds(1);
    }
    ZeppelinAnimator(correct ? postmanPositive : postmanNegative);
    co_await Seconds(1);
}

Task m4g06_ZeppelinController::SetWind(bool on) {
    // The particles switch at once, the sound follows a second later, and only when the wind
    // rises.
    particleWind->Show(on);
    co_await Seconds(1);
    if (on) TxUtility::PlayClipSafe(audioWind);
}

// ---- the sky and the postcard

void m4g06_ZeppelinController::ShowAtStartOfGame() {
    // A fade still running would overwrite the full opacity set below.
    Tweens::Stop(*rewardCanvas);
    rewardCanvas->Opacity(1);
}

void m4g06_ZeppelinController::FadeSky(float opacity, TweenOptions options) {
    Tweens::Stop(*rewardCanvas);
    Tween(FadeTo(*rewardCanvas, opacity), options);
}

Task m4g06_ZeppelinController::ShowReward() {
    // Envelope and parcels are hidden and the card is chosen before the sky closes, so nothing of
    // the last reward shows through.
    envelope->Hide();
    particlePakete1->object().Hide();
    postcardSprite->Show(unusedCards.Take(rewardCards));
    FadeSky(1, {.time = 2});
    co_await Seconds(2);
    particlePakete1->object().Show();
    TxUtility::PlayClipSafe(audioLetters);
    co_await Seconds(2.5f);
    OpenEnvelope();
    co_await reading::Heard(reading::PlaySharedAudioClip(reading::Clips::shared_winninggame));
    particlePakete1->Stop();
    // The envelope goes only when the sky is fully clear, about 5 s after this task has ended.
    FadeSky(0, {.time = 2, .delay = 3, .onEnd = [this] { envelope->Hide(); }});
}

void m4g06_ZeppelinController::OpenEnvelope() {
    constexpr float outOfEnvelope = 520;
    envelope->Show();
    Tween(ScaleTo(*envelope, 1).From(0), {.time = 0.6f, .ease = Ease::BackOut});
    // The card sets off after 0.5 s, just before the envelope has reached its full size at 0.6 s.
    Tween({AnchoredMoveYTo(*postcard, outOfEnvelope).From(0), ScaleTo(*postcard, 1).From(0.5f)},
          {.time = 1, .delay = 0.5f, .ease = Ease::BackOut});
}

// Draws the new look while the parcel is hidden, so it doesn't change before the eyes. Each axis
// is mirrored or not, which gives four ways to lie.
void PackageRandomizer::Disabled() {
    auto side = [] { return Random().Exclusive(0, 100) % 2 == 1 ? 1.f : -1.f; };
    thisImage->Show(reading::AnyOf(packages));
    object().Scale({side(), side(), 1});
}
