/*
 * Checks which scenes a child is given on a day, in the math and the reading edition. ChildTest
 * sets up the client with a child, empty scenes and a reading plan; Sleep moves the clock a day
 * on, Begin asks for the day's chain, and Play enters a game as done. The choice rests on state
 * that these calls share: GamesToPlay, the count of completed games, playedGames and the settings.
 * Begin is therefore more than a question, while TodaysProductSpecificGames gives the same answer
 * until that state changes.
 */
#include "../app/app_test.h"
#include "app/scenes/scene_loader.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/assets/assets.h"
#include "engine/data/text.h"
#include "engine/storage/files.h"
#include "flow/game_manager.h"
#include "flow/story_manager.h"
#include "orders.h"
#include <set>

namespace {

using Chain = std::vector<std::string>;

/// A child of one edition, on a device that has the given scenes, and the app's reading plan or one of its own.
struct ChildTest : AppTest {
    // Without a plan of its own the test reads the one in the app's content; otherwise the given
    // rows go under the same path, below a heading added here. The account must be in place before
    // a child is selected.
    ChildTest(TarnukAPI::TxProduct edition, const Chain& scenes, const std::string& readingPlan = "") {
        if (readingPlan.empty()) {
            Assets::Use(Bundle::Open(ProgramFolder() + "content/resourcestxs"));
        } else {
            Text("resourcestxs", "txs/training_plan", "game;from;to;slots;plans\n" + readingPlan);
            Open();
        }
        for (auto& scene : scenes) SceneFile::GiveScene(scene, "{}");
        TarnukAPI& client = TarnukAPI::Instance();
        client.Product = edition;
        client.Subusers = &MakeObject("account").Add<Subusers>();
        client.Subusers->SelectFakeSubuser();
    }

    Subuser& child() { return *Subusers::ActiveChild(); }

