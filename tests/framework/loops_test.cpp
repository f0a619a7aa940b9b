/*
 * Plays whole games in simulated time to check the loops that TrainingGame, TxrGameBase and
 * TxGameBase run around a game's own steps. Small games override those steps and write words into
 * the global told; tests press buttons, let frames pass, answer, and then compare the words, the
 * saved rows and the coins. Told() empties the record, so a check covers what happened since the
 * last call, while conditions that are polled look at told itself. Sixty-four frames make a
 * second, and the expected times rest on that.
 */
#include "../app/app_test.h"
#include "app/sound/voice.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "framework/loops/math_game.h"
#include "framework/loops/reading_game.h"
#include "framework/loops/training_game.h"
#include "game_test.h"

// One small game for each frame. They write down what they are asked for.

static std::string told;
static void Tell(const std::string& what) { told += (told.empty() ? "" : " ") + what; }
static std::string Told() { return std::exchange(told, ""); }

struct LoopTest : GameTest {
    using GameTest::GameTest;
    ~LoopTest() { told.clear(); }
};

/// Its tutorial waits for marks, its rounds for an answer.
class SmallTraining : public TrainingGame {
public:
    SmallTraining() : TrainingGame({.beginsAfter = 1, .nextRoundAfter = 1}) {}
    void Answer(bool right) { answer = right; }
    static inline bool isBroken = false;

private:
    Task TutorialSteps() override {
        Tell("tutorial");
        if (isBroken) throw std::runtime_error("no card");
        Example("boxText", {600, 450}, 7);
        co_await Mark();
        co_await Mark();
        Tell("explained");
    }
    // Clears the old answer before the clock starts, then waits for a new one or for ten seconds.
    // No answer by then counts as wrong. The two seconds at the end and the one of nextRoundAfter
    // follow the report, so an unanswered round takes 10 + 2 + 1 = 13 s.
    Task Round() override {
        Tell("round");
        if (isBroken) throw std::runtime_error("no task");
        answer.reset();
        StartClock(10);
        co_await AnswerOrTimeUp([this] { return answer.has_value(); });
        m_player_correct = answer.value_or(false);
        ShowVerdict();
        Report({{"stimulus", 7}}, {{"accurate_left", true}});
        co_await Seconds(2);
    }
    std::optional<bool> answer;

    SCENE_VALUES(SmallTraining, TrainingGame)
};
COMPONENT(SmallTraining)

constexpr const char* training =
    R"({ "name": "game", "Blockcontroller": { "m_blockSize": 3 }, "SmallTraining": {}, "Player": {} },
                                       { "template": "tx/coachings/Coaching" })";

TEST_CASE("a training game: heard again, played for ten minutes, saved") {
    LoopTest child;
    child.Open("Game_1_ZS1", training);
    auto& game = child.Find<SmallTraining>("game");
    child.Until([] { return told == "tutorial"; });
    child.Frame();
    CHECK(Scenes::First<boxClass>());
    child.Press("repeat");  // after two marks of the voice
    child.Until([] { return told == "tutorial explained tutorial"; });
    CHECK_FALSE(Scenes::Find("TutorialBox"));
    child.Press("play");
    CHECK_FALSE(Scenes::First<boxClass>());
    child.Until([] { return told == "tutorial explained tutorial explained round"; });
    Told();

    // One frame less than four seconds: the answer is noticed in the frame after, which makes the
    // 4000 ms in the row.
    child.Frame(4 * 64 - 1);
    game.Answer(true);
    child.Run(1);
    CHECK(game.gameUi->p_coins() == 1);
    // Counted from the answer, the next round begins after 3 s and its clock runs out after 13.
    // With the second already passed, this stops at 15, before the third round begins at 16.
    child.Run(3 + 10 + 1);  // the second one runs out of time
    REQUIRE(child.Rows().size() == 3);
    CHECK(child.Row(0) == "platform datetime day level block trial stimulus response_time accurate_left accurate");
    // The text of a row leaves out the value of datetime, so 0 is the day and the first 1 the
    // level, counted from 1. accurate_left comes from Report(), accurate from m_player_correct,
    // which is why they differ in the second row.
    CHECK(child.Row(1) == "Android 0 1 1 1 7 4000 True True");
    CHECK(child.Row(2) == "Android 0 1 1 2 7 10000 True False");
    CHECK(game.gameUi->p_coins() == 1);

    // A round without an answer takes 13 s. Tobix helps again and again, which costs no time of the game, and the round
    // in which that runs out comes to its end.
    double begun = Clock::Seconds();
    child.Play(100);
    CHECK(Clock::Seconds() - begun > 650);
    // Among the words since the last Told() the letter r stands in "round" alone. The first round
    // was taken out before, so the summary counts one more. The first 46 take 7 + 45 * 13 = 592 s,
    // and the 47th, begun within the ten minutes, is played to its end.
    CHECK(std::ranges::count(Told(), 'r') == 46);
    auto stored = child.Stored();
    CHECK(stored.at("gold") == 1);
    CHECK(stored.at("summaries").at(0).at("summary").at("count") == 47);
}

