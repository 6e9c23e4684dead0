#pragma once

#include "combat/events/CombatEventTree.h"
#include "combat/events/CombatSkillEvent.h"
#include "combat/events/ReactionEvents.h"

/// Reads the combos and hits of a skill from the event tree.
namespace game::SkillQueues {

using Reactions = std::vector<std::shared_ptr<ReactionEffectEvent>>;

/// The combo skills that follow a node, in the order of their playing.
CombatEventTree::Nodes CalculateComboQueue(const CombatEventTree& node);
/// The skills that a node follows on, the nearest first.
std::vector<CombatEventTree*> CalculateParentComboQueue(const CombatEventTree& node);

/// The queued reactions that aren't done.
Reactions GetHitReactionQueue(const CombatEventTree& skill_node);
/// Splits one hit off each queued reaction, and files it in the tree with the children that belong to it.
Reactions CalculateHitReaction(CombatEventTree& skill_node, float damage_rating, bool use_effect_action,
                               eReactionType default_reaction);

/// True if the same fighter uses the same skill on the same targets.
bool CompareSkillEvent(const CombatSkillEvent& prev, const CombatSkillEvent& next);

}  // namespace game::SkillQueues
