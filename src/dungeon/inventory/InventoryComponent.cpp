#pragma clang diagnostic ignored "-Wunused-parameter"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/inventory/EquipmentSwapSystem.h"
#include "dungeon/records/CharacterRecord.h"
#include "engine/base/Describe.h"
namespace game { DESCRIBE_MEMBERS(InventoryComponent, SetEquipmentRPC, SetHairRPC, SetHeadRPC, ActivateSpiritRPC, DeactivateSpiritInSlotRPC, DeactivateSpiritRPC, UseHealthPotionRPC) }
namespace game {
void InventoryComponent::Initialize(bool isUseCharacterRecord, CharacterRecord* characterRecord, const Table& playerAttributes) { throw std::logic_error("not written yet"); }
bool InventoryComponent::SetEquipment(const ItemPtr& item, eEquipmentSlot slot, bool saveRecord, bool isUserDriven) { throw std::logic_error("not written yet"); }
bool InventoryComponent::UnequipEquipmentInSlot(eEquipmentSlot slot) { throw std::logic_error("not written yet"); }
bool InventoryComponent::DestroyEquipmentInSlot(eEquipmentSlot slot) { throw std::logic_error("not written yet"); }
bool InventoryComponent::EquipItem(const ItemPtr& item) { throw std::logic_error("not written yet"); }
bool InventoryComponent::Equip(const Equipment* equipment) { throw std::logic_error("not written yet"); }
Equipment* InventoryComponent::GetEquipmentInSlot(eEquipmentSlot slot) const { throw std::logic_error("not written yet"); }
bool InventoryComponent::SetHair(const Equipment* newHair, bool saveRecord) { throw std::logic_error("not written yet"); }
Equipment* InventoryComponent::GetHair() const { throw std::logic_error("not written yet"); }
bool InventoryComponent::SetHead(const Equipment* newHead, bool saveRecord) { throw std::logic_error("not written yet"); }
void InventoryComponent::SetSkin(DyeModel* dye) { throw std::logic_error("not written yet"); }
void InventoryComponent::SetHairDye(DyeModel* dye) { throw std::logic_error("not written yet"); }
void InventoryComponent::SetArmorDye(DyeModel* dye) { throw std::logic_error("not written yet"); }
DyeModel* InventoryComponent::GetSkinDye() const { throw std::logic_error("not written yet"); }
DyeModel* InventoryComponent::GetHairDye() const { throw std::logic_error("not written yet"); }
DyeModel* InventoryComponent::GetArmorDye() const { throw std::logic_error("not written yet"); }
void InventoryComponent::ValidateItemInstances() { throw std::logic_error("not written yet"); }
void InventoryComponent::PlayItemDropSound(eEquipmentSlot slot) { throw std::logic_error("not written yet"); }
void InventoryComponent::PlayItemEquipSound(eGender gender, eClass characterClass, eEquipmentSlot slot) { throw std::logic_error("not written yet"); }
eSlotNumber InventoryComponent::AbilitySlotForSpiritSlot(int32_t spiritSlot) { throw std::logic_error("not written yet"); }
void InventoryComponent::SetCurrentSpiritSet(int32_t setIndex) { throw std::logic_error("not written yet"); }
InventoryComponent::SpiritPtr InventoryComponent::GetSpirit(int32_t slotIndex, int32_t setIndex) const { throw std::logic_error("not written yet"); }
bool InventoryComponent::SetSpirit(int32_t slotIndex, const SpiritPtr& spirit, int32_t setIndex) { throw std::logic_error("not written yet"); }
void InventoryComponent::RemoveSpiritInSlot(int32_t slotIndex, int32_t setIndex) { throw std::logic_error("not written yet"); }
void InventoryComponent::RemoveSpirit(const SpiritPtr& spirit, int32_t setIndex) { throw std::logic_error("not written yet"); }
void InventoryComponent::RemoveSpiritFromAllSets(const SpiritPtr& spirit) { throw std::logic_error("not written yet"); }
void InventoryComponent::ReplaceSpirit(const SpiritPtr& oldSpirit, const SpiritPtr& newSpirit) { throw std::logic_error("not written yet"); }
void InventoryComponent::DestroySpirit(const SpiritPtr& spirit) { throw std::logic_error("not written yet"); }
int32_t InventoryComponent::SpiritCostForSet(int32_t setIndex) const { throw std::logic_error("not written yet"); }
int32_t InventoryComponent::SpiritCost() const { throw std::logic_error("not written yet"); }
int32_t InventoryComponent::MaxSpiritCost() const { throw std::logic_error("not written yet"); }
void InventoryComponent::UpdateSpiritInSetFlags() { throw std::logic_error("not written yet"); }
std::vector<StatModifier> InventoryComponent::GetCombinedSpiritStatModifiers() const { throw std::logic_error("not written yet"); }
bool InventoryComponent::IsFull() const { throw std::logic_error("not written yet"); }
int32_t InventoryComponent::MaxItems() const { throw std::logic_error("not written yet"); }
int32_t InventoryComponent::GetItemInventoryCount() const { throw std::logic_error("not written yet"); }
const ItemList& InventoryComponent::GetItemInventory() const { throw std::logic_error("not written yet"); }
bool InventoryComponent::AddLootedItem(const ItemPtr& item) { throw std::logic_error("not written yet"); }
void InventoryComponent::AddItemToInventory(const ItemPtr& item) { throw std::logic_error("not written yet"); }
void InventoryComponent::RemoveItemFromInventory(const ItemPtr& item) { throw std::logic_error("not written yet"); }
int32_t InventoryComponent::NewItemsCount() const { throw std::logic_error("not written yet"); }
const ItemList& InventoryComponent::GetNewItems() const { throw std::logic_error("not written yet"); }
int32_t InventoryComponent::MaxSpirits() const { throw std::logic_error("not written yet"); }
int32_t InventoryComponent::SpiritCount() const { throw std::logic_error("not written yet"); }

const SpiritList& InventoryComponent::GetSpiritInventory() const { throw std::logic_error("not written yet"); }
SpiritList InventoryComponent::GetCurrentSpiritInventory() const { throw std::logic_error("not written yet"); }
void InventoryComponent::AddSpiritToInventory(const SpiritPtr& spirit) { throw std::logic_error("not written yet"); }
bool InventoryComponent::RemoveSpiritFromInventory(const SpiritPtr& spirit) { throw std::logic_error("not written yet"); }
bool InventoryComponent::HasSeenSpirit(const SpiritModel* model) const { throw std::logic_error("not written yet"); }
void InventoryComponent::MarkSpiritAsSeen(const SpiritModel* model) { throw std::logic_error("not written yet"); }
void InventoryComponent::MarkInventoryChanged() { throw std::logic_error("not written yet"); }
int32_t InventoryComponent::Gold() const { throw std::logic_error("not written yet"); }
void InventoryComponent::SetTemporaryGold(int32_t value) { throw std::logic_error("not written yet"); }
void InventoryComponent::AddSpiritToTemporaryInventory(const SpiritPtr& spirit) { throw std::logic_error("not written yet"); }
void InventoryComponent::CommitItemsFromDungeon() { throw std::logic_error("not written yet"); }
void InventoryComponent::UseHealthPotion() { throw std::logic_error("not written yet"); }
void InventoryComponent::PowerUpSpirit(const SpiritPtr& spirit, const SpiritList& sacrifices) { throw std::logic_error("not written yet"); }
void InventoryComponent::EvolveSpirit(const SpiritPtr& spirit, const SpiritList& ingredients) { throw std::logic_error("not written yet"); }
void InventoryComponent::SellSpirits(const SpiritList& spirits) { throw std::logic_error("not written yet"); }
void InventoryComponent::SellItems(const ItemList& items) { throw std::logic_error("not written yet"); }
void InventoryComponent::BuyItemSlots(const SlotsBought& callback) { throw std::logic_error("not written yet"); }
void InventoryComponent::BuySpiritSlots(const SlotsBought& callback) { throw std::logic_error("not written yet"); }
SpiritList InventoryComponent::GetSpiritsOfModel(const SpiritModel* model) const { throw std::logic_error("not written yet"); }
SpiritList InventoryComponent::GetSpiritsForEvolution(const SpiritInstance& spirit) const { throw std::logic_error("not written yet"); }
bool InventoryComponent::SpiritCanEvolve(const SpiritInstance& spirit) const { throw std::logic_error("not written yet"); }
void InventoryComponent::SetEquipmentRPC(const ItemPtr& item, int32_t slot, bool saveRecord) { throw std::logic_error("not written yet"); }
void InventoryComponent::SetHairRPC(int32_t hairId, bool saveRecord) { throw std::logic_error("not written yet"); }
void InventoryComponent::SetHeadRPC(int32_t headId, bool saveRecord) { throw std::logic_error("not written yet"); }
void InventoryComponent::ActivateSpiritRPC(int32_t slotIndex, const SpiritPtr& spirit) { throw std::logic_error("not written yet"); }
void InventoryComponent::DeactivateSpiritInSlotRPC(int32_t slotIndex) { throw std::logic_error("not written yet"); }
void InventoryComponent::DeactivateSpiritRPC(const SpiritPtr& spirit) { throw std::logic_error("not written yet"); }
void InventoryComponent::UseHealthPotionRPC() { throw std::logic_error("not written yet"); }
}
