/*
 * Plays a child's mistakes to TxCoachingManager and checks which help comes, when, and what it
 * does to the rest of the game. CoachingTest swaps a few coachings for empty ones and loads the
 * GlobalManager; its Answer opens a round, sends the mistakes, asks whether a coaching became
 * active, and taps that away before the next round. Other tests start a coaching directly and
 * watch its slides, buttons, speech and music as time runs. Counts of mistakes and of help already
 * shown carry over from one Answer to the next, so the order of calls within a test matters. The
 * last test leaves the real coachings in place and checks their content.
 */
#include "../engine/scene_test.h"
#include "app/scenes/scene_loader.h"
#include "app/settings/build_settings.h"
#include "app/sound/voice.h"
#include "engine/assets/assets.h"
#include "engine/clock.h"
#include "engine/interface/widgets.h"
#include "engine/storage/files.h"
#include "framework/coaching/coaching_frame.h"
#include "framework/coaching/coaching_manager.h"
#include "framework/hud/tablet_pause.h"
#include <set>

namespace {

using enum TxCoachingManager::Trigger;

/// A child that makes mistakes in one game after the other. Coachings are empty but for their names.
struct CoachingTest : SceneTest {
    CoachingTest() {
        Assets::UseFolder(ProgramFolder() + "content");
        TxGameModuleManager::gameModule(VelmorSettings::GameModule::Ravolin);
        for (std::string name : {"ga01", "ga05", "tutorial", "i1a", "i1b", "i1c"}) Give("txr", name);
        for (std::string name : {"ga02", "ga03"}) Give("tx", name);
        Load("Game", R"({ "objects": [ { "template": "GlobalManager" } ] })");
    }

    /// Answers so many tasks with the same mistakes. Gives the names of what was shown, one each time.
    std::string Answer(std::vector<TxCoachingManager::Trigger> mistakes, int times = 1) {
        std::string shown;
        for (; times > 0; times--) {
            TxCoachingManager::NextRound();
            // All mistakes of a round are sent before the question whether help is due, so several
            // can count towards the same answer.
            for (auto each : mistakes) TxCoachingManager::SendTrigger(each);
            if (!TxCoachingManager::CheckForActiveCoaching()) continue;
            // Cuts the instance's name at the first bracket, to leave the plain name of the
            // coaching. Without a bracket, find gives npos and the whole name is kept.
            shown += Find("slides").Child(0)->name.substr(0, Find("slides").Child(0)->name.find('(')) + " ";
            Tap();
        }
        return shown;
    }
    /// Goes on as soon as that is possible.
    void Tap() {
        // The button appears only when the coaching has played through, so this waits for it. The
        // click stops the voice at once, but the coaching stays active a little longer; without
        // the second wait the next round would begin under it.
        Until([&] { return Scenes::Find("goOn"); });
        CHECK(TxCoachingManager::CheckForActiveCoaching());
        Find<Button>("goOn").Click();
        CHECK_FALSE(LocalizationManager::IsPlaying());
        Until([] { return !TxCoachingManager::CheckForActiveCoaching(); });
    }
    void NextScene(const std::string& name) { Load(name, R"({ "objects": [] })"); }

private:
    static void Give(const std::string& folder, const std::string& name) {
        // A coaching without slides or words, so that Answer needn't sit through speech.
        SceneFile::GiveTemplate(folder + "/coachings/coaching_" + name,
                                R"({ "TxCoachingPrefab": {}, "name": ")" + name + "\" }");
    }
};

}  // namespace

TEST_CASE("mistakes that come again and again bring help") {
    // The mistakes are sent together in each of so many rounds, and shown lists the coachings in
    // order, each followed by a space. Seven rounds without an answer bring ga02 in the third and
    // the sixth; the seventh starts a new count.
    struct {
        std::vector<TxCoachingManager::Trigger> mistakes;
        int times;
        std::string shown;
    } cases[] = {
        {{ga02_3xNoAnswer}, 2, ""},
        {{ga02_3xNoAnswer}, 7, "ga02 ga02 "},  // counted anew each time
        {{ga03_TooFast}, 9, "ga03 "},
        {{ga01_close, ga01_close}, 2, "ga01 "},  // the mistakes count, not the answers
        {{ga01_close}, 9, "ga01 "},
        {{tutorial_All_Wrong, ga02_3xNoAnswer}, 3, "ga02 "},
        {{i1b_Game_1_20erFalsch, ga05_CalculationWrong}, 8, "i1b ga05 "},
        {{tutorial_All_Wrong, ga01_close}, 10, "ga01 tutorial "},  // exactly so many
        {{All_AnswerCorrectNoTrigger}, 20, ""},
    };
    for (auto& c : cases) {
        CoachingTest child;
        CAPTURE(EnumName(c.mistakes[0]));
        // At double speed mistakes must neither bring help nor be counted. If they were, the two
        // rounds of the first case would add up to four with the two at normal speed, and ga02
        // would come.
        Clock::Scale(2);  // an impatient developer
        CHECK(child.Answer(c.mistakes, c.times) == "");
        // Back to normal before the same mistakes are sent again, this time to be counted.
        Clock::Scale(1);
        CHECK(child.Answer(c.mistakes, c.times) == c.shown);
    }
}

