/*
 * Lays out a grid of places and shows stars on them: lit in turn, marked when tapped, judged
 * afterwards, and sent flying on request. Most stars are borrowed from the pool and hung below
 * their place, so a place's children tell whether it is occupied, and `Clear` finds there what to
 * give back. A press goes from the place's area through `Tapped`, which marks the place, to the
 * listeners of `Button_Click`.
 */
#include "games/math_training/star_sequence/star_field.h"
#include "engine/animation/particles.h"
#include "engine/drawing/text.h"
#include "engine/random.h"
#include "engine/scene/pool.h"

COMPONENT(StarHover)
COMPONENT(Starfield)
COMPONENT(SchnuppenDreher)

constexpr int columns = 4, rows = 4;

void Starfield::Created() {
    // Centres the grid on the field: the offsets run from -1.5 to 1.5 pitches, so place 6, in
    // column 2 and row 1, lies at x 65.5 and y -65.5.
    constexpr float pitch = 131;
    for (int i = 0; i < columns * rows; i++) {
        Object& place = MakeObject("place " + std::to_string(i), &object());
        place.Place({pitch * (i % columns - 1.5f), pitch * (i / columns - 1.5f), -2});
        StarHover& area = place.Add<StarHover>();
        area.size = {pitch, pitch};
        area.star = PlacesToTap().Child("hovered");
        area.pressed.Add(this, [this, i](const Press&) { Tapped(i); });
        places.push_back(&place);
    }
}

void StarHover::PointerEntered(const Press&) {
    star->Position(object().Position());
    star->Show();
}

void Starfield::Tapped(int position) {
    // The areas hang below the field itself, not below `places`, so hiding that object does not
    // hide them. Presses outside the tapping time are dropped here.
    if (!m_selectMode()) return;
    StarPickup(position);
    Button_Click.Raise(position);
}

// ---- stars

static Loan Put(const std::string& type, Object& place) {
    Loan star = Pool::Take("txr/star_sequence/" + type);
    star->Parent(&place, Keep::Local);
    return star;
}

Task Starfield::ShowStars(std::vector<int> positions, float timePerStar) {
    // A star lives as long as the pause before the next one, so one goes as the next comes: three
    // stars at 2 s each take 6 s.
    for (int position : positions) {
        Start(ShowStar("Star", position, timePerStar));
        co_await Seconds(timePerStar);
    }
}

Task Starfield::ShowStar(std::string type, int position, float timeToLive, float popIn, bool shoots) {
    constexpr float vanishing = 0.3f, shrinking = 0.5f;  // it goes while it is still small
    Loan star = Put(type, Place(position));
    Tween(ScaleTo(*star, 1).From(0), {.time = popIn, .ease = Ease::BounceOut});
    Sound::PlayOnce(p_audio_starShow, 0.45f);
    co_await Seconds(timeToLive - vanishing);
    if (shoots) Start(PewASchnupp(position));
    Tween(ScaleTo(*star, 0), {.time = shrinking});
    co_await Seconds(vanishing);
    Pool::Return(star);
}

void Starfield::StarPickup(int position) {
    // A child of any kind counts as a star. A second tap adds no second mark, but `Tapped` still
    // raises the event for it.
    if (!Place(position).Children().empty()) return;
    Put("StarTapped", Place(position));
    Sound::PlayOnce(p_audio_starClick, 0.8f);
}

void Starfield::CompareAndShowLastStars(const std::vector<int>& right, const std::vector<int>& taps, float duration,
                                        bool shoots) {
    Clear();
    // After too few taps no star is shown, which also keeps `taps[i]` in range below. With right
    // {3, 7, 9} and taps {3, 9, 7}, place 3 gets a happy star, 9 and 7 sad ones.
    if (taps.size() < right.size()) return;
    for (size_t i = 0; i < right.size(); i++)
        Start(ShowStar(taps[i] == right[i] ? "StarHappy" : "StarSad", taps[i], duration, Random().Float(0.66f, 1.66f),
                       shoots));
}

