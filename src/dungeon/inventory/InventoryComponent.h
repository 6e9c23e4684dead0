#pragma once

#include "characters/abilities/AbilitySlot.h"
#include "characters/control/CombatController.h"
#include "dungeon/inventory/Equipment.h"
#include "dungeon/items/DyeModel.h"
#include "dungeon/items/SpiritSet.h"
#include "realtime/replication/IOwnerCallsOnly.h"
#include "service/ResponseCode.h"

#include <map>
#include <span>

namespace game {

enum class eSoundEvent : int32_t;
class EquipmentSwapSystem;
class SpiritModel;

/// Everything that a dungeon hero wears and carries: equipment and dyes, spirit sets, the bags, the loot of the running
/// dungeon, gold and potions. The bags are the lists of the character's record, so changes are stored there at once.
class InventoryComponent : public BaseComponent, public ISpiritHolder, public QZ::Replication::IOwnerCallsOnly {
    DESCRIBE(InventoryComponent, BaseComponent)
public:
    InventoryComponent();
    ~InventoryComponent() override;

    static constexpr std::string_view kPeerMethods =
        "SetEquipmentRPC, SetHairRPC, SetHeadRPC, ActivateSpiritRPC, DeactivateSpiritInSlotRPC, DeactivateSpiritRPC, "
        "UseHealthPotionRPC";

    static constexpr int32_t HealthPotionType = 0;
    static constexpr int32_t ManaPotionType = 1;
    static constexpr int32_t AutoAttackSlot = 0;
    /// Can be used instead of a set's index to mean the current set.
    static constexpr int32_t UseCurrentSpiritSet = -1;

    using SpiritPtr = std::shared_ptr<SpiritInstance>;
    using ItemPtr = std::shared_ptr<ItemInstance>;

    /// Called with the sum of the record's gold and that of the running dungeon.
    Delegate<void(int32_t newGold)> onGoldChange;
    Delegate<void(int32_t numHealthPotions)> onNumHealthPotionsChange;
    Delegate<void(int32_t abilityType)> onDisplayAbility;
    /// The piece is null if the slot is empty now. Hair is reported with the slot Helm.
    Delegate<void(Equipment*, eEquipmentSlot)> onEquipmentChange;
    Delegate<void(Equipment*, eEquipmentSlot)> onHairChange;
    Delegate<void(DyeModel*, DyeModel::eType)> onDyeChange;
    Delegate<void(const SpiritPtr&, eSlotNumber)> SpiritActivatedEvent;
    Delegate<void(eSlotNumber)> SpiritDeactivatedEvent;
    Delegate<void(const SpiritPtr&)> SpiritPowerUpEvent;
    Delegate<void(const SpiritPtr&)> SpiritEvolveEvent;
    Delegate<void(const ItemPtr&)> LootedItemEvent;
    Delegate<void(const SpiritPtr&)> SpiritLootedEvent;
    /// The server has refused an operation, of which the player was told.
    Delegate<void()> ResponseFailureEvent;
    Delegate<void()> ItemInventoryChangedEvent;
    Delegate<void()> SpiritInventoryChangedEvent;

    /// Reads looks, equipment and spirits from the record, or from the attributes that a player of the session
    /// publishes. A record from an earlier call is still used if none is given.
    void Initialize(bool isUseCharacterRecord, CharacterRecord* characterRecord, const Table& playerAttributes);
    CharacterRecord* Record() const { return characterRecord.Get(); }

    // Equipment and looks

    /// Null empties the slot. False if there is no such slot.
    bool SetEquipment(const ItemPtr& item, eEquipmentSlot slot, bool saveRecord, bool isUserDriven);
    bool UnequipEquipmentInSlot(eEquipmentSlot slot);
    bool DestroyEquipmentInSlot(eEquipmentSlot slot);
    /// Equips the item in the slot for which its art is made.
    bool EquipItem(const ItemPtr& item);
    bool Equip(const Equipment* equipment) { return equipment && EquipItem(equipment->Item); }
    Equipment* GetEquipmentInSlot(eEquipmentSlot slot) const;
    Equipment* DefaultWeapon() const { return defaultWeapon.get(); }
    game::EquipmentSwapSystem* EquipmentSwapSystem() const { return equipmentSwapSystem.Get(); }

