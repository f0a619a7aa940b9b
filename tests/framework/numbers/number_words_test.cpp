/*
 * Checks how whole numbers turn into German or English words, and how numbers and small
 * calculations are spoken as a chain of sound clips. Both cases walk a table and switch the
 * language through an index on the shared text manager, so each row sets it anew before it asks.
 * What is spoken is found by running the app frame by frame and noting each start of the sound
 * source.
 */
#include "../../app/app_test.h"
#include "app/texts/texts.h"
#include "engine/sound/sound.h"
#include "framework/numbers/number_words.h"

TEST_CASE("numbers are written as words") {
    AppTest test;
    test.Open();
    struct {
        int number;
        const char *german, *english;
    } cases[] = {
        {0, "", ""},
        {1, "eins", "one"},
        {16, "sechzehn", "sixteen"},
        {21, "einundzwanzig", "twenty-one"},
        {40, "vierzig", "forty"},
        {101, "einhunderteins", "one hundred one"},
        {1000, "eintausend", "one thousand"},
        {2005, "zweitausendfünf", "two thousand five"},
        {4321, "viertausenddreihunderteinundzwanzig", "four thousand three hundred twenty-one"},
    };
    for (auto& c : cases) {
        LocManTextManager::instance().currentLanguageIndex = 1;
        CHECK(NumToStringAndAudioNew::GetNumber(c.number) == c.german);
        LocManTextManager::instance().currentLanguageIndex = 3;
        CHECK(NumToStringAndAudioNew::GetNumber(c.number) == c.english);
    }
}

TEST_CASE("numbers and calculations are spoken clip by clip") {
    AppTest test;
    // The length of 0.5 counts below: a clip is expected to take 0.55 seconds with its pause, so
    // the two clips of "21" make 1.1.
    for (const char* clip : {"0", "1", "2", "4", "6", "12", "1+", "20", "100", "1000", "plus", "equals"})
        for (const char* language : {"_de", "_en"})
            test.Clip("resourcestxr", std::string("txr/sfx/numbers/") + clip + language, 0.5);
    test.Open();
    test.Load("speaks", R"({ "objects": [ { "name": "voice", "SoundSource": {}, "NumToStringAndAudioNew": {} } ] })");
    auto& voice = test.Find<NumToStringAndAudioNew>("voice");
    auto& source = test.Find<SoundSource>("voice");

    // Index 1 speaks the ones before the tens, with the clip "1+" in place of "1"; index 2 speaks
    // the tens first.
    struct {
        int language;
        const char *text, *spoken;
    } cases[] = {
        {1, "21", "1+ 20 "},
        {2, "21", "20 1 "},
        {1, "100", "100 "},
        {1, "1112", "1000 100 12 "},
        {1, "0", "0 "},
        {2, "0", "0 "},
        {1, "4 + 2 = 6", "4 plus 2 equals 6 "},
        {1, "x 5 6", "6 "},
    };
    for (auto& c : cases) {
        CAPTURE(c.text);
        LocManTextManager::instance().currentLanguageIndex = c.language;
        // A text without a space is a lone number; the others go through the calculation as they
        // are.
        bool isNumber = !std::strchr(c.text, ' ');
        float seconds = isNumber ? voice.PlayNumberAsAudio(std::atoi(c.text)) : voice.PlayCalculationAsAudio(c.text);
        std::string spoken;
        int frames = 0, clips = 0;
        // A clip is counted when the source goes from silent to playing, so the pause between two
        // clips must last at least one frame.
        for (bool wasPlaying = false; !voice.playAudioFinished; test.Frame(), frames++) {
            if (source.IsPlaying() && !wasPlaying) {
                std::string name = source.clip->name;
                spoken += name.substr(0, name.find('_')) + " ";
                clips++;
            }
            wasPlaying = source.IsPlaying();
        }
        CHECK(spoken == c.spoken);
        CHECK(seconds == doctest::Approx(clips * 0.55f));
        // A frame is a 64th of a second: 1.1 seconds are about 70 frames, give or take a tenth.
        CHECK(frames / 64.0f == doctest::Approx(seconds).epsilon(0.1));
    }

    voice.PlayNumberAsAudio(21);
    test.Frame(5);
    voice.PlayNumberAsAudio(6);  // in place of what it was saying
    // Long enough for the one clip of 6, but too short for the two of 21, so a sequence that went
    // on would still be heard.
    test.Run(0.7f);
    CHECK(voice.playAudioFinished);
    CHECK_FALSE(source.IsPlaying());
}
