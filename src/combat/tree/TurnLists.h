#pragma once

#include "combat/events/CombatEventTree.h"

/// Turns the server's event lists into the tree of a turn. Events without a moment of their own form one chain from the
/// root, each the AUTO child of the one before; all others hang under the event whose playback starts them.
namespace game::TurnLists {

/// Appends the lists "before_list", "action_list" and "impact_list" of a message to the turn, each closed by a sync
/// event. Without a turn that is still playing, `root` becomes a new one. A malformed event ends it with an error; what
/// came before stays.
void Append(CombatEventTree::Node& root, const Value& message);

/// The last event of the chain that begins with the node, or null.
CombatEventTree::Node LastAutoEvent(const CombatEventTree::Node& node);
/// The AUTO child. If there are several, logs an error and returns the first.
CombatEventTree::Nodes GetAutoChildren(const CombatEventTree& node);

}  // namespace game::TurnLists