    /// False for a model that isn't hair.
    bool SetHair(const EquipmentModel* newHair, bool saveRecord);
    Equipment* GetHair() const;
    bool SetHead(const EquipmentModel* newHead, bool saveRecord);
    void SetSkin(DyeModel* dye);
    void SetHairDye(DyeModel* dye);
    void SetArmorDye(DyeModel* dye);
    DyeModel* GetSkinDye() const;
    DyeModel* GetHairDye() const;
    DyeModel* GetArmorDye() const;

    /// Call this when the record's items were reloaded: worn pieces get the new objects, and pieces that no longer
    /// exist are removed.
    void ValidateItemInstances();
    /// Wears the items with these unique ids, one for each slot; 0 leaves a slot empty. A slot whose item the character
    /// doesn't own stays as it is.
    void PutOn(std::span<const int32_t> itemIds);
    static void PlayItemDropSound(eEquipmentSlot slot);
    void PlayItemEquipSound(eGender gender, eClass characterClass, eEquipmentSlot slot);

    // Spirit sets

    static eSlotNumber AbilitySlotForSpiritSlot(int32_t spiritSlot);
    int32_t CurrentSpiritSet() const { return currentSpiritSet; }
    void SetCurrentSpiritSet(int32_t setIndex);
    /// Null for an empty slot and for an invalid slot or set.
    SpiritPtr GetSpirit(int32_t slotIndex, int32_t setIndex = UseCurrentSpiritSet) const;
    /// False, and nothing changes, if the spirit can't be equipped, the slot is locked or the set would cost too much.
    bool SetSpirit(int32_t slotIndex, const SpiritPtr& spirit, int32_t setIndex = UseCurrentSpiritSet);
    void RemoveSpiritInSlot(int32_t slotIndex, int32_t setIndex = UseCurrentSpiritSet);
    void RemoveSpirit(const SpiritPtr& spirit, int32_t setIndex = UseCurrentSpiritSet);
    void RemoveSpiritFromAllSets(const SpiritPtr& spirit);
    void ReplaceSpirit(const SpiritPtr& oldSpirit, const SpiritPtr& newSpirit);
    void DestroySpirit(const SpiritPtr& spirit);
    int32_t SpiritCostForSet(int32_t setIndex) const;
    /// The total cost of the active spirits.
    int32_t SpiritCost() const;
    int32_t MaxSpiritCost() const;
    /// Indexed by slot; null for empty slots. These spirits give the character their bonuses.
    const SpiritList& GetActiveSpirits() const { return activeSpirits; }
    /// Changes the active spirit for all players of a session, but not the set. Null empties the slot.
    void ActivateSpirit(int32_t slotIndex, const SpiritPtr& spirit);
    void DeactivateSpiritInSlot(int32_t slotIndex);
    void DeactivateSpirit(const SpiritPtr& spirit);
    void UpdateSpiritInSetFlags();
    /// One modifier for each stat and way of combining.
    std::vector<StatModifier> GetCombinedSpiritStatModifiers() const;

    // Bags

    bool IsFull() const;
    int32_t MaxItems() const;
    int32_t GetItemInventoryCount() const;
    const ItemList& GetItemInventory() const;
    /// False if the bag is full.
    bool AddLootedItem(const ItemPtr& item);
    void AddItemToInventory(const ItemPtr& item);
    void RemoveItemFromInventory(const ItemPtr& item);
    bool HasNewItems() const { return NewItemsCount() > 0; }
    int32_t NewItemsCount() const;
    const ItemList& GetNewItems() const;

    int32_t MaxSpirits() const;
    int32_t SpiritCount() const;
    bool AreSpiritsOverflowing() const { return SpiritCount() > MaxSpirits(); }
    const SpiritList& GetSpiritInventory() const;
    /// The spirits that aren't in the current set.
    SpiritList GetCurrentSpiritInventory() const;
    void AddSpiritToInventory(const SpiritPtr& spirit);
    bool RemoveSpiritFromInventory(const SpiritPtr& spirit);
    bool HasSeenSpirit(const SpiritModel* model) const;
    void MarkSpiritAsSeen(const SpiritModel* model);
    void MarkInventoryChanged();

    // Loot of the running dungeon, gold and potions

