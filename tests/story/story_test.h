#pragma once
#include "../app/app_test.h"
#include "app/resources/asset_bundle.h"
#include "engine/data/text.h"
#include "engine/drawing/screen.h"
#include "engine/storage/files.h"
#include "story/cutscene.h"
#include <regex>
#include <set>

/// A story scene with the app's overlay, in which stand-ins play whatever the steps name: every word is a thing, a
/// sound, an item and, with a capital letter, somebody who knows all words as clips. The voice has a mark every second.
struct StoryTest : AppTest {
    StoryTest(const std::string& name, const std::string& steps) {
        static const std::regex words(R"re("([^"]+)"|tx/[\w/]+|[A-Za-z]\w*)re");
        std::set<std::string> clips;
        for (std::sregex_iterator word(steps.begin(), steps.end(), words), end; word != end; ++word)
            clips.insert((*word)[1].matched ? word->str(1) : word->str());

        std::string people, things, sounds, objects, marks;
        auto append = [](std::string& list, const std::string& item) { list += (list.empty() ? "" : ", ") + item; };
        for (int second = 1; second < 200; second++) marks += std::to_string(second) + ";";
        for (const std::string& word : clips) {
            if (word.starts_with("tx/")) Clip("resourcestx", LowerCase(word) + "_de", 200, marks);
            else if (std::isupper(word[0])) {
                append(people, '"' + word + '"');
                append(objects, R"({ "name": ")" + word + R"(", "Character": { "figure": "stand_in" } })");
            } else if (word != "by" && word != "to" && word != "from" && word.find(' ') == word.npos) {
                append(things, '"' + word + '"');
                append(sounds, '"' + word + '"');
                append(objects, R"({ "name": ")" + word + R"(", "Sprite": {}, "PressArea": {} })");
                Clip("stand_ins", word, 1);
                Picture("stand_ins", CS_Tools::ItemPicture(word));
            }
        }
        Character("stand_ins", "stand_in", clips);
        Text("stand_ins", "steps/" + name, steps);
        Screen::Resize(1280, 720);
        Assets::UseFolder(ProgramFolder() + "content");
        Open();
        TxAssetBundle::instance();  // tells what it found before the scene's log begins
        Load(name,
             R"({ "cameras": [ { "name": "Main Camera", "at": [600, 450, -1000], "height": 900 } ], "objects": [ )" +
                 objects +
                 R"(, { "template": "tx/story/Overlay", "name": "overlay" },
                          { "name": "script", "TxCutscene": { "csTools": "overlay", "boneanimations": [)" +
                 people + "], \"gameobjects\": [" + things + "], \"audioClips\": [" + sounds + "] } } ] }");
    }

    CS_Tools& Tools() { return Find<CS_Tools>("overlay"); }
    int Step() { return GetFieldValue<int>(Find<TxCutscene>("script"), "step"); }  // the next one
};
