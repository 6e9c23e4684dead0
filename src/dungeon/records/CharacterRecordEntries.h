#pragma once

#include "dungeon/records/ICharacterRecordEntry.h"

#include <array>
#include <cstdint>
#include <map>

namespace game {

/// The looks that the player has chosen, as model ids.
class CharacterRecordEntryCustomization : public ICharacterRecordEntry {
public:
    static constexpr std::string_view kName = "CharacterRecordEntryCustomization";

    int32_t skinDyeID = 150275595;
    int32_t hairDyeID = 897783824;
    int32_t armorDyeID = 1498456362;
    /// 0 for none.
    int32_t hairID = 0;
    int32_t headID = 0;

    std::vector<ScalarField> ScalarFields() override;
};

class CharacterRecordEntryAbilities : public ICharacterRecordEntry {
public:
    static constexpr std::string_view kName = "CharacterRecordEntryAbilities";

    int32_t specPointsAvailable = 0;
    int32_t specPointsTotal = 0;
    /// Ability id to level.
    std::map<int32_t, int32_t> abilityLevels;
    /// Slot to ability id.
    std::map<int32_t, int32_t> currentAbilities;

    /// 0 for an ability that wasn't learned.
    int32_t GetAbilityLevel(int32_t abilityId) const;
    /// -1 for an empty slot.
    int32_t GetCurrentAbility(int32_t slotId) const;
    /// A level below 1 removes the ability.
    void SetAbilityLevel(int32_t abilityId, int32_t level);
    /// -1 empties the slot.
    void SetCurrentAbility(int32_t slotId, int32_t abilityId);

    std::vector<ScalarField> ScalarFields() override;
    void SaveUniqueData(Table& table) override;
    void LoadUniqueData(const Table& table) override;
};

class CharacterRecordEntryStatistics : public ICharacterRecordEntry {
public:
    static constexpr std::string_view kName = "CharacterRecordEntryStatistics";

    int32_t killCount = 0;

    std::vector<ScalarField> ScalarFields() override;
};

class CharacterRecordEntryProgressFlags : public ICharacterRecordEntry {
public:
    static constexpr std::string_view kName = "CharacterRecordEntryProgressFlags";
    static constexpr size_t kAbilitySlots = 5;

    int32_t hardCurrencySpent = 0;
    /// Treats every dungeon as completed.
    bool debugUnlockAllDungeons = false;
    /// Keyed by ability slot: true after the player was taught the slot's new ability.
    std::map<int32_t, bool> abilityUsedFlags;
    std::array<bool, kAbilitySlots> abilitySlotsOpenedFlags{};
    /// Not saved.
    bool IsFirstCreated = false;

    void Initialize() override;
    std::vector<ScalarField> ScalarFields() override;
    void SaveUniqueData(Table& table) override;
    void LoadUniqueData(const Table& table) override;
};

}  // namespace game
