/*
 * Asks an object's layout, then its text, then its sprite for a wanted size; the first one present
 * answers alone.
 */
#include "engine/interface/content_size.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/interface/layout.h"

Vec2 ContentSize(const Object& object) {
    if (auto* layout = object.Get<Layout>()) return layout->Preferred();
    if (auto* text = object.Get<Text>()) return text->Natural();
    if (auto* sprite = object.Get<Sprite>()) return sprite->Natural();
    return {};
}
