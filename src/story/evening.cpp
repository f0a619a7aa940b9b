#include "story/evening.h"
#include "engine/assets/assets.h"
#include "engine/drawing/sprite.h"

COMPONENT(Evening)

void Evening::Created() {
    for (Drawable* each : object().AllBelow<Drawable>(Hidden::Included)) {
        auto* sprite = dynamic_cast<Sprite*>(each);
        auto twin = sprite ? Assets::Find<Picture>(sprite->PictureName() + "_evening") : nullptr;
        if (twin) sprite->Show(twin);
        else each->ColourOf(each->ColourOf() * light);
    }
}
