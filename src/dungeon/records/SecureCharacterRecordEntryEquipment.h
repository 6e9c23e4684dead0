#pragma once

#include "dungeon/records/SecureCharacterRecordEntry.h"

#include <array>
#include <memory>
#include <optional>

namespace QZ::Lumox {
class EquipmentAPI;
}

namespace game {

class ItemInstance;

/// The items that the character owns, and those that it wears.
class SecureCharacterRecordEntryEquipment : public SecureCharacterRecordEntry {
public:
    static constexpr size_t kSlots = 6;

    explicit SecureCharacterRecordEntryEquipment(CharacterRecord& record);
    ~SecureCharacterRecordEntryEquipment() override;

    /// The unique id of the item in each slot, by Equipment's eSlot; 0 for none.
    std::array<int32_t, kSlots> equipmentIDs{};
    std::vector<std::shared_ptr<ItemInstance>> items;
    /// The items that the player hasn't looked at yet.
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

    /// Also reports the resulting scores to the leaderboards.
    void Load(const Table& table) override;
    std::vector<ScalarField> ScalarFields() override;
    void SaveUniqueData(Table& table) override;
    void LoadUniqueData(const Table& table) override;

private:
    QZ::Lumox::EquipmentAPI& Api();

    std::unique_ptr<QZ::Lumox::EquipmentAPI> _api;
};

}  // namespace game
