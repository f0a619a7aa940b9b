/*
 * Runs the coin hunt from the spoken tutorials to the closing result, as a chain of tasks that
 * wait for the voice, the clock or the child. Each round puts up a task, polls `inputDone` while
 * the bonus shrinks, then judges the answer, books the coins and shows the response. Buttons and
 * keys reach the waiting round through `inputDone`, `answer` and `userAnswerToRowOrder`. Rounds
 * collect their rows, counts and times in members, which are stored after the last phase and
 * before the result screen opens.
 */
#include "assessment/coin_hunt/coin_hunt.h"
#include "app/settings/build_settings.h"
#include "app/settings/device.h"
#include "app/sound/audio_mixer.h"
#include "app/sound/voice.h"
#include "assessment/shared/result_manager.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/assets/kinds.h"
#include "engine/clock.h"
#include "engine/data/numbers.h"
#include "engine/input/input.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "flow/data_save.h"
#include "framework/keyboards/digit_keys.h"
#include "rewards/badges/badge_book.h"
#include "rewards/badges/badge_reward.h"
#include <algorithm>

COMPONENT(LerntestNeu)

namespace {

using Generator = LerntestNeu::Generator;
using View = LerntestUiController;

constexpr struct {
    Generator::RoundType kind;
    const char *introduction, *example;
} phases[] = {
    // what is asked, the clip that says so, and what it shows
    {Generator::Addition, "lerntest_plusaufgaben", "8 + 4 = _ _"},
    {Generator::Subtraction, "lerntest_minusaufgaben", "15 - 3 = _ _"},
    {Generator::Row, "Lerntest_Zahlenreihen", "14   20   32"},
};

// The phases share the time equally: 270 seconds over three entries make 90 each, and a further
// entry would shorten them all.
constexpr float totalTestTime = 270, phaseTime = totalTestTime / std::size(phases);
constexpr int maxBonusCoins = 5;
constexpr double bonusTime = 15;     // in which the time bar runs out
constexpr float showsAnswer = 0.5f;  // counts towards the reaction time
constexpr float showsFeedback = 3;

/// Tells how many seconds it takes.
float Say(const std::string& clip) {
    // Only starts the clip. A caller that wants to hear it out has to wait for the seconds
    // returned.
    std::string path = "txr/lerntest/" + clip;
    LocalizationManager::Play(path);
    return LocalizationManager::GetClip(path)->length;
}

void Pulse(Object& object) { Tween(ScaleTo(object, 1.5f), {.time = 1, .loops = 2}); }

int NumberIn(const Text& text) { return ReadInt(text.Words()).value(); }

// Without an active child a fake one stands in, so that reading settings, name and gold needs no
// check. `DataSave` asks for the active child itself and so never credits the fake.
Subuser& Hunter() { return Subusers::ActiveChild() ? *Subusers::ActiveChild() : TarnukApiExtensions::fakeSubuser(); }

}  // namespace

void LerntestNeu::Created() {
    ltuc = &Need<LerntestUiController>();
    lau = &Need<LerntestAuswertungsUi>();
}

void LerntestNeu::Started() {
    // The flag stays up until `Mark` takes it down, so a trigger that comes while a step is still
    // being shown isn't lost.
    LocalizationManager::OnTrigger.Add(this, [this] { localizationTrigger = true; });
    ltuc->HideAll();
    ltuc->EnableInput(false);
    bgmSource->group = TxAudiomixerManager::mixerGroupMusic;
    Start(Welcome());
}

// ---- Tobix explains

Task LerntestNeu::Welcome() {
    co_await Seconds(3);
    ltuc->ShowTobixKugel(View::ShowCenterIdle);
    co_await Seconds(Say("lerntest_intro"));
    // Each tutorial runs at least once and is repeated for as long as the child asks for it.
    do co_await Tutorial();
    while (co_await WantsItAgain());
    do co_await TutorialZahlenreihen();
    while (co_await WantsItAgain());
    Start(LernTest());
}

// Starts an explanation on a cleared screen and returns while the voice still speaks; the `Mark`
// calls that follow keep the pictures in step with it.
Task LerntestNeu::Explain(std::string clip) {
    ltuc->EnableInput(false);
    ltuc->HideAll();
    ltuc->ShowSkipButton(true);
    ltuc->ShowTobixKugel(View::ShowTopLeftIdle);
    co_await Seconds(1.5f);
    // A trigger left over from an earlier clip would let the first `Mark` pass at once.
    localizationTrigger = false;
    Say(clip);
}

