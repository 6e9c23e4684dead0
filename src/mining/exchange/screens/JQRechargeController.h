#pragma once

#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/shop/StoreItemData.h"
#include "mining/screens/MineScreen.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/Response.h"
#include "ui/framework/lists/DynamicGridScroll.h"
#include "ui/framework/lists/DynamicTableScroll.h"

#include <optional>
#include <string>

namespace game {

/// A pack of cash, which only the customer service sells, or one of gold.
struct JQRechargeCellData {
    /// In cash, for a gold pack.
    float pirce = 0;
    int32_t num = 0;
    std::string spriteName;
    /// Whether the cell shows the amount.
    bool show = false;
    /// The store's offer of a gold pack.
    std::optional<StoreItemData> Data = {};
};

class JQRechargeDynamicCellController : public DynamicCellController<JQRechargeCellData> {
    DESCRIBE(JQRechargeDynamicCellController, DynamicCellController<JQRechargeCellData>)
public:
    /// All that is hidden in a cell without a pack.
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

/// Where the player gets cash from the customer service, and gold for cash ("JQRechargeView").
class JQRechargeController : public MineScreen {
    DESCRIBE(JQRechargeController, MineScreen)
public:
    Ref<JQRechargeScroll> m_PaperMoneyScroll;
    Ref<JQRechargeScroll> m_GoldScroll;
    Ref<UIServerRequest> fetchRequest;
    /// Takes the store type, the buy id and the cost.
    Ref<UIServerRequest> m_BuyRequest;
    Ref<SceneObject> whatsappBtn;

    // The confirmation of a gold pack.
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
