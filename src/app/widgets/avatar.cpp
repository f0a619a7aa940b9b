/*
 * Puts the current user's icon on its sprite, once at the start.
 */
#include "app/widgets/avatar.h"
#include "app/resources/resource.h"
#include "engine/drawing/sprite.h"

COMPONENT(TxAvatarSprite)

void TxAvatarSprite::Started() { Need<Sprite>().Show(TxResource::LoadCurrentUserIconSprite()); }
