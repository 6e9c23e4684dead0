#pragma once

#include "combat/events/CombatEvent.h"

namespace game {

ENUM(CombatEventTreeState, INVALID = -1, INITED, RUNNING, DONE)

/// A node of a turn: an event, and the nodes that start at moments of its playback. A node owns its children.
class CombatEventTree : public std::enable_shared_from_this<CombatEventTree> {
public:
    using Node = std::shared_ptr<CombatEventTree>;
    using Nodes = std::vector<Node>;
    /// The nodes that a walk visits, in order. Valid as long as the tree exists.
    using Walk = std::vector<CombatEventTree*>;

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
    /// False, with an error, if the node is no child of this one.
    bool RemoveChild(CombatEventTree& sub);
    void RemoveChildren(eCombatEventTiming timing);
    void RemoveAllChildren();

    /// Grouped by timing, in the order in which each timing was first added.
    Nodes GetChildren() const;
    Nodes GetChildren(eCombatEventTiming timing) const;
    bool HasChildren(eCombatEventTiming timing) const { return !GetChildren(timing).empty(); }
    bool IsChild(const CombatEventTree& sub) const { return sub.m_parent == this; }
    /// True for the parent, its parent, and so on.
    bool IsAncestor(const CombatEventTree& node) const;

    // Walks. Each visits children in the order of GetChildren.

    /// The nearest first.
    Walk GetParents() const;
    Walk GetSiblings() const;
    /// This node and all below it, level by level, without `cut` and what lies below that.
    Walk TreeToList(const CombatEventTree* cut = nullptr);
    /// The subtrees of the children, one after the other.
    Walk ChildrenToList() const;
    /// The parent and all ancestors below `cut`, each with its other branches. The parent counts also when it is `cut`.
    Walk GetParentsAndSiblings(const CombatEventTree* cut = nullptr) const;

    // These give the event's node, or null.

    CombatEventTree* Find(const CombatEvent& evt);
    CombatEventTree* FindInChildren(const CombatEvent& evt) const;
    CombatEventTree* FindInParents(const CombatEvent& evt) const;
    CombatEventTree* FindInSiblings(const CombatEvent& evt) const;

    // True if all nodes of the walk of that name are done.

    bool IsTreeDone(const CombatEventTree* cut = nullptr);
    bool IsParentsAndSiblingsDone(const CombatEventTree* cut = nullptr) const;

private:
    struct Group {
        eCombatEventTiming timing;
        Nodes nodes;
    };

    CombatEventTree* m_parent = nullptr;
    std::vector<Group> m_children;
};

}  // namespace game
