/*
 * Goes once, on creation, through everything drawable below its object, hidden parts included, and
 * either swaps the picture or multiplies the colour by the light.
 */
#include "story/evening.h"

COMPONENT(Evening)
COMPONENT(AtEvening)

void Evening::Created() {
    for (Drawable* each : object().AllBelow<Drawable>(Hidden::Included)) {
        if (auto* other = each->object().Get<AtEvening>()) each->object().Need<Sprite>().Show(other->picture);
        else each->ColourOf(each->ColourOf() * light);
    }
}
