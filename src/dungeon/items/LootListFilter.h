#pragma once

#include "characters/data/ClassModel.h"
#include "characters/stats/GenericFormulaValue.h"
#include "dungeon/items/ItemTypes.h"

namespace game {

class ItemModel;
class LootListModel;
class SpiritModel;

ENUM(eLootFilterType, None = 0, ItemName, ItemType)
ENUM(eLootNodeType, GroupNode = 0, ItemNode, LinkNode, EmptyNode, SpiritNode, GoldNode, ClassTagNode)

class SpiritWeightPair : public DataAsset {
    DESCRIBE(SpiritWeightPair, DataAsset)
public:
    Ref<SpiritModel> spirit;
    /// In percent of its node's chance.
    float weight = 0;
};

/// One possible result of a loot list, with its chance.
struct LootDistribution {
    /// The absolute chance: the weights of a list with 100 percent add up to 1.
    float weight = 0;
    /// Invalid if nothing drops.
    eItemRarity rarity = eItemRarity::Common;
    /// The server chooses one of these at random.
    std::vector<Ref<ItemModel>> items;
    Ref<SpiritModel> spirit;
    /// Formulas for the amount of gold; empty if no gold drops.
    std::string minGold;
    std::string maxGold;
    /// The class that the items are meant for.
    eClass classTag = eClass::Invalid;
};

/// A node in the tree of a loot list: a group with chances for its children, or a drop. Affixes use single nodes as
/// filters for their items.
class LootListFilter : public DataAsset {
    DESCRIBE(LootListFilter, DataAsset)
public:
    bool isExpanded = true;
    eLootFilterType filterType = eLootFilterType::None;
    int32_t intValue = 0;
    std::string stringValue;
    eItemType itemTypeValue{};
    std::vector<Ref<SpiritWeightPair>> spiritWeightPairs;
    GenericFormulaValueModel minGold{""};
    GenericFormulaValueModel maxGold{""};
    /// In percent of the parent's chance.
    float percentChance = 100;
    eLootNodeType nodeType = eLootNodeType::GroupNode;
    std::vector<Ref<LootListFilter>> children;
    Ref<LootListModel> listLink;
    /// By rarity.
    std::vector<float> rarityPercents;
    eClass classTag = eClass::Barbarian;

    bool IsEndNode() const;
    bool IsGroupNode() const;
    std::string_view GetLabel() const { return "Loot Filter"; }

    bool TestItem(const ItemModel& item) const;
    /// All possible results of the tree below this node.
    std::vector<LootDistribution> GetLootDistribution() const;
};

}  // namespace game
