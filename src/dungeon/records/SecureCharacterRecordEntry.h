#pragma once

#include "characters/data/CharacterModel.h"
#include "core/runtime/Action.h"
#include "dungeon/records/ICharacterRecordEntry.h"

#include <array>
#include <memory>
#include <set>

namespace QZ::Lumox {
class EquipmentAPI;
class SpiritsAPI;
}  // namespace QZ::Lumox

namespace game {

class CharacterRecord;
class ItemInstance;
class SpiritInstance;
class SpiritSet;

/// A part of the record that the server guards. Changes go to the server by requests of their own.
class SecureCharacterRecordEntry : public ICharacterRecordEntry {
public:
    explicit SecureCharacterRecordEntry(CharacterRecord& record) : _characterRecord(record) {}

    /// An id for a new item or spirit. It is never 0.
    static int32_t GetNextUID();

    /// Takes the server's table.
    virtual void Load(const Table& table);
    /// Sends the entry if it has changed since it was last loaded.
    virtual void Update() {}
    bool HasRecordChanged(const Table& table) const;

protected:
    CharacterRecord& _characterRecord;

private:
    int32_t _lastRecordHash = 0;
};

class SecureCharacterRecordEntryGeneral : public SecureCharacterRecordEntry {
public:
    using SecureCharacterRecordEntry::SecureCharacterRecordEntry;

    std::string name = "New Character";
    eClass characterClass{};
    eGender gender = eGender::Male;
    int32_t xp = 0;
    int32_t level = 1;
    /// Model ids.
    std::set<int32_t> completedDungeons;

    eClass Class() const { return characterClass; }
    void SetClass(eClass value) { characterClass = value; }
    /// The model named like the class, or null.
    game::CharacterModel* CharacterModel();

    std::vector<ScalarField> ScalarFields() override;
    void SaveUniqueData(Table& table) override;
    void LoadUniqueData(const Table& table) override;

private:
    Ref<game::CharacterModel> _characterModel;
};

class SecureCharacterRecordEntryEquipment : public SecureCharacterRecordEntry {
public:
    static constexpr size_t kSlots = 6;

    explicit SecureCharacterRecordEntryEquipment(CharacterRecord& record);
    ~SecureCharacterRecordEntryEquipment() override;

    /// The unique id of the item in each slot, by Equipment's eSlot; 0 for none.
    std::array<int32_t, kSlots> equipmentIDs{};
    std::vector<std::shared_ptr<ItemInstance>> items;
    /// Those of the items that the player hasn't looked at.
    std::vector<std::shared_ptr<ItemInstance>> newItems;
    int32_t maxItems = 10;

    /// Null for an empty slot.
    std::shared_ptr<ItemInstance> GetEquippedItemBySlot(int slot) const;
    bool IsItemEquipped(const ItemInstance& item) const;
    /// Gives all items new ids. Worn items stay worn.
    void RedoUIDs();

    /// The entry's table, or none if it hasn't changed since it was last loaded.
    std::optional<Table> GetHashtableForUpdate();
    void Update() override;
    void ForceUpdate();

    std::vector<ScalarField> ScalarFields() override;
    void SaveUniqueData(Table& table) override;
    void LoadUniqueData(const Table& table) override;

private:
    QZ::Lumox::EquipmentAPI& Api();

    std::unique_ptr<QZ::Lumox::EquipmentAPI> _api;
};

class SecureCharacterRecordEntrySpirits : public SecureCharacterRecordEntry {
public:
    /// What the server may ask for.
    static constexpr int32_t kMaxSpiritSlots = 32;
    static constexpr int32_t kMaxSpiritSets = 32;

    explicit SecureCharacterRecordEntrySpirits(CharacterRecord& record);
    ~SecureCharacterRecordEntrySpirits() override;

    /// Shared by all records.
    static int32_t& NumSpiritSlots();
    int32_t NumSpiritSets = 5;
    int32_t currentSpiritSet = 0;
    int32_t maxSpirits = 20;
    std::vector<std::shared_ptr<SpiritInstance>> spirits;
    std::vector<SpiritSet> spiritSets;
    /// Model ids.
    std::vector<int32_t> spiritIdsSeen;
    /// Raised when the spirits were loaded.
    QZ::Action<> LoadEvent;

    /// A copy; empty for an index outside the sets.
    SpiritSet GetSpiritSet(int index) const;
    /// Stores a copy.
    void UpdateSpiritSet(int index, const SpiritSet& set);
    std::shared_ptr<SpiritInstance> GetSpiritByUID(int32_t uid) const;
    /// True if the character's level is high enough for the slot.
    bool IsSlotUnlocked(int slotIndex) const;

    void Update() override;
    void ForceUpdate();

    std::vector<ScalarField> ScalarFields() override;
    void Initialize() override { MakeEmptySets(); }
    void SaveUniqueData(Table& table) override;
    void LoadUniqueData(const Table& table) override;

private:
    /// Brings the counts within their bounds.
    void MakeEmptySets();
    QZ::Lumox::SpiritsAPI& Api();

    std::unique_ptr<QZ::Lumox::SpiritsAPI> _api;
};

}  // namespace game
