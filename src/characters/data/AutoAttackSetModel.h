#pragma once

#include "characters/data/BaseDataModel.h"
#include "engine/base/Enum.h"
#include "shell/util/objects/ResourcesReference.h"

namespace game {

class EffectModel;

/// One basic attack.
class AutoAttackModel : public DataAsset {
    DESCRIBE(AutoAttackModel, DataAsset)
public:
    Ref<EffectModel> startAttackEffectModel;
    Ref<EffectModel> attackEffectModel;
    float attackAnimationVariety = 0;
    int maxVictims = 3;

    bool canCharge = false;
    /// A charged attack fires by itself after maxChargeTime seconds.
    bool fireAtMaxTime = true;
    float maxChargeTime = 2;
    Ref<EffectModel> startChargeEffectModel;
    Ref<EffectModel> chargeEffectModel;
    bool isExpanded = true;

    void Preload();
};

ENUM(eElement, None = 0, Fire, Ice, Arcane, Void, Nature, Chromatic, Neutral)
/// The order of a set's attacks: one after the other, or at random.
ENUM(eSetType, Combo = 0, Random)

/// The basic attacks of a character or a weapon.
class AutoAttackSetModel : public BaseDataModel {
    DESCRIBE(AutoAttackSetModel, BaseDataModel)
public:
    std::string autoAttackName = "Auto Attack";
    std::string displayName;
    std::string description;
    eElement element = eElement::None;
    bool isRanged = false;
    float range = 2.5f;
    float coneWidthDegrees = 120;
    std::vector<Ref<AutoAttackModel>> attacks;
    eSetType setType = eSetType::Combo;
    float movementSlowFactor = 0;
    std::string iconName;
    ResourcesReference iconRef;
    bool isExpanded = false;

    const std::string& GetName() const override { return autoAttackName; }
    bool IsRanged() const { return isRanged; }
    bool IsMelee() const { return !isRanged; }
    const std::string& IconPath() const { return iconRef.fileName; }

    int Count() const { return static_cast<int>(attacks.size()); }
    /// Null outside the set.
    AutoAttackModel* operator[](int index) const {
        return index >= 0 && index < Count() ? attacks[index].Get() : nullptr;
    }
    auto begin() const { return attacks.begin(); }
    auto end() const { return attacks.end(); }

    void Preload() override;
};

}  // namespace game
