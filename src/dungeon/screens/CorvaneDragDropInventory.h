#pragma once

#include "core/runtime/Action.h"
#include "engine/ui/controls/DragItem.h"
#include "service/ResponseCode.h"
#include "ui/framework/stack/CorvaneScreenUI.h"

#include <memory>

namespace engine {
class Grid;
class ImageButton;
class Label;
class ScrollView;
}  // namespace engine

namespace game {

class BagItem;
class InventoryComponent;
class ItemInstance;
class SpiritInstance;

ENUM(eItemSortType, Type = 0, Rarity, Class, Level, Name, Default)
ENUM(eSpiritSortType, Level = 0, Rarity, Element, Name, Default)

/// Base of the screens in which the player drags items or spirits between slots. The screens that derive from it show
/// the items.
class CorvaneDragDropInventory : public CorvaneScreenUI {
    DESCRIBE(CorvaneDragDropInventory, CorvaneScreenUI)
public:
    using eItemSortType = game::eItemSortType;
    using eSpiritSortType = game::eSpiritSortType;

    Ref<Grid> _slotGrid;
    Ref<SceneObject> _emptySlotPrefab;
    Ref<SceneObject> _itemPrefab;
    Ref<Label> _goldLabel;
    Ref<Label> _inventoryNumLabel;
    eItemSortType _itemSortType = eItemSortType::Rarity;
    eSpiritSortType _spiritSortType = eSpiritSortType::Rarity;
    Ref<ScrollView> _scrollView;
    Ref<ImageButton> addSlotBtn;
    int _emptySlotNum = 0;
    /// The number of slots that a purchase adds.
    int _slotAddNum = 5;

    /// The screen that was created last, or null.
    static CorvaneDragDropInventory* instance();

    virtual void UpdateEmptySlots();
    virtual void UpdateInventory();
    virtual void GetInventoryComponent();
    /// In a list that scrolls, only a sideways movement picks an item up.
    virtual void UpdateDragItemRestriction();
    /// Offers more slots, or the store if the player can't afford them.
    virtual void OnAddSlotsButton();
    /// For screens that sell slots.
    virtual void BuyEmptySlots() {}
    /// Stores the purchase in the character's record.
    virtual void AddEmptySlot();

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;

protected:
    /// Adds an item in the next free slot.
    BagItem& AddBagItem();
    void ShowCount(int count, int limit);
    /// Handles the server's reply to BuyEmptySlots.
    void OnSlotsBought(QZ::Lumox::eResponseCode code, int slots);

    static void ShowGoToStoreConfirmation();
    static void ShowBuySlotsConfirmation(const QZ::Action<>& buy);

    std::vector<Ref<SceneObject>> _emptySlotList;
    std::vector<Ref<SceneObject>> _inventoryItemList;
    Ref<InventoryComponent> _inventoryComponent;

private:
    void UpdateScrolling();
    /// Hides items in slots outside the visible part of the list.
    void UpdateSmartScroll();

    double _lastSmartScrollUpdate = 0;
};

/// A draggable item: it moves to the DropContainer on which it is dropped, or back to its previous slot.
class CorvaneDragDropItem : public DragItem {
    DESCRIBE(CorvaneDragDropItem, DragItem)
public:
    /// Destroyed with the item.
    Ref<SceneObject> mClone;

    virtual void UpdateDragDropInventory() {}

    void OnDestroyed() override;

protected:
    void OnDragDropRelease(SceneObject* surface) override;
};

ENUM(eEquipSLotType, PowerUp = 0, SpiritEquip, InventoryEquip, SpiritBag, InventoryBag, Trash)
/// The names are also the titles of the gesture lessons.
ENUM(eSpiritEquipSlotType, Auto = 0, Mobility, Charge, AOE, Ultimate, None = 99)

/// Marks a place where items can be dropped.
class EquipSlotController : public Component {
    DESCRIBE(EquipSlotController, Component)
public:
    using eEquipSLotType = game::eEquipSLotType;
    using eSpiritEquipSlotType = game::eSpiritEquipSlotType;

    eEquipSLotType _slotType = eEquipSLotType::PowerUp;
    eSpiritEquipSlotType _spiritSlotType = eSpiritEquipSlotType::None;
};

}  // namespace game
