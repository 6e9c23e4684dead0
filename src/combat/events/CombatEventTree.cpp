/*
 * Arranges an event and its effects as a tree, and tells whether parts of it are done. Parse
 * builds the nodes, and each keeps its children in groups by timing, in the order in which the
 * timings first came up. A parent holds its children by shared pointers, while m_parent is a plain
 * pointer back, so whatever changes a group also has to set or clear it. The checks for completion
 * run over lists gathered by walking these links.
 */
#include "combat/events/CombatEventTree.h"

#include "core/runtime/Debug.h"

namespace game {

CombatEventTree::Node CombatEventTree::Parse(const std::shared_ptr<CombatEvent>& evt) {
    const auto root = std::make_shared<CombatEventTree>(evt);
    Nodes earlier;
    for (const auto& child : evt->Children) {
        // Only an earlier sibling can be the owner. With the parents -1, 0 and 5, the second
        // effect goes under the first, and the third under the root.
        const bool isUnderSibling = child->Parent >= 0 && child->Parent < std::ssize(earlier);
        const Node owner = isUnderSibling ? earlier[child->Parent] : root;
        owner->AddChild(earlier.emplace_back(Parse(child)));
    }
    return root;
}

bool CombatEventTree::AddChild(Node sub) {
    if (sub->m_parent) {
        QZ::Debug::LogError("AddChild: parent is set");
        return false;
    }
    auto group = std::ranges::find(m_children, sub->Event->Timing, &Group::timing);
    if (group == m_children.end()) group = m_children.insert(group, {sub->Event->Timing, {}});
    sub->m_parent = this;
    group->nodes.push_back(std::move(sub));
    return true;
}

bool CombatEventTree::RemoveChild(CombatEventTree& sub) {
    const auto fail = [&](std::string_view reason) {
        QZ::Debug::LogError("RemoveChild: {0}, this = {1}, target = {2}", reason, Event->GetLogId(),
                            sub.Event->GetLogId());
        return false;
    };
    if (!IsChild(sub)) return fail("parent not match");
    const auto group = std::ranges::find(m_children, sub.Event->Timing, &Group::timing);
    if (group == m_children.end()) return fail("timing not match");
    const auto child = std::ranges::find(group->nodes, &sub, &Node::get);
    if (child == group->nodes.end()) return fail("child not found");
    // Has to come before the erase, which destroys sub if the group held the last pointer to it.
    sub.m_parent = nullptr;
    group->nodes.erase(child);
    // No group stays empty. A timing that comes back later gets a new group at the end.
    if (group->nodes.empty()) m_children.erase(group);
    return true;
}

void CombatEventTree::RemoveChildren(eCombatEventTiming timing) {
    for (const Node& child : GetChildren(timing)) child->m_parent = nullptr;
    std::erase_if(m_children, [&](const Group& group) { return group.timing == timing; });
}

void CombatEventTree::RemoveAllChildren() {
    for (const Node& child : GetChildren()) child->m_parent = nullptr;
    m_children.clear();
}

// Goes group by group, so not always in the order of adding: AUTO, ON_HIT, AUTO come out as AUTO,
// AUTO, ON_HIT.
CombatEventTree::Nodes CombatEventTree::GetChildren() const {
    Nodes children;
    for (const Group& group : m_children) children.insert(children.end(), group.nodes.begin(), group.nodes.end());
    return children;
}

CombatEventTree::Nodes CombatEventTree::GetChildren(eCombatEventTiming timing) const {
    const auto group = std::ranges::find(m_children, timing, &Group::timing);
    return group == m_children.end() ? Nodes() : group->nodes;
}

bool CombatEventTree::IsAncestor(const CombatEventTree& node) const {
    return std::ranges::count(GetParents(), &node) > 0;
}

CombatEventTree::Walk CombatEventTree::GetParents() const {
    Walk parents;
    for (CombatEventTree* parent = m_parent; parent; parent = parent->m_parent) parents.push_back(parent);
    return parents;
}

CombatEventTree::Walk CombatEventTree::GetSiblings() const {
    Walk siblings;
    for (const Node& child : m_parent ? m_parent->GetChildren() : Nodes()) {
        if (child.get() != this) siblings.push_back(child.get());
    }
    return siblings;
}

// Breadth first: the list is also the queue, and is indexed because it grows during the loop. The
// cut node is never added, so everything below it is left out too.
CombatEventTree::Walk CombatEventTree::TreeToList(const CombatEventTree* cut) {
    if (this == cut) return {};
    Walk nodes{this};
    for (size_t visited = 0; visited < nodes.size(); ++visited) {
        for (const Group& group : nodes[visited]->m_children) {
            for (const Node& child : group.nodes) {
                if (child.get() != cut) nodes.push_back(child.get());
            }
        }
    }
    return nodes;
}

// Unlike TreeToList, this finishes the whole tree of one child before the next. If the children
// are X and Y, and X has the child Z, the result is X, Z, Y.
CombatEventTree::Walk CombatEventTree::ChildrenToList() const {
    Walk nodes;
    for (const Node& child : GetChildren()) std::ranges::copy(child->TreeToList(), std::back_inserter(nodes));
    return nodes;
}

// Climbs towards the root and takes each ancestor's tree without the branch it came from, so this
// node's own tree never appears. The walk stops before a cut that is further up than the direct
// parent. The direct parent is listed even if it is the cut, and then the walk goes on to the
// root.
CombatEventTree::Walk CombatEventTree::GetParentsAndSiblings(const CombatEventTree* cut) const {
    Walk nodes;
    const CombatEventTree* branch = this;
    for (CombatEventTree* parent = m_parent; parent; parent = parent->m_parent) {
        if (parent == cut && branch != this) break;
        std::ranges::copy(parent->TreeToList(branch), std::back_inserter(nodes));
        branch = parent;
    }
    return nodes;
}

CombatEventTree* CombatEventTree::Find(const CombatEvent& evt) {
    return *Event == evt ? this : FindInChildren(evt);
}

// Searches everything below this node, depth first, and not just the direct children.
CombatEventTree* CombatEventTree::FindInChildren(const CombatEvent& evt) const {
    for (const Group& group : m_children) {
        for (const Node& child : group.nodes) {
            if (CombatEventTree* found = child->Find(evt)) return found;
        }
    }
    return nullptr;
}

CombatEventTree* CombatEventTree::FindInParents(const CombatEvent& evt) const {
    for (CombatEventTree* parent : GetParents()) {
        if (*parent->Event == evt) return parent;
    }
    return nullptr;
}

CombatEventTree* CombatEventTree::FindInSiblings(const CombatEvent& evt) const {
    for (CombatEventTree* sibling : GetSiblings()) {
        if (CombatEventTree* found = sibling->Find(evt)) return found;
    }
    return nullptr;
}

// True for an empty list: a root has no parents or siblings to wait for, and a tree that is itself
// the cut counts as done.
static bool AreDone(const CombatEventTree::Walk& nodes) {
    return std::ranges::all_of(nodes, [](const auto* node) { return node->NodeState == CombatEventTreeState::DONE; });
}

bool CombatEventTree::IsTreeDone(const CombatEventTree* cut) {
    return AreDone(TreeToList(cut));
}

bool CombatEventTree::IsParentsAndSiblingsDone(const CombatEventTree* cut) const {
    return AreDone(GetParentsAndSiblings(cut));
}

}  // namespace game