TEST_CASE("a game with a fault lets the child go on") {
    LoopTest child;
    // Static, and set before opening, as the tutorial throws at its first step. A fault there
    // still leads to the play button; one in a round leaves the scene.
    SmallTraining::isBroken = true;
    child.Open("Game_1_ZS1", training);
    child.Press("play");
    child.Until([] { return Scenes::ActiveName() != "Game_1_ZS1"; });
    SmallTraining::isBroken = false;
    CHECK(Told() == "tutorial round");
    CHECK(child.log.find("no card") < child.log.find("no task"));
}

TEST_CASE("a skipped tutorial leaves nothing behind") {
    LoopTest child;
    for (const char* box : {"", "TutorialBox"}) {  // while it is told, and while the child is asked
        CAPTURE(box);
        child.Open("Game_1_ZS1", training);
        child.Until(
            [&] { return box == std::string() ? Scenes::First<boxClass>() != nullptr : Scenes::Find(box) != nullptr; });
        Told();
        child.Find<UIControl>("UI_CONTROL").ShowHelp();
        child.Press("play");
        CHECK_FALSE(Scenes::First<boxClass>());
        CHECK_FALSE(Scenes::Find("TutorialBox"));
        CHECK_FALSE(LocalizationManager::IsPlaying());
        // beginsAfter is one second: nothing may be told at 0.9, and the round has to come by 1.1.
        child.Run(0.9f);
        CHECK(Told() == "");
        child.Run(0.2f);
        CHECK(Told() == "round");
    }
}

// ---- the loop

/// What the small games of both editions have in common. The child's answer comes from the test.
template <class Loop> class SmallLoop : public Loop {
protected:
    // The tween lasts far longer than the tutorial, so it is still running when a test skips the
    // explanation and checks where the object ends up. Names from the template's base need this->
    // to be found.
    Task TutorialSteps() override {
        Tell("explains");
        Tween(ScaleTo(this->object(), 2), {.time = 99});
        co_await this->Mark();
        co_await this->Mark();
        Tell("explained");
    }
    void ResetTutorialView() override { Tell("reset"); }
    // Fills the block only when it is empty, with three items. Where "block" turns up in a record
    // therefore shows when the loop has used up or thrown away the items.
    void GenerateTaskBlock() override {
        if (!this->currentBlockItems.empty()) return;
        this->currentBlockItems.resize(3);
        Tell("block");
    }
    Task ShowTask() override {
        Tell("task");
        co_return;
    }
    Task ShowFeedback() override {
        Tell("feedback");
        co_await Seconds(1);
    }
    Cells AddCustomDataForDataSave() override {
        Tell("row");
        return {{"word", "Hut"}};
    }
    Task ResetTaskView() override {
        Tell("cleared");
        co_return;
    }
    Task ShowRewardSequence() override {
        Tell("reward");
        co_return;
    }
};

