/*
 * Takes the games, tests and coin hunt of two editions through four kinds of pause. A simulated
 * player brings a scene to the point where an answer would count; then the pause begins, the
 * game's state is written out as text, fingers and keys interfere, and the text must still be the
 * same. A last case lets long pauses pass and checks that neither the remaining time nor the
 * recorded times contain them.
 */
#include "../framework/game_test.h"
#include "app/message_boxes/message_box.h"
#include "assessment/coin_hunt/coin_hunt.h"
#include "assessment/shared/result_manager.h"
#include "assessment/shared/test_procedure.h"
#include "engine/data/numbers.h"
#include "engine/drawing/text.h"
#include "engine/input/events.h"
#include "engine/input/input.h"
#include "flow/game_catalogue.h"
#include "framework/hud/tablet_pause.h"
#include "framework/hud/ui_control.h"
#include "framework/loops/reading_game.h"
#include "framework/player.h"
#include "parents/app_menu.h"
#include <algorithm>
#include <set>

namespace {

// Null in a scene without this control, so callers check it wherever such a scene can come up.
UIControl* Hud() { return Scenes::First<UIControl>(); }
TabletPause& PauseMenu() { return *Scenes::First<TabletPause>(); }

// A way to interrupt the game and the way back. Both are plain function pointers, so the lambdas
// in the table cannot capture anything and must look up their objects when called.
struct Pause {
    std::string name;
    void (*begin)();
    void (*end)();
};
const Pause pauses[] = {
    {"help box", [] { Hud()->ShowHelp(); }, [] { Hud()->HideHelp(); }},
    {"pause menu", [] { PauseMenu().SetPaused(true); }, [] { PauseMenu().SetPaused(false); }},
    {"message box", [] { VelmorMsgBox::Show(VelmorMsgBox::InternetConnectionCheck); },
     [] { VelmorMessagebox::lastSpawnedMessageboxGameobject->OnEndMessageBoxInstant(); }},
    {"drawer", [] { AppMenu::instance().OnShowMenu(); }, [] { AppMenu::instance().OnCloseMenu(); }},
};

/// Whether an answer would count now, in a scene of any kind.
bool AwaitsAnswer() {
    // The first kind of scene found decides. A GameLoop that waits for input is not enough by
    // itself: it falls through to the last line, where its clock has to be running as well.
    if (auto* test = Scenes::First<TestProcedure>()) return test->Awaits() == GuidedScene::Awaited::Answer;
    if (auto* hunt = Scenes::First<LerntestNeu>()) return hunt->IsWaitingForAnswer();
    if (auto* game = Scenes::First<TxGameBase>()) return game->IsAwaitingAnswer();
    if (auto* game = Scenes::First<GameLoop>(); game && !game->IsWaitingForInput()) return false;
    return Hud()->p_script_clock->m_active;
}

// Whatever runs on without the time scale belongs to the pause and is left out of the comparison.
bool IsOfGame(const Component& part) { return !part.object().RunsWithoutTimeScale(); }

/// A child in every scene that asks it something: games, tests and the coin hunt.
struct EveryTask : GameTest {
    explicit EveryTask(TarnukAPI::TxProduct edition) : GameTest(edition) {
        CopyTemplate("tx/menu/AppMenu");
        for (auto& game : TxGames::GamesOfEdition())
            if (SceneFile::HasScene(game.sceneName)) scenes.push_back(game.sceneName);
        // The tests belong to this one edition; for the other the list ends with its games.
        if (edition != TarnukAPI::TxProduct::Ravolin) return;
        for (auto* tests : {&TxGames::txrTobixTest, &TxGames::txrProgressTest})
            for (auto& test : *tests) scenes.push_back(test.sceneName);
        for (const char* scene : {"Instructions", "End"}) std::erase(scenes, scene);
        // The tests share this one manager, so a grade is set and a test started before any of
        // their scenes is entered.
        ResultManager::Instance().Grade("2");
        ResultManager::Instance().StartTest();
    }

