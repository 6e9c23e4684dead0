/*
 * Binds the generic scrolling grid to item rewards: the grid works with cells of
 * ScrollItemCellController, and each cell passes its data on to a UIShowItem.
 */
#pragma once

#include "gamedata/ShowItemData.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace game {

class UIShowItem;

/// An item in a list that reuses its cells.
class ScrollItemCellController : public DynamicCellController<ShowItemData> {
    DESCRIBE(ScrollItemCellController, DynamicCellController<ShowItemData>)
public:
    Ref<UIShowItem> m_UIShowItem;
    /// Optional.
    Ref<SceneObject> SelectFX;

    void Select(bool isSelect);
    void Fill(const ShowItemData& item) override;
    // Hides the item without resetting its data; the next Fill replaces that.
    void Clean() override;
};

class ItemRewardDynamicScroll : public DynamicGridScroll<ScrollItemCellController> {
    DESCRIBE(ItemRewardDynamicScroll, DynamicGridScroll<ScrollItemCellController>)
};

}  // namespace game