// An answer is right as long as the clock hasn't run out, and the training is over after the
// fourth task.
class SmallMath : public SmallLoop<TxrGameBase<int>> {
public:
    using TxrGameBase::evaluateThisTask;

private:
    void LoadTaskItems() override { Tell("levels"); }
    bool SetLastPlayerAnswerWasCorrect() override { return !gameUi->p_clock_timeisup(); }
    bool CheckIfWeShouldShowRewardNow() override {
        endOfTraining = ++tasks == 4;
        return endOfTraining;
    }
    int tasks = 0;
    SCENE_VALUES(SmallMath, TxrGameBase)
};
COMPONENT(SmallMath)

class SmallReading : public SmallLoop<TxGameBase> {
public:
    using TxGameBase::gameTime, TxGameBase::generateNewTask;
    bool isRight = true;
    bool opensEarly = false;  // a frame before the loop waits
    // Tells whether the base took the replay. The task clock is to stand while Saying() runs,
    // which writes "said" only if it gets through its three seconds.
    bool SayAgain() { return Replay(Saying(), TaskClock::Stands); }

private:
    // With opensEarly the input is open for one frame in which the loop isn't waiting yet, so an
    // answer can arrive before it does.
    Task ShowTask() override {
        co_await SmallLoop::ShowTask();
        if (!opensEarly) co_return;
        OpenInput();
        co_await NextFrame();
    }
    Task Saying() {
        co_await Seconds(3);
        Tell("said");
    }
    AnalyzedResponse AnalyzePlayerResponse() override { return {isRight && !gameUi->p_clock_timeisup()}; }
    SCENE_VALUES(SmallReading, TxGameBase)
};
COMPONENT(SmallReading)

TEST_CASE("the loop of the math games") {
    LoopTest child;
    child.Open("Game_12", R"({ "name": "game", "Blockcontroller": { "m_blockSize": 3 }, "SmallMath": {} })");
    auto& game = child.Find<SmallMath>("game");
    child.Press("play");  // there is no voice to wait for
    child.Until([&] { return game.IsWaitingForInput(); });
    CHECK(Told() == "levels reset block task");
    // With nine right answers in place, the one that the game gives is the tenth and lifts the
    // level. The new level throws away the two items left, so "block" is told again after the
    // first task.
    for (int i = 0; i < 9; i++) child.Find<Blockcontroller>("game").AddRound(true);  // the next one lifts the level
    child.Frame(2 * 64 - 1);
    game.OnUserInputFinished();
    child.Frame(2);
    CHECK(game.gameUi->p_coins() == 1);
    CHECK(Told() == "feedback");
    child.Until([&] { return game.IsWaitingForInput(); });
    CHECK(Told() == "row cleared block task");
    CHECK(child.Row(0) == "platform datetime day level response_time accurate elapsed_training_time word");
    // The row keeps the level on which the task was asked: still 1 here, although this answer has
    // lifted it, and 2 in the next row.
    CHECK(child.Row(1) == "Android 0 1 2000 True 5000 Hut");
    child.Until([&] { return child.Rows().size() == 3; });  // no answer, and two more times
    CHECK(child.Row(2).starts_with("Android 0 2 10000 False"));
    while (Scenes::ActiveName() == "Game_12") child.Frame();
    // The three items of the second block last for tasks two to four, so no "block" comes between;
    // the fourth ends the training. These three got no answer, hence the single coin from the
    // first.
    CHECK(Told() == "feedback row cleared task feedback row cleared task feedback row cleared reward");
    CHECK(child.Stored().at("gold") == 1);
}

/// What is heard of the voices in "Game_20": "story", "tutorial", "posttutorial" or nothing.
static std::string Heard() {
    // The third part of the clip's name is the kind of voice, as "story" in "game_20_story". The
    // music is called "game_20" and doesn't match, for want of the last underscore.
    for (SoundSource* source : Sound::All())
        if (source->IsPlaying() && source->clip->name.starts_with("game_20_")) return Split(source->clip->name, '_')[2];
    return "silence";
}

