#pragma once

#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/shop/StoreItemData.h"
#include "mining/screens/MineScreen.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/Response.h"
#include "ui/framework/lists/DynamicGridScroll.h"
#include "ui/framework/lists/DynamicTableScroll.h"

#include <optional>
#include <string>

namespace game {

/// A pack of cash, which is only available from the customer service, or a pack of gold.
struct JQRechargeCellData {
    /// The price in cash; only for gold packs.
    float pirce = 0;
    int32_t num = 0;
    std::string spriteName;
    /// True if the amount is shown.
    bool show = false;
    /// The store's offer; only for gold packs.
    std::optional<StoreItemData> Data = {};
};

class JQRechargeDynamicCellController : public DynamicCellController<JQRechargeCellData> {
    DESCRIBE(JQRechargeDynamicCellController, DynamicCellController<JQRechargeCellData>)
public:
    /// Hidden if the cell has no pack.
    Ref<SceneObject> content;
    Ref<Label> m_Num;
    Ref<Label> m_Price;
    Ref<Sprite> m_Sprite;

    const JQRechargeCellData& GetItemData() const { return m_ItemData; }
    void Fill(const JQRechargeCellData& pack) override;
    void Clean() override { content->SetActive(false); }
    void OnPackClick();

private:
    JQRechargeCellData m_ItemData;
};

class JQRechargeRowController : public DynamicRowController<JQRechargeDynamicCellController> {
    DESCRIBE(JQRechargeRowController, DynamicRowController<JQRechargeDynamicCellController>)
};

class JQRechargeScroll : public DynamicTableScroll<JQRechargeRowController> {
    DESCRIBE(JQRechargeScroll, DynamicTableScroll<JQRechargeRowController>)
};

/// Sells gold for cash, and shows how to get cash from the customer service ("JQRechargeView").
class JQRechargeController : public MineScreen {
    DESCRIBE(JQRechargeController, MineScreen)
public:
    Ref<JQRechargeScroll> m_PaperMoneyScroll;
    Ref<JQRechargeScroll> m_GoldScroll;
    Ref<UIServerRequest> fetchRequest;
    /// The parameters of this request are the store type, the buy id and the cost.
    Ref<UIServerRequest> m_BuyRequest;
    Ref<SceneObject> whatsappBtn;

    // Lets the player confirm the purchase of a gold pack.
    Ref<MinePanel> BuyView;
    Ref<Label> TipLabel;
    Ref<Label> TipLabel2;

    void OnBuyGoldBtn(const JQRechargeCellData& pack);
    void OnBuySureBtnClick();
    void CloseBuyView();
    void OnRechangeBtnClick();
    void OnClickLineBtn();
    void OnClickwhatsappBtn();
    void OnClickAddBtn();

    Task OnAddToStack() override;

private:
    void OnRequireReturn(QZ::Lumox::Response& response);
    void OnRefresh(QZ::Lumox::Response& response);

    std::optional<StoreItemData> currentData;
};

}  // namespace game
