// Items and spirits that the character owns, the loot of the running dungeon, gold and potions.

#include "characters/stats/StatsComponent.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/items/SpiritModel.h"
#include "dungeon/records/CharacterRecord.h"
#include "engine/base/maths/Clamp.h"
#include "realtime/Replication.h"

namespace game {

/// Returned for a component without a record.
static const ItemList noItems;
// Static, so the reference that GetSpiritInventory returns stays valid after the call.
static const SpiritList noSpirits;

template <class T>
static bool RemoveFirst(std::vector<T>& list, const T& value) {
    // Compares with == and erases one match at most. Further duplicates stay, and the rest keep
    // their order.
    const auto found = std::ranges::find(list, value);
    if (found == list.end()) return false;
    list.erase(found);
    return true;
}

// Without a record both numbers are 0, so the inventory counts as full and AddLootedItem refuses
// the item. The comparison also holds for a list that is already over the limit, such as 31 items
// of 30.
bool InventoryComponent::IsFull() const {
    return GetItemInventoryCount() >= MaxItems();
}

int32_t InventoryComponent::MaxItems() const {
    return characterRecord ? characterRecord->EquipmentRecord.maxItems : 0;
}

const ItemList& InventoryComponent::GetItemInventory() const {
    return characterRecord ? characterRecord->EquipmentRecord.items : noItems;
}

int32_t InventoryComponent::GetItemInventoryCount() const {
    return static_cast<int32_t>(GetItemInventory().size());
}

const ItemList& InventoryComponent::GetNewItems() const {
    return characterRecord ? characterRecord->EquipmentRecord.newItems : noItems;
}

int32_t InventoryComponent::NewItemsCount() const {
    return static_cast<int32_t>(GetNewItems().size());
}

bool InventoryComponent::AddLootedItem(const ItemPtr& item) {
    if (!item || IsFull()) return false;
    // Must be set before the item is added, because AddItemToInventory reads the flag to decide
    // whether the item also goes into newItems.
    item->IsNew = true;
    AddItemToInventory(item);
    LootedItemEvent(item);
    return true;
}

// Does not check the capacity; AddLootedItem does that before it calls this.
void InventoryComponent::AddItemToInventory(const ItemPtr& item) {
    if (!characterRecord || !item) return;
    characterRecord->EquipmentRecord.items.push_back(item);
    if (item->IsNew) characterRecord->EquipmentRecord.newItems.push_back(item);
    ItemInventoryChangedEvent();
}

// Clears the item from both lists, so newItems does not keep one that is gone. Unlike
// AddItemToInventory it raises no event.
void InventoryComponent::RemoveItemFromInventory(const ItemPtr& item) {
    if (!characterRecord) return;
    RemoveFirst(characterRecord->EquipmentRecord.items, item);
    RemoveFirst(characterRecord->EquipmentRecord.newItems, item);
}

int32_t InventoryComponent::MaxSpirits() const {
    return characterRecord ? characterRecord->SpiritsRecord.maxSpirits : 0;
}

const SpiritList& InventoryComponent::GetSpiritInventory() const {
    return characterRecord ? characterRecord->SpiritsRecord.spirits : noSpirits;
}

int32_t InventoryComponent::SpiritCount() const {
    return static_cast<int32_t>(GetSpiritInventory().size());
}

// Gives a copy without the spirits of the current set: with A, B and C owned and B in the set, the
// result is A and C. If no valid set is selected, all owned spirits are returned.
SpiritList InventoryComponent::GetCurrentSpiritInventory() const {
    SpiritList free = GetSpiritInventory();
    if (!IsSpiritSet(currentSpiritSet)) return free;
    const SpiritList inSet = spiritSets[currentSpiritSet].GetSpiritList();
    std::erase_if(free, [&](const SpiritPtr& spirit) { return std::ranges::find(inSet, spirit) != inSet.end(); });
    return free;
}

void InventoryComponent::AddSpiritToInventory(const SpiritPtr& spirit) {
    if (!characterRecord || !spirit) return;
    characterRecord->SpiritsRecord.spirits.push_back(spirit);
    SpiritInventoryChangedEvent();
}

// The event is raised even when the spirit was not in the list; only the result tells whether
// something was removed.
bool InventoryComponent::RemoveSpiritFromInventory(const SpiritPtr& spirit) {
    if (!characterRecord) return false;
    const bool wasThere = RemoveFirst(characterRecord->SpiritsRecord.spirits, spirit);
    SpiritInventoryChangedEvent();
    return wasThere;
}

bool InventoryComponent::HasSeenSpirit(const SpiritModel* model) const {
    if (!model || !characterRecord) return false;
    const std::vector<int32_t>& seen = characterRecord->SpiritsRecord.spiritIdsSeen;
    return std::ranges::find(seen, model->id) != seen.end();
}

void InventoryComponent::MarkSpiritAsSeen(const SpiritModel* model) {
    if (model && characterRecord) characterRecord->SpiritsRecord.spiritIdsSeen.push_back(model->id);
}

// Changes no data. It only makes listeners read both inventories again.
void InventoryComponent::MarkInventoryChanged() {
    SpiritInventoryChangedEvent();
    ItemInventoryChangedEvent();
}

int32_t InventoryComponent::Gold() const {
    return characterRecord && characterRecord->LumoxCharacterData ? characterRecord->LumoxCharacterData->Gold() : 0;
}

int32_t InventoryComponent::TotalGold() const {
    // The sum is made in 64 bits and then limited: 2,000,000,000 plus 500,000,000 would overflow
    // 32 bits, but gives 2,147,483,647 here.
    return ClampToInt32(int64_t{Gold()} + tempGold);
}

void InventoryComponent::SetTemporaryGold(int64_t value) {
    // Replaces the temporary amount and does not add to it. Listeners receive the total including
    // the owned gold, not this value.
    tempGold = ClampToInt32(value);
    onGoldChange(TotalGold());
}

// Looted spirits stay outside the record, and so outside SpiritCount, until CommitItemsFromDungeon
// moves them.
void InventoryComponent::AddSpiritToTemporaryInventory(const SpiritPtr& spirit) {
    tempSpiritInventory.push_back(spirit);
    SpiritLootedEvent(spirit);
}

// Looted items are already in the record and only lose their new mark, while spirits are moved
// into it now.
void InventoryComponent::CommitItemsFromDungeon() {
    // The record drops the list of new items when it is loaded the next time.
    for (const ItemPtr& item : GetNewItems()) item->IsNew = false;
    // The exchange empties the member first, so a second commit adds nothing twice, and event
    // handlers can't disturb the list being walked.
    for (const SpiritPtr& spirit : std::exchange(tempSpiritInventory, {})) AddSpiritToInventory(spirit);
}

void InventoryComponent::UseHealthPotion() {
    // Takes effect locally at once; the others then run the same function by its name.
    UseHealthPotionRPC();
    CallOthers(*this, "UseHealthPotionRPC");
}

void InventoryComponent::UseHealthPotionRPC() {
    auto* stats = GetSceneObject().Get<StatsComponent>();
    // These tests run wherever the function is called, so each copy of the character checks its
    // own potion count and state. A dead character uses up no potion.
    if (numHealthPotions < 1 || !stats || !stats->IsAlive()) return;
    --numHealthPotions;
    // Reports the number that is left: with 3 potions before, listeners get 2.
    onNumHealthPotionsChange(numHealthPotions);
    stats->ResetHealth();
    DisplayAbility(HealthPotionType);
}

}  // namespace game