// The end of the voice counts as well, so a clip with fewer triggers than there are steps can't
// leave the tutorial hanging. Two triggers before one check count as one, since the flag can't add
// them up.
Task LerntestNeu::Mark() {
    co_await Until([this] { return localizationTrigger || !LocalizationManager::IsPlaying(); });
    localizationTrigger = false;
}

Task LerntestNeu::Tutorial() {
    co_await Explain("lerntest_aufgabe01");
    co_await Mark();
    ltuc->panelAdditionExample->Show();
    co_await Mark();
    ltuc->panelSubtractionExample->Show();
    co_await Mark();
    ltuc->panelRowExample->Show();
    co_await Mark();
    ltuc->HideExamples();
    co_await Mark();
    ltuc->ShowCalculationForTutorial("7", "1", "?");
    // The keys stay away until the voice comes to them. A skip in between leaves them hidden,
    // which is why `ClearTutorial` shows them again.
    ltuc->panelButtonNumbers->Hide();
    co_await Mark();
    ltuc->panelButtonNumbers->Show();
    co_await Mark();
    co_await ShowTheKey();
    ltuc->ShowCalculationForTutorial("7", "1", "8");
    co_await Seconds(12);
    ltuc->ShowTobixKugel(View::ShowCenterIdle);
    ltuc->HideAllCalculations();
    ltuc->cursor->Hide();
}

// Waits for the cursor to slide in, but not for the pulse of its parent, which runs on while the
// tutorial fills in the 8.
Task LerntestNeu::ShowTheKey() {
    ltuc->cursor->Show();
    co_await Tween(LocalMoveYTo(*ltuc->cursor, 0).From(-300), {.time = 0.5f});
    ltuc->PlayClickSound();
    Tween(ScaleTo(*ltuc->cursor->Parent(), 0.8f), {.time = 0.66f, .loops = 2});
}

Task LerntestNeu::TutorialZahlenreihen() {
    co_await Explain("lerntest_aufgabe02");
    co_await Mark();
    ltuc->ShowNumRow({12, 15, 18});
    ltuc->panelButtonYesNo->Hide();
    co_await Mark();
    ltuc->panelButtonYesNo->Show();
    co_await Mark();
    Pulse(ltuc->textObjects.front()->object());
    co_await Mark();
    Pulse(ltuc->textObjects.back()->object());
    co_await Mark();
    Pulse(*ltuc->buttonYes);
    co_await Mark();
    ltuc->ShowTobixKugel(View::ShowCenterIdle);
    ltuc->HideAll();
}

// `OnTutorialButton` in the view sets one of the two flags. Both are taken down here, or the next
// question would find itself already answered.
TaskOf<bool> LerntestNeu::WantsItAgain() {
    co_await Until([] { return !LocalizationManager::IsPlaying(); });
    ltuc->panelEndTutorial->Show();
    ltuc->EnableInput(true);
    co_await Until([this] { return ltuc->endTutorial || ltuc->repeatTutorial; });
    ltuc->endTutorial = false;
    co_return std::exchange(ltuc->repeatTutorial, false);
}

void LerntestNeu::OnSkipButton() {
    // Has to come first: a tutorial that ran on would reach the end of `Welcome` and start a
    // second hunt beside this one.
    StopTasks();
    LocalizationManager::Stop();
    ltuc->ClearTutorial();
    ltuc->EnableInput(true);
    Start(LernTest());
}

// ---- the hunt. It goes by game time: a pause is no thinking.

Task LerntestNeu::LernTest() {
    summary.StartDate = DateTime::Now();
    ltuc->HideAll();
    ltuc->ShowCoinsArea();
    ltuc->ShowTobixKugel(View::Hide);
    co_await Seconds(2);
    for (auto& phase : phases) {
        // The first phase is played where the picture stands, so three phases make two moves.
        if (&phase != phases) ltuc->MoveBgImageForward();
        ltuc->Announce(phase.example);
        co_await Seconds(Say(phase.introduction) + 2);
        ltuc->Announce("");
        // The time is looked at between rounds only, so a task that has begun is played to its
        // end. One that comes after 89 seconds and takes 5 to answer ends the phase at about 97.5,
        // with 0.5 for the answer and 3 for the feedback.
        for (double begun = Clock::Seconds(); Clock::Seconds() - begun < phaseTime;) co_await Round(phase.kind);
        ltuc->HideAllCalculations();
        co_await Seconds(1);
    }
    summary.EndDate = DateTime::Now();
    // A failure to store is logged and goes no further, so that the child still gets to see the
    // result.
    try {
        if (TarnukAPI::Instance().LoggedIn()) DataSave();
    } catch (const std::exception& error) {
        LogError("{}", error.what());
    }
    co_await End();
}

