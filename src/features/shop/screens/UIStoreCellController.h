#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/common/items/UIShowItem.h"
#include "features/shop/StoreItemData.h"
#include "ui/framework/lists/DynamicGridScroll.h"
#include "ui/framework/lists/DynamicTableScroll.h"

namespace game {

/// One item on a store page. A tap opens the buy dialog.
class UIStoreCellController : public DynamicCellController<StoreItemData> {
    DESCRIBE(UIStoreCellController, DynamicCellController<StoreItemData>)
public:
    /// The parent of the whole cell, which also receives the taps.
    Ref<SceneObject> m_BuyBtn;
    Ref<UIShowItem> m_Item;
    Ref<Label> nameLabel;
    Ref<Label> m_Cost_Label;
    Ref<Sprite> m_Cost_Sprite;
    Ref<SceneObject> m_SellOut_Sprite;

    void Fill(const StoreItemData& good) override;
    void Clean() override { m_BuyBtn->SetActive(false); }
    void OnCellClick();

private:
    StoreItemData Data;
};

class UIStoreRowController : public DynamicRowController<UIStoreCellController> {
    DESCRIBE(UIStoreRowController, DynamicRowController<UIStoreCellController>)
};

class UIStoreGridScroll : public DynamicTableScroll<UIStoreRowController> {
    DESCRIBE(UIStoreGridScroll, DynamicTableScroll<UIStoreRowController>)
};

}  // namespace game
