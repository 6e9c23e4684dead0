/*
 * Shows an item in a reusable cell, or hides it when the cell is cleaned.
 */
#include "features/common/items/ItemRewardDynamicScroll.h"

#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "features/common/items/UIShowItem.h"

namespace game {

DESCRIBE_MEMBERS(ScrollItemCellController, m_UIShowItem, SelectFX)
DESCRIBE_MEMBERS(ItemRewardDynamicScroll)

void ScrollItemCellController::Fill(const ShowItemData& item) {
    SetShown(m_UIShowItem, true);
    m_UIShowItem->SetItemData(item);
}

// Also ends the selection, so that a reused cell doesn't show the effect for its next item.
void ScrollItemCellController::Clean() {
    SetShown(m_UIShowItem, false);
    Select(false);
}

void ScrollItemCellController::Select(bool isSelect) {
    if (SelectFX) SelectFX->SetActive(isSelect);
}

}  // namespace game
