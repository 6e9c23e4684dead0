#pragma once

#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/common/items/UIShowItem.h"
#include "features/shop/StoreItemData.h"
#include "ui/framework/stack/UIController.h"

#include <optional>

namespace game {

/// "ZVStoreBuyUI": shows an item before the purchase. Opened with its StoreItemData. The store page sends the request.
class ZVStoreBuyController : public UIController {
    DESCRIBE(ZVStoreBuyController, UIController)
public:
    Ref<UIShowItem> Item;
    Ref<Label> nameLabel;
    Ref<Label> HaveLabel;
    Ref<Label> BuyNum;
    Ref<Label> m_Cost_Label;
    Ref<Sprite> m_Cost_Sprite;
    Ref<Label> Info;

    void OnBuyClick();

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    void OnFocus() override;

private:
    std::optional<StoreItemData> Data;
};

}  // namespace game
