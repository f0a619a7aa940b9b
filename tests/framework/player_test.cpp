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
        if (!std::exchange(waits, false)) return;
        answers += side;
        if (answers.size() == 10) Scenes::Find("on", Hidden::Included)->Show();
        else After(1, [this] { Ask(); });
    }
    SCENE_VALUES(Sorting, Component, Left, Right)
};

class SortingPlayer : public Player {
    Task Play() override {
        if (!Need<Sorting>().waits) co_return;
        co_await Seconds{2};
        co_await Tap(Scenes::Find(AnswersRight() ? "right" : "left"));
    }
    SCENE_VALUES(SortingPlayer, Player)
};
COMPONENT(Sorting)
COMPONENT(SortingPlayer)

TEST_CASE("a player plays its scene to the end, right in the share of tasks that is asked for") {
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