    /// The record's gold, without that from the running dungeon.
    int32_t Gold() const;
    int32_t TemporaryGold() const { return tempGold; }
    void SetTemporaryGold(int64_t value);
    int32_t TotalGold() const;
    void AddSpiritToTemporaryInventory(const SpiritPtr& spirit);
    const SpiritList& TempSpiritInventory() const { return tempSpiritInventory; }
    int32_t TempSpiritInventoryCount() const { return static_cast<int32_t>(tempSpiritInventory.size()); }
    /// Call this when the dungeon was won: moves its spirits to the bag, and clears all "new" marks.
    void CommitItemsFromDungeon();
    int32_t NumHealthPotions() const { return numHealthPotions; }
    int32_t NumManaPotions() const { return numManaPotions; }
    void UseHealthPotion();
    void DisplayAbility(int32_t type) { onDisplayAbility(type); }

    // Requests to the server

    void PowerUpSpirit(const SpiritPtr& spirit, const SpiritList& sacrifices);
    void EvolveSpirit(const SpiritPtr& spirit, const SpiritList& ingredients);
    void SellSpirits(const SpiritList& spirits);
    void SellItems(const ItemList& items);
    using SlotsBought = Delegate<void(QZ::Lumox::eResponseCode, int32_t max, int32_t hardCurrency)>;
    void BuyItemSlots(const SlotsBought& callback);
    void BuySpiritSlots(const SlotsBought& callback);
    SpiritList GetSpiritsOfModel(const SpiritModel* model) const;
    /// The spirits that its evolution would consume, as far as the character owns them.
    SpiritList GetSpiritsForEvolution(const SpiritInstance& spirit) const;
    bool SpiritCanEvolve(const SpiritInstance& spirit) const;

    // Remote calls from the hero's player to the copies on other clients. They never change the record.

    void SetEquipmentRPC(const ItemPtr& item, int32_t slot, bool saveRecord);
    void SetHairRPC(int32_t hairId, bool saveRecord);
    void SetHeadRPC(int32_t headId, bool saveRecord);
    void ActivateSpiritRPC(int32_t slotIndex, const SpiritPtr& spirit);
    void DeactivateSpiritInSlotRPC(int32_t slotIndex);
    void DeactivateSpiritRPC(const SpiritPtr& spirit);
    void UseHealthPotionRPC();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    /// The looks of a character, from its record or from its player's published attributes.
    struct Looks {
        DyeModel* skin = nullptr;
        DyeModel* hair = nullptr;
        DyeModel* armor = nullptr;
        eClass characterClass{};
        eGender gender = eGender::Male;
    };
    static Looks LooksOf(const CharacterRecord& record);
    static Looks LooksOf(const Table& playerAttributes);
    void CreateDefaultWeapon(eClass characterClass);
    void TakeEverythingOff();
    void DressFromRecord();
    void DressFromAttributes(const Table& playerAttributes);

    /// Equips an item without sending it to the other players.
    void Wear(const ItemPtr& item, eEquipmentSlot slot, bool saveRecord);
    /// Applies the piece's bonuses instead of the slot's previous ones.
    void CountBonuses(eEquipmentSlot slot, std::shared_ptr<Equipment> piece);
    void WearHair(int32_t modelId, bool saveRecord);
    void WearHead(int32_t modelId, bool saveRecord);
    void OnWeaponChanged();

    void InitializeSpirits();
    void OnSpiritsLoad();
    bool IsSpiritSlot(int32_t slotIndex) const;
    bool IsSpiritSet(int32_t setIndex) const;
    int32_t ResolveSet(int32_t setIndex) const { return setIndex == UseCurrentSpiritSet ? currentSpiritSet : setIndex; }
    void SwitchSpiritSet(int32_t newSetIndex);
    void SetSlotInSpiritSet(int32_t setIndex, int32_t slotIndex, const SpiritPtr& spirit);

    Ref<CharacterRecord> characterRecord;
    eGender gender = eGender::Male;
    Ref<game::EquipmentSwapSystem> equipmentSwapSystem;
    std::shared_ptr<Equipment> defaultWeapon;
    /// The pieces whose bonuses are applied. They are kept when the rig is replaced.
    std::map<eEquipmentSlot, std::shared_ptr<Equipment>> countedPieces;
    /// The last sound of equipping an item, which is stopped by the next one.
    eSoundEvent previousEquipSound{};
    SpiritList activeSpirits;
    /// Keyed by slot, since two sets may have the same spirit in different slots.
    std::map<int32_t, StatBonuses> spiritBonuses;
    /// Copies of the record's sets; each change is stored there at once.
    std::vector<SpiritSet> spiritSets;
    int32_t currentSpiritSet = 0;
    SpiritList tempSpiritInventory;
    int32_t tempGold = 0;
    int32_t numHealthPotions = 5;
    int32_t numManaPotions = 5;
};

}  // namespace game
