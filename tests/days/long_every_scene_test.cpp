#include "../app/start_test.h"
#include "../engine/troubles.h"
#include "app/scenes/scene_loader.h"
#include "backend/children/subusers.h"
#include "engine/drawing/screen.h"
#include "engine/input/events.h"
#include "engine/input/hand.h"
#include "engine/interface/widgets.h"
#include "engine/random.h"
#include "framework/player.h"
#include "parents/app_menu.h"
#include <algorithm>
#include <random>

namespace {

bool IsTrouble(LogKind kind, const std::string& text) {
    bool isRefusedLetter = text == "Input exceeded maxChars";  // a full gap takes no more
    return kind != LogKind::Log && !isRefusedLetter;
}

/// A little brother who has got hold of the tablet. He touches whatever is there, and at once what has just appeared.
class LittleBrother {
public:
    explicit LittleBrother(SceneTest& app) : app(app) {}

    void Touch(Troubles& troubles) {
        for (int frames = Dice(60); frames > 0 && !appeared; frames--) Wait();
        if (!appeared && !things.empty() && Dice(4)) appeared = things[Dice(int(things.size()))];
        Vec2 from = Somewhere(), there;
        bool isAimed = appeared && Hand::WhyNot(*appeared, there).empty();
        if (isAimed) from = there;
        Vec2 to = Dice(6) ? from : Somewhere();
        troubles.doing = ", touched " + (isAimed ? appeared->name : "the screen");
        appeared = nullptr;
        int finger = Dice(8) ? 0 : 1;
        Input::PointerMoved(finger, from);
        Input::PointerDown(finger, from);
        for (int i = 1; i <= 4; i++) {
            Wait();
            Input::PointerMoved(finger, from + (to - from) * (i / 4.f));
        }
        Input::PointerUp(finger, to);
        Wait();
    }

private:
    int Dice(int sides) { return int(random() % sides); }
    Vec2 Somewhere() { return {100.f + Dice(1180), float(Dice(720))}; }
    /// Pauses and ways out would keep him from the rest. He meets them all the same, now and then.
    static bool IsWayOut(const Object& thing) {
        for (const char* name : {"help", "skipBTN", "home", "gui_right"})
            if (thing.name == name) return true;
        return thing.IsBelow(AppMenu::IfThere()->object());
    }

    void Wait() {
        app.Frame();
        if (Scenes::Changes() == changes) return;
        changes = Scenes::Changes();
        auto before = std::exchange(things, {});
        for (Control* each : Scenes::All<Control>()) things.push_back(&each->object());
        for (PressArea* each : PressArea::All()) things.push_back(&each->object());
        std::erase_if(things, [](auto& each) { return IsWayOut(*each); });
        for (auto& each : things)
            if (std::ranges::find(before, each) == before.end()) appeared = each;
    }

    SceneTest& app;
    std::mt19937 random{7};
    std::vector<Ref<Object>> things;  // that can be pressed
    uint64_t changes = 0;             // of the scene, as of when they were found
    Ref<Object> appeared;
};

/// A child of an edition, and the way into each scene that there is for it.
struct EveryScene : StartTest {
    explicit EveryScene(const std::string& edition) : StartTest(edition) {
        Random().Seed(7);
        Screen::Resize(1280, 720);
        Do(R"(account {"accepted": true, "children": [{"gold": 100, "gameSettings": {"sipuna": {"dynamicTrainingScore": 900}}}]})");
        Start();
        Until([&] { return IsAtMenu(); });
        for (std::string bundle : {"cutscenes", edition == "math" ? "ravolin" : "sipuna", "reward", "system"})
            std::ranges::copy(Bundle::Open(Assets::Folder() + "/" + bundle)->Scenes(), std::back_inserter(scenes));
        std::erase(scenes, "TxDevMenu");  // there a touch starts the autopilot
    }

    /// Whoever has just chosen a story is led there first.
    void Enter(const std::string& scene) {
        client().Subusers->SelectActive(0);
        auto stands = [] { return !TxSceneLoader::instance().IsInTransition(); };
        for (int tries = 0; tries < 2 && (tries == 0 || Scenes::ActiveName() != scene); tries++) {
            Until(stands);
            TxSceneLoader::instance().PopulateScenes({scene});
            TxSceneLoader::instance().SceneEnded();
            Until(stands);
        }
        REQUIRE(Scenes::ActiveName() == scene);
    }

    std::vector<std::string> scenes;
};

}  // namespace

TEST_CASE("whatever is touched at whatever moment, nothing breaks, and the way to the next scene is free") {
    for (std::string edition : {"math", "reading"}) {
        CAPTURE(edition);
        EveryScene app(edition);
        Troubles troubles(IsTrouble);
        LittleBrother brother(app);
        for (auto& scene : app.scenes) {
            app.Enter(scene);
            for (int i = 0; i < 400; i++) brother.Touch(troubles);
        }
        CHECK(troubles.told == "");
    }
}

TEST_CASE("scenes leave nothing behind") {
    for (std::string edition : {"math", "reading"}) {
        CAPTURE(edition);
        EveryScene app(edition);
        std::map<std::string, size_t> before;
        for (int round = 1; round <= 3; round++)
            for (auto& scene : app.scenes) {
                CAPTURE(scene);
                app.Enter(scene);
                if (auto* player = Scenes::First<Player>()) player->Begin(80);
                app.Run(30);
                app.Enter("TransitionScene");
                app.Run(5);
                size_t now = References::Count();
                if (round == 3) CHECK(now <= before[scene]);  // the first visits may bring what stays
                before[scene] = now;
            }
    }
}
