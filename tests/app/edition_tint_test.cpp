/*
 * Loads the same box once for each of two editions and checks the colours it has taken on.
 * Background and buttons swap orange and blue between them, and the close button gets the picture
 * named for that edition.
 */
#include "app/settings/build_settings.h"
#include "app_test.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"

TEST_CASE("a box takes its edition's colour, its buttons the other one") {
    constexpr Colour orange = Colour::Bytes(217, 117, 59), blue = Colour::Bytes(57, 130, 145);
    struct {
        VelmorSettings::GameModule edition;
        Colour back, button, shadow;
        const char* close;
    } cases[] = {
        {VelmorSettings::GameModule::Sipuna, blue, orange, Colour::Bytes(139, 69, 33), "orange"},
        {VelmorSettings::GameModule::Ravolin, orange, blue, Colour::Bytes(36, 74, 83), "blue"},
    };
    AppTest test;
    for (auto name : {"orange", "blue"}) test.Picture("pictures", name);
    test.Open();
    for (auto& each : cases) {
        // Set before the box is loaded, so that its parts find the edition when they start.
        TxGameModuleManager::gameModule(each.edition);
        test.Load("box", R"({ "objects": [ { "name": "box", "Camera": {},
            "TxTintElementsForProduct": { "orangeCloseButton": "orange", "blueCloseButton": "blue" }, "children": [
                { "name": "Image Background", "active": false, "Sprite": {} }, { "name": "Button Close", "active": false, "Sprite": {} },
                { "name": "flat", "Button": {}, "Sprite": {}, "children": [ { "name": "plain", "Text": {} } ] },
                { "name": "ok", "Button": {}, "Sprite": {}, "children": [
                    { "name": "words", "Text": { "shadowColour": "#000000" } } ] } ] } ] })");
        CHECK(test.Find<Camera>("box").background == each.back);
        // This sprite and the close button are inactive in the scene, yet must be tinted as well.
        CHECK(test.Find<Sprite>("Image Background").ColourOf() == each.back);
        CHECK(test.Find<Sprite>("Button Close").PictureName() == each.close);
        CHECK(test.Find<Sprite>("ok").ColourOf() == each.button);
        CHECK(test.Find<Text>("words").shadowColour == each.shadow);
        // The label of "flat" has no shadow colour, unlike that of "ok", and its button keeps its
        // white.
        CHECK(test.Find<Sprite>("flat").ColourOf() == Colour::white);
    }
}
