#pragma once

#include "engine/frame/Task.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/shop/StoreItemData.h"
#include "features/shop/screens/UIStoreCellController.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/Response.h"
#include "ui/common/controls/UIConditionTabAdapt.h"

#include <string>

namespace game {

/// The page of one store: its goods, the time until they change, and the button that changes them for a price.
class UIStorePageController : public Component {
    DESCRIBE(UIStorePageController, Component)
public:
    /// In the shop table.
    int32_t m_StoreId = 0;
    std::string m_StoreType;

    Ref<UIStoreGridScroll> m_Scroll;
    // These take the store type; a purchase also the good's position and its price.
    Ref<UIServerRequest> m_GetDataRequest;
    Ref<UIServerRequest> m_RefreshRequest;
    Ref<UIServerRequest> m_BuyRequest;
    Ref<Label> m_RefreshTimeLabel;
    Ref<Label> m_DiscountLabel;
    Ref<Label> RefreshCostLabel;
    Ref<Sprite> RefreshCostSprite;

    /// Where the store stands in the player's data; also the name of its timed refresher.
    std::string DataID() const { return "userShops." + m_StoreType; }
    bool NeedRefreshData() const;
    void RequestSoreData() { m_GetDataRequest->SendWith({m_StoreType}); }
    virtual void RefreshData();
    /// False, and the list stays as it was, if the store has none.
    bool ShowGoods();
    void RefreshBtnClick();
    void BuyClick(const StoreItemData& good);

    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    Value GetStore() const;
    /// A purchase or a paid refresh is under way, and no second one is sent.
    bool IsPaying() const { return m_BuyRequest->IsWaiting() || m_RefreshRequest->IsWaiting(); }
    void CreateShopRefresher();
    void ShowCurrencies();
    void OnBuyEvent(const StoreBuyEvent& event) { BuyClick(event.data); }
    void OnRefresh(QZ::Lumox::Response& response);
    void OnBuy(QZ::Lumox::Response& response);

    int32_t m_RefreshCost = 0;
    std::string m_RefreshCostId;
    int32_t m_NextRefreshTime = 0;
    StoreItemData m_buytarget;
    int32_t refreshBlueCostCache = 0;
};

/// Beside a store page: rebuilds it whenever its data changes.
class UIStorePageDataLookup : public DataLookup {
    DESCRIBE(UIStorePageDataLookup, DataLookup)
public:
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Beside a store page: keeps the player off its tab until the store is open.
class UIStoreConditionTabAdapt : public UIConditionTabAdapt {
    DESCRIBE(UIStoreConditionTabAdapt, UIConditionTabAdapt)
public:
    bool IsConditionOk() override;
    bool ShowConditionMessage() override;
};

}  // namespace game