/// The target, or else beyond the nearest side of the picture.
Vec3 Starfield::AimOfShootingStar(int position) const {
    if (p_gameobject_schnuppeTarget) return p_gameobject_schnuppeTarget->Position();
    // Only the top row, places 12 to 15, flies upwards. The others leave on the side of their own
    // half: place 4 towards x -500, place 6 towards 1700.
    if (position / columns == rows - 1) return {Random().Float(0, 1200), 1500};
    return {position % columns < columns / 2 ? -500.f : 1700.f, Random().Float(300, 800)};
}

Task Starfield::PewASchnupp(int position) {
    Loan star = Pool::Take("txr/star_sequence/ShootingStar");
    Vec3 from = Place(position).Position(), aim(AimOfShootingStar(position).XY(), from.z);
    Vec3 way = aim - from;
    star->Position(from + Vec3(0, 0, -50));
    star->Angles({0, 0, std::atan2(way.y, way.x) * 57.29578f});
    auto& sparks = star->Child("trail")->Need<Particles>();
    // The star comes from the pool, and an earlier flight has faded its rate to 0.
    sparks.rate = 60;
    constexpr float flight = 1.5f;
    Tween(MoveBy(*star, way), {.time = flight});
    Tween(ScaleTo(*star, 0).From(1), {.time = 0.4f, .delay = 1.1f});
    Tween(ValueTo(
              sparks, [&] { return sparks.rate; }, [&](float rate) { sparks.rate = rate; }, 0),
          {.time = flight});
    co_await Seconds(0.15f);
    Sound::PlayOnce(p_audio_schnuppe, 0.1f);
    // Both waits make 1.65 s, so the tweens of 1.5 s are over before the star goes back.
    co_await Seconds(flight);
    Pool::Return(star);
}

void Starfield::Clear() {
    // The tasks have to end first, or each would wake later and return a star that is already back
    // in the pool. Shooting stars do not hang below a place, so the loop leaves them alone.
    StopTask<&Starfield::ShowStar>();
    for (auto& place : places)
        for (Object* star : place->Children()) Pool::Return(Pool::LoanOf(*star));
}

// ---- what tells the child what to do

void Starfield::m_reverseMode(bool on) {
    if (reversed == on) return;
    reversed = on;
    Object& sign = *object().Child("reverse");
    if (on) Tween(ScaleTo(sign, 1).From(0), {.time = 0.75f, .ease = Ease::BounceOut});
    else Tween(ScaleTo(sign, 0), {.time = 1.2f, .ease = Ease::ExpoOut});
}

void Starfield::Glow(float length) {
    Tween(FadeTo(object().Child("glow")->Need<Sprite>(), 1), {.time = length / 2, .loops = 2});
}

/// Its three parts come one after the other, each at first twice as large as it stays.
void Starfield::ShowCounter(bool show) {
    Object& counter = *object().Child("counter");
    counter.Show(show);
    counterComes.Stop();
    if (!show) return;
    float delay = 0;
    for (auto [name, scale] : {std::pair{"star", 0.5f}, {"x", 0.75f}, {"number", 1.0f}}) {
        Object& part = *counter.Child(name);
        Tweens::Stop(part);
        // Each pass overwrites the handle, so it ends up with the number's sequence, the last to
        // finish: it starts after 1 s and takes 0.75 s. `SetCounter` relies on that.
        counterComes = Sequence({{ScaleTo(part, 2 * scale).From(0), {.time = 0.5f, .ease = Ease::Linear}},
                                 {ScaleTo(part, scale), {.time = 0.25f, .ease = Ease::Linear}}},
                                {.delay = delay});
        delay += 0.5f;
    }
}

void Starfield::SetCounter(int stars) {
    Text& number = object().Child("counter/number")->Need<Text>();
    // While the number is still growing in, only its text changes, since a second scale tween
    // would work against the first.
    if (counterComes.IsRunning()) return number.Words(std::to_string(stars));
    Tweens::Stop(number.object());
    // The words change between the two halves, while the number has size 0.
    Sequence({{ScaleTo(number.object(), 0), {.time = 0.25f}},
              [=, number = Ref<Text>(&number)] { number->Words(std::to_string(stars)); },
              {ScaleTo(number.object(), 1), {.time = 0.25f, .ease = Ease::BounceOut}}});
}

void SchnuppenDreher::Enabled() {
    Tween(TurnBy(object(), -360), {.time = 3.5f, .ease = Ease::Linear, .loops = 10, .restart = true});
}