TEST_CASE("special help waits as long as a general rule holds, even for help that was shown already") {
    CoachingTest child;
    CHECK(child.Answer({ga01_close}, 3) == "ga01 ");
    // In the third round both mistakes have come three times. The rule for ga01 holds again and,
    // though its help is used up, keeps i1b back; a round later i1b gets through.
    CHECK(child.Answer({ga01_close, i1b_Game_1_20erFalsch}, 3) == "");
    CHECK(child.Answer({ga01_close, i1b_Game_1_20erFalsch}) == "i1b ");
}

TEST_CASE(
    "a game is interrupted by two instructions and two advices at most, and each comes once until the main menu") {
    CoachingTest child;
    CHECK(child.Answer({i1a_Game_1_MengenAuf20erFalsch}, 3) == "i1a ");
    CHECK(child.Answer({i1b_Game_1_20erFalsch}, 3) == "i1b ");
    // The third instruction in the same game is refused, though its mistake came as often as those
    // before it.
    CHECK(child.Answer({i1c_Game_1_100erFalsch}, 3) == "");
    CHECK(child.Answer({ga02_3xNoAnswer}, 9) == "ga02 ga02 ga02 ");  // doesn't count
    CHECK(child.Answer({ga01_close}, 3) == "ga01 ");
    CHECK(child.Answer({ga05_CalculationWrong}, 5) == "ga05 ");
    // ga02 doesn't use up the allowance for advice, but it is held back once ga01 and ga05 have
    // done so.
    CHECK(child.Answer({ga02_3xNoAnswer}, 3) == "");

    // A new game allows further instructions, so i1c may come now, but i1a stays used up until the
    // main menu.
    child.NextScene("Game_2_ZS3");
    CHECK(child.Answer({i1a_Game_1_MengenAuf20erFalsch}, 3) == "");
    CHECK(child.Answer({i1c_Game_1_100erFalsch}, 3) == "i1c ");

    child.NextScene("TxMainMenu");
    CHECK(child.Answer({i1a_Game_1_MengenAuf20erFalsch}, 3) == "i1a ");
}

TEST_CASE("a child leafs through an instruction, and sees it again") {
    CoachingTest child;
    // Replaces the empty i1a from the constructor. Four children but three sound files: "empty"
    // has nothing in it and must be passed over, so the slides are a, b and c.
    SceneFile::GiveTemplate("txr/coachings/coaching_i1a",
                            R"({ "TxCoachingPrefab": { "optionalAudioFilePerSlide":
               ["txr/coachings/coaching_i1b_1", "txr/coachings/coaching_i1b_2", "txr/coachings/coaching_i1b_3"] },
             "children": [ { "name": "a", "children": [ {} ] }, { "name": "empty" },
             { "name": "b", "children": [ {} ] }, { "name": "c", "children": [ {} ] } ] })");
    TxCoachingManager::instance().ShowCoachingForTestingOnlyDontUseOtherwise("i1a");
    // Names the slide that is fully visible. While one fades into the next none is at opacity 1,
    // which gives an empty string, or "end" once the button to go on is there.
    auto shown = [&] {
        for (const char* slide : {"a", "b", "c"})
            if (Object* there = Scenes::Find(slide); there && there->Need<CanvasGroup>().Opacity() == 1)
                return std::string(slide);
        return std::string(Scenes::Find("goOn") ? "end" : "");
    };
    child.Until([&] { return shown() == "a"; });
    // Each pair is the button clicked and the slide expected after it. Going back from a leads
    // round to c, but going on from c does not lead to a.
    for (auto [button, slide] : {std::pair{"next", "b"},
                                 {"previous", "a"},
                                 {"previous", "c"},
                                 {"previous", "b"},
                                 {"next", "c"},
                                 {"next", "c"}}) {  // the last one stays for a moment
        std::string before = shown();
        child.Find<Button>(button).Click();
        // The change comes between 2.8 and 3.1 seconds after the click. Until then the old slide
        // stays without its voice, the clicked button is lit and a second click is ignored.
        child.Run(2.8f);
        CHECK_FALSE(LocalizationManager::IsPlaying());
        child.Find<Button>("previous").Click();  // does not count any more
        CHECK(shown() == before);
        CHECK(Scenes::Find("lit")->Parent()->name == button);
        child.Run(0.3f);
        CHECK(shown() == slide);
    }
    child.Until([&] { return shown() == "end"; });
    CHECK_FALSE(Scenes::Find("tutorial"));
    child.Find<Button>("again").Click();
    // Seen again, the slides follow each other with no click at all.
    for (const char* next : {"a", "b", "c", "end"}) child.Until([&] { return shown() == next; });  // by themselves
}

