/*
 * Passes the name to the object's dynamic sprite if there is one, otherwise to its plain sprite.
 */
#include "playerdata/widgets/items/ShowSprite.h"

#include "engine/ui/widgets/Sprite.h"

namespace game {

void ShowSprite(const SceneObject& object, const std::string& spriteName) {
    if (auto* dynamic = object.Get<IDynamicSprite>()) dynamic->SetSpriteName(spriteName);
    else if (auto* sprite = object.Get<Sprite>()) sprite->SetSpriteName(spriteName);
}

}  // namespace game