    bool IsGame(const std::string& scene) { return TxGames::GetTxGameDefinitionFromSceneName(scene); }
    void Enter(const std::string& scene) {
        Open(scene);
        if (Hud()) Hud()->HideHelp();  // skips the tutorial
    }
    // Returns at once if the condition already holds. Otherwise a player that answers everything
    // rightly takes over until it does, and is then put to rest so that it does not act during the
    // pause.
    void PlayUntil(const std::function<bool()>& condition) {
        if (condition()) return;
        Ref<Player> player = Scenes::First<Player>();
        player->Begin(100);
        // One second is counted for every 64 frames, and the 300th count fails the case with the
        // waiting tasks as its message, so a scene that is stuck cannot loop for ever.
        for (int seconds = 0; !condition(); Frame())
            if (Clock::Frame() % 64 == 0) REQUIRE_MESSAGE(++seconds < 300, WaitingTasks());
        player->Rest();
    }

    /// All that an answer could change.
    std::string Look() {
        auto* test = Scenes::First<TestProcedure>();
        std::string look = fmt::format("rows {} ", test ? test->Rows().size() : Rows().size());
        bool standsStill = Clock::IsHeld();  // a test's clock runs on, and may begin a sound that has to wait
        for (SoundSource* sound : Sound::All())
            if (IsOfGame(*sound) && sound->IsPlaying() && (standsStill || sound->Place() > 0))
                look += fmt::format("{} {} ", sound->clip->name, sound->Place());
        // While the clock runs, texts and positions may change by themselves, so just the rows and
        // the sounds already under way are compared.
        if (!standsStill) return look;
        for (Text* text : Scenes::All<Text>())
            if (IsOfGame(*text)) look += text->Words() + " ";
        for (PressArea* area : PressArea::All())
            look += fmt::format("{} {} ", area->object().Position().x, area->object().Position().y);
        return look;
    }

    /// Fingers lie on things of the game, each time on others.
    void PutFingersDown() {
        std::vector<Vec2> places;
        auto add = [&](const Component& thing) {
            Vec2 pixels;
            // Things under the UIControl are left out, as are those that a hand could not reach at
            // the moment.
            bool isThing = IsOfGame(thing) && !thing.object().GetAbove<UIControl>();
            if (isThing && Hand::WhyNot(thing.object(), pixels).empty()) places.push_back(pixels);
        };
        for (PressArea* each : PressArea::All()) add(*each);
        for (Control* each : Scenes::All<Control>()) add(*each);
        fingers.clear();
        // The index carries on from call to call: with six places the first call takes 0 to 3, the
        // next 4, 5, 0 and 1.
        for (int finger = 1; finger <= 4 && !places.empty(); finger++)
            Input::PointerDown(finger, fingers[finger] = places[next++ % places.size()]);
        Frame();
    }
    void LiftFingers() {
        for (auto [finger, place] : fingers) Input::PointerUp(finger, place), Input::PointerGone(finger);
        Frame(2);
    }

    /// Where no button of the pause itself lies.
    static bool IsFree(Vec2 pixels) {
        Object* there = Input::Under(pixels);
        return !there || !there->GetAbove<Control>();
    }
    // Starts from 7 by 4 points, 180 pixels apart, with an upward or downward swipe, a sideways
    // one and a tap at each. A gesture that would begin or end on a control is left out, since it
    // could end the pause. Press, movement and release each get a frame of their own.
    void SwipeAndTap() {
        for (int x = 100; x < 1280; x += 180)
            for (int y = 90; y < 720; y += 180)
                for (Vec2 way : {Vec2{0, -170}, Vec2{170, 0}, Vec2{0, 0}}) {
                    Vec2 from{float(x), float(y)};
                    if (!IsFree(from) || !IsFree(from + way)) continue;
                    Input::PointerDown(0, from), Frame();
                    Input::PointerMoved(0, from + way), Frame();
                    Input::PointerUp(0, from + way), Frame();
                }
    }
    /// All keys but those that lead out of a pause.
    void PressKeys() {
        // The keys stay down after this; LetGoOfKeys() must follow, or they would still be held in
        // the next round.
        for (int key = 1; key < int(Key::Mouse1); key++)
            if (!NameOf(Key(key)).empty() && Key(key) != Key::Escape && Key(key) != Key::Menu) Input::KeyDown(Key(key));
        Input::TextTyped("1234567890+-abcdefghijklmnopqrstuvwxyz ");
        Frame(2);
    }
    void LetGoOfKeys() {
        Input::CancelAll();
        Frame(2);
    }