// Plays one task from its display to the end of the feedback. The view must keep the task on
// screen until `CheckResult` has read it.
Task LerntestNeu::Round(Generator::RoundType kind) {
    ltuc->EnableInput(true);
    answer.clear();
    std::string calculation = SetupRound(kind);
    // Opened only after the new task is set up, because the input handlers go by its kind and its
    // gaps.
    inputDone = false;
    double shownAt = Clock::Seconds();
    while (!inputDone) {
        // The last call before the answer settles `bonusCoins`; the pause that follows costs the
        // child nothing.
        SetBonusCoinsAndTimeBar(Clock::Seconds() - shownAt);
        co_await NextFrame{};
    }
    ltuc->EnableInput(false);
    co_await Seconds(showsAnswer);

    // Taken after the pause: an answer given after 4 seconds is kept as about 4500 milliseconds.
    int reactionTime = Clock::Milliseconds(Clock::Seconds() - shownAt);
    bool correct = CheckResult();
    int coins = AddCoins(correct);
    (correct ? timesOfCorrect : timesOfWrong).push_back(reactionTime);
    // The summary's counts of right and wrong answers grow in there too, so without a login they
    // stay at 0, while the times above are collected anyway.
    if (TarnukAPI::Instance().LoggedIn()) SaveRoundData(calculation, answer, reactionTime, correct, coins);
    TxDataSave::TaskJudged.Raise(correct);
    ltuc->ShowResponse(correct);
    ltuc->FillWaggon(totalAmount);
    co_await Seconds(showsFeedback);
}

// The text returned holds the solution of a calculation, not its gaps, and its sign later tells
// `SaveRoundData` which count to raise.
std::string LerntestNeu::SetupRound(Generator::RoundType kind) {
    // Half of the calculations, on average, are asked to cross a ten.
    auto crossesTen = [] { return Random().Inclusive(0, 1) == 1; };
    auto& numbers = lng.output;
    switch (kind) {
    case Generator::Addition:
        lng.GenerateAddition(crossesTen());
        return ltuc->ShowCalculation(numbers[0], numbers[1], numbers[2], View::CalcSign::Add);
    case Generator::Subtraction:
        lng.GenerateSubtraction(crossesTen());
        return ltuc->ShowCalculation(numbers[0], numbers[1], numbers[2], View::CalcSign::Sub);
    case Generator::Row: lng.GenerateNumRow(); return ltuc->ShowNumRow(numbers);
    case Generator::None: break;
    }
    ltuc->HideAllCalculations();
    return "";
}

// Each coin lasts 3 seconds. After 4 seconds 11 are left, 11 / 3 is rounded up to 4 coins, and the
// bar stands at 73 percent. From 12 seconds on it is 1 coin, and it stays so when `left` falls
// below 0.
void LerntestNeu::SetBonusCoinsAndTimeBar(double seconds) {
    double left = bonusTime - seconds;
    bonusCoins = std::max(1, int(std::ceil(float(left / (bonusTime / maxBonusCoins)))));
    ltuc->SetBonusCoins(bonusCoins);
    ltuc->SetLernTestTimeBar(float(left / bonusTime * 100));
}

// Judges by what is on screen: the panel shown tells the kind of task, and a calculation is worked
// out again from its own words. So it has to run once the gaps are filled and before the panels
// are hidden.
bool LerntestNeu::CheckResult() const {
    if (ltuc->panelCalculation->IsShown()) {
        int first = NumberIn(*ltuc->Num1), second = NumberIn(*ltuc->Num2);
        return NumberIn(*ltuc->Num3) == (ltuc->Sign->Words() == "+" ? first + second : first - second);
    }
    // "Yes" is right for an ascending row and "no" for any other: for 24 31 28 both sides are
    // false, so "no" is correct.
    if (ltuc->panelNumRow->IsShown()) return userAnswerToRowOrder == std::ranges::is_sorted(lng.output);
    throw std::logic_error("IMPOSSIBLE!");
}

int LerntestNeu::AddCoins(bool correct) {
    // The full bonus is returned even where the total stops at 0. With 2 coins and a bonus of 5, a
    // wrong answer leaves 0 and tells -5, so the returned values needn't add up to `totalAmount`.
    int coins = correct ? bonusCoins : -bonusCoins;
    totalAmount = std::max(0, totalAmount + coins);
    return coins;
}

// ---- answers

void LerntestNeu::OnNumberDown(int digit) {
    ltuc->PlayClickSound();
    // The click is heard even if the digit doesn't count, as between rounds or while a row is
    // asked.
    if (inputDone || !lng.enableNumericInput) return;
    answer += std::to_string(digit);
    ltuc->ShowCalculationNumberEntered(digit);
    // The last gap filled ends the round, with no key to confirm. For 12 that is the second digit.
    inputDone = !ltuc->HasGap();
}

