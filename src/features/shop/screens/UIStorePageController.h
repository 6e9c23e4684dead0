#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/shop/StoreItemData.h"
#include "features/shop/screens/UIStoreCellController.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/Response.h"
#include "ui/common/controls/UIConditionTabAdapt.h"

#include <string>

namespace game {

/// The page of one store: its items, the time until they change, and a button to change them for a price.
class UIStorePageController : public Component {
    DESCRIBE(UIStorePageController, Component)
public:
    /// The store's id in the shop table.
    int32_t m_StoreId = 0;
    std::string m_StoreType;

    Ref<UIStoreGridScroll> m_Scroll;
    // The parameter of these is the store type. A purchase also has the item's index and price.
    Ref<UIServerRequest> m_GetDataRequest;
    Ref<UIServerRequest> m_RefreshRequest;
    Ref<UIServerRequest> m_BuyRequest;
    Ref<Label> m_RefreshTimeLabel;
    Ref<Label> m_DiscountLabel;
    Ref<Label> RefreshCostLabel;
    Ref<Sprite> RefreshCostSprite;

    /// The path of the store in the player's data. Also used as the name of the store's timed refresh.
    std::string DataID() const { return "userShops." + m_StoreType; }
    bool NeedRefreshData() const;
    void RequestSoreData() { m_GetDataRequest->SendWith({m_StoreType}); }
    virtual void RefreshData();
    /// If the store has no items, returns false and doesn't change the list.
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
    /// True during a purchase or a paid refresh. No other payment is sent meanwhile.
    bool IsPaying() const { return m_BuyRequest->IsWaiting() || m_RefreshRequest->IsWaiting(); }
    /// True if the store still has this item at the same place for the same price.
    bool IsOffered(const StoreItemData& good) const;
    /// Closes the buy dialog, and tells the player that the items have changed.
    void OfferNewGoods();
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

/// A component on a store page's object, which updates the page when its data changes.
class UIStorePageDataLookup : public DataLookup {
    DESCRIBE(UIStorePageDataLookup, DataLookup)
public:
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// A component on a store page's object, which blocks the page's tab until the store is unlocked.
class UIStoreConditionTabAdapt : public UIConditionTabAdapt {
    DESCRIBE(UIStoreConditionTabAdapt, UIConditionTabAdapt)
public:
    bool IsConditionOk() override;
    bool ShowConditionMessage() override;
};

}  // namespace game