    /// Tells whether the game stood still meanwhile: a test's clock runs on below the drawer.
    bool Pause(const ::Pause& pause, const std::function<void()>& meddle) {
        pause.begin();
        // The pause gets two frames to take hold before the state to compare with is written down.
        Frame(2);
        bool stoodStill = Clock::IsHeld();
        std::string before = Look();
        meddle();
        // A second more, so that a late reaction to the meddling would show as well.
        Run(1);
        CHECK(Look() == before);
        pause.end();
        Run(0.4f);
        return stoodStill;
    }

    std::vector<std::string> scenes;
    std::map<int, Vec2> fingers;
    size_t next = 0;
};

}  // namespace

TEST_CASE("in a pause nothing of the game answers, and nothing of it sounds") {
    for (auto edition : {TarnukAPI::TxProduct::Ravolin, TarnukAPI::TxProduct::Sipuna}) {
        EveryTask child(edition);
        for (auto& scene : child.scenes) {
            CAPTURE(scene);
            child.Enter(scene);
            for (auto& pause : pauses) {
                if (!Hud() && pause.name == "help box") continue;
                CAPTURE(pause.name);
                // Fingers that were down before; to some things the press was an answer already.
                child.PlayUntil(AwaitsAnswer);
                // First round: the fingers go down before the pause and are lifted during it.
                child.PutFingersDown();
                child.Pause(pause, [&] { child.LiftFingers(); });
                child.Run(2);  // what was answered by then is judged

                child.PlayUntil(AwaitsAnswer);
                child.Frame(2);
                bool stoodStill = child.Pause(pause, [&] {
                    child.SwipeAndTap();
                    child.PressKeys();
                });
                // Where the clock ran on, the task may have timed out meanwhile, so the question
                // is still sure to be open just when it was held.
                if (stoodStill) CHECK(AwaitsAnswer());
                child.LetGoOfKeys();
            }
        }
    }
}

TEST_CASE("eleven minutes in the pause menu, and eleven away, cost no game anything") {
    constexpr double elevenMinutes = 660;
    for (auto edition : {TarnukAPI::TxProduct::Ravolin, TarnukAPI::TxProduct::Sipuna}) {
        EveryTask child(edition);
        for (auto& scene : child.scenes) {
            if (!child.IsGame(scene)) continue;
            CAPTURE(scene);
            child.Enter(scene);
            child.PlayUntil(AwaitsAnswer);
            child.Frame(2);
            float left = Hud()->Clock_GetTimer();
            PauseMenu().SetPaused(true);
            child.Frame();
            Clock::PassInBackground(elevenMinutes);  // while the menu is open
            child.Frame();
            PauseMenu().SetPaused(false);
            App::GoAway(elevenMinutes);
            child.Frame(2);
            CHECK(Hud()->Clock_GetTimer() == doctest::Approx(left).epsilon(0.01));

            // Row 0 is the heading, so the number of rows so far is the index of the next one. The
            // minimum of 1 covers a game that has recorded nothing yet.
            size_t rows = std::max<size_t>(child.Rows().size(), 1);
            child.PlayUntil([&] { return child.Rows().size() > rows && AwaitsAnswer(); });  // and the next task comes
            CHECK(Scenes::ActiveName() == scene);
            for (const std::string& cell : Split(Replace(child.Row(int(rows)), ",", " "), ' '))
                CHECK(ReadFloat(cell).value_or(0) < elevenMinutes * 1000);  // none counts as thinking
        }
    }
}
