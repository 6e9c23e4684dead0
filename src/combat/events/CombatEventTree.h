#pragma once

#include "combat/events/CombatEvent.h"

namespace game {

ENUM(CombatEventTreeState, INVALID = -1, INITED, RUNNING, DONE)

/// A node of a turn: an event, and the nodes that start at moments of its playback. A node owns its children.
class CombatEventTree {
public:
    using Node = std::shared_ptr<CombatEventTree>;
    using Nodes = std::vector<Node>;

    const std::shared_ptr<CombatEvent> Event;
    /// The state of the node's own event, and of the whole subtree.
    CombatEventTreeState NodeState = CombatEventTreeState::INITED;
    CombatEventTreeState TreeState = CombatEventTreeState::INITED;

    explicit CombatEventTree(std::shared_ptr<CombatEvent> event) : Event(std::move(event)) {}
    CombatEventTree(const CombatEventTree&) = delete;
    ~CombatEventTree() { RemoveAllChildren(); }

    /// The tree of an event and its effects. An effect whose parent isn't an earlier sibling hangs under the event.
    static Node Parse(const std::shared_ptr<CombatEvent>& evt);

    CombatEventTree* Parent() const { return m_parent; }
    /// False, with an error, if the node has a parent already.
    bool AddChild(Node sub);
    void RemoveChildren(eCombatEventTiming timing);
    void RemoveAllChildren();

    /// Timing by timing, in the order in which each first occurred.
    Nodes GetChildren() const;
    Nodes GetChildren(eCombatEventTiming timing) const;
    bool HasChildren(eCombatEventTiming timing) const { return !GetChildren(timing).empty(); }

private:
    struct Group {
        eCombatEventTiming timing;
        Nodes nodes;
    };

    CombatEventTree* m_parent = nullptr;
    std::vector<Group> m_children;
};

}  // namespace game
