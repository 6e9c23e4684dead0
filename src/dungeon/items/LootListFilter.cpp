/*
 * Flattens a tree of loot nodes into a list of outcomes with absolute chances. GetLootDistribution
 * starts a recursion at its own node, and each step places a Branch on the stack that points to
 * its caller's. Leaves walk this chain upwards to find the filters and the class tag that apply to
 * them, then append their outcomes in tree order. Nodes store nothing about their parents, so one
 * subtree can be reached through several links with different chances.
 */
#include "dungeon/items/LootListFilter.h"

#include "dungeon/items/ItemCatalogs.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(SpiritWeightPair, spirit, weight)
DESCRIBE_MEMBERS(LootListFilter, isExpanded, filterType, intValue, stringValue, itemTypeValue, spiritWeightPairs,
                 minGold, maxGold, percentChance, nodeType, children, listLink, rarityPercents, classTag)

bool LootListFilter::IsEndNode() const {
    switch (nodeType) {
        case eLootNodeType::ItemNode:
        case eLootNodeType::EmptyNode:
        case eLootNodeType::SpiritNode:
        case eLootNodeType::GoldNode: return true;
        default: return false;
    }
}

bool LootListFilter::IsGroupNode() const {
    return nodeType == eLootNodeType::GroupNode || nodeType == eLootNodeType::ClassTagNode;
}

// Without a filter type every item passes, so plain nodes don't restrict the nodes below them.
bool LootListFilter::TestItem(const ItemModel& item) const {
    switch (filterType) {
        case eLootFilterType::ItemName: return item.itemName == stringValue;
        case eLootFilterType::ItemType: return item.itemType == itemTypeValue;
        default: return true;
    }
}

namespace {

/// The path from the root of a tree to one of its nodes, with the chance of reaching it.
struct Branch {
    const LootListFilter& node;
    // Null at the root. Otherwise it points into the caller's stack frame, so a Branch must not
    // outlive the recursion.
    const Branch* parent;
    float weight;
};

bool HasNode(const Branch* branch, const LootListFilter& node) {
    for (; branch; branch = branch->parent) {
        if (&branch->node == &node) return true;
    }
    return false;
}

bool AcceptsItem(const Branch* branch, const ItemModel& item) {
    for (; branch; branch = branch->parent) {
        // One refusal on the path is enough. Links are part of the path, so filters above a link
        // also limit the items of the linked list.
        if (!branch->node.TestItem(item)) return false;
    }
    return true;
}

/// The tag of the tagged node that is nearest to the root.
eClass GetClassTag(const Branch* branch) {
    eClass tag = eClass::Invalid;
    for (; branch; branch = branch->parent) {
        // Overwritten on the way up, so the tag found last, nearest to the root, remains; without
        // tagged nodes it stays Invalid.
        if (branch->node.nodeType == eLootNodeType::ClassTagNode) tag = branch->node.classTag;
    }
    return tag;
}

void AddItems(const Branch& branch, std::vector<LootDistribution>& distribution) {
    const std::vector<float>& percents = branch.node.rarityPercents;
    std::vector<LootDistribution> byRarity(percents.size());
    for (size_t rarity = 0; rarity < percents.size(); ++rarity) {
        // The position in the list is the rarity: a node with weight 0.5 and percents {70, 30}
        // gives 0.35 for Common and 0.15 for Magic.
        byRarity[rarity].weight = branch.weight * percents[rarity] / 100;
        byRarity[rarity].rarity = static_cast<eItemRarity>(rarity);
        byRarity[rarity].classTag = GetClassTag(branch.parent);
    }
    for (const Ref<ItemModel>& item : ItemCatalog::Instance().GetAllModels()) {
        // An item of a rarity without a chance can't drop here.
        const auto rarity = static_cast<size_t>(item->rarity);
        // Invalid (-1) turns into a huge unsigned number and fails the range check, so it never
        // becomes an index.
        if (rarity < byRarity.size() && AcceptsItem(&branch, *item)) byRarity[rarity].items.push_back(item);
    }
    std::ranges::move(byRarity, std::back_inserter(distribution));
}

void AddOutcomes(const LootListFilter& node, const Branch* parent, std::vector<LootDistribution>& distribution) {
    // A list can be linked twice, but not into itself.
    if (HasNode(parent, node)) {
        QZ::Debug::LogError("The loot filter {0} leads back to itself; that branch gives nothing", node.GetPath());
        return;
    }
    // The root has no parent and starts from 1. A node of 50% below a parent with 0.5 gets 0.25.
    const Branch branch{node, parent, (parent ? parent->weight : 1) * node.percentChance / 100};
    switch (node.nodeType) {
        case eLootNodeType::GroupNode:
        case eLootNodeType::ClassTagNode:
            for (const Ref<LootListFilter>& child : node.children) {
                if (child) AddOutcomes(*child, &branch, distribution);
            }
            break;
        case eLootNodeType::LinkNode:
            // The linked root applies its own percentChance on top of the link's.
            if (node.listLink && node.listLink->filter) AddOutcomes(*node.listLink->filter, &branch, distribution);
            else QZ::Debug::LogWarning("The loot filter {0} links to no list", node.GetPath());
            break;
        case eLootNodeType::EmptyNode:
            // Getting nothing is an outcome too; without it the weights would not show this share.
            distribution.push_back({.weight = branch.weight, .rarity = eItemRarity::Invalid});
            break;
        case eLootNodeType::ItemNode: AddItems(branch, distribution); break;
        case eLootNodeType::SpiritNode:
            for (const Ref<SpiritWeightPair>& pair : node.spiritWeightPairs) {
                // Pairs are relative to the node: 20% in a node with weight 0.5 gives 0.1.
                if (pair)
                    distribution.push_back({.weight = branch.weight * pair->weight / 100, .spirit = pair->spirit});
            }
            break;
        case eLootNodeType::GoldNode:
            distribution.push_back(
                {.weight = branch.weight, .minGold = node.minGold.Formula(), .maxGold = node.maxGold.Formula()});
            break;
    }
}

}  // namespace

std::vector<LootDistribution> LootListFilter::GetLootDistribution() const {
    std::vector<LootDistribution> distribution;
    AddOutcomes(*this, nullptr, distribution);
    return distribution;
}

}  // namespace game
