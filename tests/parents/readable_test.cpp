/*
 * Checks the laid-out letters of the texts in the menu, the message boxes and some scenes, not
 * just their words. One test shows that a name full of markup appears unchanged, the other that
 * long translations aren't squeezed too small. Both walk through the enum of boxes, so a box added
 * there is covered without a change here.
 */
#include "app/message_boxes/message_box.h"
#include "app/scenes/scene_loader.h"
#include "app/texts/texts.h"
#include "engine/data/text.h"
#include "engine/drawing/text.h"
#include "menu_test.h"
#include "parents/info_pages.h"

/// To what part of their size the words had to shrink.
static float Shrunk(const Text& text) {
    // Starting from the full size gives 1 for a text without letters. A text of size 40 whose
    // smallest letter is 24 gives 0.6.
    float smallest = text.Size();
    for (auto& letter : text.Layout().letters) smallest = std::min(smallest, letter.size);
    return smallest / text.Size();
}

TEST_CASE("a name is shown letter by letter, whatever is in it") {
    // Read as markup, the tag would vanish from the letters or blow up the name.
    const std::string name = "<size=5000>^2Mia";
    MenuTest app(fmt::format(R"({{"accepted": true, "children": [{{"name": "{}", "gold": 100}}]}})", name));
    auto check = [&](std::string_view place) {
        CAPTURE(place);
        for (Text* text : Scenes::All<Text>(Hidden::Included)) {
            if (text->Words().find("Mia") == std::string::npos) continue;
            std::u32string shown;
            // The layout holds what is drawn; the words alone would contain the name even if the
            // tag were swallowed.
            for (auto& letter : text->Layout().letters) shown += letter.letter;
            CHECK_MESSAGE(Utf8(shown).find(name) != std::string::npos, text->object().name);
        }
    };
    check("the menu");
    app.client().Subusers->SelectActive(0);
    for (auto box : EnumValues<VelmorMsgBox::TobixMessageboxes>()) {
        if (box == VelmorMsgBox::SwitchEpisodeNotification) continue;  // it wants two stories
        VelmorMsgBox::Show(box);
        app.Frame(3);
        check(EnumName(box));
        // Each box is removed before the next one, so its texts aren't checked under another's
        // name.
        if (auto shown = VelmorMessagebox::lastSpawnedMessageboxGameobject) DestroyNow(&shown->object());
    }
    for (const char* scene : {"Treasure", "CoinGame", "BadgeBook", "Lerntest2", "End"}) {
        TxSceneLoader& loader = TxSceneLoader::instance();
        app.Until([&] { return !loader.IsInTransition(); });
        loader.PopulateScenes({scene});
        loader.SceneEnded();
        app.Until([&] { return Scenes::ActiveName() == scene; });
        app.Run(1);
        check(scene);
    }
}

TEST_CASE("the longest words of every language leave the parents' pages readable") {
    MenuTest app(R"({"accepted": true, "children": [{"name": "Maximiliane"}]})");
    app.client().Subusers->SelectActive(0);
    using Boxes = VelmorMsgBox;
    auto check = [&](Boxes::TobixMessageboxes which, MixedRow parameters = {}) {
        CAPTURE(EnumName(which));
        Boxes::Show(which, {}, std::move(parameters));
        app.Frame(3);
        for (Text* text : Scenes::All<Text>()) {
            CAPTURE(text->PlainWords());
            CHECK(Shrunk(*text) >= 0.6f);
        }
        if (auto box = VelmorMessagebox::lastSpawnedMessageboxGameobject) DestroyNow(&box->object());
    };
    for (int language : {1, 2, 3, 4}) {
        CAPTURE(language);
        LocManTextManager::instance().currentLanguageIndex = language;
        for (auto box : EnumValues<Boxes::TobixMessageboxes>())
            if (box != Boxes::SwitchEpisodeNotification) check(box);  // that one wants two stories
        // The topic's number goes to the info box as its parameter, so that each subpage is
        // measured, too.
        for (auto topic : EnumValues<VelmorMessageBoxInfomenu::InfoSubpages>())
            if (topic != VelmorMessageBoxInfomenu::None) check(Boxes::InfoMainPage, {int(topic)});
    }
}
