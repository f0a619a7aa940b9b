/*
 * Plays a fixed closing show: stars grow, coins burst, the reward flies to the child's coins, and
 * the button for going on appears. Timeline sets the pace with timed waits and starts ShowStars
 * beside itself; a second component lets its own object swing independently of both.
 */
#include "assessment/end/test_end.h"
#include "engine/tweens/tween.h"
#include "flow/game_manager.h"

COMPONENT(TXR_TestEnd)
COMPONENT(WobblyStarsTestEnd)

Task TXR_TestEnd::Timeline() {
    orvelaAnimation->Play("n_b_idle_neutral");
    co_await Seconds(1);
    // Not awaited, so the stars run alongside the wait below. They take 0.3 seconds apiece, so
    // five of them just fill its 1.5 seconds.
    Start(ShowStars());
    co_await Seconds(1.5f);

    scoreTxt->Words(std::to_string(reward));
    coinExplosion->Show();
    AudioSource->Play(sounds.at(CoinsBurst));
    co_await Seconds(1.7f);
    coinExplosion->Hide();
    AudioSource->Play();
    tobixAnimation->Play("char_c_talk_03");
    co_await Seconds(2);

    tobixAnimation->Play("char_c_idle_03");
    Tween(MoveTo(scoreTxt->object(), playerCoinsTXT->object().Position()), {.time = 1});
    // Shrinking starts later than the flight and ends after 1.3 seconds, well within the 2.5
    // seconds before the text is emptied.
    Tween(ScaleTo(scoreTxt->object(), 0), {.time = 1, .delay = 0.3f});
    AudioSource->Play(sounds.at(CoinsArrive), 1.7f);
    co_await Seconds(2.5f);
    scoreTxt->Words("");
    nextBTN->Show();
    AudioSource->Play(sounds.at(Ending));
}

Task TXR_TestEnd::ShowStars() {
    for (auto& star : stars) {
        Tween(ScaleTo(*star, 1), {.time = 0.2f});
        AudioSource->Play(sounds.at(Star));
        co_await Seconds(0.3f);
    }
}

void TXR_TestEnd::OnNext() { TxGameManager::EndScene(); }

void WobblyStarsTestEnd::Started() {
    constexpr float swing = 1.2f, angle = 10;
    // Starts only when the first turn has ended, so the looping turn to 10 degrees sets out from
    // -10 and covers the full swing.
    auto swingOn = [this] { Tween(TurnTo(object(), angle), {.time = swing, .loops = -1}); };
    Tween(TurnTo(object(), -angle), {.time = swing, .delay = 3, .onEnd = swingOn});
}
