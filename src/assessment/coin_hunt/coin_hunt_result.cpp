/*
 * Plays the closing scene of the hunt as one timed sequence, started by `ShowResult` and ended by
 * the OK button, which sets the flag that the hunt waits for. The tweens change only the plain
 * numbers `coinCounter` and `coinsBefore`; `EveryFrame` notices each change and turns it into text
 * and sound.
 */
#include "assessment/coin_hunt/coin_hunt_result.h"
#include "app/texts/texts.h"
#include "engine/assets/kinds.h"
#include "engine/data/rounding.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"

COMPONENT(LerntestAuswertungsUi)

constexpr const char* motivationalTexts[] = {"#227", "#228", "#229", "#230", "#231", "#232"};
constexpr float countingTime = 3;

void LerntestAuswertungsUi::Started() {
    MotivationText->object().Hide();
    cg->Opacity(0);
    userIconSpriteRenderer->ColourOf(Colour::white.WithAlpha(0));
    for (auto& star : Stars) star->Hide();
}

void LerntestAuswertungsUi::ShowResult(std::string kidName, std::string kidDay, int coinsBeforeTest,
                                       int coinsEarnedInTest) {
    KidName->Words(std::move(kidName));
    KidDay->Words(std::move(kidDay));
    // Text and number are set together, so `EveryFrame` finds no difference and plays no coin
    // sound for the starting total.
    KidCoinsTotal->Words(std::to_string(coinsBeforeTest));
    coinsBefore = coinsBeforeTest;
    coinsEarned = coinsEarnedInTest;
    Start(Evaluation());
}

Task LerntestAuswertungsUi::Evaluation() {
    cg->object().Show();
    co_await WalkIn();
    Tween({FadeTo(*cg, 1), FadeTo(*userIconSpriteRenderer, 1)}, {.time = 2});
    co_await Seconds(2.5f);
    // The coins count up while the stars appear, both within `countingTime`; the wait below adds 2
    // seconds of rest.
    Count(coinCounter, coinsEarned);
    ShowStars(4, countingTime);
    co_await Seconds(countingTime + 2);
    co_await Praise();
    co_await Seconds(4);
    co_await MoveCoinsOver();
    co_await Seconds(3.5f);
    Sound::PlayOnce(applause);
    okButton->Show();
}

Task LerntestAuswertungsUi::WalkIn() {
    tobix->object().Show();
    tobix->Play("walk");
    // Played in reverse, the move ends at the place that the scene gives him.
    co_await Tween(LocalMoveBy(tobix->object(), {-800, 0}).Reversed(), {.time = 2, .ease = Ease::Linear});
    tobix->Fade("char_c_idle_03");
}

void LerntestAuswertungsUi::ShowStars(int howMany, float animationLength) {
    // Four stars in 3 seconds get 0.75 each. Their sounds come at 0, 0.75, 1.5 and 2.25, and the
    // growing starts 0.33 earlier, except for the first, which can't start before 0.
    float each = animationLength / howMany;
    for (int i = 0; i < howMany; i++) {
        Stars.at(i)->Show();
        Tween(ScaleTo(*Stars[i], 1).From(0),
              {.time = each, .delay = std::max(0.f, each * i - 0.33f), .ease = Ease::BounceOut});
        After(each * i, [this] { PlayStarSound(); });
    }
}

Task LerntestAuswertungsUi::Praise() {
    auto& texts = LocManTextManager::instance();
    // One index picks both the text and its recording, so each list of clips needs as many entries
    // as there are texts; `at` throws if one is missing.
    int which = Random().Index(int(std::size(motivationalTexts)));
    MotivationText->object().Show();
    MotivationText->Words(texts.GetStringForId(motivationalTexts[which]));
    motivationSpeach->Play((texts.currentLanguageIndex == 1 ? MotivationDe : MotivationEn).at(which));
    tobix->Play("char_c_talk_03");
    co_await Seconds(motivationSpeach->clip->length);
    tobix->Play("char_c_idle_03");
}

Task LerntestAuswertungsUi::MoveCoinsOver() {
    CoinRain->object().Show();
    Sound::PlayOnce(coinExplosion);
    // The target is worked out before the tween changes `coinsBefore`: 120 and 35 run to a fixed
    // 155.
    Count(coinsBefore, coinsBefore + coinsEarned);
    Count(coinCounter, 0);
    Object& stream = coinScoreTween->object();
    stream.Show();
    co_await Tween(MoveTo(stream, KidCoinsTotal->object().Position()), {.time = countingTime});
    for (Particles* coins : stream.AllBelow<Particles>()) coins->emits = false;
}

// The tween keeps a reference to the number, so only members may be passed, not locals.
void LerntestAuswertungsUi::Count(int& number, int to) {
    auto read = [&number] { return float(number); };
    auto write = [&number](float now) { number = RoundToEven(now); };
    Tween(ValueTo(*this, read, write, to), {.time = countingTime});
}

void LerntestAuswertungsUi::EveryFrame() {
    // `lastCoinCounter` starts at -1, so that the 0 is written too.
    if (std::exchange(lastCoinCounter, coinCounter) != coinCounter) KidCoinsEarned->Words(std::to_string(coinCounter));
    if (std::string total = std::to_string(coinsBefore); KidCoinsTotal->Words() != total) {
        KidCoinsTotal->Words(total);
        Sound::PlayOnce(coinEarned[Random().Index(int(coinEarned.size()))]);
    }
}

void LerntestAuswertungsUi::OnAuswertungFinished() {
    Sound::PlayOnce(clickSound);
    auswertungFinished = true;
}
