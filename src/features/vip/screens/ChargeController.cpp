/*
 * Lists the store's offers in cells cloned from a template, and keeps the VIP progress up to date
 * while the screen exists. OnOffersFetched does the filling, both when the screen opens and when
 * the wallet reports new offers. Opening ends with a message and an immediate close.
 */
#include "features/vip/screens/ChargeController.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "platform/store/WalletManager.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "shell/events/EventManager.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/common/util/ZVUIUtil.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <string>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ChargeItem, TitleLabel, GiveLabel, PriceLabel, SaleGo, Icon)
DESCRIBE_MEMBERS(ChargeController, progress, CloneTarget, OnOffersFetched, OnVipPrivilege)

void ChargeItem::SetItem(const IAP::Item& offer) {
    TitleLabel->SetText(offer.localizedTitle);
    PriceLabel->SetText(offer.localizedCost);
    GiveLabel->SetText(offer.localizedDesc);
    SaleGo->SetActive(offer.twoMultiple);
    // The name is lowercased first, so "YueKa_1" matches too. Such an offer keeps its own icon;
    // the others share the icon of the HcName resource.
    const bool isMonthCard = ToLower(offer.icon).find("yueka") != std::string::npos;
    Icon->SetSpriteName(isMonthCard ? offer.icon : BalanceResourceUtil::GetResIcon(BalanceResourceUtil::HcName));
}

std::vector<IAP::Item> ChargeController::GetShowItems() {
    std::vector<IAP::Item> offers = Lumox::WalletManager::Instance().Payouts();
    // Works on a copy, so the wallet's own list keeps the offers that are removed here.
    std::erase_if(offers, [](const IAP::Item& offer) { return !offer.show || !offer.valid; });
    return offers;
}

void ChargeController::OnOffersFetched() {
    const std::vector<IAP::Item> offers = GetShowItems();
    // With nothing to show, the existing cells are left as they are.
    if (offers.empty()) return Debug::Log("payouts.Length <= 0");
    // Must come before the loop, which needs a cell for each offer.
    ZVUIUtil::SetNumTemplate(*CloneTarget, cells, static_cast<int>(offers.size()), 0);
    for (size_t i = 0; i < offers.size(); ++i) cells[i]->SetItem(offers[i]);
}

void ChargeController::OnVipPrivilege() {
    IgnoreSecondTap(0.2f);
    GlobalMenuManager::Instance()->Open("VIPHudView");
}

Task ChargeController::OnAddToStack() {
    // Registered before the first wait, so that a level change while the screen is opening isn't
    // missed.
    EventManager::AddListener(this, &ChargeController::OnVipLevelChanged);
    co_await Super::OnAddToStack();
    OnOffersFetched();
    progress->RrefreshProgress();
    // Says why the screen closes at once.
    ShowMessage(MessageTemplateManager::NoOpenTipsId);
    Close();
}

Task ChargeController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    // Destroys the screen only after the base class has finished removing it.
    DestroySelf();
}

}  // namespace game
