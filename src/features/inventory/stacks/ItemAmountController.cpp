/*
 * Keeps the amount chosen from a stack within its limits and carries it through a request. Send
 * remembers the amount; after a successful reply the subclass calls BookSent, which takes that
 * amount off the stack and starts again at 1.
 */
#include "features/inventory/stacks/ItemAmountController.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "features/common/items/UIGameItem.h"
#include "playerdata/widgets/UIServerRequest.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(ItemAmountController, gameItem, OnReduceClick, OnAddClick, OnMaxClick)

void ItemAmountController::SetMenuData(const Value& param) {
    const auto* info = param.As<GenericItemInfo>();
    if (!info) return;
    curItemInfo = *info;
    gameItem->UpdateUI(info->EconomyId, UIGameItem::TYPE_GAMINVENTORY);
    held = std::max(info->Num, 0);
    Choose(1);
}

void ItemAmountController::Choose(int32_t amount) {
    // The lower bound is applied last, so an empty stack still gives 1: with held 0, min(1, 0) is
    // 0 and max makes it 1. Subclasses must test held before allowing a request.
    chosen = std::max(std::min(amount, held), 1);
    UpdateInfo();
}

std::string ItemAmountController::GetHeldText() const {
    return QZ::Localizer::GetString("ID_LABEL_NAME_HADE") + ToText(held);
}

std::string ItemAmountController::GetBareInventoryId() const {
    return Replace(curItemInfo.InventoryId, "inventory.", "");
}

void ItemAmountController::Send(UIServerRequest& request) {
    sent = chosen;
    request.SendWith({GetBareInventoryId(), sent});
}

int32_t ItemAmountController::BookSent() {
    held = std::max(held - sent, 0);
    Choose(1);
    return sent;
}

}  // namespace game