    /// The next day, at noon.
    void Sleep() { Clock::Simulate(1'600'000'000 + 86400. * ++day); }
    // Names the day's scenes in order, parted by spaces. The call also changes the child: on a new
    // day it draws games into GamesToPlay and counts a started day.
    std::string Begin(bool skipStory = false) {
        return Join(TxGames::GetScenesForSceneChain(TxGames::TxrTraining, skipStory), " ");
    }
    /// What the end of a game changes about the coming days.
    void Play(const std::string& game) {
        std::erase(child().GamesToPlay(), game);
        child().StatisticsCompletedTrainingGames()++;
        TarnukApiExtensions::SetPlayedGamesAddCurrentSceneTrainingplanTest(child(), game);
    }

    // Sleep raises it first, so the first day lies 86400 s after the start time.
    int day = 0;
};

constexpr auto math = TarnukAPI::TxProduct::Ravolin, reading = TarnukAPI::TxProduct::Sipuna;

Chain All(const TxGames::Rows& rows) {
    Chain scenes{"CS_01_In", "CS_01_Out", "Treasure", "lega_treasure", "CoinGame", "Lerntest2"};
    for (auto& row : rows) scenes.push_back(row.sceneName);
    return scenes;
}

}  // namespace

TEST_CASE("a child's day: story, two games with treasure, story, garden") {
    ChildTest test(math, All(TxGames::txrGames));
    Subuser& child = test.child();
    std::string first = GameAt(0), second = GameAt(1);
    std::string third = GameAt(2), fourth = GameAt(3);
    test.Sleep();
    CHECK(test.Begin() == "CS_01_In " + first + " Treasure " + second + " Treasure CS_01_Out CoinGame");
    // The list is kept in the reverse of the order played.
    CHECK(child.GamesToPlay() == Chain{second, first});
    CHECK(child.StatisticsStartedTrainingDays() == 1);

    // It stopped before it had played, and comes back.
    CHECK(test.Begin(true) == second + " Treasure " + first + " Treasure CoinGame");
    CHECK(child.StatisticsStartedTrainingDays() == 1);
    test.Play(second);
    CHECK(test.Begin(true) == first + " Treasure CoinGame");
    test.Play(first);
    CHECK(test.Begin() == "CoinGame");

    test.Sleep();
    // Two games are completed, so the order goes on at places 2 and 3.
    CHECK(test.Begin() == "CS_01_In " + third + " Treasure " + fourth + " Treasure CS_01_Out CoinGame");
    CHECK(child.StatisticsStartedTrainingDays() == 2);
    CHECK(Join(TxGames::GetScenesForSceneChain(TxGames::TxrProgressTest, true), " ") ==
          "Lerntest2 CS_01_In " + fourth + " Treasure " + third + " Treasure CS_01_Out CoinGame");
}

TEST_CASE("a day is the device's own, however wrong its clock or zone") {
    // A whole multiple of 86400, so it is midnight in UTC, and the hours below are added to it.
    constexpr double midnight = 1'600'041'600;
    for (int hoursAhead : {0, 9, -9, 48, -48})
        for (int hour : {1, 7, 17, 23}) {
            CAPTURE(hoursAhead);
            CAPTURE(hour);
            ChildTest test(math, All(TxGames::txrGames));
            // Shared by all cases; put back after each combination so that others don't reckon
            // their days with it.
            TarnukConstants::timeOffset = std::chrono::hours(hoursAhead);
            for (int day = 1; day <= 3; day++) {
                Clock::Simulate(midnight + 86400. * day + 3600 * hour);
                CHECK(TxGames::UserStillHasGamesToPlayToday(test.child()));
                test.Begin();
                // Goes over a copy, since Play erases from the list itself.
                for (auto game : Chain(test.child().GamesToPlay())) test.Play(game);
                CHECK(test.Begin() == "CoinGame");
                CHECK(test.child().StatisticsStartedTrainingDays() == day);
            }
            TarnukConstants::timeOffset = {};
        }
}

TEST_CASE("the training mode chooses the order of the games, which begins anew after its end") {
    using Mode = RavolinSettings::TrainingMode;
    struct {
        Mode mode;
        const std::vector<int>& order;
    } cases[] = {
        {Mode::Ausgeglichen, TxGames::txr_4_ausgeglichen},
        {Mode::Numerisch, TxGames::txr_4_ausgeglichen},
        {Mode::BasisNumerisch, TxGames::txr_5_basisnumerisch},
        {Mode::QuendaStudie2020, TxGames::txr_8_ausgeglichen_quendastudie2020},
    };
    ChildTest test(math, All(TxGames::txrGames));
    for (auto& c : cases) {
        CAPTURE(int(c.mode));
        test.child().Settings.Ravolin().trainingMode = c.mode;
        // The place in the order follows from the count of completed games, so setting that is
        // enough to jump anywhere.
        auto gamesAfter = [&](size_t completed) {
            test.child().StatisticsCompletedTrainingGames() = int(completed);
            return TxGames::TodaysProductSpecificGames(test.child());
        };
        CHECK(gamesAfter(2) == Chain{GameAt(2, c.order), GameAt(3, c.order)});
        // One before the end the second game wraps round: in an order of 30, a count of 29 would
        // give places 29 and 0.
        CHECK(gamesAfter(c.order.size() - 1) == Chain{GameAt(c.order.size() - 1, c.order), GameAt(0, c.order)});
    }
}

TEST_CASE("a kept game that the edition doesn't have gives way to another") {
    ChildTest test(math, All(TxGames::txGamesDebugAllGamesRavolinAndSipuna()));
    test.Sleep();
    // The day has to be begun first, so that the lists set below count as today's and are kept.
    test.Begin();
    for (auto game : {"Game_99", "m4g01"}) {  // begun with a newer app, or from a school's list for both editions
        test.child().GamesToPlay() = {game, "Game_12"};
        // Just the unfit game is replaced, in its place, by the next of the order, here place 0 as
        // nothing is completed; Game_12 stays.
        CHECK(test.Begin(true) == GameAt(0) + " Treasure Game_12 Treasure CoinGame");
    }
}

TEST_CASE("a school chooses games, story, and whether there is an end") {
    ChildTest test(math, All(TxGames::txGamesDebugAllGamesRavolinAndSipuna()));
    Subuser& child = test.child();
    child.linkedFromAnotherUser = true;
    child.schoolSettings.focusTraining = {"m4g01", "Game_5_NB1", "Game_6_NB2", "Game_7_MVE"};  // the first for reading
    child.schoolSettings.doFocusTraining = true;
    test.Sleep();
    // m4g01 doesn't fit the math edition and is passed over, so the day takes the next two in the
    // list.
    CHECK(test.Begin() == "Game_5_NB1 Treasure Game_6_NB2 Treasure");
    test.Play("Game_5_NB1");
    test.Play("Game_6_NB2");
    // Still the same day, but with unlimited play it goes on: first the one not played yet, then
    // the one played longest ago.
    CHECK(test.Begin() == "Game_7_MVE Treasure Game_5_NB1 Treasure");
    test.Play("Game_7_MVE");
    test.Play("Game_5_NB1");
    child.schoolSettings.unlimitedPlay = false;
    CHECK(test.Begin() == "CoinGame");
    child.schoolSettings.isStoryActive = true;
    test.Sleep();
    // By now Game_5_NB1 was played twice, the others once each, and of these Game_6_NB2 longer
    // ago.
    CHECK(test.Begin() == "CS_01_In Game_6_NB2 Treasure Game_7_MVE Treasure CS_01_Out");
    child.Settings.Sipuna().playedGames = "Game_7_MVE,Game_6_NB2,Game_5_NB1";  // each as often
    test.Sleep();
    CHECK(test.Begin() == "CS_01_In Game_7_MVE Treasure Game_6_NB2 Treasure CS_01_Out");
    child.schoolSettings.focusTraining = {"m4g01", "m4g02"};  // both for reading
    test.Sleep();
    // Nothing in the school's list fits, so the usual order takes over; four games are completed,
    // which makes it places 4 and 5.
    CHECK(test.Begin() == "CS_01_In " + GameAt(4) + " Treasure " + GameAt(5) + " Treasure CS_01_Out");
}

TEST_CASE("the reading plan offers what was not played yet, then what was played longest ago") {
    // Empty slots and plans put no bounds on a row, so both games fit any place of the day.
    ChildTest test(reading, {"m4g01", "m4g02"}, "m4g01;0;3600;;\nm4g02;0;3600;;");
    Subuser& child = test.child();
    Chain first = TxGames::TodaysProductSpecificGames(child);
    CHECK(TxGames::TodaysProductSpecificGames(child) == first);  // until it has played
    CHECK(std::set(first.begin(), first.end()) == std::set<std::string>{"m4g01", "m4g02"});
    for (int score : {0, 1, 1800, 3600, 9999}) {
        child.Settings.Sipuna().dynamicTrainingScore = score;
        CHECK(TxGames::TodaysProductSpecificGames(child).size() == 2);
    }
    // The leading comma makes an empty entry, which mustn't count as a game.
    child.Settings.Sipuna().playedGames = ",m4g01,m4g02";
    CHECK(TxGames::TodaysProductSpecificGames(child) == Chain{"m4g01", "m4g02"});
    child.Settings.Sipuna().playedGames = "m4g01,m4g02,m4g01";
    CHECK(TxGames::TodaysProductSpecificGames(child) == Chain{"m4g02", "m4g01"});
}

TEST_CASE("a day doesn't begin with the last reading game, whatever was played in math since") {
    ChildTest test(reading, {"a", "b"}, "a;0;3600;1;\nb;0;3600;2;");
    // Game_12 belongs to math, so a counts as the last reading game and may not come first, though
    // its slot is the first.
    test.child().Settings.Sipuna().playedGames = ",b,a,Game_12";
    for (int games = 0; games < 10; games++) {
        test.child().StatisticsCompletedTrainingGames() = games;
        CHECK(TxGames::TodaysProductSpecificGames(test.child()) == Chain{"b", "a"});
    }
}

TEST_CASE("a slot that the plan doesn't name takes any game") {
    ChildTest test(reading, {"a", "b", "c", "d"}, "a;0;3600;1;\nb;0;3600;1;\nc;0;3600;2;\nd;0;3600;2;");
    // MaxGamesPerDay is shared, so the old value is kept and put back; a failing CHECK doesn't
    // stop the case before that. No row names slot 3, so one of the two games left has to fill it.
    int usual = std::exchange(TarnukAPI::MaxGamesPerDay, 3);
    CHECK(TxGames::TodaysProductSpecificGames(test.child()).size() == 3);
    TarnukAPI::MaxGamesPerDay = usual;
}

TEST_CASE("the reading plan holds a game back until its time has come") {
    // A row's limits are tried one at a time. At a border of 900, a score of 900 still takes the
    // row that ends there, 901 the one that begins there. m4g04 opens at m4g05Level 5, and m4g13
    // opens once m4g02 is among the played games. m4g19 holds its slot against others until
    // hasPlayedm4g19 is set, unless the mode is Lesen.
    struct {
        const char* why;
        std::string plan, played;
        std::function<void(SipunaSettings&, SubuserSchoolSettings&)> change;
        std::set<std::string> games;
    } cases[] = {
        {"a score at the border",
         "a;0;900;;\nb;900;3600;;",
         "",
         [](auto& child, auto&) { child.dynamicTrainingScore = 900; },
         {"a"}},
        {"a score above it",
         "a;0;900;;\nb;900;3600;;",
         "",
         [](auto& child, auto&) { child.dynamicTrainingScore = 901; },
         {"b"}},
        {"only one of two for a slot", "a;0;3600;1;\nb;0;3600;1;\nc;0;3600;2;", "b", [](auto&, auto&) {}, {"a", "c"}},
        {"another plan", "a;0;3600;;Lesen\nb;0;3600;;Kombiniert,Rechtschreiben", "", [](auto&, auto&) {}, {"b"}},
        {"this plan",
         "a;0;3600;;Lesen\nb;0;3600;;Kombiniert",
         "",
         [](auto& child, auto&) { child.trainingMode = SipunaSettings::TrainingMode::Lesen; },
         {"a"}},
        {"m4g05 is too low",
         "m4g04;0;3600;;\na;0;3600;;\nb;0;3600;;",
         "",
         [](auto& child, auto&) { child.m4g05Level = 4; },
         {"a", "b"}},
        {"m4g05 is high enough",
         "m4g04;0;3600;;\na;0;3600;;",
         "",
         [](auto& child, auto&) { child.m4g05Level = 5; },
         {"a", "m4g04"}},
        {"none of three was played", "m4g13;0;3600;;\na;0;3600;;\nb;0;3600;;", "c", [](auto&, auto&) {}, {"a", "b"}},
        {"one of three was played", "m4g13;0;3600;;\na;0;3600;;", "m4g02", [](auto&, auto&) {}, {"a", "m4g13"}},
        {"a study's plan",
         "a;0;3600;;Study-M4\nb;0;3600;;Kombiniert",
         "",
         [](auto&, auto& school) { school.isQuendaStudie2020Participant = true; },
         {"a"}},
        {"who writes begins with it",
         "a;0;3600;1;\nm4g19;0;3600;1;\nc;0;3600;2;",
         "",
         [](auto&, auto&) {},
         {"c", "m4g19"}},
        {"but only once",
         "a;0;3600;1;\nm4g19;0;3600;1;\nc;0;3600;2;",
         "",
         [](auto& child, auto&) { child.hasPlayedm4g19 = true; },
         {"a", "c", "m4g19"}},
        {"and not who only reads",
         "a;0;3600;1;\nm4g19;0;3600;1;\nc;0;3600;2;",
         "",
         [](auto& child, auto&) { child.trainingMode = SipunaSettings::TrainingMode::Lesen; },
         {"a", "c", "m4g19"}},
    };
    for (auto& c : cases) {
        CAPTURE(c.why);
        ChildTest test(reading, {"a", "b", "c", "m4g04", "m4g13", "m4g19"}, c.plan);
        test.child().Settings.Sipuna().playedGames = c.played;
        c.change(test.child().Settings.Sipuna(), test.child().schoolSettings);
        std::set<std::string> games;
        // completed refers to the child's own counter, so the loop itself brings the next draw.
        // The games gathered over all draws must equal the expected set: a held-back one may never
        // show, and the others must come up at some point.
        for (int& completed = test.child().StatisticsCompletedTrainingGames(); completed < 8;
             completed++)  // each draws anew
            for (auto& game : TxGames::TodaysProductSpecificGames(test.child())) games.insert(game);
        CHECK(games == c.games);
    }
}

TEST_CASE("no day begins with the reading game that the last one ended with") {
    ChildTest test(reading, {"a", "b"}, "a;0;3600;1;\nb;0;3600;2;");
    test.child().Settings.Sipuna().playedGames = "b,a";
    for (int& completed = test.child().StatisticsCompletedTrainingGames(); completed < 8; completed++)
        CHECK(TxGames::TodaysProductSpecificGames(test.child()) == Chain{"b", "a"});
}

TEST_CASE("thirty days of each reading plan, for each class") {
    using enum SipunaSettings::TrainingMode;
    const std::set<std::string> withKeyboard{"m4g05", "m4g06", "m4g07", "m4g08", "m4g13"};
    // name marks the failure messages and picks a check below; mode and the two flags set which of
    // the plans applies.
    const struct {
        std::string name;
        SipunaSettings::TrainingMode mode;
        bool isStudy = false, is2019 = false;
    } plans[] = {
        // name, the parents' choice, the school's
        {"Kombiniert", Kombiniert},         {"Lesen", Lesen},
        {"Rechtschreiben", Rechtschreiben}, {"Study-M4", Kombiniert, true},
        {"2019", Kombiniert, false, true},
    };
    ChildTest test(reading, All(TxGames::txsGames));
    SipunaSettings& settings = test.child().Settings.Sipuna();
    // Plays thirty days from an empty history and returns their games. Each game moves the score
    // by percent - 50: at 50 it stands still, at 80 a day of two games adds 60, so 900 grows to
    // 2700. The count of completed games isn't reset, so the draws of one run depend on the runs
    // before it.
    auto thirtyDays = [&](int score, int percent) {
        settings.dynamicTrainingScore = score;
        settings.playedGames = "";
        settings.hasPlayedm4g19 = false;
        settings.m4g05Level = 1;
        std::vector<Chain> days;
        while (days.size() < 30) {
            days.push_back(TxGames::TodaysProductSpecificGames(test.child()));
            for (auto& game : days.back()) {
                test.Play(game);
                settings.dynamicTrainingScore += percent - 50;
                // Play only enters the game in the history; this flag has to be kept by hand, or
                // m4g19 would go on holding its slot.
                settings.hasPlayedm4g19 |= game == "m4g19";
                // From 1, two good games of m4g05 bring the level to 5, where m4g04 opens.
                if (game == "m4g05" && percent >= 80) settings.m4g05Level += 2;
            }
        }
        return days;
    };

    for (auto& plan : plans) {
        settings.trainingMode = plan.mode;
        test.child().schoolSettings.isQuendaStudie2020Participant = plan.isStudy;
        test.child().schoolSettings.use2019StudyTraininsplan = plan.is2019;
        for (int score : {1, 900, 1500, 1800, 2400}) {  // pre-school, then the classes 1 to 4
            for (int percent : {50, 80}) {
                std::vector<Chain> days = thirtyDays(score, percent);
                std::string table;
                for (auto& day : days) table += "  " + Join(day, "+");
                INFO(plan.name, " from ", score, " at ", percent, ":", table);
                std::set<std::string> met;
                std::set<std::set<std::string>> pairs;
                for (size_t i = 0; i < days.size(); i++) {
                    REQUIRE(days[i].size() == 2);
                    // A set of two, so that a+b and b+a count as one pair.
                    pairs.insert({days[i][0], days[i][1]});
                    CHECK(days[i][0] != days[i][1]);
                    CHECK_FALSE((withKeyboard.contains(days[i][0]) && withKeyboard.contains(days[i][1])));
                    // From 1500 on no game may come on two days running; at score 1, with two
                    // games to choose from, that couldn't hold.
                    if (score >= 1500 && i > 0)
                        CHECK(std::ranges::find_first_of(days[i], days[i - 1]) == days[i].end());
                    met.insert(days[i].begin(), days[i].end());
                    if (score == 1 && i < 10) CHECK(met == std::set<std::string>{"m4g01", "m4g02"});
                }
                // Tied to the rows of the app's own plan: changing them can move this number.
                if (plan.name == "Kombiniert" && score == 900 && percent == 80) CHECK(met.size() == 12);
                if (score == 900 && percent == 50) CHECK(pairs.size() >= 9);    // who finds it hard gets no further
                if (score == 2400 && percent == 80) CHECK(pairs.size() >= 15);  // not the same few again and again
            }
        }
    }
}

TEST_CASE("far on in the usual reading plan the pairs keep changing, also while a game is held back") {
    ChildTest test(reading, All(TxGames::txsGames));
    SipunaSettings& settings = test.child().Settings.Sipuna();
    // Stays at 3000, as Play doesn't move the score, so the pairs have to vary without progress.
    settings.dynamicTrainingScore = 3000;
    for (int level : {1, 6}) {  // m4g04 waits for the higher one
        CAPTURE(level);
        settings.m4g05Level = level;
        settings.playedGames = "";
        std::set<std::set<std::string>> pairs;
        for (int day = 0; day < 30; day++) {
            Chain games = TxGames::TodaysProductSpecificGames(test.child());
            pairs.insert({games.begin(), games.end()});
            for (auto& game : games) test.Play(game);
        }
        CHECK(pairs.size() >= 20);
    }
}

TEST_CASE("sixty days bring two different games each, and all that there are") {
    auto& order = TxGames::txr_4_ausgeglichen;
    for (auto edition : {math, reading}) {
        // Reading gets just two games, so both must come up day after day.
        ChildTest test(edition, edition == math ? All(TxGames::txrGames) : Chain{"m4g01", "m4g02"});
        std::map<std::string, int> times;
        std::string table;
        for (int day = 1; day <= 60; day++) {
            test.Sleep();
            REQUIRE_FALSE(test.Begin().empty());
            Chain today = test.child().GamesToPlay();
            std::ranges::reverse(today);  // as they are played
            table += fmt::format("\n{:2}  {}", day, Join(today, "  "));
            CHECK(today.size() == 2);
            CHECK(today[0] != today[1]);
            for (auto& game : today) times[game]++, test.Play(game);
        }
        INFO(table);
        CHECK(times.size() == (edition == math ? std::set(order.begin(), order.end()).size() : 2));
        if (edition == reading)
            for (auto& [game, count] : times) CHECK(count >= 10);
    }
}

TEST_CASE("a school's child is told how the story began, on its first day only") {
    ChildTest test(math, {});
    // Wraps a made-up chain, so that just what the story adds is seen.
    auto around = [] {
        Chain chain{"Game"};
        CutsceneListExtension::AddCutscenes(chain);
        return Join(chain, " ");
    };
    test.Begin();
    CHECK(around() == "CS_01_In Game CS_01_Out");
    test.child().linkedFromAnotherUser = true;
    test.child().schoolSettings.isStoryActive = false;
    CHECK(around() == "Game");
    test.child().schoolSettings.isStoryActive = true;
    CHECK(around() == "TxPanelCutscenes?e00_cs00 CS_01_In Game CS_01_Out");
    TxTobixStoryManager::SetProgressForStoryId(0, 2);
    // At progress 2 the next pair of cutscenes is due and the panel in front falls away.
    CHECK(around() == "CS_02_In Game CS_02_Out");
}
