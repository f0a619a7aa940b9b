/*
 * Plays the scene in which the coins of the last game rain into a treasure chest. `Started` fills
 * the child's card and starts a script that shows the key, waits for a press on it, opens the
 * chest, drops the coins and ends with praise. The scene is ended after the script, even if it
 * threw. For the coins the gravity of the whole physics world is changed, and it is put back while
 * the praise is still running.
 */
#include "rewards/treasure/treasure.h"
#include "app/resources/resource.h"
#include "app/texts/texts.h"
#include "backend/children/child_rules.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "flow/game_manager.h"
#include "framework/numbers/place_values.h"

COMPONENT(Treasure2)
COMPONENT(CoinPhysics)

void Treasure2::Started() {
    FillCard();
    keyMouseDown->MouseDown.Add(this, [this] { pressedKey.Set(); });
    keyMouseDown->object().Hide();
    earned->Hide();
    TxGameManager::PlayMusic(audioBGM, true, 0.3f);
    Start(Play());
}

/// With the coins from before the game: the new ones are still to come.
void Treasure2::FillCard() {
    Subuser& demo = TarnukApiExtensions::fakeSubuser();
    if (demo.gold == 0) demo.gold = 175;
    Subuser* child = Subusers::ActiveChild();
    name->Words(child ? child->name : demo.name);
    // The child's gold already includes the new coins: 120 with 15 earned shows 105. The limit
    // keeps the card from going below 0.
    coins->Words(std::to_string(child ? std::max(0, child->gold - TxGameManager::coinsEarnedLastGame) : demo.gold));
    day->Words(std::to_string(child ? child->TodaysTrainingDay() : 0));
}

/// Whatever fails here, the child's day goes on.
Task Treasure2::Play() {
    try {
        co_await SceneScript();
    } catch (const std::exception& error) {
        LogException(error, {}, object().name);
    }
    TxGameManager::EndScene();
}

Task Treasure2::SceneScript() {
    co_await ShowKey();
    co_await pressedKey;
    co_await OpenChest();
    co_await SpawnCoins();

    int praise = Random().Index(int(praises.size()));
    // One index picks both the text and the recording, so the texts from 227 on must be in the
    // order of `praises`: index 2 is text 229.
    scriptScroll->OpenScroll(true, TextOf(std::to_string(227 + praise)));
    for (auto& each : friends) each->Play("happy");
    co_await Seconds(1.6f);
    Sound::PlayOnce(TxResource::Load<SoundClip>(praises[praise]));
    co_await Seconds(2.3f);
    Sound::PlayOnce(audioApplause, 0.66f);
    for (auto& each : friends) each->Play("happy");
    co_await Seconds(3.3f);
}

/// The card unfolds, then the key appears.
Task Treasure2::ShowKey() {
    std::vector<Ref<Drawable>> content;
    for (Drawable* each : slicedBox->object().AllBelow<Drawable>())
        if (each != slicedBox.Get()) content.push_back(each);
    for (auto& each : content) each->Alpha(0);

    Vec2 size = slicedBox->Size();
    // Starts at half its height and unfolds to the size that was set in the scene.
    slicedBox->Size({size.x, size.y / 2});
    Tween(FadeTo(*slicedBox, 1).From(0), {.time = 1.5f, .ease = Ease::Linear});
    // The unfolding begins halfway through the fade and ends at 2 seconds; the content follows at
    // 0.75 + 1.2 = 1.95.
    co_await Seconds(0.75f);
    Tween(SizeTo(slicedBox->object(), size), {.time = 1.25f, .ease = {Ease::BackOut, 1.2f}});
    co_await Seconds(1.2f);
    for (auto& each : content) Tween(FadeTo(*each, 1), {.time = 1});

    Object& key = keyMouseDown->object();
    key.Show();
    Tween(TurnTo(key, 720).From(0), {.time = 1, .ease = {Ease::BackOut, 1.05f}});
    Tween(ScaleTo(key, 1).From(0.2f),
          {.time = 0.75f, .onEnd = [&key] { Tween(ScaleTo(key, 1.25f), {.time = 0.6f, .loops = -1}); }});
    co_await Seconds(1.5f);
}

Task Treasure2::OpenChest() {
    Object& key = keyMouseDown->object();
    Sound::PlayOnce(audioUnlock, 0.5f);
    // Without this the endless pulse would work against the shrinking below.
    Tweens::Stop(key);
    Tween({ScaleTo(key, 0), TurnTo(key, 50), MoveTo(key, goChest->Position())}, {.time = 0.75f, .ease = Ease::BackIn});
    // Slightly shorter than the key's flight of 0.75 seconds, so the chest begins to open just as
    // the key gets there.
    co_await Seconds(0.7f);

    // Its front edge goes up, and below it one sees more and more of the inside.
    Sound::PlayOnce(audioChestOpen, 0.24f);
    shine->Show();
    Tween(ScaleYTo(*lidOutside, 0), {.time = 0.8f, .ease = Ease::SineIn});
    co_await Tween(ScaleYTo(*lidInside, 1), {.time = 1.2f, .ease = Ease::BackOut});
    key.Hide();
}

Task Treasure2::SpawnCoins() {
    // Kept for `ResetPhysics`, so it must be read before the new value is set.
    usualGravity = Physics::Gravity();
    Physics::Gravity({0, -500});
    // Drawn once, so all coins of a rain fall at the same pace: at 0.05 seconds, 40 coins take
    // about 2.
    float interval = Random().Float(0, 0.1f);
    int total = TxGameManager::coinsEarnedLastGame;
    if (total > 0) {
        earned->Show();
        boxGame1->object().Show();
        Tween(ScaleTo(*earned, 1).From(0), {.time = 0.5f, .ease = Ease::BackOut});
    }
    // With nothing earned the loop is skipped and the counters stay hidden.
    for (int count = 1; count <= total; count++) {
        Object& coin = CopyTemplate(coinTemplate, &object());
        coin.Position(goChest->Position() + Vec3(Random().Exclusive(-80, 80), 800, 0));
        coin.LocalAngles({0, 0, float(Random().Index(360))});
        txtMainCounter->Words(TextToInlineTobixGradient(std::to_string(count)));
        boxGame1->p_value(count);
        more->Words("+ " + std::to_string(count));
        co_await Seconds(interval);
    }
    co_await Seconds(1);
    // Leaves the last coins time to fall. The script goes on for 1.6 + 2.3 + 3.3 = 7.2 seconds
    // after this method, so the reset comes before the scene ends.
    After(4, [this] { ResetPhysics(); });
}

void Treasure2::ResetPhysics() {
    // Taking the value out leaves it empty, so a second call changes nothing.
    if (auto gravity = std::exchange(usualGravity, {})) Physics::Gravity(*gravity);
}

// ---- a coin

void CoinPhysics::EveryFrame() {
    // Without its body the coin is no longer moved by the physics and stays where it lies.
    if ((timeUntilPhysicsEnds -= FrameTime()) < 0) Destroy(Get<Body>());
}

void CoinPhysics::TriggerEntered(Object& other) {
    // The exchange returns the old value, so a coin sounds at its first contact only.
    if (!std::exchange(playedPling, true))
        Sound::PlayOnce(p_audioclips_coins[Random().Index(int(p_audioclips_coins.size()))]);
    // At the bottom it stops at once, without waiting for its time to run out.
    if (other.name == "bottomStop") Destroy(Get<Body>());
}
