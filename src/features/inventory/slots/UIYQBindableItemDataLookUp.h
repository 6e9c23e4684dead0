#pragma once

#include "features/inventory/slots/UIBindableItem.h"
#include "playerdata/widgets/DataLookup.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

class DynamicUISprite;

/// Shows an item, and stores its moves in the player's data: the item's location, and the item path of each slot.
class UIYQBindableItemDataLookUp : public UIBindableItemWithFly {
    DESCRIBE(UIYQBindableItemDataLookUp, UIBindableItemWithFly)
public:
    static constexpr char m_ItemEquipedType[] = "equipment";
    static constexpr char m_ItemBagType[] = "bag_items";

    Ref<DynamicUISprite> m_Icon;
    Ref<Sprite> m_LevelBorder;
    /// Optional.
    Ref<Label> m_Count;
    /// The path at which an equipment slot stores its item's path.
    std::string m_SaveDataID;

    void SaveItem(const Value& path) const;
    /// The callback for a DragClassifyEventDispatcher on the same object.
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

/// Updates an equipment slot. The value at this lookup's path is the item's path.
class UIBuddyEquipedItemsUpdate : public DataLookup {
    DESCRIBE(UIBuddyEquipedItemsUpdate, DataLookup)
public:
    Ref<UIBindableItem> m_Equip;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
