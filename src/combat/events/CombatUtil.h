#pragma once

#include "combat/events/CombatEvent.h"
#include "combat/fighter/CombatantAttributes.h"
#include "combat/fighter/ImpactData.h"
#include "combat/fighter/SkillData.h"
#include "combat/fighter/TeamData.h"
#include "core/runtime/Debug.h"

/// Reads the event-tree protocol. Names are matched exactly; missing or unreadable values read as 0, false or "".
namespace game::CombatUtil {

// INVALID for an unknown name.
eCombatEventType GetType(std::string_view type_info);
eCombatEventTiming GetTiming(std::string_view timing_info);
eCombatEffectType GetEffectType(std::string_view type_info);

// Null for a kind that the server never sends.
std::shared_ptr<CombatEvent> CreateEventInstance(eCombatEventType type);
std::shared_ptr<CombatEffectEvent> CreateEffectInstance(eCombatEffectType effect_type);

/// The list "effects". One bad element fails the whole list.
std::optional<CombatEffects> ParseEffects(const Value& info);
/// Null, with an error logged, for a bad one.
std::shared_ptr<CombatEffectEvent> ParseEffect(const Value& info);

// These return `fill`, overwritten by the table's values.
CombatantAttributes ParseCombatantAttributes(const Value& info, CombatantAttributes fill = {});
CombatantData ParseCombatantData(const Value& info, CombatantData fill = {});
TeamData ParseTeamData(const Value& info, TeamData fill = {});
SkillData ParseSkillData(const Value& info, SkillData fill = {});
ImpactData ParseImpactData(const Value& info, ImpactData fill = {});

template <class E>
struct WireName {
    std::string_view name;
    E value;
};

template <class E, size_t Count>
std::optional<E> Lookup(const WireName<E> (&names)[Count], std::string_view name) {
    const auto found = std::ranges::find(names, name, &WireName<E>::name);
    return found == std::end(names) ? std::nullopt : std::optional(found->value);
}

/// Logs why an entry is refused, and gives the result of a failed Parse.
template <class... Arguments>
bool Reject(Pattern<sizeof...(Arguments)> warning, const Arguments&... arguments) {
    QZ::Debug::LogWarning(warning, arguments...);
    return false;
}

}  // namespace game::CombatUtil
