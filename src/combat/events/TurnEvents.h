#pragma once

#include "combat/events/CombatEvent.h"
#include "combat/fighter/ImpactData.h"

/// The events of a turn in the event-tree protocol, except skills.
namespace game {

ENUM(eSkillTipPause, None, Pause, PauseDontRestore)

/// An impact on a fighter takes effect.
struct CombatImpactEvent : CombatEvent {
    CombatantIndex Owner;
    game::ImpactData ImpactData;

    CombatImpactEvent() : CombatEvent(eCombatEventType::IMPACT, eCombatEventTiming::AUTO) {}
    bool Parse(const Value& entry) override;
    std::vector<CombatantIndex> GetInvolved() const override { return WithChildrenInvolved({Owner}); }
};

/// Effects that belong to no skill or impact.
struct CombatSyncEvent : CombatEvent {
    CombatSyncEvent() : CombatEvent(eCombatEventType::SYNC, eCombatEventTiming::AUTO) {}
    bool Parse(const Value& entry) override;
    std::vector<CombatantIndex> GetInvolved() const override { return WithChildrenInvolved({}); }
};

struct CombatConversationEvent : CombatEvent {
    using eSkillTipPause = game::eSkillTipPause;

    int32_t ConversationGroupId = -1;
    /// The fighters freeze meanwhile.
    bool PauseAnimation = false;
    eSkillTipPause PauseSkillTip = eSkillTipPause::None;

    CombatConversationEvent() : CombatEvent(eCombatEventType::CONVERSATION, eCombatEventTiming::AUTO) {}
    bool Parse(const Value& entry) override;
};

struct CombatGuideEvent : CombatEvent {
    int32_t GuideId = -1;
    /// Runs although the guide is at another step.
    bool Force = false;
    bool WaitingGuideFinish = false;
    bool PauseAnimation = false;

    CombatGuideEvent() : CombatEvent(eCombatEventType::GUIDE) {}
    bool Parse(const Value& entry) override;
    /// Runs whichever step is current.
    bool Refresh() const { return GuideId == -1; }
};

/// Presents a hero on a screen of its own.
struct CombatLobbyEvent : CombatEvent {
    int32_t LobbyCharacterId = -1;
    bool PauseAnimation = false;

    CombatLobbyEvent() : CombatEvent(eCombatEventType::LOBBY, eCombatEventTiming::AUTO) {}
    bool Parse(const Value& entry) override;
};

struct CombatQuitEvent : CombatEvent {
    CombatQuitEvent() : CombatEvent(eCombatEventType::QUIT, eCombatEventTiming::AUTO) {}
};

}  // namespace game
