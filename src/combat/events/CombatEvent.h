#pragma once

#include "combat/fighter/CombatantIndex.h"
#include "engine/base/Enum.h"

#include <memory>
#include <vector>

namespace game {

ENUM(eCombatEventType, INVALID = -1, SKILL, IMPACT, EFFECT, SYNC, CONVERSATION, QUIT, GUIDE, LOBBY, MAX)
/// The moment of its owner's playback at which an event starts. AUTO plays in sequence.
ENUM(eCombatEventTiming, RUNTIME = -2, INVALID = -1, AUTO, ON_START, ON_END, ON_FORWARD_START, ON_FORWARD_END,
     ON_SKILL_START, ON_SKILL_END, ON_HIT_START, ON_HIT_END, ON_BACKWARD_START, ON_BACKWARD_END, HIT_QUEUE, ON_HIT,
     ON_REACTION_START, ON_REACTION_END, ON_COMBO, COLLIDE_QUEUE, MAX)
ENUM(eCombatEffectType, INVALID = -1, REACTION, MISS, DAMAGE, HEAL, IMPACT_ACTIVE, IMPACT_FADEOUT, BREAK_MANUAL_SKILL,
     Add_COMBATANT, REMOVE_COMBATANT, EXILE, SHIELD, ATTRIBUTES, REVIVE, TIPS, MAX)

struct CombatEffectEvent;
using CombatEffects = std::vector<std::shared_ptr<CombatEffectEvent>>;

/// Base of the events of a battle. The event-tree protocol parses them from the server's entries, and the live driver
/// creates them itself.
struct CombatEvent {
    eCombatEventType Type;
    eCombatEventTiming Timing;
    CombatEffects Children;
    /// For an effect, the index of the sibling that is its parent, or below 0 if the owner is. For other events, how
    /// far above the previous event the parent is: -1 is that event itself, -2 its parent.
    int32_t Parent = -1;

    explicit CombatEvent(eCombatEventType type = eCombatEventType::INVALID,
                         eCombatEventTiming timing = eCombatEventTiming::INVALID);
    CombatEvent(const CombatEvent&) = delete;
    virtual ~CombatEvent() = default;

    /// False, with a log line, if the entry lacks what the event needs.
    virtual bool Parse(const Value& entry);
    /// The fighters that the event occupies.
    virtual std::vector<CombatantIndex> GetInvolved() const { return {}; }

    int32_t GetUniqueCode() const { return m_unique_code; }
    /// "AUTO_SKILL_12". It is fixed at the first call, so that an event keeps its name when its timing changes.
    const std::string& GetLogId() const;

    static eCombatEventType ParseType(const Value& entry);
    static eCombatEventTiming ParseTiming(const Value& entry);

    bool operator==(const CombatEvent& other) const { return m_unique_code == other.m_unique_code; }

protected:
    virtual std::string MakeLogId() const;
    /// The given fighters and those of all children: sorted, each once.
    std::vector<CombatantIndex> WithChildrenInvolved(std::vector<CombatantIndex> involved) const;
    static std::vector<CombatantIndex> SortedUnique(std::vector<CombatantIndex> involved);
    /// Sets the timing of children that have AUTO, and the sender of those without one. If there is no sender, their
    /// target is used.
    void CompleteChildren(eCombatEventTiming timing, const std::optional<CombatantIndex>& sender);

private:
    int32_t m_unique_code;
    mutable std::string m_log_id;
};

/// What happens to one fighter.
struct CombatEffectEvent : CombatEvent {
    const eCombatEffectType EffectType;
    CombatantIndex Target;
    std::optional<CombatantIndex> Sender;

    explicit CombatEffectEvent(eCombatEffectType effectType = eCombatEffectType::INVALID)
        : CombatEvent(eCombatEventType::EFFECT), EffectType(effectType) {}

    bool Parse(const Value& entry) override;
    std::vector<CombatantIndex> GetInvolved() const override;

protected:
    std::string MakeLogId() const override { return ToText(EffectType) + "_" + CombatEvent::MakeLogId(); }
};

}  // namespace game
