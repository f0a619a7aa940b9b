/*
 * Colours what lies below the object once at the start, hidden parts included. Backgrounds and
 * camera take the edition's theme, buttons and close pictures the opposite colour. Backgrounds and
 * close buttons are found by object name, so renaming one in the scene leaves it untinted.
 */
#include "app/widgets/edition_tint.h"
#include "app/settings/build_settings.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"

COMPONENT(TxTintElementsForProduct)

static void TintButton(Object& button, Colour face, Colour shadow) {
    for (Text* words : button.AllBelow<Text>(Hidden::Included)) {
        // A fully transparent shadow leaves the button as the scene has it; so does a button
        // without words.
        if (words->shadowColour.a == 0) continue;
        words->shadowColour = shadow;
        if (auto* image = button.GetBelow<Sprite>(Hidden::Included)) image->ColourOf(face);
    }
}

void TxTintElementsForProduct::Started() {
    bool isBlue = TxGameModuleManager::gameModule() == VelmorSettings::GameModule::Sipuna;
    Colour theme = isBlue ? blueColor : orangeColor;
    for (Sprite* image : object().AllBelow<Sprite>(Hidden::Included)) {
        if (image->object().name == "Image Background") image->ColourOf(theme);
        if (image->object().name == "Button Close") image->Show(isBlue ? orangeCloseButton : blueCloseButton);
    }
    for (Button* button : object().AllBelow<Button>(Hidden::Included))
        TintButton(button->object(), isBlue ? orangeColor : blueColor, isBlue ? blueShadow : orangeShadow);
    if (auto* camera = Get<Camera>()) camera->background = theme;
}
