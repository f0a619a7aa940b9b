#include "games/math_training/star_sequence/star_field.h"
#include "engine/drawing/text.h"
#include "engine/interface/press.h"
#include "engine/random.h"
#include "engine/scene/pool.h"
#include "engine/tweens/tween.h"

COMPONENT(Starfield)
COMPONENT(SchnuppenDreher)

constexpr int columns = 4, rows = 4;

void Starfield::Created() {
    constexpr float pitch = 131;
    for (int i = 0; i < columns * rows; i++) {
        Object& place = MakeObject("place " + std::to_string(i), &object());
        place.Place({pitch * (i % columns - 1.5f), pitch * (i / columns - 1.5f), -2});
        PressArea& area = place.Add<PressArea>();
        area.size = {pitch, pitch};
        area.pressed.Add(this, [this, i](const Press&) { Tapped(i); });
        places.push_back(&place);
    }
}

void Starfield::Tapped(int position) {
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
    for (int position : positions) {
        Start(ShowStar("Star", position, timePerStar));
        co_await Seconds(timePerStar);
    }
}

Task Starfield::ShowStar(std::string type, int position, float timeToLive, float popIn, bool shoots) {
    constexpr float vanishing = 0.3f;
    Loan star = Put(type, Place(position));
    Tween(ScaleTo(*star, 1).From(0), {.time = popIn, .ease = Ease::BounceOut});
    Sound::PlayOnce(p_audio_starShow, 0.45f);
    co_await Seconds(timeToLive - vanishing);
    if (shoots) Start(PewASchnupp(position));
    co_await Tween(ScaleTo(*star, 0), {.time = vanishing});
    Pool::Return(star);
}

void Starfield::StarPickup(int position) {
    if (!Place(position).Children().empty()) return;
    Put("StarTapped", Place(position));
    Sound::PlayOnce(p_audio_starClick, 0.8f);
}

void Starfield::CompareAndShowLastStars(const std::vector<int>& right, const std::vector<int>& taps, float duration,
                                        bool shoots) {
    Clear();
    if (taps.size() < right.size()) return;
    for (size_t i = 0; i < right.size(); i++)
        Start(ShowStar(taps[i] == right[i] ? "StarHappy" : "StarSad", taps[i], duration, Random().Float(0.66f, 1.66f),
                       shoots));
}

/// The target, or else beyond the nearest side of the picture.
Vec3 Starfield::AimOfShootingStar(int position) const {
    if (p_gameobject_schnuppeTarget) return p_gameobject_schnuppeTarget->Position();
    if (position / columns == rows - 1) return {Random().Float(0, 1200), 1500};
    return {position % columns < columns / 2 ? -500.f : 1700.f, Random().Float(300, 800)};
}

Task Starfield::PewASchnupp(int position) {
    Loan star = Pool::Take("txr/star_sequence/ShootingStar");
    Vec3 from = Place(position).Position(), aim(AimOfShootingStar(position).XY(), from.z);
    Vec3 way = aim - from;
    star->Position(from + Vec3(0, 0, -50));
    star->Angles({0, 0, std::atan2(way.y, way.x) * 57.29578f});
    Sound::PlayOnce(p_audio_schnuppe, 0.1f);
    Tween(ScaleTo(*star, 0).From(1), {.time = 0.4f, .delay = 1.1f});
    co_await Tween(MoveBy(*star, way), {.time = 1.5f});
    Pool::Return(star);
}

void Starfield::Clear() {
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

void Starfield::ShowCounter(bool show) {
    Object& counter = *object().Child("counter");
    counter.Hide();
    counter.Show(show);
}

void Starfield::SetCounter(int stars) {
    Text& number = object().Child("counter/number")->Need<Text>();
    Tweens::Stop(number.object());
    Sequence({{ScaleTo(number.object(), 0), {.time = 0.25f}},
              [=, number = Ref<Text>(&number)] { number->Words(std::to_string(stars)); },
              {ScaleTo(number.object(), 1), {.time = 0.25f, .ease = Ease::BounceOut}}});
}

void SchnuppenDreher::Enabled() {
    Tween(TurnBy(object(), -360), {.time = 3.5f, .ease = Ease::Linear, .loops = 10, .restart = true});
}
