/*
 * Sells part of a stack and then brings the player's data and the bag up to date. OnSell sends the
 * chosen amount, and OnResponse, registered in OnCreated, books it and shows the gold. UpdateInfo
 * runs on each change of the amount, including the reset in BookSent.
 */
#include "features/inventory/stacks/ItemSellController.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "features/tooltips/GenericItemController.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "shell/events/EventManager.h"
#include "ui/common/util/OpenGuarded.h"

namespace game {

DESCRIBE_MEMBERS(ItemSellController, m_SellPriceLabel, m_NumLabel, m_SellNumLabel, m_GetGoldNumLabel, m_ReduceBtn,
                 m_AddBtn, m_MaxBtn, m_SellBtn, m_SellReq, OnSell)

static constexpr int32_t kGoldReceivedMessage = 901033;

void ItemSellController::OnCreated() {
    m_SellReq->onResponse.Add(this, &ItemSellController::OnResponse);
}

void ItemSellController::UpdateInfo() {
    m_NumLabel->SetText(GetHeldText());
    m_SellPriceLabel->SetText(curItemInfo.Price);
    m_SellNumLabel->SetText(ToText(chosen) + "/" + ToText(held));
    // An empty stack reads "1/0" in red, and the sell button below is off.
    m_SellNumLabel->SetColour(held > 0 ? Colour::white : GameColorValue::Red_Color);
    // Widened before the multiplication, so a large stack at a high price doesn't overflow 32
    // bits.
    m_GetGoldNumLabel->SetText(int64_t(chosen) * curItemInfo.Price);
    m_ReduceBtn->SetClickable(chosen > 1);
    m_AddBtn->SetClickable(chosen < held);
    m_SellBtn->SetClickable(held > 0);
}

void ItemSellController::OnResponse(const QZ::Lumox::Response& response) {
    if (!m_SellReq->CheckResponse(response)) return;
    // Another press would sell one more.
    IgnoreSecondTap();
    // Must come before TakeFromBag and RefeshBag, which use the reduced held. Selling 2 of 6 at a
    // price of 20 gives 2 here, leaves 4 and reports 40 gold.
    const int64_t sold = BookSent();
    ShowMessage(kGoldReceivedMessage, {{"0", sold * curItemInfo.Price}});
    // The id may come with or without the prefix: "inventory.2" and "2" both give "inventory.2".
    const std::string path = "inventory." + GetBareInventoryId();
    // If the reply doesn't contain the stack, update the player's data here.
    if (!QZ::Dot::Find(path, response.result)) TakeFromBag(path);
    RefeshBag(path);
}

void ItemSellController::TakeFromBag(const std::string& path) {
    auto& data = DataLookupsCache::Instance();
    if (held > 0) data.CacheData(path + ".num", held);
    else data.CacheData(path, {});
}

void ItemSellController::RefeshBag(const std::string& path) {
    auto* panel = GenericItemController::Instance();
    // The panel still exists after its tooltip was closed, and may have been used for another item since.
    if (panel && panel->ItemInfo.InventoryId == path) panel->UpdateNum(held);
    // Raised last, so that listeners find the reduced amount in the player's data.
    EventManager::Raise(BagChangedEvent{});
}

}  // namespace game
