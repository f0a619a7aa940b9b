/*
 * Plays the reward as several tasks running side by side. ChestSpawn drops the chest and starts
 * one task for the ring of keys and one for the floating; ChestOpen then pulls the keys in and
 * spills the coins, or just shakes the chest. ChestKill comes last and waits for the opening to
 * end. The tasks share the chest, the ring and the list of keys, so ChestSpawn has to come before
 * the other two.
 */
#include "games/math_training/fact_memory/chest.h"
#include "engine/animation/particles.h"
#include "engine/random.h"
#include "engine/scene/scenes.h"
#include "engine/tweens/tween.h"
#include "framework/hud/points.h"
#include <numbers>

COMPONENT(KeyChest)

namespace {

constexpr Vec3 m_chestPosition{600, 350, -100};
constexpr float fallsFrom = 1500, falls = 0.6f;  // units, seconds
constexpr float ringRadius = 300, ringBuilds = 2;

Loan Take(const std::string& name, Vec3 place) {
    Loan loan = Pool::Take("txr/fact_memory/" + name);
    loan->Position(place);
    return loan;
}

}  // namespace

// ---- it comes

void KeyChest::ChestSpawn(int keys) {
    p_script_keyboard->Hide();
    m_spawnedChest = Take("chest_" + std::to_string(Random().Inclusive(1, 4)), m_chestPosition);
    // A chest from the pool may still have its lid open from an earlier use.
    ShowLid(false);
    Tween(MoveYTo(*m_spawnedChest, m_chestPosition.y).From(fallsFrom), {.time = falls, .ease = Ease::Linear});
    Sound::PlayOnce(p_audio_chestFall);
    m_moveInwards = false;
    Start(SpawnKeys(keys));
    Start(PlaySpawnDelayed());
}

Task KeyChest::SpawnKeys(int num) {
    m_keyParent = &MakeObject("Keys");
    m_keyParent->Position(m_chestPosition - Vec3(0, 0, 50));
    co_await Seconds(falls);
    for (int i = 0; i < num; i++) {
        // Starts at the top and goes clockwise: with 4 keys, the second has a quarter turn and
        // sits at (300, 0). The pause below shrinks with the number, so the ring takes about 2
        // seconds whatever its size. With no keys the loop is skipped and nothing is divided by 0.
        float angle = i * 2 * std::numbers::pi_v<float> / num;
        Loan key = m_keys.emplace_back(Take("Key", {}));
        key->Parent(&*m_keyParent);
        key->LocalPosition({ringRadius * std::sin(angle), ringRadius * std::cos(angle)});
        Sound::PlayOnce(p_audio_keySpawn, 1, std::exp2(i / 16.f));  // up an octave around a full ring
        co_await Seconds(ringBuilds / num);
    }
    Tween(TurnBy(*m_keyParent, 2880), {.time = 30, .ease = Ease::CircIn});
}

Task KeyChest::PlaySpawnDelayed() {
    // The fall also moves the chest in y, so the floating waits until it has landed.
    co_await Seconds(falls);
    Object& chest = *m_spawnedChest;
    std::vector<Leg> legs;
    // The rises and the tilts each add up to 0, so the endless loop does not drift away.
    for (auto [rise, tilt] : {std::pair{5.f, 5.f}, {5, -5}, {-5, -5}, {-5, 5}})
        legs.push_back(
            {{MoveBy(chest, {0, rise}), TurnBy(chest, tilt)}, {.time = Random().Float(0.4f, 1), .ease = Ease::Linear}});
    Sequence(std::move(legs), {.loops = -1});
}

void KeyChest::LateFrame() {
    // Keys are held upright against the turning ring. Once they fly in this has to stop, or it
    // would undo their own spin.
    if (m_moveInwards) return;
    for (Loan& key : m_keys) key->Angles({});
}

// ---- it opens

Task KeyChest::ChestCoins(int coins, bool plusRuby) {
    StopTask<&KeyChest::SpawnKeys>();  // where frames are long, the ring is not full yet
    m_moveInwards = true;
    for (Loan& key : m_keys) Tween({LocalMoveTo(*key, {}), TurnBy(*key, 1440)}, {.time = 2, .ease = Ease::CircIn});
    if (p_audio_keyRotate) Sound::PlayOnce(p_audio_keyRotate);
    co_await Seconds(keysFly);
    Sound::PlayOnce(p_audio_chestOpen, 0.5f);
    if (lidAfter > 0) co_await Seconds(lidAfter);
    for (Loan& key : std::exchange(m_keys, {})) Pool::Return(key);
    ShowLid(true);
    co_await Seconds(coinsAfter);
    // Started but not awaited, so the opening counts as finished here and ChestKill can remove the
    // chest while the coins still fly.
    Start(Spill(coins, plusRuby));
}

/// Goes on when the chest has gone.
Task KeyChest::Spill(int coins, bool plusRuby) {
    Loan burst =
        Take(plusRuby ? "FX Chestopen ruby" : "FX Chestopen gold", m_spawnedChest->Position() + Vec3(0, 50, 0));
    burst->Child("coins")->Need<Particles>().rate = coins * 2 + 8;
    Sound::PlayOnce(p_audio_chestCoins);
    if (plusRuby) co_await FlyRuby();
    else co_await Seconds(2.8f);
    Pool::Return(burst);
}

Task KeyChest::FlyRuby() {
    Loan ruby = Take("FX Rubyflip", m_chestPosition + Vec3(0, 20, -60));
    co_await Seconds(0.5f);
    Sequence({{MoveBy(*ruby, {0, 300}), {.time = 0.7f}},
              Leg::Pause(0.5f),
              {MoveTo(*ruby, Scenes::First<Points>()->CoinPlaceFor(*ruby)), {.time = 1, .ease = Ease::CubicIn}}});
    // The sequence takes 0.7 + 0.5 + 1 = 2.2 seconds, so the ruby has arrived before it is
    // returned.
    co_await Seconds(2.3f);
    Pool::Return(ruby);
}

void KeyChest::ShowLid(bool open) {
    Object& inside = *m_spawnedChest->Child("open lid");
    m_spawnedChest->Child("lid")->Show(!open);
    inside.Show(open);
    if (open) Tween(ScaleYTo(inside, 1).From(0.3f), {.time = 2, .ease = Ease::BounceOut});
}

Task KeyChest::ChestBuzz() {
    float middle = m_spawnedChest->Position().x;
    Sound::PlayOnce(p_audio_chestShake);
    co_await Tween(MoveXTo(*m_spawnedChest, middle + 30).From(middle - 30), {.time = 0.05f, .loops = 16});
    // Read after the shaking, because the floating goes on changing y meanwhile; x alone is set
    // back to the middle.
    Vec3 place = m_spawnedChest->Position();
    m_spawnedChest->Position({middle, place.y, place.z});
}

// ---- it goes

Task KeyChest::ChestKill() {
    if (vanishesAfter > 0) co_await Seconds(vanishesAfter);
    co_await Until([this] { return !opening.IsRunning(); });
    Take("FX MagicPoof", m_chestPosition - Vec3(0, 0, 55));
    co_await Seconds(0.25f);
    Sound::PlayOnce(p_audio_chestVanish);
    Tweens::Stop(*m_spawnedChest);  // it would float on in the pool
    // Leaves the member empty, which makes IsOut() false.
    Pool::Return(std::exchange(m_spawnedChest, {}));
    Destroy(&*m_keyParent);
    p_script_keyboard->Show();
}
