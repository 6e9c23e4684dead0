/*
 * Reads a skill entry into an event and answers questions about its reactions. Parse fills the
 * fields and the child effects, and the other methods work on these, so they are of use only after
 * it has succeeded. The reactions aren't stored apart but picked from the children on each call.
 */
#include "combat/events/CombatSkillEvent.h"

#include "combat/events/CombatUtil.h"
#include "combat/events/ReactionEvents.h"
#include "core/json/Dot.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"

namespace game {

namespace Dot = QZ::Dot;
using CombatUtil::Reject;

// A refusal returns midway and leaves the fields read so far changed, so a refused event shouldn't
// be used.
bool CombatSkillEvent::Parse(const Value& entry) {
    if (!CombatEvent::Parse(entry)) return false;
    IsCombo = Timing != eCombatEventTiming::AUTO;
    ComboDelay = Dot::Single("delay", entry, 0);
    ComboIndex = Dot::Integer("combo_index", entry, ComboIndex);
    Skip = Dot::Bool("skip", entry, false);

    Sender = CombatantIndex::ParseSlot(Dot::Find("sender", entry));
    if (!Sender) return Reject("CombatSkillEvent.Parse: sender is empty {0}", entry);
    Trigger = CombatantIndex::ParseSlot(Dot::Find("trigger", entry));
    Target = CombatantIndex::ParseSlot(Dot::Find("target", entry));
    // The fallback -1 lets the check below refuse a missing id and a negative one alike; 0 passes.
    SkillId = Dot::Integer("skill_id", entry, -1);
    if (SkillId < 0) return Reject("CombatSkillEvent.Parse: skill is empty {0}", entry);

    // A skipped skill without a main target has nothing to play, so neither missing targets nor
    // malformed effects refuse it.
    const bool mayBeEmpty = Skip && !Target;
    Targets = ParseTargets(entry);
    if (Targets.empty() && !mayBeEmpty) return Reject("CombatSkillEvent.Parse: targets is empty {0}", entry);
    const auto effects = CombatUtil::ParseEffects(entry);
    if (!effects && !mayBeEmpty) return Reject("CombatSkillEvent.Parse: effects is empty {0}", entry);

    Children = effects.value_or(CombatEffects());
    CompleteChildren(eCombatEventTiming::RUNTIME, Sender);
    return true;
}

// One bad item discards the good ones too, so that Parse refuses the skill instead of playing it
// on a part of its targets.
std::vector<CombatantIndex> CombatSkillEvent::ParseTargets(const Value& entry) {
    std::vector<CombatantIndex> targets;
    for (const Value& item : Dot::Array("targets", entry)) {
        const auto target = CombatantIndex::ParseSlot(item);
        if (!target) return {};
        targets.push_back(*target);
    }
    return targets;
}

std::vector<CombatantIndex> CombatSkillEvent::GetInvolved() const {
    std::vector<CombatantIndex> involved = Targets;
    if (Sender) involved.push_back(*Sender);
    return SortedUnique(std::move(involved));
}

// The pointers belong to Children and are valid only as long as the effects stay there.
std::vector<ReactionEffectEvent*> CombatSkillEvent::GetReactions() const {
    std::vector<ReactionEffectEvent*> reactions;
    for (const auto& child : Children) {
        if (auto* reaction = dynamic_cast<ReactionEffectEvent*>(child.get())) reactions.push_back(reaction);
    }
    return reactions;
}

void CombatSkillEvent::SetHitTimes(int32_t times) {
    HitTimes = TotalHitTimes = times;
    for (ReactionEffectEvent* reaction : GetReactions()) {
        reaction->SetTotalTimes(times);
        reaction->Times = 0;
    }
}

int32_t CombatSkillEvent::GetHitTargetCount() const {
    return int32_t(std::ranges::count(GetReactions(), false, &ReactionEffectEvent::IsMiss));
}

// Gives the first match in the order of Children, and null if the other skill has no template or
// isn't of type COMBO.
ReactionEffectEvent* CombatSkillEvent::FindComboTriggerReaction(const CombatSkillEvent& combo) const {
    const auto skill = SkillTemplateManager::Instance().GetTemplate(combo.SkillId);
    if (!skill || skill->Type != eSkillType::COMBO) return nullptr;
    for (ReactionEffectEvent* reaction : GetReactions()) {
        if (reaction->Target == combo.Trigger) return reaction;
    }
    return nullptr;
}

}  // namespace game
