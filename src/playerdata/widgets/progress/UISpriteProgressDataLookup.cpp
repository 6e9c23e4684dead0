/*
 * Reads and writes the fill amount of a sprite, looked up anew on each call; without a sprite,
 * reading gives 0 and writing does nothing.
 */
#include "playerdata/widgets/progress/UISpriteProgressDataLookup.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/BasicSprite.h"

namespace game {

DESCRIBE_MEMBERS(UISpriteProgressDataLookup, _cacheSprite)

float UISpriteProgressDataLookup::GetSpriteFillAmount() {
    auto* sprite = NamedOrBeside(_cacheSprite);
    return sprite ? sprite->GetFillAmount() : 0;
}

void UISpriteProgressDataLookup::SetSpriteFillAmount(float value) {
    if (auto* sprite = NamedOrBeside(_cacheSprite)) sprite->SetFillAmount(value);
}

}  // namespace game
