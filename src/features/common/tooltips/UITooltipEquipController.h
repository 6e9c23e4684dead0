#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace engine {
class Label;
}

namespace game {

class UIGameItem;

/// The buttons of the tooltips of equipment and gems. Its first path leads to the piece's table.
class UITooltipEquipController : public DataLookup {
    DESCRIBE(UITooltipEquipController, DataLookup)
public:
    Ref<SceneObject> TooltipContainer;

    /// Swaps the two pieces that the target is compared with.
    void SwitchCompareData();
    /// Has the slot that opened the tooltip move its item.
    void OnLoadClick();

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnDisabled() override;
};

/// One item in such a tooltip. At its first path stands an item's id, or the path of a piece that the player has.
class ItemTooltipCard : public DataLookup {
    DESCRIBE(ItemTooltipCard, DataLookup)
public:
    Ref<UIGameItem> item;
    Ref<Label> itemName;
    /// The kind of equipment; empty for an item that is known by its id alone.
    Ref<Label> kind;
    /// What the piece gives its wearer, with its enchantment but without gems.
    Ref<Label> attributes;
    Ref<Label> description;
    /// Shown for a piece in the bag, and for one elsewhere.
    Ref<SceneObject> whileInBag;
    Ref<SceneObject> whileWorn;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
