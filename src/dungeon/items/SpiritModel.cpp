/*
 * Turns experience into spirit levels and back, prices an evolution, and builds the table that
 * describes a spirit to the server. A curve and a linked spirit go into that table as ids.
 */
#include "dungeon/items/SpiritModel.h"

#include "dungeon/abilities/AbilitySetModel.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(SpiritXPCurveModel, internalName, values)
DESCRIBE_MEMBERS(SpiritModel, internalName, displayName, description, spiritType, element, maxLevel, rarity, cost, size,
                 powerConstant, sellConstant, equippable, xpCurve, evolutionStage, tier, evolutionResult,
                 evolutionIngredients, statModifiers, abilitySet, iconRef, portraitImageRef)

int32_t SpiritXPCurveModel::LevelForXP(int32_t xp) const {
    // Going down from the top makes the highest threshold reached win. With values {0, 100, 250},
    // 120 XP misses 250 but reaches 100, which gives level 2.
    for (size_t level = values.size(); level > 0; --level) {
        if (xp >= values[level - 1]) return static_cast<int32_t>(level);
    }
    return 1;
}

int32_t SpiritXPCurveModel::XPForLevel(int32_t level) const {
    // std::clamp needs a lower bound that isn't above the upper one, so an empty curve must leave
    // here.
    if (values.empty()) return 0;
    return values[std::clamp<int64_t>(level, 1, static_cast<int64_t>(values.size())) - 1];
}

int32_t SpiritModel::CostToEvolve() const {
    // With maxLevel 20 and three ingredients this is 20 * 3 * 100 = 6000.
    return maxLevel * static_cast<int32_t>(evolutionIngredients.size()) * 100;
}

Table SpiritModel::GetServerData() const {
    Table data = BaseDataModel::GetServerData();
    // Id 0 tells the server that there is no curve.
    data.Set("curveId", xpCurve ? xpCurve->id : 0);
    data.Set("evolutionResult", evolutionResult ? evolutionResult->id : 0);
    List ingredients;
    for (const Ref<SpiritModel>& ingredient : evolutionIngredients) {
        if (!ingredient) {
            QZ::Debug::LogError("The spirit has invalid ingredient: {0}", internalName);
            break;
        }
        ingredients.Add(ingredient->id);
    }
    data.Set("evolutionIngredients", ingredients);
    return data;
}

std::vector<std::string_view> SpiritModel::ServerDataFields() const {
    return {"internalName", "maxLevel", "rarity", "cost", "powerConstant", "sellConstant"};
}

}  // namespace game
