/*
 * Keeps one store's page in step with the player's data and carries out its two payments, the
 * purchase of an item and the paid change of all items. The page is drawn from the data under
 * DataID: a request or timed refresh is meant to renew that data, and UIStorePageDataLookup then
 * calls RefreshData. A purchase starts as a StoreBuyEvent, passes the checks in BuyClick and ends
 * in OnBuy, with m_buytarget holding the item in between. Both payments share IsPaying, so one
 * can't start while the other waits. A further component decides whether the page's tab may be
 * opened.
 */
#include "features/shop/screens/UIStorePageController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Text.h"
#include "features/common/Funds.h"
#include "features/common/GameItemUtil.h"
#include "features/shop/screens/UIResourceBarLogic.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/economy/ShopTemplateManager.h"
#include "gamedata/templates/economy/Stores.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "service/Hub.h"
#include "shell/events/CorvaneTelemetry.h"
#include "shell/events/EventManager.h"
#include "shell/refresh/AutoRefreshingManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIStorePageController, m_StoreId, m_StoreType, m_Scroll, m_GetDataRequest, m_RefreshRequest,
                 m_BuyRequest, m_RefreshTimeLabel, m_DiscountLabel, RefreshCostLabel, RefreshCostSprite,
                 RefreshBtnClick)
DESCRIBE_MEMBERS(UIStorePageDataLookup)
DESCRIBE_MEMBERS(UIStoreConditionTabAdapt)

constexpr int32_t kNotBoughtMessage = 901018;
constexpr int32_t kBoughtMessage = 901097;
constexpr int32_t kLevelTooLowMessage = 902014;
constexpr int32_t kConfirmRefreshMessage = 902020;
constexpr int32_t kOldDataMessage = 902063;
constexpr int32_t kNoAllianceMessage = 902125;

void UIStorePageController::OnCreated() {
    // Only checks the response. The page is drawn from the player's data in RefreshData, not from
    // here.
    m_GetDataRequest->onResponse = {this,
                                    [this](Lumox::Response& response) { m_GetDataRequest->CheckResponse(response); }};
    m_RefreshRequest->onResponse = {this, &UIStorePageController::OnRefresh};
    m_BuyRequest->onResponse = {this, &UIStorePageController::OnBuy};
}

void UIStorePageController::OnEnabled() {
    // Listens only while enabled, since OnBuyEvent doesn't compare the event's store type and a
    // hidden page would answer too.
    EventManager::AddListener(this, &UIStorePageController::OnBuyEvent);
    ShowCurrencies();
}

void UIStorePageController::OnStarted() {
    CreateShopRefresher();
    // Data whose refresh time hasn't come yet is used as it is, without a request.
    if (NeedRefreshData()) RequestSoreData();
}

void UIStorePageController::OnDisabled() {
    EventManager::RemoveListener(this, &UIStorePageController::OnBuyEvent);
}

void UIStorePageController::OnDestroyed() {
    // The hub may already be gone at shutdown, so it is checked before the manager is used.
    if (Lumox::Hub::Exists()) AutoRefreshingManager::Instance().RemoveCronRefreshExcuter(DataID());
}

void UIStorePageController::CreateShopRefresher() {
    const auto shop = ShopTemplateManager::Instance().GetShop(m_StoreId);
    if (!shop) return;
    std::string hours;
    for (const int32_t hour :
         {shop->refresh_time_1, shop->refresh_time_2, shop->refresh_time_3, shop->refresh_time_4}) {
        // -1 marks an unused time. The hours 9, 12, -1 and 21 give "9,12,21".
        if (hour != -1) hours += (hours.empty() ? "" : ",") + ToText(hour);
    }
    if (hours.empty()) return;
    // A cron rule with minute 0 first: "0 9,12,21 * * *" runs each day at 9:00, 12:00 and 21:00.
    const Table rule{{"regular", Format("0 {0} * * *", hours)},
                     {"url", "/shops/getShopInfo"},
                     {"time_path", ""},
                     {"level", 0},
                     {"parameters", Table{{"shopType", shop->shop_type}}}};
    AutoRefreshingManager::Instance().AddCronRefreshExcuter(DataID(), rule);
}