TEST_CASE("a game begins with its story, a tutorial to hear again, and a last word") {
    LoopTest child;
    child.Open("Game_20", R"({ "name": "game", "Blockcontroller": {}, "SmallMath": { "usePostTutorial": true } })");
    auto& game = child.Find<SmallMath>("game");
    std::string heard = "silence";
    // Plays on and tells whatever else is heard. Gives the seconds that it took.
    auto playUntil = [&](const std::function<bool()>& condition) {
        double begun = Clock::Seconds();
        // exchange() hands back the old voice, and the comparison reads the new one by reference,
        // so a word is told only when the voice changes. A plus says that the skip button is shown
        // at that moment.
        for (; !condition(); child.Frame())
            if (std::exchange(heard, Heard()) != heard) Tell(heard + (game.gameUi->skipBTN->IsShown() ? "+" : ""));
        return std::lround(Clock::Seconds() - begun);
    };
    auto isAsked = [] { return Scenes::Find("TutorialBox") != nullptr; };
    CHECK(playUntil(isAsked) == 2 + 15 + 11);  // the tutorial's second mark comes after eleven seconds
    CHECK(Told() == "levels story+ explains tutorial+ explained reset");
    CHECK_FALSE(game.gameUi->skipBTN->IsShown());
    child.Run(10);  // other marks pass
    child.Press("repeat");
    child.Frame(2);
    CHECK(game.gameUi->skipBTN->IsShown());
    CHECK(playUntil(isAsked) == 11);
    CHECK_FALSE(game.gameUi->skipBTN->IsShown());
    CHECK(game.gameUi->TutorialActive);
    Told();
    child.Press("play");
    CHECK(playUntil([&] { return game.IsWaitingForInput(); }) == 4);
    CHECK(Told() == "silence posttutorial block task");
    CHECK_FALSE(game.gameUi->TutorialActive);
}

TEST_CASE("who skips the tutorial hears the last word; a game may do without clock and coins") {
    LoopTest child;
    child.Open("Game_20", R"({ "name": "game", "Blockcontroller": {},
        "SmallMath": { "usePostTutorial": true, "gameUsesTaskTimer": false } })");
    auto& game = child.Find<SmallMath>("game");
    child.Until([] { return told.ends_with("explains"); });
    game.gameUi->ShowHelp();
    child.Press("play");
    CHECK(game.object().Scale().x == 2);  // what moved is where it belongs
    child.Until([] { return Heard() == "posttutorial"; });
    child.Until([&] { return game.IsWaitingForInput(); });
    CHECK(Told() == "levels explains reset block task");
    CHECK_FALSE(Scenes::Find("time left"));
    // Longer than the ten seconds of the usual clock, so a clock that ran unseen would have ended
    // the task.
    child.Run(30);
    CHECK(game.IsWaitingForInput());
    game.evaluateThisTask = false;
    game.OnUserInputFinished();
    child.Run(2);
    CHECK(child.Row(1).find("True") != std::string::npos);
    CHECK(game.gameUi->p_coins() == 0);
    for (SoundSource* source : Sound::All()) {
        if (source->group != SoundSource::Group::Music) continue;
        CHECK(source->clip->name == "game_20");
        CHECK(source->volume == 0.2f);
    }
}

/// However the child answers.
static const std::string explainsOnceMore =
    R"(, "conditions": [ { "level": "First", "subConditions": [ { "minimum": 99, "effect": "ShortTutorial" } ] } ])";

