/*
 * Uses items of a stack and announces what they gave. OnUse sends the chosen amount, and
 * OnResponse passes the reply to TakeReply, which compares it with the old player's data, stores
 * it and raises the bag event. Only then is the amount booked. TakeReply and ShowAward are static
 * and touch no state of the screen, so they also work without one.
 */
#include "features/inventory/stacks/ItemUseController.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "features/common/items/UIGameItem.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "playerdata/widgets/progress/ItemUseDataLookup.h"
#include "shell/events/EventManager.h"
#include "shell/util/values/Awards.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/common/util/ZVUIUtil.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ItemUseController, mNumLabel, mContendLabel, mUseNumLabel, mDesLabel, mReduceBtn, mAddBtn, mMaxBtn,
                 mUseBtn, mUseRequest, dataLookup, OnUse)

namespace {

/// The location in the player's data where items of one type are counted.
struct Stock {
    const char* type;
    const char* table;
    // The field that repeats the entry's key in the table. ShowAward uses it to find the old
    // entry.
    const char* entryKey;
    const char* itemKey;
    const char* amountKey;
};

// Each row is one kind of reward that ShowAward compares. Currencies aren't here, because the
// resource lookup announces them.
constexpr Stock kStocks[] = {
    {UIGameItem::TYPE_GAMINVENTORY, "inventory", "inventory_id", "economy_id", "num"},
    {UIGameItem::TYPE_HEROSHARD, "heroStats", "id", "character_id", "shard"},
};

}  // namespace

void ItemUseController::OnCreated() {
    mUseRequest->onResponse.Add(this, &ItemUseController::OnResponse);
}

void ItemUseController::UpdateInfo() {
    mDesLabel->SetText(curItemInfo.DropDesc);
    mNumLabel->SetText(GetHeldText());
    ZVUIUtil::SetSelfAndChildText(mUseNumLabel.Get(), ToText(chosen));
    mUseNumLabel->SetColour(held > 0 ? Colour::white : GameColorValue::Red_Color);
    ZVUIUtil::SetGreyButtonEnable(*mReduceBtn, chosen > 1);
    ZVUIUtil::SetGreyButtonEnable(*mAddBtn, chosen < held);
    mUseBtn->SetClickable(held > 0);
}

void ItemUseController::OnUse() {
    Send(*mUseRequest);
    dataLookup->ClearShowCache();
}

void ItemUseController::OnResponse(const Lumox::Response& response) {
    if (!TakeReply(response, *dataLookup)) return;
    BookSent();
    // Using 5 of 5 leaves 0 and closes the screen. After a refused request, the return above keeps
    // both the screen and the stack.
    if (held == 0) Close();
}

bool ItemUseController::TakeReply(const Lumox::Response& response, ItemUseDataLookup& resources) {
    if (!eResponseCodeUIExtensions::CheckAndShowModal(response)) return false;
    // After the last one of its kind, the bag selects another item.
    IgnoreSecondTap();
    // Must precede CacheData: once the reply is stored, old and new amounts are equal and no gain
    // would be found.
    ShowAward(response.result);
    DataLookupsCache::Instance().CacheData(response.result);
    // Must follow CacheData, which notifies the lookup of new currencies.
    resources.ShowAward();
    EventManager::Raise(BagChangedEvent{});
    return true;
}

void ItemUseController::ShowAward(const Value& data) {
    for (const Stock& stock : kStocks) {
        const Table owned = Dot::Object(stock.table, GetPlayerData());
        for (const auto& [key, entry] : Dot::Object(stock.table, data)) {
            // An entry without its own id is looked up by its key in the reply. If the player had
            // no such entry, the old amount counts as 0 and the whole new amount is a gain.
            const Value before = owned[Dot::String(stock.entryKey, entry, key)];
            // Amounts in the reply are totals, not differences: a total of 45 after 42 is a gain
            // of 3. An emptied entry counts as 0, so a used-up stack gives a negative number and
            // isn't announced.
            const int64_t gain =
                int64_t(Dot::Integer(stock.amountKey, entry, 0)) - Dot::Integer(stock.amountKey, before, 0);
            // A reply entry may lack the item's id, which is then taken from the old entry.
            const std::string id = Dot::String(stock.itemKey, entry, Dot::String(stock.itemKey, before, ""));
            if (gain > 0) GameUtils::ShowAwardMsg(ShowItemData{stock.type, id, double(gain)});
        }
    }
}

}  // namespace game