void UIStorePageController::ShowCurrencies() {
    const auto shop = ShopTemplateManager::Instance().GetShop(m_StoreId);
    auto* bars = GetSceneObject().GetInParents<UIResourceBarLogic>();
    if (!shop || !bars) return;
    // The tables have two spellings of the arena's currency.
    const auto currencies = Split(Replace(shop->shop_balance_type + "," + shop->refresh_balance_type, "_", "-"), ',');
    // The types "gold" and "arena_gold" show the bars "gold" and "arena-gold", so a currency in a
    // bar's name must be spelled with a hyphen.
    bars->ShowRes({currencies.begin(), currencies.end()});
}

Value UIStorePageController::GetStore() const {
    Value store;
    DataLookupsCache::Instance().SearchDataByID(DataID(), store);
    return store;
}

bool UIStorePageController::NeedRefreshData() const {
    // Without data the time is 0, which has always passed, so the first visit sends a request.
    return Time::Now() >= Dot::Integer("nextRefreshTime", GetStore(), 0);
}

void UIStorePageController::RefreshData() {
    const Value store = GetStore();
    if (!store) return Debug::LogWarning("{0}===no data", DataID());
    // The old values serve as defaults, so data that lacks a field doesn't reset it.
    m_RefreshCost = Dot::Integer("refreshCost.quantity", store, m_RefreshCost);
    m_RefreshCostId = Dot::String("refreshCost.data", store, m_RefreshCostId);
    m_NextRefreshTime = Dot::Integer("nextRefreshTime", store, m_NextRefreshTime);
    Funds::ShowPrice(*RefreshCostLabel, m_RefreshCostId, m_RefreshCost);
    RefreshCostSprite->SetSpriteName(BalanceResourceUtil::GetResSpriteName(m_RefreshCostId));
    m_RefreshTimeLabel->GetSceneObject().SetActive(Dot::Integer("unlimited", store, 0) != 1);

    // The Chinese text uses the remaining price in tenths, the English one the saved percentage.
    const float discount = Dot::Single("discount", store, 1);
    // Shown only for a real discount: 1 is the full price, and 0 or less isn't shown either.
    m_DiscountLabel->GetSceneObject().SetActive(discount > 0 && discount < 1);
    // 0.8 gives 8 and 20. The rounding is needed because 1 - 0.8 isn't exactly 0.2 as a float.
    m_DiscountLabel->SetText(Localizer::Format("ID_STORE_DISCOUNT", discount * 10, std::round((1 - discount) * 100)));

    if (!ShowGoods()) Debug::LogWarning("{0}===no data items", DataID());
}

bool UIStorePageController::ShowGoods() {
    const auto goods = StoreItemData::ParseList(GetStore(), m_StoreType);
    // Also called when the screen regains the focus, so it reads the store anew and touches
    // nothing but the list.
    if (!goods.empty()) m_Scroll->SetItemDatas(goods);
    return !goods.empty();
}

void UIStorePageController::OnFrame() {
    // 3725 seconds give "01:02:05". The hours aren't cut at a day, so 90000 seconds give
    // "25:00:00".
    const int32_t left = Time::After(m_NextRefreshTime);
    m_RefreshTimeLabel->SetText(Localizer::Format(
        "ID_STORE_NEXT_REFRESH", Format("{0:D2}:{1:D2}:{2:D2}", left / 3600, left / 60 % 60, left % 60)));
}

void UIStorePageController::RefreshBtnClick() {
    // The price is unknown until the store's data has arrived.
    if (m_RefreshCostId.empty() || !Funds::Check(m_RefreshCostId, m_RefreshCost, false)) return;
    const auto send = [this] {
        // Checked when sending, not when the button is tapped, since another payment may have
        // started while the question was open.
        if (IsPaying()) return;
        // Remembers the price for OnRefresh, because new store data may replace m_RefreshCost
        // before the response is handled. 0 means that there is nothing to report.
        refreshBlueCostCache = m_RefreshCostId == BalanceResourceUtil::HcName ? m_RefreshCost : 0;
        m_RefreshRequest->SendWith({m_StoreType});
    };
    // This store changes its items without asking first.
    if (m_StoreType == "mystery") return send();
    AskToConfirm(kConfirmRefreshMessage,
                 {{"0", m_RefreshCost}, {"1", BalanceResourceUtil::GetResName(m_RefreshCostId)}}, {this, send});
}

void UIStorePageController::OnRefresh(Lumox::Response& response) {
    if (!m_RefreshRequest->CheckResponse(response)) return;
    IgnoreSecondTap();
    if (refreshBlueCostCache > 0) CorvaneTelemetry::PostBuy("StoreRefresh", 1, refreshBlueCostCache);
}

