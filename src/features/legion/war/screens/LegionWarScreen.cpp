/*
 * Gives the screens of the legion war a common base: each one gets a time line on its own scene
 * object, added only if there is none yet, and a helper that fills award slots from item ids.
 */
#include "features/legion/war/screens/LegionWarScreen.h"

#include "engine/base/Describe.h"
#include "features/common/items/UIGameItem.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(LegionWarScreen)

void LegionWarScreen::OnCreated() {
    Super::OnCreated();
    timeLine = &GetSceneObject().GetOrAdd<ZVLegionWarTimeLine>();
}

void LegionWarScreen::ShowAwards(const std::vector<Ref<UIShowItem>>& slots, std::span<const char* const> itemIds) {
    std::vector<ShowItemData> items;
    for (const char* id : itemIds) items.push_back({.type = UIGameItem::TYPE_GAMINVENTORY, .id = id});
    UIShowItem::Fill(slots, items);
}

}  // namespace game
