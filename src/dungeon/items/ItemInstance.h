#pragma once

#include "characters/stats/Stat.h"
#include "core/Names.h"
#include "dungeon/items/ItemTypes.h"
#include "engine/base/Value.h"

#include <memory>
#include <string>
#include <vector>

namespace QZ {
class BitStream;
}

namespace game {

class CharacterRecord;
class ItemModel;

/// An item that a character owns or that lies in a level: its model, level and rarity, and the affixes rolled onto it.
/// The same object may be in the bag and in a slot.
class ItemInstance {
public:
    ItemInstance() : ItemInstance(0, 1, eItemRarity::Common) {}
    ItemInstance(int32_t itemId, int32_t level, eItemRarity rarity, std::vector<int32_t> affixIds = {});

    /// Reads a table of a character record. A value that isn't a table gives an invalid item with the id 0.
    static std::shared_ptr<ItemInstance> FromHashtable(const Value& data);
    Table ToHashtable() const;
    /// The format for sending the item to peers.
    void Serialize(QZ::BitStream& stream);

    /// True if the item was just looted.
    bool IsNew = false;
    bool IsChecked = false;

    int32_t ItemId() const { return itemId; }
    int32_t Level() const { return level; }
    eItemRarity Rarity() const { return rarity; }
    /// In the order in which they were rolled. May contain duplicates.
    const std::vector<int32_t>& AffixIds() const { return affixIds; }
    /// Null if the catalogue has no such item.
    ItemModel* Model() const;

    /// Slots and records refer to an item by this id, which copies share. It is never 0.
    int32_t UID() const { return uid; }
    /// 0 generates a new id.
    void SetUID(int32_t value);

    /// True for the same unique id with equal contents.
    bool IsEqual(const ItemInstance* other) const;
    bool AreAffixesEqual(const ItemInstance& other) const { return affixIds == other.affixIds; }

    /// The item's changes of the wearer's stats, with one modifier for each stat and combination type.
    std::vector<StatModifier> GetCombinedModifiers() const;
    /// A line for each affix that tooltips show.
    const std::vector<std::string>& GetAffixDescriptions() const;

    int32_t SellValue() const;
    std::string_view RarityFrameName() const { return eItemRarityExtensions::GetFrameName(rarity); }
    bool IsLevelFit(int32_t characterLevel) const { return characterLevel >= level; }
    bool IsValidForCharacter(const CharacterRecord* character) const;
    /// True if the current character wears it.
    bool IsEquipped() const;

private:
    int32_t itemId;
    int32_t level;
    eItemRarity rarity;
    std::vector<int32_t> affixIds;
    int32_t uid;
    mutable Ref<ItemModel> model;
    mutable std::vector<std::string> affixDescriptions;
};

using ItemList = std::vector<std::shared_ptr<ItemInstance>>;

}  // namespace game
