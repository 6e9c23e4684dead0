/*
 * Shows one item with its price and owned count, and raises a StoreBuyEvent when the player taps
 * buy. SetMenuData fills in the item and OnFocus the price. The store page listens for the event,
 * makes the checks and closes the dialog after a purchase.
 */
#include "features/shop/screens/ZVStoreBuyController.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "features/common/Funds.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "shell/events/EventManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVStoreBuyController, Item, nameLabel, HaveLabel, BuyNum, m_Cost_Label, m_Cost_Sprite, Info,
                 OnBuyClick)

void ZVStoreBuyController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    const auto* good = param.As<StoreItemData>();
    // Cleared if the parameter is no item, so that a tap can't buy the one shown before.
    Data = good ? std::optional(*good) : std::nullopt;
    if (!good) return;
    Item->SetItemData({good->type, good->id, static_cast<double>(good->num)});
    nameLabel->SetText(Item->m_ItemName);
    HaveLabel->SetText(Localizer::Format("ID_STORE_OWNED", good->have));
    BuyNum->SetText(Localizer::Format("ID_STORE_BUY_COUNT", good->num));
    m_Cost_Sprite->SetSpriteName(BalanceResourceUtil::GetResSpriteName(good->cost_id));
    const auto item = EconemyTemplateManager::Instance().GetItem(good->id);
    // An item without a template gets an empty text instead of the previous description.
    Info->SetText(item ? item->Desc : "");
}

void ZVStoreBuyController::OnFocus() {
    Super::OnFocus();
    // Updates the price's colour, since the player may have bought gold in the meantime.
    if (Data) Funds::ShowPrice(*m_Cost_Label, Data->cost_id, Data->cost);
}

void ZVStoreBuyController::OnBuyClick() {
    // Ignores taps once the dialog is no longer open.
    if (Data && IsOpen()) EventManager::Raise(StoreBuyEvent{.data = *Data});
}

}  // namespace game
