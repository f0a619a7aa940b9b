/*
 * Drives the question after a child's school class from the menu, the way a parent would tap
 * through it, and then reads what it has left in the child's settings. The cases build a family
 * from JSON in a MenuTest, change the children by hand and tap a card, or open the box directly
 * with VelmorMsgBox::Show. The answers come in a fixed order: a toggle is set, time runs so that
 * the box can take notice, and then the button leads on.
 */
#include "app/message_boxes/message_box.h"
#include "menu_test.h"
#include "parents/class_question.h"

TEST_CASE("the class says where a child's reading begins; what it dwells on is its school's matter, if it has one") {
    using Mode = SipunaSettings::TrainingMode;
    struct {
        bool school;
        std::string grade;
        int score;
        Mode mode;
    } cases[] = {
        {false, "class_3", 1800, Mode::Rechtschreiben},
        {false, "class_0", 0, Mode::Rechtschreiben},
        {true, "class_2", 1500, Mode::Lesen},
    };
    for (auto& each : cases) {
        CAPTURE(each.grade);
        MenuTest app(R"({"children": [{"name": "Mia"}]})", "reading");
        Subuser& child = app.Child();
        child.linkedFromAnotherUser = each.school;
        // Reading is set beforehand, so that a school child's untouched mode can be told from the
        // choice of writing that the others make below.
        child.Settings.Sipuna().trainingMode = Mode::Lesen;
        app.Click("Mia");
        app.Click("ask me");
        CHECK(bool(Scenes::Find("class_0")) == !each.school);
        auto& next = app.Find("class").Child("buttons/next")->Need<Button>();
        CHECK_FALSE(next.Works());
        app.Find<Toggle>(each.grade).Set(true);
        app.Run(0.1f);
        next.Click();
        app.Run(0.5f);
        if (!each.school) {
            // Only a child without a school is asked a second question, whether to dwell on
            // writing.
            app.Find<Toggle>("writing").Set(true);
            app.Click("ok");
        }
        app.Until([] { return Scenes::ActiveName() != "TxMainMenu"; });
        CHECK(child.Settings.Sipuna().dynamicTrainingScore == each.score);
        CHECK(child.Settings.Sipuna().trainingMode == each.mode);
    }
}

TEST_CASE("the class is asked for once, and only where reading is trained") {
    struct {
        std::string edition;
        void (*change)(Subuser&);
        bool asked;
    } cases[] = {
        {"reading", [](Subuser&) {}, true},
        {"reading", [](Subuser& child) { child.Settings.Sipuna().dynamicTrainingScore = 1; }, false},
        {"reading", [](Subuser& child) { child.StatisticsCompletedTrainingGames() = 1; }, false},
        {"reading", [](Subuser& child) { child.Data.TobixD.data.emplace_back(); }, false},
        {"math", [](Subuser&) {}, false},
    };
    for (auto& each : cases) {
        CAPTURE(&each - cases);
        MenuTest app(R"({"children": [{"name": "Mia"}]})", each.edition);
        each.change(app.Child());
        app.Click("Mia");
        CHECK(bool(Scenes::Find("class_1")) == each.asked);
    }
}

TEST_CASE("with nothing to ask the box closes at once, unless it is told to stay") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})");
    app.client().Subusers->SelectActive(0);
    for (bool stays : {false, true}) {
        TaskHandle box = VelmorMsgBox::Show(VelmorMsgBox::SipunaTrainingsplanSelect, {}, {stays});
        app.Run(1);
        CHECK(box.IsRunning() == stays);
    }
}

TEST_CASE("without a child it asks for which of the first six, and leaves out those that others decide about") {
    MenuTest app(R"({"children": [{}, {}, {}, {}, {}, {}, {}]})", "reading");
    app.Child(0).linkedFromAnotherUser = true;
    app.Child(1).Data.TobixD.data.emplace_back();
    VelmorMsgBox::Show(VelmorMsgBox::SipunaTrainingsplanSelect);
    app.Run(1);
    std::string offered;
    // The family has seven children, but only six entries come. The first child is linked to a
    // school and the second has a result already, so both are shown but can't be chosen: n, n,
    // then four times y.
    for (auto* entry : app.Find("which child").AllBelow<Toggle>()) offered += entry->Works() ? "y" : "n";
    CHECK(offered == "nnyyyy");
    CHECK_FALSE(app.Find<Button>("this child").Works());
    CHECK(app.Find<Button>("no answer").Works());

    // The entries count from one, so "4" is Child(3) below, and class_4 becomes a score of 2400.
    app.Find<Toggle>("4").Set(true);
    app.Frame();
    app.Click("this child");
    app.Find<Toggle>("class_4").Set(true);
    app.Frame();
    app.Find("class").Child("buttons/next")->Need<Button>().Click();
    app.Run(0.5f);
    app.Click("ok");
    CHECK(app.Child(3).Settings.Sipuna().dynamicTrainingScore == 2400);
}
