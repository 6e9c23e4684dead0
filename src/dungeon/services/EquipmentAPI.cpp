/*
 * Sends the requests to sell items, save them and buy slots for the current character. Each method
 * checks the character with Find() first and captures it, so that the reply changes the hero who
 * asked. Selling and buying go through PostOnceForCode() and WhileBusy(), while Update() is a
 * plain post. Records in the replies reach the character through LoadItems().
 */
#include "dungeon/services/EquipmentAPI.h"

#include "core/json/Dot.h"
#include "dungeon/items/ItemInstance.h"
#include "dungeon/records/CharacterRecord.h"
#include "dungeon/services/BusyRequest.h"

namespace QZ::Lumox {

/// A reply without the record leaves the items as they are.
static void LoadItems(const Ref<game::CharacterRecord>& character, const Value& result) {
    const Table* record = Dot::Find("record", result).As<Table>();
    if (character && record) character->EquipmentRecord.Load(*record);
}

void EquipmentAPI::Sell(int32_t characterId, const std::vector<std::shared_ptr<game::ItemInstance>>& items,
                        const Action<eResponseCode, int32_t>& callback) {
    const Character character = Find(characterId, "sell items");
    if (!character) return;
    List sold;
    for (const auto& item : items) sold.Add(item->ToHashtable());
    Table fields{{"characterId", characterId}, {"items", sold}};
    // The server must know the items that were looted since the last save.
    if (const auto record = character->EquipmentRecord.GetHashtableForUpdate()) fields.Set("record", *record);
    PostOnceForCode("/equipment/sell", fields,
                    WhileBusy([character, callback](eResponseCode code, const Value& result) {
                        // The 0 after a failure is a filler, not the character's gold.
                        if (code != eResponseCode::Success) return callback(code, 0);
                        LoadItems(character, result);
                        // The gold is only handed to the callback; the character's own amount
                        // isn't set here. The items are loaded first, so the callback finds them
                        // updated.
                        callback(code, Dot::Integer("gold", result, GoldOf(character)));
                    }));
}

void EquipmentAPI::Update(int32_t characterId, const Table& itemRecord, const CodeHandler& callback, bool force) {
    const Character character = Find(characterId, "update equipment");
    if (!character) return;
    // Both endpoints get the same fields; `force` changes only the path.
    PostForCode(force ? "/equipment/forceUpdate" : "/equipment/update",
                {{"characterId", characterId}, {"record", itemRecord}},
                [character, callback](eResponseCode code, const Value& result) {
                    // Runs after a failure too, but the result is empty then, so the items stay
                    // and the callback gets no record.
                    LoadItems(character, result);
                    callback(code, Dot::Find("record", result));
                });
}

void EquipmentAPI::BuySlots(int32_t characterId, const Action<eResponseCode, int32_t, int32_t>& callback) {
    const Character character = Find(characterId, "buy item slots");
    if (!character) return;
    PostOnceForCode("/equipment/buySlots", {{"characterId", characterId}},
                    WhileBusy([character, callback](eResponseCode code, const Value& result) {
                        if (code != eResponseCode::Success) return callback(code, 0, 0);
                        // The fallback for a reply without "maxItems": a character with 40 slots
                        // then keeps 40, and the callback gets 40.
                        const int32_t present = character ? character->EquipmentRecord.maxItems : 0;
                        const int32_t slots = Dot::Integer("maxItems", result, present);
                        // Stored before FinishBuyingSlots(), because that calls back and the
                        // callback may read the new limit.
                        if (character) character->EquipmentRecord.maxItems = slots;
                        FinishBuyingSlots("Item", slots, result, callback);
                    }));
}

}  // namespace QZ::Lumox
