#pragma once

#include "characters/effects/EffectModel.h"
#include "characters/stats/ConditionTypes.h"
#include "characters/stats/Stat.h"

namespace game {

struct GlobalBuffDataElement {
    DESCRIBE_RECORD(GlobalBuffDataElement)
    eEditorBuffType type = eEditorBuffType::Strengthen;
    Ref<EffectModel> vfxModel;
    int affectedStats = 0;
    /// A debuff may list only stats that its buff lists.
    std::vector<eStatType> stats;
    /// For each stat, in percent; positive for debuffs as well.
    std::vector<float> amountPerStack;
    bool isExpanded = true;
};

struct GlobalConditionDataElement {
    DESCRIBE_RECORD(GlobalConditionDataElement)
    eCondition condition = eCondition::Stun;
    Ref<EffectModel> vfxModel;
    bool isExpanded = true;
};

struct GlobalDoTDataElement {
    DESCRIBE_RECORD(GlobalDoTDataElement)
    eDoTType type = eDoTType::Burn;
    std::vector<Ref<SceneObject>> prefabs;
    Ref<EffectModel> vfxModel;
    /// Seconds between two ticks.
    float interval = 0;
    /// The change of health at each tick; negative for damage.
    LinkedEffectValueModel hpAmount;
    eDamageType elementalType = eDamageType::Neutral;
    bool isExpanded = true;
};

/// What buffs, conditions and damage over time do, and how they look.
class GlobalBuffData : public DataAsset {
    DESCRIBE(GlobalBuffData, DataAsset)
public:
    int maxBuffStacks = 3;
    int maxDoTStacks = 3;
    std::vector<GlobalBuffDataElement> buffData;
    std::vector<GlobalConditionDataElement> conditionData;
    std::vector<GlobalDoTDataElement> dotData;
    /// Cast on every player character after the passives of its class.
    Ref<EffectModel> playerPassive;

    static GlobalBuffData& Instance();
    /// Prepares the visuals for a level. Buffs and damage over time show none before.
    void Preload();

    // All of these return null if the asset has no such entry.

    /// The buff for positive stacks, else the debuff.
    const GlobalBuffDataElement* GetBuffData(eManagedBuffType type, int stacks) const;
    const GlobalDoTDataElement* GetDoTData(eDoTType type) const;
    EffectModel* GetVFXModelForBuff(eManagedBuffType type, int stacks) const;
    EffectModel* GetVFXModelForDoT(eDoTType type, int stacks) const;
    EffectModel* GetVFXModelForCondition(eCondition condition) const;

private:
    bool isPreloaded = false;
};

}  // namespace game
