#pragma once

#include "features/inventory/slots/UIBindableItem.h"
#include "playerdata/widgets/DataLookup.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

class DynamicUISprite;

/// Draws an item, and records its moves in the player's data: the item's location, and which item a slot holds.
class UIYQBindableItemDataLookUp : public UIBindableItemWithFly {
    DESCRIBE(UIYQBindableItemDataLookUp, UIBindableItemWithFly)
public:
    static constexpr char m_ItemEquipedType[] = "equipment";
    static constexpr char m_ItemBagType[] = "bag_items";

    Ref<DynamicUISprite> m_Icon;
    Ref<Sprite> m_LevelBorder;
    /// Optional.
    Ref<Label> m_Count;
    /// Where an equipment slot writes the path of its item.
    std::string m_SaveDataID;

    void SaveItem(const Value& path) const;
    /// For a DragClassifyEventDispatcher on the same object.
    void OnEquipmentDragEnd();

    void DoSelection(UIBindableItem* destination) override;
    void DoSelectionComplete() override { SaveItem(GetItemPath()); }
    void ClearSelection(bool clearData, bool refreshBag) override;
    void DoClearSelection() override { SaveItem({}); }
    void UpdateUI() override;
    void DisplayEmpty() override;

private:
    void SetLocation(const char* location) const;
};

/// Gives an equipment slot the item whose path stands at its own path.
class UIBuddyEquipedItemsUpdate : public DataLookup {
    DESCRIBE(UIBuddyEquipedItemsUpdate, DataLookup)
public:
    Ref<UIBindableItem> m_Equip;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
