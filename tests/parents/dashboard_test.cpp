/*
 * Opens the results box from a child's card and checks what a parent reads there: the calendar,
 * the advice on rhythm, the next test, and the columns of tests and coin hunts. DashboardTest sets
 * English first and offers ways to open the box, read its texts and turn its days into letters. A
 * test changes the child's data before it calls OpenBox, because the box shows what was there when
 * it was built. Cells and columns are also checked directly, without a box.
 */
#include "app/message_boxes/message_box.h"
#include "app/sound/voice.h"
#include "app/texts/texts.h"
#include "engine/clock.h"
#include "engine/data/text.h"
#include "engine/input/events.h"
#include "engine/sound/sound_device.h"
#include "menu_test.h"
#include "parents/app_menu.h"
#include "parents/dashboard/dashboard.h"

using namespace dashboard;
using std::chrono::days;

namespace {

struct DashboardTest : MenuTest {
    explicit DashboardTest(const std::string& past = "{}", const std::string& edition = "math")
        : MenuTest(R"({"children": [{"name": "Mia", "past": )" + past + "}]}", edition) {
        Speak("EN", 2);
    }
    // Voice and texts keep their language apart, so both have to be set: index 2 goes with EN here
    // and 1 with DE.
    void Speak(const char* voice, int texts) {
        LocalizationManager::Language(voice);
        LocManTextManager::instance().currentLanguageIndex = texts;
    }
    void OpenBox() {
        // The box of an earlier call goes at once, so that Find can't meet its old texts when a
        // loop opens the results again.
        if (box) DestroyNow(&box->object());
        Find("Mia").Child("results")->Need<Button>().Click();
        box = VelmorMessagebox::lastSpawnedMessageboxGameobject;
        Run(0.5f);
    }
    std::string Words(const char* name) { return Find<::Text>(name).PlainWords(); }
    /// A letter for each day: played, day off, not counted; today's is a capital.
    std::string Calendar() {
        std::string letters;
        for (Object* day : Find("calendar").Children()) {
            char letter = 'n';
            if (day->Need<Sprite>().ColourOf() == Colour::Bytes(0x5C, 0xC6, 0x58)) letter = 'p';
            if (day->Need<Sprite>().ColourOf() == Colour::Bytes(0x45, 0x82, 0x92)) letter = 'o';
            letters += day->Child("today")->IsShown() ? char(std::toupper(letter)) : letter;
        }
        return letters;
    }
    // The days go into the list in the order given, whatever their dates are, which lets a test
    // put an older day behind a newer one.
    void PlayedOn(const std::vector<int>& daysAgo) {
        Child().Data.playedDates.clear();
        for (int ago : daysAgo) Child().Data.playedDates.emplace_back().Date = DateTime::Now() - days(ago);
    }
    void GoToWeekday(int weekday) {
        // Goes forward only, by 0 to 6 days: from a Wednesday (3) to a Monday (1) it is (1 - 3 +
        // 7) % 7 = 5 days, and on the wanted weekday itself none.
        App::GoAway(86400 * ((weekday - Weekday(DateTime::Now()) + 7) % 7));
        Run(3);
    }

    Ref<VelmorMessageboxCanvas> box;
};

bool Has(const std::string& text, std::string_view part) { return text.find(part) != text.npos; }

}  // namespace

TEST_CASE("the calendar holds four whole weeks, and counts from the child's first day") {
    DashboardTest app;
    CHECK(Weekday({2024, 4, 1}) == 1);
    // There are 28 letters, Monday first. On a Monday, today is the 22nd letter and the child's
    // first day, four days ago, the 18th; on a Sunday, today is the last. Days before the first
    // one and after today are n.
    for (auto [weekday, letters] :
         {std::pair(1, "nnnnnnnnnnnnnnnnnpoopOnnnnnn"), {7, "nnnnnnnnnnnnnnnnnnnnnnnpoopO"}}) {
        app.GoToWeekday(weekday);
        app.PlayedOn({1, 4});  // the older result was sent later
        app.OpenBox();
        CHECK(app.Calendar() == letters);
        // The calendar begins on the Monday three weeks before this week's: 21 days back from a
        // Monday, 27 from a Sunday.
        DateTime monday = DateTime::Today() - days(20 + weekday);
        CHECK(app.Find("calendar").GetBelow<::Text>()->Words() == monday.Text("d"));
    }
}

