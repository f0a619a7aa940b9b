/*
 * Checks the automatic player: that it reaches the end of a scene with the wanted share of right
 * answers, and that no quick tap gets lost. `Sorting` is a small game that opens for one answer at
 * a time; `SortingPlayer` looks whether it waits and taps one of its buttons, whose click comes
 * back to the game as an answer. After the tenth answer the "on" button appears, and its click
 * loads the next scene.
 */
#include "../engine/interface/touch_test.h"
#include "engine/input/script.h"
#include "engine/interface/widgets.h"
#include "framework/player.h"

/// Asks for the left or the right button, ten times, then leads to another scene.
class Sorting : public Component {
public:
    void Started() override { Ask(); }
    void Left() { Answer('l'); }
    void Right() { Answer('r'); }

    bool waits = false;
    std::string answers;

private:
    void Ask() { waits = true; }
    void Answer(char side) {
        // Reads and clears the flag in one step, so a second tap before the next `Ask` adds no
        // answer.
        if (!std::exchange(waits, false)) return;
        answers += side;
        // The button starts inactive, so the search has to include hidden objects. Before the
        // tenth answer the game asks again after a second instead.
        if (answers.size() == 10) Scenes::Find("on", Hidden::Included)->Show();
        else After(1, [this] { Ask(); });
    }
    SCENE_VALUES(Sorting, Component, Left, Right)
};

class SortingPlayer : public Player {
    Task Play() override {
        // One run gives one answer at most and ends at once while nothing is asked, so ten answers
        // need it to run again and again.
        if (!Need<Sorting>().waits) co_return;
        co_await Seconds{2};
        co_await Tap(Scenes::Find(AnswersRight() ? "right" : "left"));
    }
    SCENE_VALUES(SortingPlayer, Player)
};
COMPONENT(Sorting)
COMPONENT(SortingPlayer)

/// Taps what comes in the place of a button as soon as it is there.
class HastyPlayer : public Player {
    Task Play() override {
        for (const char* name : {"first", "second"}) co_await Tap(Scenes::Find(name));
        co_await Signal();  // for ever
    }
    SCENE_VALUES(HastyPlayer, Player)
};
COMPONENT(HastyPlayer)

TEST_CASE("a player plays its scene to the end, right in the share of tasks that is asked for") {
    // The order is expected exactly, not just the share: 70 gives seven r and three l spread over
    // the ten tasks, and 50 gives turns.
    struct {
        int percent;
        const char* answers;
    } cases[] = {
        {100, "rrrrrrrrrr"},
        {0, "llllllllll"},
        {70, "lrrlrrlrrr"},
        {50, "lrlrlrlrlr"},
    };
    for (auto& c : cases) {
        CAPTURE(c.percent);
        TouchTest scene(R"({
            "cameras": [ { "name": "camera", "at": [600, 450, -1000] } ],
            "objects": [ { "name": "sheet", "Canvas": {}, "children": [
                { "name": "left", "at": [-300, 0], "Rectangle": { "size": [200, 200] }, "Button": { "click": "game/Sorting.Left" } },
                { "name": "right", "at": [300, 0], "Rectangle": { "size": [200, 200] }, "Button": { "click": "game/Sorting.Right" } },
                { "name": "on", "tags": ["GoesOn"], "active": false, "Rectangle": { "size": [200, 200] }, "Button": {} } ] },
              { "name": "game", "Sorting": {}, "SortingPlayer": {} } ] })");
        Scripts::Begin(fmt::format("play {}", c.percent));
        std::string answers;
        // Copies the answers before the next scene is loaded, because the checks come only after
        // the game's scene has been replaced.
        scene.Find<Button>("on").clicked.Add(nullptr, [&] {
            answers = scene.Find<Sorting>("game").answers;
            SceneFile::GiveScene("next", R"({ "objects": [] })");
            Scenes::Load("next");
        });
        scene.Until([] { return !Scripts::IsRunning(); });
        CHECK(answers == c.answers);
        CHECK(Scenes::ActiveName() == "next");
    }
}

TEST_CASE("a player that is faster than a person loses no tap") {
    // Both buttons have the same place and size. The click on "first" hides it, and the player
    // taps "second" with no wait between, so that tap must find the button that has just come
    // free.
    TouchTest scene(R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [
        { "name": "second", "Rectangle": { "size": [200, 200] }, "Button": {} },
        { "name": "first", "Rectangle": { "size": [200, 200] }, "Button": {} } ] },
      { "name": "game", "HastyPlayer": {} } ] })");
    scene.Find<Button>("first").clicked.Add(nullptr, [] { Scenes::Find("first")->Hide(); });
    bool isTapped = false;
    scene.Find<Button>("second").clicked.Add(nullptr, [&] { isTapped = true; });
    scene.Find<Player>("game").Begin(100);
    scene.Run(1);
    CHECK(isTapped);
}