/// The objects of a small reading game.
static std::string Reading(const std::string& levels, const std::string& game = "") {
    // The guide lies in the scene from the start, but inactive. The text of explainsOnceMore
    // begins with a comma, so it has to follow at least one other value.
    return R"({ "template": "tobix_Tut", "active": false },
              { "name": "game", "TxsBlockController": { )" +
           levels + R"( }, "SmallReading": { )" + game + " } }";
}

TEST_CASE("the loop of the reading games: explained once more, then a reward") {
    LoopTest child(TarnukAPI::TxProduct::Sipuna);
    child.Open("m4g12",
               Reading(R"("tasksPerBlock": 2, "checkInterval": 2, "taskBlocksPerTraining": 2)" + explainsOnceMore));
    auto& game = child.Find<SmallReading>("game");
    auto answer = [&] {
        child.Until([&] { return game.IsWaitingForInput(); });
        game.OnUserInputFinished();
        // Lets the loop take the answer, or the next wait could find the input still open and
        // answer the same task twice.
        child.Frame();
    };
    child.Press("play");
    answer();
    answer();
    child.Until([] { return told.ends_with("cleared"); });
    CHECK(Told() == "reset block task feedback row cleared task feedback row cleared");
    // One frame is 1000 / 64 = 15.625 ms, cut to 15 in the column; the training time keeps its
    // fraction, 260 * 15.625 = 4062.5.
    CHECK(child.Row(2) == "Android 0 1 15 True 4062.5 Hut");

    child.Until([] { return Scenes::Find("tobix_Tut") != nullptr; });
    child.Press("check");
    child.Press("play");
    answer();
    CHECK(TxsBlockController::instance->BlockCount() == 1);
    answer();
    while (Scenes::ActiveName() == "m4g12") child.Frame();
    CHECK(Told() == "reset reset task feedback row cleared block task feedback row cleared reward");
    CHECK(child.Child().Settings.Sipuna().playedGames == ",m4g12");
}

TEST_CASE("who skips the guide's offer to explain once more, goes on playing") {
    LoopTest child(TarnukAPI::TxProduct::Sipuna);
    child.Open("m4g12", Reading(R"("tasksPerBlock": 2, "checkInterval": 2)" + explainsOnceMore, R"("gameTime": 300)"));
    auto& game = child.Find<SmallReading>("game");
    child.Press("play");
    for (int i = 0; i < 2; i++) {
        child.Until([&] { return game.IsWaitingForInput(); });
        game.OnUserInputFinished();
        child.Frame();
    }
    CHECK(child.Find<Sprite>("hourglass").PictureName() == "hourglass_5");  // all of its own time is left
    child.Until([] { return Scenes::Find("tobix_Tut") != nullptr; });
    float left = game.gameTime;
    child.Run(5);
    CHECK(game.gameTime == left);
    Told();
    game.gameUi->ShowHelp();
    child.Press("play");
    CHECK_FALSE(Scenes::Find("tobix_Tut"));
    child.Until([&] { return game.IsWaitingForInput(); });
    CHECK(Told() == "reset task");
}

TEST_CASE("a reading game tells of wrong answers that came too fast or not at all, as long as there is time to help") {
    // The limit for a hasty answer lies between 0.9 and 1.1 seconds; eleven seconds outlast the
    // clock of ten. With 60 s of game time nothing is told, nor in m3g07.
    struct {
        const char* scene;
        float gameTime, seconds;
        const char* trigger;
    } cases[] = {
        {"m4g12", 300, 0.9f, "ga03_TooFast"},
        {"m4g12", 300, 1.1f, ""},
        {"m4g12", 300, 11, "ga02_3xNoAnswer"},
        {"m4g12", 60, 0.9f, ""},
        {"m3g07", 300, 0.9f, ""},
    };
    LoopTest child(TarnukAPI::TxProduct::Sipuna);
    for (auto& c : cases) {
        CAPTURE(c.seconds);
        child.Open(c.scene, Reading("", fmt::format(R"("gameTime": {})", c.gameTime)));
        auto& game = child.Find<SmallReading>("game");
        game.isRight = false;
        child.Press("play");
        child.Until([&] { return game.IsWaitingForInput(); });
        child.Run(c.seconds);
        game.OnUserInputFinished();
        child.Until([] { return told.ends_with("cleared"); });
        std::string trigger;
        // The prefix is 13 characters long. The first trigger in the log is taken, so the log has
        // to begin anew with each opened scene; the second case, which expects none, relies on it.
        if (size_t at = child.log.find("Got trigger: "); at != child.log.npos)
            trigger = child.log.substr(at + 13, child.log.find('\n', at) - at - 13);
        CHECK(trigger == c.trigger);
        Told();
    }
}

TEST_CASE("the time of an answer: without a clock, as the input opens, and around a replay") {
    // doctest runs the test once for each subcase, so each begins with a new child and a new
    // scene.
    LoopTest child(TarnukAPI::TxProduct::Sipuna);
    Ref<SmallReading> game;
    auto begin = [&](const char* values, bool opensEarly = false) {
        child.Open("m4g12", Reading("", values));
        game = &child.Find<SmallReading>("game");
        game->opensEarly = opensEarly;
        CHECK_FALSE(game->SayAgain());
        child.Press("play");
        child.Until([&] { return game->IsAwaitingAnswer(); });
        Told();
    };
    auto answerAfter = [&](float seconds) {
        child.Run(seconds);
        game->OnUserInputFinished();
        child.Until([] { return told.find("cleared") != told.npos; });
        // Column 4 is the response time in milliseconds, column 5 whether the answer was right;
        // unlike the text of a row, Rows() keeps the datetime column.
        return child.Rows().back()[4].As<int>();
    };
    auto about = [](int milliseconds) { return doctest::Approx(milliseconds).epsilon(0.02); };

    SUBCASE("without a clock") {
        begin(R"("gameUsesTaskTimer": false)");
        game->isRight = false;
        CHECK(answerAfter(20) == about(20000));
        CHECK(child.Mistakes("ga03_TooFast") == 0);
    }
    SUBCASE("in the frame before the loop waits") {
        begin("", true);
        CHECK(answerAfter(0) < 50);
        CHECK(child.Rows().back()[5].As<bool>());
    }
    SUBCASE("the clock stands during the one replay") {
        begin("");
        CHECK(game->SayAgain());
        CHECK_FALSE(game->SayAgain());
        // The replay takes three of the five seconds, which leaves 5 - 3 = 2 for the answer.
        CHECK(answerAfter(5) == about(2000));
    }
    SUBCASE("the answer ends the replay") {
        begin("");
        child.Run(2);
        game->SayAgain();
        // Half a second before the replay would end. The answer cuts it off, so "said" is never
        // written, and the 2.5 s don't count: the 2 s before it remain.
        CHECK(answerAfter(2.5f) == about(2000));
        CHECK(told.find("said") == told.npos);
        child.Until([&] { return game->IsAwaitingAnswer(); });
        CHECK(game->SayAgain());  // in the next task
    }
}

TEST_CASE("the time of a reading game stands still while it helps") {
    LoopTest child(TarnukAPI::TxProduct::Sipuna);
    child.Open("m4g12", Reading(""));
    auto& game = child.Find<SmallReading>("game");
    child.Press("play");
    child.Until([] { return TxCoachingManager::CheckForActiveCoaching(); });  // nobody answers
    child.Frame();
    float left = game.gameTime;
    // A game has 600 s unless the scene says otherwise. Three unanswered tasks cost 11 s each, ten
    // of the clock and one of ShowFeedback(), which leaves 567.
    CHECK(left == doctest::Approx(600 - 3 * 11).epsilon(0.001));
    Told();
    child.Press("goOn");
    child.Until([] { return told.ends_with("task"); });
    CHECK(game.gameTime == doctest::Approx(left).epsilon(0.001));
}

TEST_CASE("a new level brings new tasks where the scene wants it, and a game may ask the same again") {
    // Each answer lifts the level here. Either that empties the block, or its three items are used
    // up first, or, without generateNewTask, no item is used up and the block never empties.
    struct {
        bool clears, generates;
        const char* told;
    } cases[] = {
        {true, true, "block task block task"},
        {false, true, "block task task task block task"},
        {false, false, "block task task task task"},
    };
    LoopTest child(TarnukAPI::TxProduct::Sipuna);
    for (auto& c : cases) {
        CAPTURE(c.told);
        child.Open("m4g12", Reading(R"("tasksPerBlock": 12, "checkInterval": 1, "dynamicLevelling": true,
            "conditions": [ { "level": "First", "subConditions": [ { "minimum": 12, "effect": "LevelUp" } ] },
                            { "level": "Other", "subConditions": [ { "minimum": 12, "effect": "LevelUp" } ] } ])",
                                    fmt::format(R"("clearBlockOnLevelChange": {})", c.clears)));
        auto& game = child.Find<SmallReading>("game");
        game.generateNewTask = c.generates;
        child.Press("play");
        std::string asked;
        for (; asked.size() < std::strlen(c.told); child.Frame()) {
            if (game.IsWaitingForInput()) game.OnUserInputFinished();
            for (const std::string& each : Split(Told(), ' '))
                if (each == "block" || each == "task") asked += (asked.empty() ? "" : " ") + each;
        }
        CHECK(asked == c.told);
    }
}