TEST_CASE("three to four days a week are the right rhythm, once there is a week to judge by") {
    DashboardTest app;
    // The averages are the days played, times seven, divided by the days since the first one.
    // Today counts only if it was played: {6, 5, 4, 0} makes 4 * 7 / 7 = 4.0, while six days up to
    // yesterday are no whole week yet. {12, 9, 7, 4, 2} makes 5 * 7 / 12 = 2.9, just too few.
    struct {
        std::vector<int> daysAgo;
        std::string says, average;
    } cases[] = {
        {{}, "After a week", ""},
        {{6, 5, 4, 3, 2, 1}, "After a week", ""},
        {{6, 5, 4, 0}, "keep it up", "4.0"},
        {{14, 12, 9, 7, 4, 2}, "keep it up", "3.0"},
        {{12, 9, 7, 4, 2}, "We recommend", "2.9"},
        {{12, 11, 9, 7, 5, 4, 2}, "We recommend", "4.1"},
        {{8, 7, 6, 5, 4, 3}, "We recommend", "5.3"},  // 5.25
        {{90}, "After a week", ""},
    };
    for (auto& each : cases) {
        CAPTURE(&each - cases);
        app.PlayedOn(each.daysAgo);
        app.OpenBox();
        CHECK(Has(app.Words("rhythm"), each.says));
        CHECK(Has(app.Words("rhythm"), each.average));
    }
}

TEST_CASE("the next test is offered after sixty games, with the warning, and only where there is one") {
    struct {
        std::string edition;
        int games;
        std::string says;
        bool offered;
    } cases[] = {{"math", 50, ": 40", false},
                 {"math", 90, "now", true},
                 {"reading", 50, ": 40", false},
                 {"reading", 90, "now", false}};
    for (auto& each : cases) {
        CAPTURE(&each - cases);
        DashboardTest app(R"({"assessments": [8]})", each.edition);
        // The last test was at 30 games, so 50 games leave 60 - 20 = 40 to go, and 90 are just
        // enough.
        app.Child().Settings.Ravolin().lastTestCompletedGamesCount = 30;
        app.Child().Settings.Ravolin().completedGamesCount = each.games;
        app.OpenBox();
        CHECK(Has(app.Words("next test"), each.says));
        CHECK(app.Find("statistics").Child("warning")->IsActive());
        REQUIRE(app.Find("offer").Child("warning")->IsActive() == each.offered);
        if (!each.offered) continue;
        SoundDevice::isMuted = true;
        app.Click("start test");
        SoundDevice::isMuted = false;
        app.Click("play anyway");
        app.Until([] { return Scenes::ActiveName() == "Instructions"; });
        // The open box holds the clock; a test begun from it would stand still if the hold stayed.
        CHECK_FALSE(Clock::IsHeld());
    }
}

TEST_CASE("results that the backend doesn't take are on their way, not missing") {
    DashboardTest app;
    Subuser& child = app.Child();
    auto heading = [&](const char* page) {
        return app.Find(page).Child("grid/columns/content")->GetBelow<::Text>()->PlainWords();
    };
    // From here on the test backend answers with an error, so both saves below fail.
    app.Ask("PUT", "/test/behaviour", {{"path", "/prod_v5/*"}, {"answer", 500}});
    CHECK_FALSE(app.Wait(child.Data.Tobix.EvaluateAndSave({}, {}, TobixMathData(child.id))));
    app.OpenBox();
    CHECK(Has(app.Words("next test"), "still being sent"));
    CHECK(heading("statistics") == "on its way");
    CHECK(heading("coin hunts") == "nothing yet");
    CHECK_FALSE(app.Wait(child.Data.Nubbet.Save({}, {})));
    app.OpenBox();
    CHECK(heading("coin hunts") == "on its way");
}

TEST_CASE("each column opens its own report, the newest one first") {
    DashboardTest app(R"({"assessments": [29, 15, 1]})");
    app.OpenBox();
    auto buttons = app.Find("statistics").Child("grid")->AllBelow<Button>();
    REQUIRE(buttons.size() == 3);
    for (int column = 0; column < 3; column++) {
        // The data are kept oldest first and the columns the other way round: column 0 is data[2]
        // and is called test 3.
        auto& test = app.Child().Data.Tobix.data[2 - column];
        app.log.clear();
        buttons[column]->Click();
        CHECK(Has(app.log, fmt::format("/en/TobixM24F/Mia%20-%20TOBIX-Test%20{}%20-%20{}.pdf?q={}&", 3 - column,
                                       test.EndDate.Text(DatePattern::Date), test.id)));
    }
    CHECK(app.Find("coin hunts").Child("grid")->AllBelow<Button>().empty());
}

