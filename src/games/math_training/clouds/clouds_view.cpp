/*
 * Moves the group of clouds across the view and plays the thunder, rainbow and windmill that go
 * with it. Journeys are lists of legs run through MoveClouds, which keeps just one of them alive;
 * they leave on the left and wait on the right. The trail of small pictures for the tutorial is
 * kept apart from this and grows with trailLength.
 */
#include "games/math_training/clouds/clouds_view.h"
#include "engine/drawing/camera.h"
#include "engine/random.h"

COMPONENT(CloudsView)

namespace {

constexpr float inView = 600;
constexpr float cloudsReach = 700;  // from the group's place to each side
// The clouds reach 700 to each side of the group, so the group has to go that much further than
// the edge: a view that begins at -600 gives -1300.
float LeftOfView() { return std::min(-1100.f, Camera::Main()->View().left - cloudsReach); }
float RightOfView() { return std::max(2300.f, Camera::Main()->View().Right() + cloudsReach); }

/// It grows from left to right.
Loan TakeRainbow(bool longRainbow) {
    Loan rainbow = Pool::Take(longRainbow ? "txr/clouds/RainbowLong" : "txr/clouds/RainbowShort");
    Sprite& arc = rainbow->Need<Sprite>();
    Tween(ValueTo(
              arc, [&arc] { return arc.Fill(); }, [&arc](float part) { arc.Fill(part); }, 1)
              .From(0),
          {.time = longRainbow ? 5.f : 2.f, .ease = Ease::SineInOut});
    // The loan may be a rainbow that PlayRainbow faded to 0 before returning it.
    arc.Alpha(1);
    return rainbow;
}

}  // namespace

void CloudsView::Started() {
    MoveClouds({Park()});
    Tween(TurnBy(*sails, -360), {.time = 24, .ease = Ease::Linear, .loops = -1, .restart = true});
    After(1.85f, [this] { Sound::PlayOnce(p_audio_swoosh_show_keys); });
}

void CloudsView::Flash(int cloud) {
    p_script_clouds[cloud]->Animate();
    p_audio_source->Play(p_audio_thundersounds[Random().Index(int(p_audio_thundersounds.size()))]);
}

// ---- coming and going

void CloudsView::MoveClouds(std::vector<Leg> legs) {
    // Two sequences at once would both set the group's x.
    cloudsMove.Stop();
    cloudsMove = Sequence(std::move(legs));
}

Leg CloudsView::Glide(float x, float seconds) const {
    return {MoveXTo(*p_cloudGroup, x), {.time = seconds, .ease = Ease::QuintOut}};
}

Leg CloudsView::Park() const { return Glide(RightOfView(), 0); }

void CloudsView::MoveCloudsIn(float seconds) { MoveClouds({Glide(inView, seconds)}); }

void CloudsView::TweenCloudsIn() {
    MoveCloudsIn(2.5f);
    After(2, [this] { p_script_sun->SunReady(); });
}

// Parking takes no time, so the clouds jump to the right while out of sight and can come in from
// there again.
void CloudsView::TweenCloudsOut() { MoveClouds({Glide(LeftOfView(), 1.5f), Park()}); }

void CloudsView::BlowCloudsAway() {
    Start(PlayRainbow(false));
    Start(TweenCloudsOutAndBackIn());
}

Task CloudsView::TweenCloudsOutAndBackIn() {
    p_script_sun->SunBlow();
    co_await Seconds(0.75f);
    Sound::PlayOnce(p_audio_blow);
    Tween(TurnBy(*sails->Parent(), -720), {.time = 5, .ease = Ease::SineInOut});
    co_await Seconds(0.75f);
    // The waits of 0.75 seconds twice and the two glides of 1.5 seconds make 4.5 in all.
    // BringClouds in the game waits longer than that before it flashes.
    MoveClouds({Glide(LeftOfView(), 1.5f), Park(), Glide(inView, 1.5f)});
}

Task CloudsView::PlayRainbow(bool longRainbow) {
    Loan rainbow = TakeRainbow(longRainbow);
    Sound::PlayOnce(p_audio_rainbow);
    float stays = longRainbow ? 20 : 5;
    // The fade is the last second of the stay, so the short rainbow is gone after 5 seconds and
    // the long one after 20.
    co_await Tween(FadeTo(rainbow->Need<Sprite>(), 0), {.time = 1, .delay = stays - 1});
    Pool::Return(rainbow);
}

// ---- the tutorial

void CloudsView::ShowLongRainbow() { m_prefab_tutRainbow = TakeRainbow(true); }

void CloudsView::AddToTrail(int cloud, int n) {
    // With n = 2, the third picture has index 2 and is compared with 0. The first n pictures have
    // no partner and get no bow. There must be a picture left in trail for each call until
    // ClearTrail.
    int newest = trailLength++, compared = newest - n;
    trail[newest]->Show(p_script_clouds[cloud]->Look().Shown());
    trail[newest]->object().Show();
    if (compared < 0) return;

    for (int i = 0; i < trailLength; i++) trail[i]->Alpha(i == newest || i == compared ? 1 : 0.45f);
    float from = trail[compared]->object().LocalPosition().x, to = trail[newest]->object().LocalPosition().x;
    // The bow reaches 20 beyond both centres: from 100 to 300 it is 240 wide and lies at 200.
    bow->Size({to - from + 40, bow->Size().y});
    bow->object().LocalPosition({(from + to) / 2, bow->object().LocalPosition().y, 0});
    bow->object().Show();
}

void CloudsView::ClearTrail() {
    trailLength = 0;
    bow->object().Hide();
    for (auto& picture : trail) {
        picture->object().Hide();
        picture->Alpha(1);
    }
}

/// Clouds that are on their way go on.
void CloudsView::EndTutorial() {
    p_audio_source->Stop();
    for (auto& cloud : p_script_clouds) cloud->Calm();
    // A journey that is still running is left alone; clouds at rest are put back to the right,
    // ready for the first round.
    if (!cloudsMove.IsRunning()) MoveClouds({Park()});
    Pool::Return(m_prefab_tutRainbow);
    ClearTrail();
}
