#pragma once

#include "engine/scene/SceneObject.h"
#include "scripting/formulas/FormulaModel.h"

#include <optional>
#include <span>

namespace game {

class Effect;
class EffectContext;
struct LinkedEffectValue;

/// A numeric parameter of an effect, such as "Stat_Damage * 1.5 + ChargeTime". Its variables are:
///
/// - "Stat_" and an eStatType, "Resource_" and an eResourceType: the caster's current value;
/// - "ElementalBonus_" and an eDamageType: the caster's power rating, at the level of the effect's receiver;
/// - any other name: that value of the context.
class LinkedEffectValueModel : public FormulaModel {
public:
    LinkedEffectValueModel(std::string text = "") : FormulaModel(std::move(text)) {}
    /// From data: a text or a number.
    static std::optional<LinkedEffectValueModel> FromValue(const Value& value);

    /// The names of context values that a formula may use.
    static std::span<const std::string_view> AllowedVariables();
    bool DoVariablesExist() const;

    LinkedEffectValue CreateValue(SceneObject* owner = nullptr, const EffectContext* context = nullptr,
                                  const Effect* effect = nullptr) const;
};

/// A formula together with the sources of its variables. Only for immediate use: it doesn't keep them alive.
struct LinkedEffectValue {
    const LinkedEffectValueModel& model;
    SceneObject* owner = nullptr;
    const EffectContext* context = nullptr;
    const Effect* effect = nullptr;

    /// Missing values are 0. Throws std::invalid_argument for a misspelt stat, resource or element.
    float GetValue() const;
};

}  // namespace game
