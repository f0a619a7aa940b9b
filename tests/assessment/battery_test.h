#pragma once
#include "../framework/game_test.h"
#include "app/sound/voice.h"
#include "assessment/shared/result_manager.h"
#include "assessment/shared/test_procedure.h"
#include "engine/input/events.h"
#include "engine/input/input.h"
#include "framework/player.h"

/// A child in the middle of the math assessment:
///
///     BatteryTest child;
///     child.OpenAt("Test_RE", "3");     its player has got it to item 3, which has just appeared
///     child.Keys({Key::Alpha7, Key::Space});
struct BatteryTest : GameTest {
    using Awaited = GuidedScene::Awaited;
    enum Column { Grade = 1, Language, Id = 4, Correct, Given, WasCorrect, Milliseconds };

    explicit BatteryTest(const std::string& grade = "2") { BeginRun(grade); }

    void BeginRun(const std::string& grade) {
        Results().Grade(grade);
        Results().StartTest();
    }
    ResultManager& Results() { return ResultManager::Instance(); }
    TestProcedure& Test() { return *Scenes::First<TestProcedure>(); }
    Awaited Awaits() { return Scenes::First<GuidedScene>()->Awaits(); }

    /// For as long as a whole test may take.
    void Await(const std::function<bool()>& condition) {
        for (int frames = 0; !condition(); frames++, Frame())
            if (frames > 64 * 600) FAIL(WaitingTasks());
    }
    void PlayUntil(const std::function<bool()>& condition, int percent = 100) {
        Ref<Player> player = Scenes::First<Player>();
        player->Begin(percent);
        Await(condition);
        if (player) player->Rest();
    }
    void AwaitItem() {
        Await([&] { return Awaits() == Awaited::Answer; });
    }
    void OpenAt(const std::string& scene, const std::string& item) {
        Open(scene);
        PlayUntil([&] { return Test().CurrentItem().id == item && Awaits() == Awaited::Answer; });
    }
    static bool HasEnded() { return TxSceneLoader::instance().IsInTransition(); }

    /// Each counts in the next frame, and is let go in the one after.
    void Keys(std::initializer_list<Key> keys) {
        for (Key key : keys) {
            Input::KeyDown(key);
            Input::KeyUp(key);
            Frame(2);
        }
    }
    void TouchAt(Vec2 pixels, int finger = 0) {
        Input::PointerDown(finger, pixels);
        Input::PointerUp(finger, pixels);
        Frame(2);
    }
    void Touch(const std::string& name, int finger = 0) {
        REQUIRE(Scenes::Find(name));
        TouchAt(Hand::MiddleOf(*Scenes::Find(name)), finger);
    }

    /// From its id on, without the time: "3 26 26 True 19 + 7 = X Addition".
    static std::string Told(const MixedRow& row) {
        std::vector<std::string> cells;
        for (size_t column = Id; column < row.size(); column++)
            if (column != Milliseconds) cells.push_back(row[column].Text());
        return Join(cells, " ");
    }
    std::string LastRow() { return Told(Test().Rows().back()); }
};
