#pragma once

#include "characters/control/CombatController.h"
#include "characters/stats/Stat.h"
#include "core/Names.h"

#include <memory>
#include <vector>

namespace QZ {
class BitStream;
}

namespace game {

class SpiritModel;

/// A spirit that a character owns.
class SpiritInstance : public IAutoAttackSpirit {
public:
    explicit SpiritInstance(int32_t spiritId = 0, int32_t level = 1);
    explicit SpiritInstance(const SpiritModel& model);
    virtual ~SpiritInstance() = default;

    /// Null for a table without a spirit's id, and for a value that isn't a table.
    static std::shared_ptr<SpiritInstance> FromHashtable(const Value& data);
    Table ToHashtable() const;
    /// The format for sending the spirit to peers.
    void Serialize(QZ::BitStream& stream);

    int32_t Level = 1;
    int32_t XP = 0;
    /// Kept by the inventory: whether the spirit is in any set, and in the one that is active.
    bool IsInSet = false;
    bool IsInCurrentSet = false;

    int32_t SpiritId() const { return spiritId; }
    /// Null if the catalogue has no such spirit.
    SpiritModel* Model() const;
    /// Sets and records refer to a spirit by this id, which copies share. It is never 0.
    int32_t UID() const { return uid; }
    /// 0 generates a new id.
    void SetUID(int32_t value);

    // All of these are 0 for a spirit without a model.

    int32_t SellValue() const;
    /// The experience that another spirit gains by its sacrifice.
    int32_t SacrificeXPValue() const;
    int32_t CostToPowerUp(int32_t numFeederSpirits) const;
    int32_t CostToEvolve() const;
    /// The sum of its bonuses.
    float GetScore() const;

    /// Its changes of a character's stats while active.
    std::vector<StatModifier> GetModifiers() const;
    std::optional<AutoAttack> GetAutoAttack(eClass characterClass) const override;

private:
    int32_t spiritId;
    int32_t uid;
    mutable Ref<SpiritModel> model;
};

using SpiritList = std::vector<std::shared_ptr<SpiritInstance>>;

}  // namespace game
