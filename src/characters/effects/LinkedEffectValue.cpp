/*
 * Turns the variable names of an effect formula into numbers at the moment it is evaluated. A
 * model holds the formula, CreateValue binds it to an owner, a context and an effect, and GetValue
 * looks up each name in these sources. The prefix of a name picks the source, and the rest must be
 * the exact name of an enum member. DoVariablesExist makes the same name check in advance, without
 * sources and without throwing.
 */
#include "characters/effects/LinkedEffectValue.h"

#include "characters/effects/Effect.h"
#include "characters/stats/StatsComponent.h"
#include "core/runtime/Debug.h"
#include "scripting/formulas/FormulaText.h"

#include <algorithm>

namespace game {

namespace {

constexpr std::string_view kStat = "Stat_";
// The underscore matters: "ResourcesUsed" doesn't start with this prefix, so it is read from the
// context and not as a resource.
constexpr std::string_view kResource = "Resource_";
constexpr std::string_view kElementalBonus = "ElementalBonus_";

constexpr std::string_view kAllowedVariables[] = {
    "ResourcesUsed", "ChargeTimeNormalized", "ChargeTime", "ActualDuration",  "ProcAmount",  "AttackLength",
    "Range",         "SecondaryRange",       "DoTStacks",  "CharacterRadius", "DungeonLevel"};

/// The member that follows the prefix, in exactly this letter case.
template <NamedEnum E>
std::optional<E> FindMember(std::string_view variable, std::string_view prefix) {
    if (!variable.starts_with(prefix)) return std::nullopt;
    for (const auto& member : NamesOf(E()).Members()) {
        if (member.name == variable.substr(prefix.size())) return static_cast<E>(member.value);
    }
    return std::nullopt;
}

// Throws where FindMember returns nothing, so that a misspelt name isn't mistaken for a value of
// 0.
template <NamedEnum E>
E RequireMember(std::string_view variable, std::string_view prefix) {
    if (const auto member = FindMember<E>(variable, prefix)) return *member;
    throw std::invalid_argument("A formula uses the unknown variable " + std::string(variable));
}

StatsComponent* StatsOf(const SceneObject* object) {
    return object ? object->Get<StatsComponent>() : nullptr;
}

float ReadStat(const SceneObject* owner, eStatType type) {
    const StatsComponent* stats = StatsOf(owner);
    // A null owner gives 0 silently; only an owner without stats is worth a warning.
    if (owner && !stats)
        QZ::Debug::LogWarning("Tried to use {0} in a formula that does not have a character with stats.", type);
    const Stat* stat = stats ? stats->GetStat(type) : nullptr;
    return stat ? stat->Value() : 0;
}

float ReadResource(const SceneObject* owner, eResourceType type) {
    StatsComponent* stats = StatsOf(owner);
    return stats ? stats->GetResource(type)->Value() : 0;
}

// The rating is converted with the level of the opponent, not of the owner. It is 0 as long as the
// owner's stats, the effect, its receiver or the receiver's stats are missing.
float ReadElementalBonus(const SceneObject* owner, const Effect* effect, eDamageType element) {
    const StatsComponent* stats = StatsOf(owner);
    const Stat* power = stats ? stats->GetElementalPowerRating(element) : nullptr;
    if (!power || !effect) return 0;
    const Component* receiver = effect->GetReceiverComponent();
    const StatsComponent* opponent = receiver ? StatsOf(&receiver->GetSceneObject()) : nullptr;
    return opponent ? power->GetRatingValue(opponent->Level) : 0;
}

}  // namespace

std::optional<LinkedEffectValueModel> LinkedEffectValueModel::FromValue(const Value& value) {
    const auto text = FormulaTextFrom(value);
    return text ? std::optional<LinkedEffectValueModel>(*text) : std::nullopt;
}

std::span<const std::string_view> LinkedEffectValueModel::AllowedVariables() {
    return kAllowedVariables;
}

bool LinkedEffectValueModel::DoVariablesExist() const {
    // A formula without variables passes, since there is no name to fail.
    return std::ranges::all_of(Variables(), [](std::string_view name) {
        return FindMember<eStatType>(name, kStat) || FindMember<eResourceType>(name, kResource) ||
               FindMember<eDamageType>(name, kElementalBonus) || std::ranges::count(kAllowedVariables, name) > 0;
    });
}

LinkedEffectValue LinkedEffectValueModel::CreateValue(SceneObject* owner, const EffectContext* context,
                                                      const Effect* effect) const {
    // The result refers to this model instead of copying it, so the model must outlive it.
    return {*this, owner, context, effect};
}

float LinkedEffectValue::GetValue() const {
    // With a Damage stat of 10 and a ChargeTime of 2, "Stat_Damage * 1.5 + ChargeTime" gives 10 *
    // 1.5 + 2 = 17.
    return model.Evaluate([this](std::string_view name) -> float {
        if (name.starts_with(kStat)) return ReadStat(owner, RequireMember<eStatType>(name, kStat));
        if (name.starts_with(kResource)) return ReadResource(owner, RequireMember<eResourceType>(name, kResource));
        if (name.starts_with(kElementalBonus))
            return ReadElementalBonus(owner, effect, RequireMember<eDamageType>(name, kElementalBonus));
        // DungeonLevel is 0 here whatever the context holds, and so is every unprefixed name
        // without a context.
        if (name == "DungeonLevel" || !context) return 0;
        return context->GetValue(name).value_or(0);
    });
}

}  // namespace game