void LerntestNeu::OnYesNoDown(bool yes) {
    if (lng.enableNumericInput) return;
    ltuc->PlayClickSound();
    ltuc->PlayButtonSound();
    // The first press decides. `inputDone` is also true between rounds, so a press there changes
    // nothing either.
    if (std::exchange(inputDone, true)) return;
    answer = yes ? "yes" : "no";
    userAnswerToRowOrder = yes;
}

// Keys take the same way as the buttons, but make no sound between rounds. F says yes and J no; if
// both go down in one frame, F wins.
void LerntestNeu::EveryFrame() {
    if (inputDone) return;
    if (lng.enableNumericInput) {
        if (auto digit = DigitKeyDown()) OnNumberDown(*digit);
    } else if (Input::WentDown(Key::F) || Input::WentDown(Key::J)) {
        OnYesNoDown(Input::WentDown(Key::F));
    }
}

// ---- what is kept

void LerntestNeu::SaveRoundData(const std::string& calculation, const std::string& answer, int reactionTime,
                                bool answerWasCorrect, int coinsEarned) {
    const RavolinSettings& settings = Hunter().Settings.Ravolin();
    // Each name stands beside its value, so that the header and the rows split from this list
    // below can't get out of step.
    const std::pair<const char*, MixedValue> cells[] = {
        {"completedGamesCount", settings.completedGamesCount},
        {"completedTrainingDays", settings.statisticsStartedTrainingDays},
        {"platform", ThisDevice::platform},
        {"datetime", DateTime::Now()},
        {"calculation", calculation},
        {"answer", answer},
        {"reaction_time", reactionTime},
        {"answered_correct", int(answerWasCorrect)},
        {"coins_earned", coinsEarned},
    };
    MixedRow columns, row;
    for (auto& [column, value] : cells) {
        columns.push_back(column);
        row.push_back(value);
    }
    // The header goes in once, ahead of the first round: three rounds make four rows.
    if (lerntest2_data.empty()) lerntest2_data.push_back(columns);
    lerntest2_data.push_back(row);

    // The kind is read from the text of the task. A row such as "24 31 28" holds neither sign and
    // falls through to the last case.
    auto has = [&](char sign) { return calculation.find(sign) != calculation.npos; };
    if (has('+')) (answerWasCorrect ? summary.additionCorrect : summary.additionWrong)++;
    else if (has('-')) (answerWasCorrect ? summary.subtractionCorrect : summary.subtractionWrong)++;
    else (answerWasCorrect ? summary.rowCorrect : summary.rowWrong)++;
}

// Completes the summary, credits the coins and stores both. Without an active child it does
// nothing, and `isCredited` stays false.
void LerntestNeu::DataSave() {
    Subuser* child = Subusers::ActiveChild();
    if (!child) return;
    RavolinSettings& settings = child->Settings.Ravolin();
    if (const VelmorSettings* build = VelmorSettings::instance())
        summary.AppVersion = AppVersionJson{"", build->version().ToString(), build->gitHash, build->buildDate};
    summary.earnedCoins = totalAmount;
    summary.averageReactionTimeCorrect = int(ResultManager::Median(timesOfCorrect));
    summary.averageReactionTimeWrong = int(ResultManager::Median(timesOfWrong));
    summary.completedGamesCount = settings.completedGamesCount;
    summary.startedTrainingDays = settings.statisticsStartedTrainingDays;
    summary.AddAdditionalData("badge", TxBadgeBook::AddBadgeBasedOnUsualProgress(*child));

    child->gold += totalAmount;
    // Set directly after the gold is added. From here on `MayRestart` refuses, so the same coins
    // can't be credited by a new start, and `End` knows that the gold already includes them.
    isCredited = true;
    settings.lastNubbetCompletedGamesCount = child->StatisticsCompletedTrainingGames();
    settings.LastNubbetDate(DateTime::Now());
    child->Save();
    // Started without waiting for it, so the result screen doesn't depend on how long this takes.
    TarnukAPI::Instance().Start(child->Data.Nubbet.Save(summary, lerntest2_data));
}

Task LerntestNeu::End() {
    ltuc->EnableInput(true);
    ltuc->HideAll();
    Subuser& child = Hunter();
    // The screen wants the gold from before the hunt. With 155 credited and 35 of them earned here
    // it gets 120 and 35, and adds them up itself.
    lau->ShowResult(child.name, std::to_string(child.StatisticsStartedTrainingDays()),
                    child.gold - (isCredited ? totalAmount : 0), totalAmount);
    co_await Until([this] { return lau->auswertungFinished; });
    TxBadgeReward::Show();
}
