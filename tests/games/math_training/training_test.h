#pragma once
#include "../../framework/game_test.h"
#include "app/sound/voice.h"
#include "framework/boxes/number_box.h"
#include "framework/hud/ui_control.h"

/// A child in one of the math training games.
struct TrainingTest : GameTest {
    using GameTest::GameTest;

    UIControl& Hud() { return Find<UIControl>("UI_CONTROL"); }
    /// By its path, hidden or not: "scroll/text".
    Object& At(const std::string& path) {
        Object* part = Find(path.substr(0, path.find('/'))).Child(path.substr(path.find('/') + 1));
        REQUIRE_MESSAGE(part, "there is no '", path, "'");
        return *part;
    }
    void OpenAndSkip(const std::string& scene) {
        Open(scene);
        Hud().HideHelp();
    }
    void UntilTutorialEnds() {
        for (int second = 0; !Find("TutorialBox").IsShown(); second++) {
            REQUIRE(second < 120);
            Run(1);
        }
    }
    void UntilClockRuns() {
        Until([&] { return Hud().p_script_clock->m_active; });
    }
    void UntilRow() {
        Until([&, before = Rows().size()] { return Rows().size() > before; });
    }

    /// The latest row's cell in that column.
    const MixedValue& Latest(const std::string& column) {
        for (size_t i = 0; i < Rows().at(0).size(); i++)
            if (Rows()[0][i].Text() == column) return Rows().back().at(i);
        throw std::runtime_error("there is no column " + column);
    }
    /// The names of the columns behind "trial".
    std::string OwnColumns() { return Row(0).substr(Row(0).find("trial ") + 6); }

    /// Skips the tutorial just after each of its marks, and lets `check` look at the first task.
    void SkipAtEachMark(const std::string& scene, int marks, const std::function<void()>& check) {
        for (int mark = 1; mark <= marks; mark++) {
            CAPTURE(mark);
            Open(scene);
            int passed = 0;
            LocalizationManager::OnTrigger.Add(&Hud(), [&passed] { passed++; });
            while (passed < mark) Until([&, before = passed] { return passed > before; });
            LocalizationManager::OnTrigger.RemoveAll(&Hud());
            Run(0.7f);
            Hud().HideHelp();
            UntilClockRuns();
            Run(3);
            check();
        }
    }
};
