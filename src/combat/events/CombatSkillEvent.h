#pragma once

#include "combat/events/CombatEvent.h"

namespace game {

struct ReactionEffectEvent;

/// A fighter uses a skill.
struct CombatSkillEvent : CombatEvent {
    /// If the event names none, the fighter that plays it enters itself.
    std::optional<CombatantIndex> Sender;
    /// The fighter whose reaction triggers this combo skill.
    std::optional<CombatantIndex> Trigger;
    /// The main target.
    std::optional<CombatantIndex> Target;
    std::vector<CombatantIndex> Targets;
    int32_t SkillId = -1;
    /// The hits that are still to come.
    int32_t HitTimes = -1;
    int32_t TotalHitTimes = -1;
    int32_t TotalDoubleHitCount = -1;
    int32_t LeftDoubleHitCount = -1;
    /// The skill isn't played.
    bool Skip = false;
    bool IsCombo = false;
    int32_t ComboIndex = 0;
    /// In seconds.
    float ComboDelay = 0;

    bool Parse(const Value& entry) override;
    std::vector<CombatantIndex> GetInvolved() const override;

    /// Also resets the hit count of each reaction.
    void SetHitTimes(int32_t times);
    void SetDoubleHitCount(int32_t count) { TotalDoubleHitCount = LeftDoubleHitCount = count; }
    /// The number of reactions that are no misses.
    int32_t GetHitTargetCount() const;
    /// The reaction of this skill that the combo skill follows on, or null.
    ReactionEffectEvent* FindComboTriggerReaction(const CombatSkillEvent& combo) const;

    /// Empty if there are none, or one of them is malformed.
    static std::vector<CombatantIndex> ParseTargets(const Value& entry);

private:
    std::vector<ReactionEffectEvent*> GetReactions() const;
};

}  // namespace game