TEST_CASE("who is asked whether to hear the tutorial, leaves that wish to the game") {
    CoachingTest child;
    // isRepeatTutorial makes the coaching end with "tutorial" in place of "again".
    SceneFile::GiveTemplate("txr/coachings/coaching_ga01", R"({ "TxCoachingPrefab": { "isRepeatTutorial": true } })");
    TxCoachingManager::instance().ShowCoachingForTestingOnlyDontUseOtherwise("ga01");
    child.Until([] { return Scenes::Find("tutorial") != nullptr; });
    CHECK_FALSE(Scenes::Find("again"));
    CHECK_FALSE(TxCoachingManager::TakeWishForTutorial());
    child.Find<Button>("tutorial").Click();
    child.Until([] { return !TxCoachingManager::CheckForActiveCoaching(); });
    CHECK(TxCoachingManager::TakeWishForTutorial());
    // Taking the wish clears it, so a second question gets no.
    CHECK_FALSE(TxCoachingManager::TakeWishForTutorial());
}

TEST_CASE("help brings the scene's own button to close it") {
    CoachingTest child;
    // The button is in the scene from the start but inactive, and Find passes over inactive
    // objects. It must come up about one second after the help begins.
    child.Load("Game_2_ZS3", R"({ "objects": [ { "name": "Button Close", "active": false } ] })");
    TxCoachingManager::instance().ShowCoachingForTestingOnlyDontUseOtherwise("ga01");
    child.Run(0.9f);
    CHECK_FALSE(Scenes::Find("Button Close"));
    child.Run(0.2f);
    CHECK(Scenes::Find("Button Close"));
}

TEST_CASE("help goes with its scene, and the next game begins without") {
    CoachingTest child;
    TxSceneLoader::instance().PlayMusic(Assets::Find<SoundClip>("txr/sfx/ambient/game_20"), true, 1);
    child.Run(1);
    auto hasMusic = [] {
        // Looks for a playing source in the music group, so that voices and effects don't count as
        // music.
        return std::ranges::any_of(Sound::All(), [](auto* source) {
            return source->group == SoundSource::Group::Music && source->IsPlaying();
        });
    };
    CHECK(hasMusic());
    TxCoachingManager::instance().ShowCoachingForTestingOnlyDontUseOtherwise("ga01");
    CHECK_FALSE(hasMusic());
    child.Run(2.9f);
    CHECK_FALSE(LocalizationManager::IsPlaying());  // first one sees him
    child.Run(1);
    CHECK(TxCoachingManager::CheckForActiveCoaching());
    CHECK(Scenes::Find("dim"));
    CHECK_FALSE(Scenes::Find("goOn"));  // Tobix still speaks
    child.NextScene("Game_2_ZS3");
    CHECK_FALSE(TxCoachingManager::CheckForActiveCoaching());
    CHECK_FALSE(Scenes::Find("dim"));
    // Nobody called PlayMusic again: the music that the help silenced comes back by itself when
    // the scene changes.
    CHECK(hasMusic());
}

TEST_CASE("in a pause music and help stand still like all else") {
    CoachingTest child;
    auto& menu = *Scenes::First<TabletPause>();
    TxSceneLoader::instance().PlayMusic(Assets::Find<SoundClip>("txr/sfx/ambient/game_20"), true, 1);
    // Writes down each playing sound with its place in the clip, leaving out those that belong to
    // the pause menu itself. Equal strings before and after mean that nothing moved on.
    auto heard = [] {
        std::string places;
        for (SoundSource* source : Sound::All())
            if (source->IsPlaying() && !source->object().GetAbove<TabletPause>())
                places += fmt::format("{} {} ", source->clip->name, source->Place());
        return places;
    };
    for (bool helps : {false, true}) {
        CAPTURE(helps);
        // The first time round music is playing; the second time the help has silenced it and its
        // own sound is what must stand still.
        if (helps) TxCoachingManager::instance().ShowCoachingForTestingOnlyDontUseOtherwise("ga02");
        child.Run(3.5f);
        menu.SetPaused(true);
        // Lets the pause take hold before the places are noted down.
        child.Frame(2);
        std::string before = heard();
        // Two empty strings would be equal too, so something must be heard for the comparison to
        // mean anything.
        CHECK(before != "");
        child.Run(30);
        CHECK(heard() == before);
        menu.SetPaused(false);
    }
}

