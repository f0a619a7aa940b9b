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
        {true, "class_2", 1500, Mode::Lesen},
    };
    for (auto& each : cases) {
        CAPTURE(each.grade);
        MenuTest app(R"({"children": [{"name": "Mia"}]})", "reading");
        Subuser& child = app.Child();
        child.linkedFromAnotherUser = each.school;
        child.Settings.Sipuna().trainingMode = Mode::Lesen;
        app.Click("Mia");
        auto& next = app.Find("class").Child("buttons/next")->Need<Button>();
        CHECK_FALSE(next.Works());
        app.Find<Toggle>(each.grade).Set(true);
        app.Run(0.1f);
        next.Click();
        app.Run(0.5f);
        if (!each.school) {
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

TEST_CASE("without a child nobody is asked, and an open question just closes") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})", "reading");
    CHECK_FALSE(VelmorMessageBoxSipunaTrainingsplanSelect::IsAskingForClassNecessary());
    VelmorMsgBox::Show(VelmorMsgBox::SipunaTrainingsplanSelect);
    app.Run(1);
    Scenes::First<VelmorMessageBoxSipunaTrainingsplanSelect>()->OnSaveSubuser();
    app.Run(1);
    CHECK_FALSE(Scenes::Find("class_1"));
}
