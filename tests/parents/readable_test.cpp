#include "app/message_boxes/message_box.h"
#include "app/texts/texts.h"
#include "engine/drawing/text.h"
#include "menu_test.h"
#include "parents/info_pages.h"

/// To what part of their size the words had to shrink.
static float Shrunk(const Text& text) {
    float smallest = text.Size();
    for (auto& letter : text.Layout().letters) smallest = std::min(smallest, letter.size);
    return smallest / text.Size();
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
        for (auto topic : EnumValues<VelmorMessageBoxInfomenu::InfoSubpages>())
            if (topic != VelmorMessageBoxInfomenu::None) check(Boxes::InfoMainPage, {int(topic)});
    }
}
