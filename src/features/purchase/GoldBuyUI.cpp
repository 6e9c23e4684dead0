/*
 * Decides when the gold and vigor screens ask the server for data and when they only redraw. Each
 * focus calls UpdateData, which leads to FetchIfDue; a valid reply then calls UpdateUI. Leaving
 * the stack destroys the screen.
 */
#include "features/purchase/GoldBuyUI.h"

#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "features/purchase/GoldBuyResult.h"
#include "features/purchase/UIGoldBuyLogic.h"
#include "features/purchase/UIVigorBuyLogic.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(PurchaseScreen, m_GetDataRequest, m_NeedRefresh, m_GetDataDeltaTime)
DESCRIBE_MEMBERS(GoldBuyUI, m_UIGoldBuyLogic, m_GoldBuyResult)
DESCRIBE_MEMBERS(PhysicalBuyUI, m_UIVigorBuyLogic)

static Global<Ref<GoldBuyUI>> goldScreen;
// The fetch times are kept outside the screens, so the minimum interval still holds when a screen
// is destroyed and opened again.
static Global<int64_t> lastGoldFetch(Lifetime::Account);
static Global<int64_t> lastVigorFetch(Lifetime::Account);

void PurchaseScreen::OnCreated() {
    m_GetDataRequest->onResponse.Add(this, &PurchaseScreen::OnRequestData);
}

void PurchaseScreen::OnFocus() {
    Super::OnFocus();
    UpdateData();
}

void PurchaseScreen::FetchIfDue(int64_t& lastGetDataTime) {
    // With an interval of 2, a fetch at 100 is still fresh at 101 and due again at 102.
    const bool isFresh = lastGetDataTime != 0 && Time::Now() - lastGetDataTime < m_GetDataDeltaTime;
    if (!m_NeedRefresh || isFresh) return UpdateUI();
    // Stored when sending, not on the reply, so another focus within the interval doesn't send a
    // second request.
    lastGetDataTime = Time::Now();
    RequestData();
}

void PurchaseScreen::OnRequestData(const Lumox::Response& response) {
    if (m_GetDataRequest->CheckResponse(response)) UpdateUI();
}

Task PurchaseScreen::OnRemoveFromStack() {
    DestroySelf();
    co_return;
}

GoldBuyUI* GoldBuyUI::Instance() {
    return goldScreen->Get();
}

void GoldBuyUI::OnCreated() {
    Super::OnCreated();
    *goldScreen = this;
}

void GoldBuyUI::UpdateData() {
    FetchIfDue(*lastGoldFetch);
}

void GoldBuyUI::UpdateUI() {
    m_UIGoldBuyLogic->UpdateUI();
}

Task GoldBuyUI::OnRemoveFromStack() {
    // Must come before the base method, which destroys the screen.
    m_GoldBuyResult->Clear();
    co_await Super::OnRemoveFromStack();
}

void PhysicalBuyUI::UpdateData() {
    // The first time, the data from the login is still current.
    if (m_NeedRefresh && *lastVigorFetch == 0) *lastVigorFetch = Time::Now();
    // Also needed before a fetch: until the reply arrives, the player must see the price at which the button buys.
    UpdateUI();
    // If the time was set just above, it counts as fresh and nothing is fetched.
    FetchIfDue(*lastVigorFetch);
}

void PhysicalBuyUI::UpdateUI() {
    m_UIVigorBuyLogic->UpdateUI();
}

}  // namespace game