TEST_CASE("a reading game ends with its time, with the block after that, or with its blocks") {
    // The feedback alone takes 1 s of the 1.5, so time runs out in the second task. Waiting for
    // the block makes it four tasks, and without the time two blocks of four make eight. A check
    // after 99 answers is never reached.
    struct {
        bool usesTime, waitsForBlock;
        int explainsAfter, tasks;
    } cases[] = {
        {true, false, 99, 2},
        {true, true, 99, 4},
        {false, true, 99, 8},
        {true, true, 4, 4},  // then there is nothing to explain
    };
    LoopTest child(TarnukAPI::TxProduct::Sipuna);
    for (auto& c : cases) {
        CAPTURE(c.tasks);
        child.Open("m4g12",
                   Reading(fmt::format(R"("tasksPerBlock": 4, "taskBlocksPerTraining": 2, "checkInterval": {})",
                                       c.explainsAfter) +
                               explainsOnceMore,
                           fmt::format(R"("gameTime": 1.5, "gameUsesGameTime": {}, "gameTimeWaitsForEndOfBlock": {})",
                                       c.usesTime, c.waitsForBlock)));
        auto& game = child.Find<SmallReading>("game");
        child.Press("play");
        int tasks = 0;
        // The condition plays as well: whenever it finds the input open it answers, and counts the
        // task.
        child.Until([&] {
            if (Scenes::ActiveName() != "m4g12") return true;
            if (game.IsWaitingForInput()) game.OnUserInputFinished(), tasks++;
            return false;
        });
        CHECK(tasks == c.tasks);
    }
}