bool UIStorePageController::IsOffered(const StoreItemData& good) const {
    const Value store = GetStore();
    const int32_t end = Dot::Integer("nextRefreshTime", store, 0);
    // A store without an end time, or marked as unlimited, doesn't expire.
    const bool isLimited = end > 0 && Dot::Integer("unlimited", store, 0) != 1;
    if (isLimited && Time::Now() >= end) return false;
    const auto describe = [](const StoreItemData& item) {
        // Compares place, item, amount and price. The owned count is left out, so a change in it
        // alone doesn't make the item count as replaced.
        return std::tie(item.buy_id, item.id, item.type, item.num, item.cost_id, item.cost);
    };
    const auto isSame = [&](const StoreItemData& present) { return describe(present) == describe(good); };
    return std::ranges::any_of(StoreItemData::ParseList(store, m_StoreType), isSame);
}

void UIStorePageController::OfferNewGoods() {
    // The dialog's item may have another index in the new list.
    GlobalMenuManager::Instance()->CloseMenu("ZVStoreBuyUI");
    AskToConfirm(kOldDataMessage, {}, {this, &UIStorePageController::RequestSoreData});
}

void UIStorePageController::BuyClick(const StoreItemData& good) {
    // The checks run from the page's own state to the store's data, the item's own limits and the
    // player's funds. The request is sent only if all of them pass.
    if (good.sell_out || IsPaying()) return;
    // The server only gets the index and the price, so it would sell whatever has taken this item's place.
    if (!IsOffered(good)) return OfferNewGoods();
    // On a refusal, the call leaves the id of the message to show in refusal.
    if (int32_t refusal = 0; !GameItemUtil::GetItemIsCanBuy(good.id, good.type, refusal)) return ShowMessage(refusal);
    if (!Funds::Check(good.cost_id, good.cost)) return;
    // Kept for OnBuy, whose response doesn't name the item. When OnBuy asks to try again, good is
    // m_buytarget itself and this changes nothing.
    m_buytarget = good;
    m_BuyRequest->SendWith({good.store_type, good.buy_id, good.cost});
}

void UIStorePageController::OnBuy(Lumox::Response& response) {
    // Must come before the general refusal below, which would offer to buy the outdated item
    // again.
    if (!response.fatal && response.error.ToText() == "ID_STORE_DATA_OLD") return OfferNewGoods();
    // The list may change while the question is open, so BuyClick must check the item again.
    const bool isRefused = !response.sucessful && !response.dropped && !response.fatal;
    // Only a plain refusal offers another try. Dropped and fatal responses are left to
    // CheckResponse.
    if (isRefused) return AskToConfirm(kNotBoughtMessage, {}, {this, [this] { BuyClick(m_buytarget); }});
    if (!m_BuyRequest->CheckResponse(response)) return;

    // Still the item of this response, since IsPaying holds back other purchases while the request
    // waits.
    const StoreItemData& good = m_buytarget;
    if (good.cost_id == BalanceResourceUtil::HcName)
        CorvaneTelemetry::PostBuy(Format("Store_{0}_{1}", good.type, good.id), 1, good.cost);
    ShowMessage(kBoughtMessage, {{"0", good.num}, {"1", GameItemUtil::GetNameWithColor(good.id, good.type)}});
    GlobalMenuManager::Instance()->CloseMenu("ZVStoreBuyUI");
}

void UIStorePageDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    // Needs the page's controller on the same object.
    GetSceneObject().Get<UIStorePageController>()->RefreshData();
}

bool UIStoreConditionTabAdapt::IsConditionOk() {
    const auto* page = GetSceneObject().Get<UIStorePageController>();
    if (!page) Debug::LogError("Need UIStorePageController Component");
    // A missing page counts as open, so a wrongly built tab is logged but not blocked.
    return !page || Stores::IsStoreEnable(page->m_StoreId);
}

bool UIStoreConditionTabAdapt::ShowConditionMessage() {
    if (IsConditionOk()) return true;
    // The page exists here, since IsConditionOk is true without one. The shop has a row too, as a
    // store outside the table counts as open.
    const auto shop = ShopTemplateManager::Instance().GetShop(GetSceneObject().Get<UIStorePageController>()->m_StoreId);
    if (shop->shop_type == "alliance") ShowMessage(kNoAllianceMessage);
    else ShowMessage(kLevelTooLowMessage, {{"0", shop->level_limit}});
    return false;
}

}  // namespace game
