/*
 * Keeps a character's items and what it wears in two linked parts: the item objects, and an array
 * that holds their unique ids by slot. Lookups go from a slot's id to the item with that UID, so
 * an id that changes must change in both parts. The save and load methods turn both into a table
 * and back. Update compares the hash of the current table with the one stored at the last Load and
 * sends the table only if they differ.
 */
#include "dungeon/records/SecureCharacterRecordEntryEquipment.h"

#include "characters/control/PlayerManager.h"
#include "core/json/Dot.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/items/ItemInstance.h"
#include "dungeon/levels/Leaderboards.h"
#include "dungeon/records/CharacterRecord.h"
#include "dungeon/records/RecordCodec.h"
#include "dungeon/services/EquipmentAPI.h"
#include "shell/util/development/DebugSystem.h"

namespace game {

using namespace QZ;
using Lumox::EquipmentAPI;

SecureCharacterRecordEntryEquipment::SecureCharacterRecordEntryEquipment(CharacterRecord& record)
    : SecureCharacterRecordEntry(record) {}
// Defined here and not in the header, since destroying the unique_ptr needs the complete
// EquipmentAPI type, which the header only declares.
SecureCharacterRecordEntryEquipment::~SecureCharacterRecordEntryEquipment() = default;

/// Created on demand, since records of previews and tests exist without a server.
EquipmentAPI& SecureCharacterRecordEntryEquipment::Api() {
    if (!_api) _api = std::make_unique<EquipmentAPI>();
    return *_api;
}

/// The slots that are saved. What a character wears on the head belongs to its looks.
static constexpr std::pair<std::string_view, size_t> kSavedSlots[] = {
    {"chest", 0}, {"leg", 1}, {"glove", 2}, {"helm", 3}, {"weapon", 5}};

// Valid slots are 0 to 5. The result is also null if the slot holds an id that no owned item has.
// The search calls UID through the stored pointers, so the list must not contain null.
std::shared_ptr<ItemInstance> SecureCharacterRecordEntryEquipment::GetEquippedItemBySlot(int slot) const {
    if (slot < 0 || slot >= static_cast<int>(kSlots) || equipmentIDs[slot] == 0) return nullptr;
    const auto found = std::ranges::find(items, equipmentIDs[slot], &ItemInstance::UID);
    return found == items.end() ? nullptr : *found;
}

bool SecureCharacterRecordEntryEquipment::IsItemEquipped(const ItemInstance& item) const {
    return std::ranges::find(equipmentIDs, item.UID()) != equipmentIDs.end();
}

void SecureCharacterRecordEntryEquipment::RedoUIDs() {
    // The slots are translated in a second pass with one lookup each, so an id that was just
    // assigned is never translated again. If item 7 becomes 90, a slot with 7 gets 90, while an
    // empty slot or one with an unknown id stays as it is. If two items share an old id, emplace
    // keeps the first, and the slot follows that one.
    std::map<int32_t, int32_t> newIds;
    for (const auto& item : items) {
        const int32_t oldId = item->UID();
        item->SetUID(GetNextUID());
        newIds.emplace(oldId, item->UID());
        DebugSystem::Log(ToText(item->UID()), "SecureCharacterRecordEntryEquipment");
    }
    for (int32_t& id : equipmentIDs) {
        const auto found = newIds.find(id);
        if (found != newIds.end()) id = found->second;
    }
}

std::optional<Table> SecureCharacterRecordEntryEquipment::GetHashtableForUpdate() {
    const Table table = RecordCodec::GetRecordHashtable(*this);
    return HasRecordChanged(table) ? std::optional(table) : std::nullopt;
}

// Sending leaves the stored hash as it was, since only Load sets it. Until the next Load, a
// further call sends a changed entry again.
void SecureCharacterRecordEntryEquipment::Update() {
    if (const auto table = GetHashtableForUpdate()) Api().Update(_characterRecord.Id, *table, {}, false);
}

// Skips the comparison of hashes, so that an unchanged entry is sent too.
void SecureCharacterRecordEntryEquipment::ForceUpdate() {
    Api().Update(_characterRecord.Id, RecordCodec::GetRecordHashtable(*this), {}, true);
}

void SecureCharacterRecordEntryEquipment::Load(const Table& table) {
    SecureCharacterRecordEntry::Load(table);
    Leaderboards::ReportOffenseAndDefenseScores();
}

std::vector<ScalarField> SecureCharacterRecordEntryEquipment::ScalarFields() {
    return {{"maxItems", &maxItems}};
}

void SecureCharacterRecordEntryEquipment::SaveUniqueData(Table& table) {
    for (const auto& [name, slot] : kSavedSlots) table.Set(name, equipmentIDs[slot]);
    List saved;
    for (const auto& item : items) saved.Add(item->ToHashtable());
    table.Set("items", saved);
}

void SecureCharacterRecordEntryEquipment::LoadUniqueData(const Table& table) {
    for (const auto& [name, slot] : kSavedSlots) equipmentIDs[slot] = Dot::Integer(name, table, 0);
    // Afterwards a test for 0 is enough to find an empty slot.
    std::ranges::replace(equipmentIDs, -1, 0);
    items.clear();
    newItems.clear();
    for (const Value& saved : Dot::Array("items", table)) {
        items.push_back(ItemInstance::FromHashtable(saved));
        // Both lists share the same object, so a change made through one is seen in the other.
        if (items.back()->IsNew) newItems.push_back(items.back());
    }
    // The player's figure still has the previous item objects.
    const SceneObject* player = PlayerManager::LocalPlayerGameObject();
    auto* inventory = player ? player->Get<InventoryComponent>() : nullptr;
    // Another character's record may be loaded while the player's figure uses its own, so the
    // figure is only refreshed if it shows this one.
    if (inventory && inventory->Record() == &_characterRecord) inventory->ValidateItemInstances();
}

}  // namespace game
