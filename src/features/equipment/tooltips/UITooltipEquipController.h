#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace engine {
class Label;
}

namespace game {

class UIGameItem;

/// The buttons in the tooltips of equipment and gems. Its first data path must be that of the item's table.
class UITooltipEquipController : public DataLookup {
    DESCRIBE(UITooltipEquipController, DataLookup)
public:
    Ref<SceneObject> TooltipContainer;

    /// Swaps the two worn pieces with which the item is compared.
    void SwitchCompareData();
    /// Tells the slot that has opened the tooltip to equip or remove its item.
    void OnLoadClick();

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnDisabled() override;
};

/// Shows one item in the tooltip of equipment. The value at its first data path is an item's id, or the path of a piece
/// that the player owns.
class ItemTooltipCard : public DataLookup {
    DESCRIBE(ItemTooltipCard, DataLookup)
public:
    Ref<UIGameItem> item;
    Ref<Label> itemName;
    /// The type of equipment; empty if only the item's id is known.
    Ref<Label> kind;
    /// The attributes of the piece, including its enchantment but not its gems.
    Ref<Label> attributes;
    Ref<Label> description;
    /// Shown if the player owns the piece: whileInBag if it is in the bag, otherwise whileWorn.
    Ref<SceneObject> whileInBag;
    Ref<SceneObject> whileWorn;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