TEST_CASE("after each block a friend praises as the level has moved, in the fourth module") {
    // The order of the cases matters. The child's level and the direction of its last change carry
    // over, so the fifth case, which only stays, still hears the voices for a fall in the fourth.
    struct {
        const char *scene, *firstLevel, *others, *numbers;
    } cases[] = {
        {"m4g12", "Stay", "Stay", "04 07 09"},
        {"m4g12", "LevelUp", "Stay", "04 06 07 09"},  // 06 once
        {"m4g12", "LevelUp", "LevelUp", "01 02 04 05 06 08 10"},
        {"m4g12", "LevelDown", "LevelDown", "01 04 06 07 08 09 11"},
        {"m4g12", "Stay", "Stay", "01 04 06 07 08 09 11"},  // the last change counts, in whichever game it was
        {"m3g07", "Stay", "Stay", ""},
    };
    LoopTest child(TarnukAPI::TxProduct::Sipuna);
    TxsBlockController::underLevelled = TxsBlockController::overLevelled = false;
    for (auto& c : cases) {
        CAPTURE(c.numbers);
        // The friend's line is drawn at random, so the expected numbers hold for this seed.
        Random().Seed(3);
        auto always = [](const char* effect) {
            return fmt::format(R"("subConditions": [ {{ "minimum": 1, "effect": "{}" }} ])", effect);
        };
        child.Open(c.scene,
                   Reading(R"("tasksPerBlock": 1, "checkInterval": 1, "taskBlocksPerTraining": 40, "conditions": [
            { "level": "First", )" +
                           always(c.firstLevel) + R"( }, { "level": "Other", )" + always(c.others) + R"( },
            { "level": "Last", )" +
                           always(c.others) + " } ]"));
        auto& game = child.Find<SmallReading>("game");
        child.Press("play");
        std::set<std::string> heard;
        for (; Scenes::ActiveName() == c.scene; child.Frame()) {
            for (SoundSource* source : Sound::All()) {
                if (!source->IsPlaying() || !source->clip->name.starts_with("affirmation_reward_")) continue;
                // "affirmation_reward_" has 19 characters; the two digits after it go into a set,
                // which sorts them and drops repeats.
                heard.insert(source->clip->name.substr(19, 2));
                CHECK_FALSE(game.IsWaitingForInput());
            }
            if (game.IsWaitingForInput()) game.OnUserInputFinished();
        }
        CHECK(Join({heard.begin(), heard.end()}, " ") == c.numbers);
    }
}

