#pragma once

#include "core/Names.h"

#include <algorithm>
#include <string>
#include <vector>

namespace game {

/// Links a new node with the nodes that its map has already. Ids of later nodes are ignored, so a link that both ends
/// name is made once.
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
