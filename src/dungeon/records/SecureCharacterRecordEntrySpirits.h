#pragma once

#include "core/runtime/Action.h"
#include "dungeon/records/SecureCharacterRecordEntry.h"

#include <memory>

namespace QZ::Lumox {
class SpiritsAPI;
}

namespace game {

class SpiritInstance;
class SpiritSet;

/// The spirits that the character owns, and the sets in which the player has arranged them.
class SecureCharacterRecordEntrySpirits : public SecureCharacterRecordEntry {
public:
    /// The maximum that the server can set.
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

    /// Also reports the resulting scores to the leaderboards.
    void Load(const Table& table) override;
    std::vector<ScalarField> ScalarFields() override;
    void Initialize() override { MakeEmptySets(); }
    void SaveUniqueData(Table& table) override;
    void LoadUniqueData(const Table& table) override;

private:
    /// Creates empty sets, with the counts limited to valid values.
    void MakeEmptySets();
    QZ::Lumox::SpiritsAPI& Api();

    std::unique_ptr<QZ::Lumox::SpiritsAPI> _api;
};

}  // namespace game