TEST_CASE("developers try out mistakes, see what came of them, and begin anew") {
    CoachingTest child;
    child.NextScene("Coaching Testscene");
    auto& manager = TxCoachingManager::instance();
    // Three tries bring the help, the next three don't because it was shown already, and after the
    // triggers are deleted it comes once more. So deleting clears the memory of what was shown as
    // well as the counts.
    for (bool comes : {true, false, true}) {
        for (int i = 0; i < 3; i++) manager.TryTrigger("ga03_TooFast");
        CHECK(TxCoachingManager::CheckForActiveCoaching() == comes);
        if (comes) child.Tap();
        else manager.DeleteCoachingTriggers();
        if (!comes)
            CHECK(child.Find<Text>("triggers").Words().ends_with("ga03_TooFast\nCOACHING: All triggers cleared"));
    }
    manager.ShowCoachingForTestingOnlyDontUseOtherwise("i_txs_ie_i");
    CHECK(TxCoachingManager::CheckForActiveCoaching());  // of the other edition
    child.NextScene("Game_2_ZS3");
    child.Run(6);
    TxCoachingManager::SendTrigger(ga03_TooFast);
    CHECK_FALSE(Scenes::Find("triggers"));  // children don't
}

TEST_CASE("every coaching that a game can ask for has words for each slide and step, and plays to its end") {
    // Left out of the check, though rules name them.
    const std::set<std::string> neverAskedFor{"i_txs_h_still", "i_txs_doppelvokale", "i_txs_ss"};
    // Several rules can lead to the same coaching; the set plays each name once.
    std::set<std::string> names;
    for (const auto& rule : TxCoachingManager::Rules())
        if (!neverAskedFor.contains(rule.coaching)) names.insert(rule.coaching);

    // SceneTest rather than CoachingTest, whose constructor would put empty coachings in place of
    // the real ones.
    SceneTest scene;
    Assets::UseFolder(ProgramFolder() + "content");
    scene.Load("Coaching Testscene", R"({ "objects": [ { "template": "GlobalManager" } ] })");  // for both editions
    for (const std::string& name : names) {
        CAPTURE(name);
        TxCoachingManager::instance().ShowCoachingForTestingOnlyDontUseOtherwise(name);
        REQUIRE(TxCoachingManager::CheckForActiveCoaching());
        auto& coaching = scene.Find("slides").Child(0)->Need<TxCoachingPrefab>();
        auto& slides = coaching.object().Children();
        // Slides and sound files are matched by index below, so their numbers must agree before
        // the loop starts.
        REQUIRE(slides.size() == coaching.optionalAudioFilePerSlide.size());
        for (size_t i = 0; i < slides.size(); i++) {
            const std::string& clip = coaching.optionalAudioFilePerSlide[i];
            CAPTURE(clip);
            // The hidden children of a slide are the steps that appear while it is spoken. They
            // are counted before any time has run, while they are still hidden.
            auto steps = std::ranges::count_if(slides[i]->Children(), [](Object* each) { return !each->IsShown(); });
            for (const char* language : {"_de", "_en"}) {
                CHECK(Assets::Find<SoundClip>(clip + language));
                auto marks = Assets::Find<TextAsset>(clip + language);
                // A clip without timing text counts as having no marks, which is right for a slide
                // without hidden steps. Otherwise each step needs exactly one mark, in both
                // languages.
                CHECK((marks ? LocalizationManager::ParseTiming(marks->text).size() : 0) == size_t(steps));
            }
        }
        // Waits in whole seconds for at most three minutes, so a coaching that gets stuck fails at
        // the next line instead of running for ever.
        for (int seconds = 0; seconds < 180 && !Scenes::Find("goOn"); seconds++) scene.Run(1);
        REQUIRE(Scenes::Find("goOn"));
        scene.Find<Button>("goOn").Click();
        scene.Until([] { return !TxCoachingManager::CheckForActiveCoaching(); });
    }
}