TEST_CASE("cells tell dates and values as the language does") {
    DashboardTest app;
    auto& hunt = app.Child().Data.Nubbet.data.emplace_back();
    hunt.earnedCoins = 31;
    hunt.additionCorrect = 20;
    hunt.rowWrong = 10;
    hunt.averageReactionTimeCorrect = 1800;
    hunt.averageReactionTimeWrong = 2600;
    auto values = [&] { return Join(Columns(StatisticType::Nubbet, &app.Child()).at(0).content, "|"); };
    // 415 minutes before midnight is 17:05 on the day before.
    DateTime yesterday = DateTime::Today() - std::chrono::minutes(415), longAgo{2017, 1, 2, 11, 34};

    // 20 right of 30 are 66.67%, which is cut, not rounded. The time is the plain middle of both
    // averages, (1800 + 2600) / 2 = 2200 ms; weighted by the answers it would be 2.1s.
    CHECK(values() == "31|20 / 0|0 / 0|0 / 10|66%|2.2s");
    CHECK(DateCell({yesterday}) == "<color=white><size=40>Yesterday 5:05 PM</size></color>");
    CHECK(RemoveTags(DateCell({longAgo})) == "01/02 11:34 AM");
    app.Speak("DE", 1);
    CHECK(values().ends_with("2,2s"));
    // With no time for wrong answers, that of the right ones stands alone; the plain middle would
    // give 0.9 s.
    hunt.averageReactionTimeWrong = 0;  // it made no mistake
    CHECK(values().ends_with("1,8s"));
    CHECK(RemoveTags(DateCell({yesterday})) == "Gestern 17:05");
    CHECK(RemoveTags(DateCell({longAgo})) == "02.01. 11:34");
}

TEST_CASE("values change their colours at fixed bounds") {
    // Numbers change at 25 and 11, percentages at 80 and 50, and a bare zero is grey. In a pair
    // the colour comes from the place, not from the size, so the 0 of "0 / 3" is green.
    std::pair<const char*, const char*> cases[] = {
        // value, as it is shown
        {"25", "<color=#5CC658>25</color>"},
        {"24", "<color=#F4B700>24</color>"},
        {"11", "<color=#F4B700>11</color>"},
        {"10", "<color=#3B579D>10</color>"},
        {"0", "<color=#95989A>0</color>"},
        {"0 / 0", "<color=#95989A>0 / 0</color>"},
        {"0 / 3", "<color=#5CC658>0</color> / <color=#3B579D>3</color>"},
        {"80%", "<color=#1ABC31>80</color>%"},
        {"79%", "<color=#E9BF41>79</color>%"},
        {"50%", "<color=#E9BF41>50</color>%"},
        {"49%", "<color=#001C83>49</color>%"},
        {"0%", "<color=#95989A>0%</color>"},
    };
    for (auto [value, shown] : cases) CHECK(ValueCell(value, StatisticType::TobixTest) == WrapTextSize(shown, 80));
    CHECK(ValueCell("25", StatisticType::Nubbet) == "<size=80>25</size>");
}

TEST_CASE("three locks held together lead from the menu to the dashboard, which is Tom's without a child") {
    DashboardTest app;
    AppMenu::instance().OnShowResults();
    app.Run(0.5f);
    auto keys = [&](auto stroke, std::initializer_list<Key> all) {
        for (Key key : all) stroke(key);
        app.Frame(2);
    };
    // All three keys go down here, but never together, as 1 is released before 3 comes; that must
    // not open the way.
    keys(Input::KeyDown, {Key::Alpha1, Key::Alpha2});
    keys(Input::KeyUp, {Key::Alpha1});
    keys(Input::KeyDown, {Key::Alpha3});
    CHECK_FALSE(app.Find<Button>("to results").Works());
    keys(Input::KeyDown, {Key::Alpha1});
    keys(Input::KeyUp, {Key::Alpha1, Key::Alpha2, Key::Alpha3});
    app.Click("to results");

    CHECK(Has(app.Words("whose"), "Tom"));
    CHECK_FALSE(app.Find("offer").IsActive());
    auto buttons = app.Find("statistics").Child("grid")->AllBelow<Button>();
    CHECK(buttons.size() == 6);
    for (Button* report : buttons) CHECK_FALSE(report->Works());
}

TEST_CASE("the help opens on the page that is seen") {
    for (auto [edition, onTests] : {std::pair("math", "test"), {"reading", "reading"}}) {
        DashboardTest app("{}", edition);
        app.OpenBox();
        for (std::string slide : {"day", onTests, "hunt"}) {
            app.Click("explain");
            auto& help = *VelmorMessagebox::lastSpawnedMessageboxGameobject;
            CHECK(help.object().Child("page/pages/content")->Child(0)->name.starts_with(slide));
            app.Click("close topic");
            app.Click("next page");
        }
    }
}

TEST_CASE("the start picture goes, however early the results are opened") {
    DashboardTest app;
    app.Restart();
    app.UseContent();
    app.Start();
    app.Until([&] { return app.IsAtMenu(); });
    VelmorMsgBox::Show(VelmorMsgBox::KidDashboard);
    app.Run(2);
    // The box holds the clock by now, so the picture has to go without waiting for time that
    // stands still.
    CHECK(Clock::IsHeld());
    CHECK_FALSE(Scenes::Find("start picture"));
}
