/*
 * Heaps crumbs of food on a chest and later lets a fish eat them. Both tasks share the list of
 * crumbs: its length gives the next crumb its place in the heap, and its order decides where the
 * crumbs line up and in which order they are eaten, the last one first.
 */
#include "games/math_training/number_line/number_line_view.h"
#include "engine/animation/character.h"
#include "engine/animation/particles.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"

COMPONENT(FishFeeding)

Task FishFeeding::SpawnFoodToChest(Vec2 from) {
    int number = int(food.size());
    Loan crumb = food.emplace_back(Pool::Take("txr/number_line/Food"));
    Particles& trail = *crumb->GetBelow<Particles>();
    trail.emits = true;
    Vec3 chest = m_go_foodTarget->Position();
    // The first five crumbs lie side by side at offsets -60 to 60; the sixth to eighth lie above
    // them at -30, 0 and 30.
    Vec3 place = chest + (number < 5 ? Vec3(30.f * (number - 2), 76, -10) : Vec3(30.f * (number - 6), 100, -5));
    Sound::PlayOnce(p_audio_foodMove);
    crumb->Position(Vec3(from, 150));
    // Sideways takes 2.5 seconds, as long as the rise and the fall together.
    Tween(MoveXTo(*crumb, place.x), {.time = 2.5f, .ease = Ease::CubicOut});
    co_await Tween(MoveYTo(*crumb, 440), {.time = 1});
    co_await Tween(MoveYTo(*crumb, place.y), {.time = 1.5f, .ease = Ease::BounceOut});
    crumb->Position(place);
    trail.emits = false;
}

Task FishFeeding::FeedFishAllTheFoods() {
    Sound::PlayOnce(p_audio_foodSpawn);
    for (int i = 0; i < int(food.size()); i++)
        Tween(MoveTo(*food[i], {400.f + 50 * i, 400}), {.time = 2.5f, .delay = 0.2f * i, .ease = Ease::CircInOut});
    co_await Seconds(2.5f);

    Loan fish = Pool::Take(Random().Index(2) ? "txr/number_line/Fish1" : "txr/number_line/Fish2");
    Character& character = fish->Need<Character>();
    character.Play("still");
    fish->Position({1800, 300});
    Sound::PlayOnce(p_audio_fischswim);
    co_await Tween(MoveTo(*fish, {980, 300}), {.time = 1.5f, .ease = Ease::SineOut});
    Tween(MoveXTo(*fish, 480), {.time = 1.5f, .ease = Ease::Linear});
    // The last crumb lies furthest right and so meets the fish first. Its mouth gets to 480 - 120
    // = 360, past the first crumb at 400, so every wait ends.
    for (; !food.empty(); food.pop_back()) {
        constexpr float mouth = 120;  // before its middle
        co_await Until([&] { return fish->Position().x - mouth < food.back()->Position().x; });
        Pool::Return(food.back());
        if (food.size() % 3 == 2) Sound::PlayOnce(p_audio_munch);
    }
    character.Fade("happy");
    Loan hearts = Pool::Take("txr/number_line/Hearts");
    hearts->Position(fish->Position() + Vec3(0, 240, -20));
    co_await Seconds(0.8f);
    co_await Tween(MoveTo(*fish, {-700, 450}), {.time = 1.5f, .ease = Ease::SineIn});
    Pool::Return(hearts);
    Pool::Return(fish);
}
