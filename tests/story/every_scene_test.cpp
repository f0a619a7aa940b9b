/*
 * Plays the story scenes of the content bundle by touches and compares what is heard with what is
 * seen. The source of a voice clip is turned into one set of speakers per stretch between marks.
 * Whenever a mark is raised during play, the next set is taken and its speakers' figures are
 * searched for a sounding clip. After the scene has been left, the same list shows whether words
 * were cut off.
 */
#include "../app/app_test.h"
#include "../engine/troubles.h"
#include "app/settings/build_settings.h"
#include "app/sound/voice.h"
#include "app/texts/texts.h"
#include "engine/assets/assets.h"
#include "engine/data/text.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/input/script.h"
#include "engine/storage/files.h"
#include "story/cutscene.h"
#include <regex>
#include <set>

namespace {

using Speakers = std::set<std::string>;

/// Who speaks before the first mark of a scene's clip, who after that one, and so on, as its source tells.
std::vector<Speakers> SpeakersOf(const std::string& clip, const std::string& language) {
    // The speaker carries over from line to line and across marks until a name in brackets
    // replaces it. With "speaker: tobix" and "de: a | [elf] b" the result is {tobix}, {elf}.
    std::string speaker, text;
    bool isMeant = false;
    for (const std::string& line :
         Split(*ReadFile(ProgramFolder() + "../content/resourcestx/tx/cutscenes/" + clip + ".voice"), '\n')) {
        if (line.empty() || line.starts_with("//")) continue;
        if (line.starts_with("speaker:")) speaker = Trim(line.substr(8));
        // An unindented line opens a section and an indented one continues it, so a translation
        // may span several lines. The three characters cut off below are the "de:" or the
        // indentation.
        if (line[0] != ' ') isMeant = line.starts_with(language + ":");
        if (isMeant) text += line.substr(3) + " ";
    }
    // The timed form has to stand before the bare bar, otherwise "|1.5|" would be read as two
    // marks with a word between them.
    static const std::regex pieces(R"(\|(\+?)([\d.]+)\||\||\[(\w+)\]|[^|\[ ]+)");
    std::vector<Speakers> stretches(1);
    for (std::sregex_iterator piece(text.begin(), text.end(), pieces), end; piece != end; ++piece) {
        if ((*piece)[2].matched) {
            if (piece->length(1) == 0) stretches.assign(1, {});  // what came before belongs to the creation scene
        } else if ((*piece)[3].matched) speaker = piece->str(3);
        else if (piece->str() == "|") stretches.emplace_back();
        else stretches.back().insert(speaker);
    }
    return stretches;
}

/// The clips of a speaker's figures in view, unless one of them moves the mouth. A voice may come from outside.
std::string SilentFigures(const std::string& speaker) {
    // Speakers whose figures go by another name in the clips; others are looked up under their
    // own.
    static const std::map<std::string, std::string> figureOf = {{"tobix", "guide"}, {"elf", "el"}};
    static const std::regex sounds("talk|panic|hatschi|superHappy", std::regex::icase);
    std::regex figure("[/_]" + (figureOf.contains(speaker) ? figureOf.at(speaker) : speaker));
    std::string clips;
    for (Object* root : Scenes::Roots())
        for (Character* each : root->AllBelow<Character>()) {
            if (!std::regex_search(each->Shown()->name, figure) || each->Playing().ends_with("empty")) continue;
            if (!Camera::Main()->View().Contains(each->Bounds().Centre())) continue;
            // One sounding figure is enough, even if others of the same speaker in view stay
            // still. An empty result also comes when no figure is in view.
            if (std::regex_search(each->Playing(), sounds)) return "";
            clips += each->object().name + " plays '" + each->Playing() + "' ";
        }
    return clips;
}

void PlayByTouches(const std::string& scene, const std::string& language, const std::string& ending = "") {
    CAPTURE(language);
    SceneTest test;
    Troubles troubles;
    Assets::UseFolder(ProgramFolder() + "content");
    LocManTextManager::instance().currentLanguageIndex = language == "de" ? 1 : 2;
    using Edition = VelmorSettings::GameModule;
    // Set on both branches, so that the edition of an earlier run doesn't stay for the next.
    TxGameModuleManager::gameModule(ending == "_lega" ? Edition::Sipuna : Edition::Ravolin);
    Screen::Resize(1024, 768);
    Scenes::Load(scene);
    test.Frame();
    REQUIRE(Scenes::ActiveName() == scene);

    // "CS_12_Out" with the ending "_lega" looks for the clip "12_out_lega".
    auto speakers = SpeakersOf(LowerCase(scene.substr(3)) + ending, language);
    auto& script = test.Find<TxCutscene>("script");
    size_t marks = 0;
    LocalizationManager::OnTrigger.Add(&script, [&] {
        // The field holds the number of the step to come, so one less is the step now running.
        int step = GetFieldValue<int>(script, "step") - 1;
        CAPTURE(step);
        // The first mark checks the first set, whose words have just been spoken. A mark more than
        // the source has makes at() throw.
        for (const std::string& speaker : speakers.at(marks++)) CHECK(SilentFigures(speaker) == "");
    });

    Scripts::Begin("play 100");
    float seconds = 0;
    bool speaks = false;
    // The limit of 19200 frames, 300 seconds at 64 frames a second, ends the loop if the scene
    // gets stuck.
    for (int frames = 0; Scenes::ActiveName() == scene && frames < 300 * 64; frames++) {
        // Asked before the frame, because the frame that leaves the scene would already have
        // changed the answer.
        speaks = LocalizationManager::IsPlayingOrPaused();
        // Time in which something tagged as going on is there doesn't count towards the limit
        // below.
        if (Scenes::AllTagged("GoesOn").empty()) seconds += 1.f / 64;
        test.Frame();
    }
    CHECK(Scenes::ActiveName() != scene);
    CHECK(troubles.told == "");
    CHECK(seconds <= (scene == "CS_30_Out" ? 150 : 100));
    // If the voice was still on at the end, the stretch after the last mark was cut off too and
    // must be empty. With three stretches and two marks heard, the third is checked in that case,
    // and none if the voice had finished.
    for (size_t unheard = speaks ? marks : marks + 1; unheard < speakers.size(); unheard++)
        CHECK_MESSAGE(speakers[unheard].empty(), "the end cuts off the words after mark ", unheard);
}

}  // namespace

TEST_CASE("every story scene is played to its end by touches, in time, and whoever is heard moves the mouth") {
    for (const std::string& scene : Bundle::Open(ProgramFolder() + "content/cutscenes")->Scenes()) {
        if (scene == "CS_KidCreate") continue;  // needs the service
        SUBCASE(scene.c_str()) {
            PlayByTouches(scene, "de");
            PlayByTouches(scene, "en");
            if (scene == "CS_12_Out" || scene.starts_with("CS_13")) PlayByTouches(scene, "de", "_lega");
        }
    }
}
