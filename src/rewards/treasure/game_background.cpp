/*
 * Stacks the pictures of a reading game as new child objects, the first at depth 0 and each later
 * one a unit lower.
 */
#include "rewards/treasure/game_background.h"
#include "app/widgets/screen_fit.h"
#include "engine/drawing/sprite.h"
#include "framework/loops/reading_game.h"

COMPONENT(GameBackground)

void GameBackground::Started() {
    auto pictures = TxGameBase::GetSipunaGameBackground();
    // Has to run before the layers are made, or it would hide them as well.
    for (Object* each : object().Children()) each->Show(pictures.empty());
    float depth = 0;
    for (auto& picture : pictures) {
        Object& layer = MakeObject(picture->name, &object());
        layer.LocalPosition({0, 0, depth--});
        auto& sprite = layer.Add<Sprite>();
        sprite.Show(picture);
        sprite.Size({1600, 900});
        layer.Add<TxScreenWidthLimit>();
    }
}
