/*
 * Stretches a picture to a wide view, and fills a sprite with the current user's icon.
 */
#include "app/widgets/pictures.h"
#include "app/resources/resource.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite.h"

COMPONENT(TxScreenWidthLimit)
COMPONENT(TxAvatarSprite)

void TxScreenWidthLimit::EveryFrame() {
    constexpr float limit = 1600;
    Vec3 scale = object().Scale();
    // Reckoned from the stored width, so frames don't add up: a view of 2000 gives 1.25 times, a
    // narrower one 1.
    scale.x = width * std::max(1.0f, Camera::Main()->View().width / limit);
    if (scale != object().Scale()) object().Scale(scale);
}

void TxAvatarSprite::Started() { Need<Sprite>().Show(TxResource::LoadCurrentUserIconSprite()); }
