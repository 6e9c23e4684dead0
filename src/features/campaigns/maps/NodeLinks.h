#pragma once

#include "core/Names.h"

#include <algorithm>
#include <string>
#include <vector>

namespace game {

/// Links a new node to the existing nodes of its map. Ids of nodes that don't exist yet are ignored, so that a link
/// isn't created twice if both nodes refer to each other.
template <class Node, class Map>
void LinkToEarlierNodes(Node& node, const Map& map, const std::vector<std::string>& next,
                        const std::vector<std::string>& previous) {
    const auto link = [](Node* parent, Node* child) {
        if (!parent || !child) return;
        parent->ChildNodeList.push_back(child);
        child->ParentNodeList.push_back(parent);
    };
    for (const std::string& id : next) link(&node, map.GetNodeById(id));
    for (const std::string& id : previous) link(map.GetNodeById(id), &node);
}

/// True if the node has a parent or child with this id; false for a null node.
template <class Node>
bool HasNeighbour(const Node* node, const std::string& id) {
    const auto hasId = [&](const Node* other) { return other->NodeId() == id; };
    return node &&
           (std::ranges::any_of(node->ChildNodeList, hasId) || std::ranges::any_of(node->ParentNodeList, hasId));
}

}  // namespace game
