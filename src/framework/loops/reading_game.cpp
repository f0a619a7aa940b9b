/*
 * Adds word lists, a limited game time, replays, coaching and block rewards to the loop. `Prepare`
 * loads the items and listens to the block controller, whose events mostly leave flags; `EndTask`
 * acts on them once a task is cleared away. `Judge` must come before `Record`, which hands the
 * analysed response to the controller and to the coaching. Game time runs from `BeginTasks` on,
 * but stands while `EndTask` waits for coaching and during a repeated tutorial. The last functions
 * serve tutorials and background pictures.
 */
#include "framework/loops/reading_game.h"
#include "app/scenes/scene_loader.h"
#include "app/sound/voice.h"
#include "app/texts/texts.h"
#include "engine/assets/assets.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/random.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

void TxGameBase::Prepare() {
    GameLoop::Prepare();
    gameUi->p_script_points->HideGems();
    LoadTaskItems();

    overallGameTime = gameTime;
    TxsBlockController& levels = *TxsBlockController::instance;
    gameLevelForAffirmation = levels.CurrentLevel();
    levels.OnStartShortTutorial.Add(this, [this] { bcShowShortTutorial = true; });
    // The running task is not touched: `currentItem` is a copy, and the next `TakeTask` finds the
    // block empty and has it filled for the new level.
    levels.OnLevelChange.Add(this, [this] {
        if (clearBlockOnLevelChange) currentBlockItems.clear();
    });
    levels.OnEndOfTraining.Add(this, [this] { endOfTraining = true; });
    levels.OnEndOfTaskBlock.Add(this, [this](int right) {
        bcCorrectChoicesInLastBlock = right;
        bcEndOfTaskBlock = true;
    });
}

void TxGameBase::LoadTaskItems() {
    for (const std::string& list : txiDataExport)
        if (auto asset = TxResource::Load<TextAsset>(list))
            std::ranges::move(TaskItem::Read(asset->text, list, [this](const TaskItem& item) { return FaultOf(item); }),
                              std::back_inserter(allItems));
}

void TxGameBase::EveryFrame() {
    if (gameUsesGameTime && gameTimeActive) gameTime -= FrameTime();
    GameFrame();
}

Task TxGameBase::BeginTasks() {
    co_await GameLoop::BeginTasks();
    gameTimeActive = true;
}

void TxGameBase::TakeTask() {
    GenerateTaskBlock();
    if (generateNewTask) {
        currentItem = currentBlockItems.at(0);
        currentBlockItems.pop_front();
    }
    if (gameUsesGameTime) gameUi->SetHourglassPercent(gameTime / overallGameTime * 100);
    inTask = true;
    wasReplayed = false;
}

bool TxGameBase::Replay(Task saying, TaskClock meanwhile) {
    // The order matters: a call outside an answer is refused before `wasReplayed` is set, so it
    // does not use up the task's one replay.
    if (!IsAwaitingAnswer() || std::exchange(wasReplayed, true)) return false;
    replay = Start(Replaying(std::move(saying), meanwhile));
    return true;
}

Task TxGameBase::Replaying(Task saying, TaskClock meanwhile) {
    // If the answer cuts the replay off, the last line is not reached and the clock stays stopped,
    // as the loop wants it by then.
    bool holdsClock = meanwhile == TaskClock::Stands && gameUsesTaskTimer;
    if (holdsClock) gameUi->Clock_StopTimer();
    co_await saying;
    if (holdsClock) gameUi->Clock_StartTimer();
}

void TxGameBase::Judge() {
    // Lowered so that a tap awaited in a tutorial between tasks is not taken for an answer that
    // allows a replay.
    inTask = false;
    replay.Stop();
    playerResponse = AnalyzePlayerResponse();
}

void TxGameBase::Record() {
    TxsBlockController& levels = *TxsBlockController::instance;
    bool right = playerResponse.playerAnswerCorrect;
    DataSave(levels.CurrentLevel(), right, Scenes::Seconds() * 1000);
    levels.PlayerResponse(right, playerResponse.raiseTaskCount,
                          playerResponse.evaluateThisTask ? TxsBlockController::Evaluation::Enabled
                                                          : TxsBlockController::Evaluation::Disabled);
    if (gameTime > 60) CheckForCoachingTrigger();
}

/// "m4g05" belongs to the fourth module.
static int Module() { return Scenes::ActiveName().at(1) - '0'; }

void TxGameBase::CheckForCoachingTrigger() {
    if (Module() >= 4) Coach();
}

