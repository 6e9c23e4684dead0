#pragma once

#include "features/inventory/slots/UIBindableItem.h"
#include "ui/framework/lists/DynamicTableScroll.h"

namespace engine {
class Sprite;
}

namespace game {

struct UIInventoryBagCellData {
    /// The item's path; empty for a cell that only fills the last row.
    std::string m_DataID;
};

class UIInventoryBagCellController : public DynamicCellController<UIInventoryBagCellData> {
    DESCRIBE(UIInventoryBagCellController, DynamicCellController<UIInventoryBagCellData>)
public:
    /// Marks the selected item.
    Ref<Sprite> Border;
    Ref<UIBindableItem> m_cell;

    const UIInventoryBagCellData& Data() const { return data; }
    void Fill(const UIInventoryBagCellData& itemData) override;
    void Clean() override { Fill({}); }
    void UpdateUI();
    void OnthisItemClick();

private:
    UIInventoryBagCellData data;
};

/// A row of the bag, which fades at the edge of the visible area.
class UIInventoryBagRowController : public DynamicRowController<UIInventoryBagCellController> {
    DESCRIBE(UIInventoryBagRowController, DynamicRowController<UIInventoryBagCellController>)
public:
    /// The transparency of rows that are partly outside.
    float m_FadeAlpha = 1;

    void OnFrame() override;
};

class UIInventoryGridScroll : public DynamicTableScroll<UIInventoryBagRowController> {
    DESCRIBE(UIInventoryGridScroll, DynamicTableScroll<UIInventoryBagRowController>)
public:
    /// The visible part of the row, from 0 to 1.
    float FadeOffSet(const UIInventoryBagRowController& row) const;
};

}  // namespace game
