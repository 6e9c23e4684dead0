#include "combat/events/CombatEventTree.h"

#include "core/runtime/Debug.h"

namespace game {

CombatEventTree::Node CombatEventTree::Parse(const std::shared_ptr<CombatEvent>& evt) {
    const auto root = std::make_shared<CombatEventTree>(evt);
    Nodes earlier;
    for (const auto& child : evt->Children) {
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

void CombatEventTree::RemoveChildren(eCombatEventTiming timing) {
    for (const Node& child : GetChildren(timing)) child->m_parent = nullptr;
    std::erase_if(m_children, [&](const Group& group) { return group.timing == timing; });
}

void CombatEventTree::RemoveAllChildren() {
    for (const Node& child : GetChildren()) child->m_parent = nullptr;
    m_children.clear();
}

CombatEventTree::Nodes CombatEventTree::GetChildren() const {
    Nodes children;
    for (const Group& group : m_children) children.insert(children.end(), group.nodes.begin(), group.nodes.end());
    return children;
}

CombatEventTree::Nodes CombatEventTree::GetChildren(eCombatEventTiming timing) const {
    const auto group = std::ranges::find(m_children, timing, &Group::timing);
    return group == m_children.end() ? Nodes() : group->nodes;
}

}  // namespace game
