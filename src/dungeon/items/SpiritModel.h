#pragma once

#include "characters/data/AutoAttackSetModel.h"
#include "characters/stats/StatModifierModel.h"

namespace game {

class AbilitySetModel;

ENUM(eSpiritType, EvoMaterial = 0, Offensive, Defensive, Balanced, Healer, EnhanceMaterial, Hero)
ENUM(eSpiritSize, Small = 1, Medium, Large)

/// The experience at which each level of a spirit begins, from level 1 on.
class SpiritXPCurveModel : public BaseDataModel {
    DESCRIBE(SpiritXPCurveModel, BaseDataModel)
public:
    std::string internalName = "New XP Curve";
    std::vector<int32_t> values;

    const std::string& GetName() const override { return internalName; }
    int32_t LevelForXP(int32_t xp) const;
    /// Levels outside the curve are limited to its first or last. 0 for a curve without values.
    int32_t XPForLevel(int32_t level) const;

protected:
    std::vector<std::string_view> ServerDataFields() const override { return {"values"}; }
};

/// A kind of spirit.
class SpiritModel : public BaseDataModel {
    DESCRIBE(SpiritModel, BaseDataModel)
public:
    using eType = eSpiritType;
    using eSize = eSpiritSize;

    static constexpr std::string_view AllowedVariables[] = {"Level", "Rarity"};
    static constexpr int32_t MinRarity = 1;
    static constexpr int32_t MaxRarity = 5;

    std::string internalName = "New_Spirit";
    std::string displayName = "New Spirit";
    std::string description;
    eType spiritType = eType::EvoMaterial;
    eElement element = eElement::None;
    int32_t maxLevel = 0;
    int32_t rarity = 0;
    /// The cost in a spirit set, whose total is limited.
    int32_t cost = 0;
    eSize size = eSize::Medium;
    /// Per level: the experience that it gives as a sacrifice, and the gold for which it is sold.
    int32_t powerConstant = 50;
    int32_t sellConstant = 50;
    /// If off, inventories can't put the spirit into a set.
    bool equippable = true;
    Ref<SpiritXPCurveModel> xpCurve;
    int32_t evolutionStage = 0;
    int32_t tier = 0;
    Ref<SpiritModel> evolutionResult;
    std::vector<Ref<SpiritModel>> evolutionIngredients;
    std::vector<Ref<StatModifierModel>> statModifiers;
    /// The ability that it gives to each class and slot.
    Ref<AbilitySetModel> abilitySet;
    ResourcesReference iconRef;
    ResourcesReference portraitImageRef;

    const std::string& GetName() const override { return internalName; }
    bool CanEquip() const { return spiritType != eType::EvoMaterial; }
    const std::string& IconPath() const { return iconRef.fileName; }
    const std::string& PortraitImagePath() const { return portraitImageRef.fileName; }
    int32_t CostToEvolve() const;

    Table GetServerData() const override;

protected:
    std::vector<std::string_view> ServerDataFields() const override;
};

}  // namespace game
