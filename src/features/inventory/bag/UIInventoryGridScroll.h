#pragma once

#include "features/inventory/slots/UIBindableItem.h"
#include "ui/framework/lists/DynamicTableScroll.h"

namespace engine {
class Sprite;
}

namespace game {

struct UIInventoryBagCellData {
    /// The item's path; empty for a cell that fills a row up.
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

/// A row of the bag, which fades as it leaves the view.
class UIInventoryBagRowController : public DynamicRowController<UIInventoryBagCellController> {
    DESCRIBE(UIInventoryBagRowController, DynamicRowController<UIInventoryBagCellController>)
public:
    /// Dims rows that the view cuts.
    float m_FadeAlpha = 1;

    void OnFrame() override;
};

class UIInventoryGridScroll : public DynamicTableScroll<UIInventoryBagRowController> {
    DESCRIBE(UIInventoryGridScroll, DynamicTableScroll<UIInventoryBagRowController>)
public:
    /// The share of the row that lies in the view.
    float FadeOffSet(const UIInventoryBagRowController& row) const;
};

}  // namespace game