// A wrong answer after 800 ms counts as too fast even if a `rule` is given; after 1000 ms the rule
// is sent, and without one nothing.
void TxGameBase::Coach(std::optional<Trigger> rule) {
    constexpr int tooFast = 1000;  // milliseconds
    if (playerResponse.playerAnswerCorrect) return;
    if (gameUi->p_clock_timeisup()) TxCoachingManager::SendTrigger(Trigger::ga02_3xNoAnswer);
    else if (ResponseTime() < tooFast) TxCoachingManager::SendTrigger(Trigger::ga03_TooFast);
    else if (rule) TxCoachingManager::SendTrigger(*rule);
}

Task TxGameBase::EndTask() {
    gameTimeActive = false;
    co_await Until([] { return !TxCoachingManager::CheckForActiveCoaching(); });
    gameTimeActive = true;

    // With 3 s overdrawn in the middle of a block, play goes on to the block's end, unless
    // `gameTimeWaitsForEndOfBlock` is off. This has to stand before the branches below, which
    // lower `bcEndOfTaskBlock`.
    if (gameUsesGameTime && gameTime < 0 && (bcEndOfTaskBlock || !gameTimeWaitsForEndOfBlock)) endOfTraining = true;
    if (bcShowShortTutorial && !endOfTraining) {
        bcShowShortTutorial = bcEndOfTaskBlock = false;  // this block gets no reward
        // `ShortTutorial` ends in `BeginTasks`, which sets the time running again.
        gameTimeActive = false;
        co_await ShortTutorial();
    } else if (std::exchange(bcEndOfTaskBlock, false)) {
        co_await ShowRewardSequence();
        if (Module() == 4) co_await Affirmation();
    }
}

/// One of the friends says something kind that fits how the level has moved since the last time.
Task TxGameBase::Affirmation() {
    const TxsBlockController& levels = *TxsBlockController::instance;
    int level = levels.CurrentLevel();
    bool isHigher = level > gameLevelForAffirmation || levels.overLevelled;
    bool isLower = level < gameLevelForAffirmation || levels.underLevelled;
    std::vector<int> numbers = isHigher  ? std::vector{1, 2, 4, 5, 6, 8, 10}
                               : isLower ? std::vector{1, 4, 6, 7, 8, 9, 11}
                                         : std::vector{4, 7, 9};
    gameLevelForAffirmation = level;

    std::vector<std::string> speakers{"tobix"};
    if (LocManTextManager::currentLanguageShortPrefix() == "de") speakers.insert(speakers.end(), {"orvela", "morwick"});
    std::string clips = "txs/sfx/affirmations/" + Random().Take(speakers) + "/affirmation_reward_",
                number = TwoDigits(Random().Take(numbers));
    // The clip with the language in its name goes before the one without; when neither is found,
    // nothing is said and the game goes on.
    auto clip = TxResource::Find<SoundClip>(clips + LocManTextManager::currentLanguageShortPrefix() + "_" + number);
    if (!clip) clip = TxResource::Find<SoundClip>(clips + number);
    if (!clip) co_return;
    co_await reading::Say(clip, 0.5f);
}

// ---- steps of tutorials

Task TxGameBase::NextMark() {
    LocalizationManager::Resume();
    co_await Mark();
}

Task TxGameBase::NextMarkThenPause() {
    co_await NextMark();
    LocalizationManager::Pause();
}

Task TxGameBase::WaitForTap(Ref<Object> fullscreenButton, Ref<Object> tapped) {
    LocalizationManager::Pause();
    fullscreenButton->Show();
    TutorialHandCursor::instance->MoveToTransformAndStartClickLoop(*tapped, 1);
    // No time limit here, as no task clock belongs to this tap. The voice stays paused afterwards,
    // until the next `NextMark`.
    co_await WaitForUserInput(false);
    fullscreenButton->Hide();
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
}

// ---- pictures

std::string TxGameBase::GetSceneNameOrReplacement() {
    std::string scene = Scenes::ActiveName();
    // Done first, so that the game before the treasure is mapped as well: after "m1g09" the result
    // is "m1g07".
    if (scene == "lega_treasure") scene = TxSceneLoader::instance().GetPreviousSceneName();
    if (scene == "m1g09") return "m1g07";
    if (scene == "m1g12") return "m1g11";
    return scene;
}

std::vector<std::shared_ptr<const Picture>> TxGameBase::GetSipunaGameBackground() {
    std::string scene = LowerCase(GetSceneNameOrReplacement());
    std::vector<std::shared_ptr<const Picture>> pictures;
    for (int i = 0; i < 99; i++) {
        auto picture = TxAssetBundle::LoadResource<Picture>(fmt::format("txs/gfx/backgrounds/{0}/{0}_{1}", scene, i));
        // The numbers must run from 0 without a gap: with 0, 1 and 3 there, only two pictures are
        // returned.
        if (!picture) break;
        pictures.push_back(std::move(picture));
    }
    return pictures;
}
