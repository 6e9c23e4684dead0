/*
 * Gives events their identity and reads their common fields from the server's entries. Each
 * constructed event draws a number from one counter, and both equality and log names rest on it.
 * After parsing, CompleteChildren supplies the timing and sender that an event's direct effects
 * left open. This has to happen before CombatEventTree groups the effects by their timing.
 */
#include "combat/events/CombatEvent.h"

#include "combat/events/CombatUtil.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"

namespace game {

namespace Dot = QZ::Dot;

static Global<int32_t> s_index;

CombatEvent::CombatEvent(eCombatEventType type, eCombatEventTiming timing)
    : Type(type), Timing(timing), m_unique_code((*s_index)++) {}

eCombatEventType CombatEvent::ParseType(const Value& entry) {
    return CombatUtil::GetType(Dot::String("type", entry, ""));
}

// A missing timing is valid and means AUTO. Only a text that GetTiming turns into INVALID makes
// the callers fail.
eCombatEventTiming CombatEvent::ParseTiming(const Value& entry) {
    const std::string timing = Dot::String("timing", entry, "");
    return timing.empty() ? eCombatEventTiming::AUTO : CombatUtil::GetTiming(timing);
}

bool CombatEvent::Parse(const Value& entry) {
    Type = ParseType(entry);
    if (Type == eCombatEventType::INVALID)
        return CombatUtil::Reject("CombatEvent.Parse: invalid type = {0}", ToText(Type));
    Timing = ParseTiming(entry);
    if (Timing == eCombatEventTiming::INVALID)
        return CombatUtil::Reject("CombatEvent.Parse: invalid timing = {0}", ToText(Timing));
    Parent = Dot::Integer("parent", entry, -1);
    return true;
}

const std::string& CombatEvent::GetLogId() const {
    if (m_log_id.empty()) m_log_id = MakeLogId();
    return m_log_id;
}

std::string CombatEvent::MakeLogId() const {
    return ToText(Timing) + "_" + ToText(Type) + "_" + std::to_string(m_unique_code);
}

std::vector<CombatantIndex> CombatEvent::WithChildrenInvolved(std::vector<CombatantIndex> involved) const {
    for (const auto& child : Children) std::ranges::copy(child->GetInvolved(), std::back_inserter(involved));
    return SortedUnique(std::move(involved));
}

std::vector<CombatantIndex> CombatEvent::SortedUnique(std::vector<CombatantIndex> involved) {
    std::ranges::sort(involved);
    // unique drops only adjacent duplicates, hence the sort before it.
    involved.erase(std::unique(involved.begin(), involved.end()), involved.end());
    return involved;
}

// If ON_HIT is given, an AUTO child becomes ON_HIT, while one with ON_END keeps its timing.
// Grandchildren aren't touched.
void CombatEvent::CompleteChildren(eCombatEventTiming timing, const std::optional<CombatantIndex>& sender) {
    for (const auto& child : Children) {
        if (child->Timing == eCombatEventTiming::AUTO) child->Timing = timing;
        if (!child->Sender) child->Sender = sender.value_or(child->Target);
    }
}

// Doesn't call the base version, since Type is already EFFECT from the constructor and Parent has
// another meaning here.
bool CombatEffectEvent::Parse(const Value& entry) {
    Timing = ParseTiming(entry);
    if (Timing == eCombatEventTiming::INVALID)
        return CombatUtil::Reject("CombatEffectEvent.Parse: invalid timing = {0}", ToText(Timing));
    Target = {Dot::Integer("target.team", entry, -1), Dot::Integer("target.combatant", entry, -1)};
    if (Target.TeamIndex < 0) return CombatUtil::Reject("CombatEffectEvent.Parse: target.team is empty");
    if (Target.IndexOnTeam < 0) return CombatUtil::Reject("CombatEffectEvent.Parse: target.combatant is empty");
    // Any negative parent means the owner, so -3 is stored as -1.
    Parent = std::max(Dot::Integer("parent", entry, -1), -1);
    Sender = CombatantIndex::ParseSlot(Dot::Find("sender", entry));
    return true;
}

// A fighter who is both sender and target is listed twice here; SortedUnique removes the repeat.
std::vector<CombatantIndex> CombatEffectEvent::GetInvolved() const {
    if (Sender) return {Target, *Sender};
    return {Target};
}

}  // namespace game