TEST_CASE("the treasure lies in the room of the game before it, and some games share a room") {
    LoopTest child(TarnukAPI::TxProduct::Sipuna);
    TxGameManager::StartGame({"m4g02", "lega_treasure"});
    child.Until([] { return Scenes::ActiveName() == "m4g02"; });
    TxGameManager::EndScene();
    child.Until([] { return Scenes::ActiveName() == "lega_treasure"; });
    // The picture is that of m4g02, so the treasure has to be reached by way of that game and not
    // loaded alone.
    auto pictures = TxGameBase::GetSipunaGameBackground();
    REQUIRE(pictures.size() == 1);
    CHECK(pictures[0]->name == "m4g02_0");

    child.Load("m1g09", R"({ "objects": [] })");
    CHECK(TxGameBase::GetSceneNameOrReplacement() == "m1g07");
}

TEST_CASE("word lists: whole names of columns, lists in cells, lines of any system") {
    auto items = TaskItem::Read("word;itemLevel;distractorWords;sentenceName;linkedGames;unknown \r\n\r\nHut "
                                ";3;Hat,Hot;s_1;M4G01,m4g02;?\nEis;1;;;;\n");
    REQUIRE(items.size() == 2);
    // Blanks in a word are kept, list cells are split at commas, and linked games turned to small
    // letters. Empty lines and unknown columns are passed over.
    CHECK(items[0].word == "Hut ");
    CHECK(items[0].itemLevel == 3);
    CHECK(items[0].distractorWords == std::vector<std::string>{"Hat", "Hot"});
    CHECK(items[0].sentenceName == "s_1");
    // "sentence" is the start of "sentenceName" and must not take its value.
    CHECK(items[0].sentence == "");
    CHECK(items[0].linkedGames == std::vector<std::string>{"m4g01", "m4g02"});
    // An empty list cell gives a list with one empty word, not an empty list.
    CHECK(items[1].distractorWords == std::vector<std::string>{""});

    // Each column holds its own number, so two fields that were mixed up would show.
    // itemVariantOne and itemVariantTwo go to itemVariantA and itemVariantB, and the last line
    // needs no line end.
    TaskItem all =
        TaskItem::Read(
            "itemType;letter;phonemes;syllableCount;disallowedDistractorLetters;disallowedDistractorWords;syllables;"
            "wordGroup;itemCategory;wordStem;itemAudio;itemVariantOne;itemVariantTwo;wordStemAudio;wordMarkup;"
            "wordPrefix;wordSuffix;taskGroup\n1;2;3;4;5;6;7;8;9;10;11;12;13;14;15;16;17;18")
            .at(0);
    CHECK(Join({all.itemType, all.letter, all.phonemes[0], std::to_string(all.syllableCount),
                all.disallowedDistractorLetters[0], all.disallowedDistractorWords[0], all.syllables[0],
                std::to_string(all.wordGroup), all.itemCategory, all.wordStem, all.itemAudio, all.itemVariantA,
                all.itemVariantB, all.wordStemAudio, all.wordMarkup, all.wordPrefix, all.wordSuffix, all.taskGroup},
               ";") == "1;2;3;4;5;6;7;8;9;10;11;12;13;14;15;16;17;18");
}

TEST_CASE("a word without its sound has a provisional one, or the one for all") {
    AppTest test;
    // "eis" finds its sound under dummy/, and "tor", which has none, gets item_platzhalter. Clips
    // are named without their folder, and blanks around the word don't matter.
    for (const char* name : {"item_hut", "dummy/item_eis", "item_platzhalter"})
        test.Clip("resourcestxs", std::string("txs/sfx/items/") + name, 1);
    test.Open();
    struct {
        const char *word, *sound;
    } cases[] = {{" hut ", "item_hut"}, {"eis", "item_eis"}, {"tor", "item_platzhalter"}};
    for (auto& c : cases) CHECK(TaskItem::GetClip(TxResource::items, c.word)->name == c.sound);
}
