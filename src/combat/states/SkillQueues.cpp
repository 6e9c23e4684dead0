/*
 * Walks the event tree around a skill: down to the combos that follow it, up to the nodes it
 * follows, and into its queue of hits. The searches for combos and the reading of the queue leave
 * the tree as it is. CalculateHitReaction changes it: each hit split from a queued reaction
 * becomes a new child of the skill, and some of the queued node's children move under it. Every
 * node visited needs an Event, which is read without a null check.
 */
#include "combat/states/SkillQueues.h"

#include "core/runtime/Debug.h"

namespace game::SkillQueues {

namespace Debug = QZ::Debug;
using enum eCombatEventTiming;

namespace {

bool IsSkill(const CombatEventTree& node) {
    return node.Event->Type == eCombatEventType::SKILL;
}

bool IsComboSkill(const CombatEventTree& node) {
    const auto* skill = dynamic_cast<const CombatSkillEvent*>(node.Event.get());
    return skill && skill->IsCombo;
}

// Recurses with CalculateComboQueue, depth first: a skill comes before its own combos. If A has
// the combo B and B has the combo C, the queue for A is B, C. A node that isn't a skill adds only
// what lies below it.
void AppendWithCombos(CombatEventTree::Nodes& queue, const CombatEventTree::Node& node) {
    if (IsSkill(*node)) queue.push_back(node);
    std::ranges::copy(CalculateComboQueue(*node), std::back_inserter(queue));
}

/// Null, with the reason logged, if the node has no hit to give.
std::shared_ptr<ReactionEffectEvent> SplitHit(const CombatEventTree& queued, float damage_rating) {
    const std::string& name = queued.Event->GetLogId();
    auto* queue = dynamic_cast<ReactionEffectEvent*>(queued.Event.get());
    // A finished queue is a normal case and is only logged; the cases after it are errors. The
    // null check on the cast has to precede the reading of Times.
    if (queued.NodeState == CombatEventTreeState::DONE)
        Debug::Log("SkillEventState.CalculateHitReaction: {0} already done", name);
    else if (queued.Event->Type != eCombatEventType::EFFECT)
        Debug::LogError("SkillEventState.CalculateHitReaction: invalid event type in hit queue {0}", name);
    else if (!queue)
        Debug::LogError("SkillEventState.CalculateHitReaction: invalid effect type in hit queue {0}", name);
    else if (queue->Times > queue->TotalTimes()) Debug::LogError("times overflow");
    else if (auto hit = queue->Split(damage_rating)) return hit;
    else Debug::LogError("split reaction from queue failed");
    return nullptr;
}

}  // namespace

CombatEventTree::Nodes CalculateComboQueue(const CombatEventTree& node) {
    CombatEventTree::Nodes queue;
    if (IsSkill(node)) {
        // A skill leads on only through its ON_COMBO children. Another node leads on through all
        // children that aren't AUTO, provided it isn't AUTO itself.
        for (const auto& child : node.GetChildren(ON_COMBO)) AppendWithCombos(queue, child);
    } else if (node.Event->Timing != AUTO) {
        for (const auto& child : node.GetChildren()) {
            if (child->Event->Timing != AUTO) AppendWithCombos(queue, child);
        }
    }
    // The AUTO children are a fallback, looked at only when the search above found nothing.
    if (!queue.empty()) return queue;

    // A combo whose trigger was missing has been demoted to play in sequence.
    for (const auto& child : node.GetChildren(AUTO)) {
        if (IsComboSkill(*child)) AppendWithCombos(queue, child);
    }
    return queue;
}

std::vector<CombatEventTree*> CalculateParentComboQueue(const CombatEventTree& node) {
    std::vector<CombatEventTree*> queue;
    // Climbs until the root or a break. A combo skill adds its parent and climbs on, even past
    // AUTO. A plain skill stops below an AUTO parent, and otherwise adds the parent only if that
    // is a skill. Any other node stops the climb if it is AUTO. From C, a combo of B, itself a
    // combo of the root A, the result is B, A.
    for (const CombatEventTree* current = &node; CombatEventTree* parent = current->Parent(); current = parent) {
        if (IsComboSkill(*current)) {
            queue.push_back(parent);
        } else if (IsSkill(*current)) {
            if (parent->Event->Timing == AUTO) break;
            if (IsSkill(*parent)) queue.push_back(parent);
        } else if (current->Event->Timing == AUTO) {
            break;
        }
    }
    return queue;
}

Reactions GetHitReactionQueue(const CombatEventTree& skill_node) {
    Reactions reactions;
    for (const auto& queued : skill_node.GetChildren(HIT_QUEUE)) {
        auto reaction = std::dynamic_pointer_cast<ReactionEffectEvent>(queued->Event);
        // The pointers share the events with the tree, so a change to a reaction in the result
        // shows there too.
        if (reaction && queued->NodeState != CombatEventTreeState::DONE) reactions.push_back(std::move(reaction));
    }
    return reactions;
}

Reactions CalculateHitReaction(CombatEventTree& skill_node, float damage_rating, bool use_effect_action,
                               eReactionType default_reaction) {
    // Only a note: the loop then has nothing to do and the result is empty.
    if (!skill_node.HasChildren(HIT_QUEUE)) Debug::Log("SkillEventState.CalculateHitReaction: HIT_QUEUE is empty");
    Reactions hits;
    for (const auto& queued : skill_node.GetChildren(HIT_QUEUE)) {
        const auto hit = SplitHit(*queued, damage_rating);
        if (!hit) continue;
        hit->Hit(use_effect_action, default_reaction);
        // The cast holds because SplitHit returns a hit only after its own dynamic cast succeeded.
        // Once one hit has set PlayEffect, the queued event keeps it.
        static_cast<ReactionEffectEvent&>(*queued->Event).PlayEffect |= hit->PlayEffect;

        const auto node = std::make_shared<CombatEventTree>(hit);
        skill_node.AddChild(node);
        for (const eCombatEventTiming timing : hit->TransferChildren()) {
            // A copy, taken before the removal: it keeps the children alive until the new node has
            // them.
            const auto children = queued->GetChildren(timing);
            queued->RemoveChildren(timing);
            for (const auto& child : children) node->AddChild(child);
        }
        hits.push_back(hit);
    }
    return hits;
}

bool CompareSkillEvent(const CombatSkillEvent& prev, const CombatSkillEvent& next) {
    return prev.Sender == next.Sender && prev.SkillId == next.SkillId && prev.Target == next.Target &&
           prev.Targets == next.Targets;
}

}  // namespace game::SkillQueues
