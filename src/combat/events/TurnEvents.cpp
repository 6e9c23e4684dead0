/*
 * Reads the turn events other than skills from their tables. Impact and sync events skip the base
 * Parse: they read their effects themselves and then complete these children with the timing
 * ON_START. Conversation, guide and lobby events run the base Parse first and add their own
 * fields.
 */
#include "combat/events/TurnEvents.h"

#include "combat/events/CombatUtil.h"
#include "core/json/Dot.h"

namespace game {

namespace Dot = QZ::Dot;

// Returns false so that a Parse can log and refuse in one statement.
static bool Fail(std::string_view message) {
    LogError(message);
    return false;
}

bool CombatImpactEvent::Parse(const Value& entry) {
    const auto owner = CombatantIndex::Parse(Dot::Find("sender", entry));
    if (!owner) return CombatUtil::Reject("CombatImpactEvent.Parse: owner is empty {0}", entry);
    Owner = *owner;
    ImpactData = CombatUtil::ParseImpactData(Dot::Find("impact_data", entry));
    // A list that can't be parsed leaves Children unchanged, and the event is still accepted.
    if (const auto effects = CombatUtil::ParseEffects(entry)) Children = *effects;
    // Has to follow the assignment above, which replaces the whole list.
    CompleteChildren(eCombatEventTiming::ON_START, Owner);
    return true;
}

bool CombatSyncEvent::Parse(const Value& entry) {
    const eCombatEventType type = ParseType(entry);
    if (type != eCombatEventType::SYNC)
        return CombatUtil::Reject("CombatSyncEvent.Parse: invalid type = {0}", ToText(type));
    if (const auto effects = CombatUtil::ParseEffects(entry)) Children = *effects;
    // A sync event has no owner to pass on.
    CompleteChildren(eCombatEventTiming::ON_START, std::nullopt);
    return true;
}

bool CombatConversationEvent::Parse(const Value& entry) {
    if (!CombatEvent::Parse(entry)) return Fail("CombatConversationEvent.Parse: parse combat event failed");
    ConversationGroupId = Dot::Integer("conversationGroupId", entry, -1);
    if (ConversationGroupId < 0) return Fail("CombatConversationEvent.Parse: parse conversationGroupId failed");
    PauseAnimation = Dot::Bool("pauseAnimation", entry, false);
    // The current value is the fallback, which is None on a new event.
    PauseSkillTip = Dot::Enum("pauseSkillTip", entry, PauseSkillTip);
    return true;
}

bool CombatGuideEvent::Parse(const Value& entry) {
    if (!CombatEvent::Parse(entry)) return false;
    // A missing guide isn't an error: -1 makes Refresh() true.
    GuideId = Dot::Integer("guide", entry, -1);
    Force = Dot::Bool("force", entry, false);
    WaitingGuideFinish = Dot::Bool("waitingGuideFinish", entry, false);
    // Pausing counts only together with waiting, so pauseAnimation alone yields false.
    PauseAnimation = WaitingGuideFinish && Dot::Bool("pauseAnimation", entry, false);
    return true;
}

bool CombatLobbyEvent::Parse(const Value& entry) {
    if (!CombatEvent::Parse(entry)) return Fail("CombatLobbyEvent.Parse: parse combat event failed");
    LobbyCharacterId = Dot::Integer("characterId", entry, -1);
    if (LobbyCharacterId < 0) return Fail("CombatLobbyEvent.Parse: parse characterId failed");
    PauseAnimation = Dot::Bool("pauseAnimation", entry, false);
    return true;
}

}  // namespace game
