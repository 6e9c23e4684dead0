/*
 * Runs a bag screen as a grid of empty slots with the items placed inside them. A derived class
 * sets the number of slots before OnCreated builds them. Its UpdateInventory first calls the one
 * here to clear the old items, then calls AddBagItem for each entry and ShowCount at the end.
 * Buying slots leads from the button through a confirmation to the derived class's BuyEmptySlots,
 * whose reply arrives in OnSlotsBought and rebuilds the grid.
 */
#include "dungeon/screens/CorvaneDragDropInventory.h"

#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/data/GlobalBalanceData.h"
#include "content/texts/Localizer.h"
#include "dungeon/hud/modal/UIModalModel.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/records/ProfileManager.h"
#include "dungeon/screens/BagScreens.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/widgets/Label.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "ui/common/util/Copies.h"
#include "ui/framework/lists/SmartScroll.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(CorvaneDragDropInventory, _slotGrid, _emptySlotPrefab, _itemPrefab, _goldLabel, _inventoryNumLabel,
                 _itemSortType, _spiritSortType, _scrollView, addSlotBtn, _emptySlotNum, _slotAddNum, OnAddSlotsButton)
DESCRIBE_MEMBERS(CorvaneDragDropItem, mClone)
DESCRIBE_MEMBERS(EquipSlotController, _slotType, _spiritSlotType)

/// With more than these, the list scrolls.
constexpr size_t kMostWithoutScrolling = 25;
/// The server says how many slots there are, and each is an object.
constexpr int kMostSlots = 1000;

// Each screen overwrites this in OnCreated, so it refers to the one created last.
static Global<Ref<CorvaneDragDropInventory>> screen;

CorvaneDragDropInventory* CorvaneDragDropInventory::instance() {
    return screen->Get();
}

void CorvaneDragDropInventory::OnCreated() {
    *screen = this;
    UpdateEmptySlots();
}

void CorvaneDragDropInventory::OnStarted() {
    // A virtual call, so that the derived class fills the grid once the slots exist.
    UpdateInventory();
    UpdateScrolling();
}

void CorvaneDragDropInventory::UpdateScrolling() {
    // Either list can be the longer one: 25 slots with 25 items don't scroll, but a 26th item or
    // slot turns scrolling on.
    _scrollView->SetEnabled(std::max(_inventoryItemList.size(), _emptySlotList.size()) > kMostWithoutScrolling);
}

void CorvaneDragDropInventory::OnDestroyed() {
    DestroyAll(_inventoryItemList);
}

// What the grid shows

void CorvaneDragDropInventory::UpdateEmptySlots() {
    DestroyAll(_emptySlotList);
    // The items are children of the slots and can't outlast them. The caller has to run
    // UpdateInventory afterwards to show them again.
    DestroyAll(_inventoryItemList);
    for (int i = 0; i < std::min(_emptySlotNum, kMostSlots); ++i) {
        SceneObject& slot = Clone(*_emptySlotPrefab, &_slotGrid->GetSceneObject());
        slot.SetActive(true);
        slot.SetName("InventorySlot_" + ToText(i));
        _emptySlotList.emplace_back(&slot);
    }
    // Once at the end, when the grid has its new children.
    _slotGrid->Reposition();
}

void CorvaneDragDropInventory::UpdateInventory() {
    // AddBagItem takes the list's size as the next place, so items left here would push the new
    // ones into later slots.
    DestroyAll(_inventoryItemList);
    // The player may not have existed when the screen was created, so it is looked for again.
    if (!_inventoryComponent) GetInventoryComponent();
    if (_goldLabel && _inventoryComponent) _goldLabel->SetText(_inventoryComponent->Gold());
}

void CorvaneDragDropInventory::GetInventoryComponent() {
    // Without a local player, the component stays as it was, possibly null, so callers must check
    // it.
    if (const PlayerController* player = PlayerManager::LocalPlayerController())
        _inventoryComponent = player->GetSceneObject().Get<InventoryComponent>();
}

void CorvaneDragDropInventory::UpdateDragItemRestriction() {
    // Counts items alone, unlike UpdateScrolling. With 30 slots and 10 items the list scrolls, but
    // dragging is unrestricted; from 26 items on it is horizontal.
    const bool scrolls = _inventoryItemList.size() > kMostWithoutScrolling;
    for (const Ref<SceneObject>& object : _inventoryItemList) {
        auto* item = object ? object->Get<CorvaneDragDropItem>() : nullptr;
        if (item) item->restriction = scrolls ? DragRestriction::Horizontal : DragRestriction::None;
    }
}

void CorvaneDragDropInventory::OnFrame() {
    constexpr double SmartScrollUpdateInterval = 0.1;
    // Checking the slots on each frame would be wasteful, so it is done about ten times a second.
    if (GetClock().time - _lastSmartScrollUpdate < SmartScrollUpdateInterval) return;
    _lastSmartScrollUpdate = GetClock().time;
    UpdateSmartScroll();
}

void CorvaneDragDropInventory::UpdateSmartScroll() {
    const Panel* view = _scrollView->GetSceneObject().Get<Panel>();
    if (!view) return;
    for (const Ref<SceneObject>& slot : _emptySlotList) {
        const auto* collider = slot ? slot->Get<BoxCollider>() : nullptr;
        if (!collider) continue;
        // Tests two opposite corners of the slot's box, and one in view is enough. A box of size
        // 100 centred on 0 is tested at -50 and 50, so a slot that is partly scrolled out still
        // shows its content.
        const bool isSeen = view->IsVisible(slot->ToWorld(collider->centre - collider->size / 2.f)) ||
                            view->IsVisible(slot->ToWorld(collider->centre + collider->size / 2.f));
        // Only content below a slot is reached. Items placed directly in the grid, for lack of a
        // slot, aren't switched.
        for (SmartScroll* content : slot->GetAllBelow<SmartScroll>(Search::All)) content->SetVisible(isSeen);
    }
}

// More slots

void CorvaneDragDropInventory::OnAddSlotsButton() {
    if (ProfileManager::Instance().HardCurrency() < 1) return ShowGoToStoreConfirmation();
    // BuyEmptySlots is virtual, so the derived class decides whether slots for items or spirits
    // are bought.
    ShowBuySlotsConfirmation({this, &CorvaneDragDropInventory::BuyEmptySlots});
}

void CorvaneDragDropInventory::ShowGoToStoreConfirmation() {
    UIModalModel model;
    model.visualStyle = eModalVisualStyle::GeneralConfirmation;
    model.textTitle = QZ::Localizer::GetString("ID_DUNGEON_NO_MOONSTONES");
    model.textBody = QZ::Localizer::Format("ID_DUNGEON_NO_MOONSTONES_BODY", ProfileManager::Instance().HardCurrency());
    model.buttons = {{eModalButtons::Accept, QZ::Localizer::GetString("ID_DUNGEON_GO_TO_STORE")}};
    model.action = [](eModalButtons pressed) {
        // The window closes for any button, and before the store is placed.
        UIStack::Instance()->BackStack();
        if (pressed == eModalButtons::Accept)
            UIHierarchyHelper::Instance()->LoadAndPlace("UI/UI_Store_Container", eUIType::None, ScreenSide::Center);
    };
    model.CreateAndShow();
}

void CorvaneDragDropInventory::ShowBuySlotsConfirmation(const QZ::Action<>& buy) {
    UIModalModel model;
    model.visualStyle = eModalVisualStyle::GeneralConfirmation;
    model.textTitle = QZ::Localizer::GetString("ID_DUNGEON_BUY_SLOTS");
    model.textBody = QZ::Localizer::Format("ID_DUNGEON_BUY_SLOTS_BODY", GlobalBalanceData::Instance().addSlotCost,
                                           ProfileManager::Instance().HardCurrency());
    model.buttons = {{eModalButtons::Accept, QZ::Localizer::GetString("ID_DUNGEON_YES")}};
    // Holds a copy of the action, since the reference passed in may no longer be valid when the
    // button is pressed.
    model.action = [buy](eModalButtons pressed) {
        // Close the window first, since the purchase puts its busy spinner on the stack.
        UIStack::Instance()->BackStack();
        if (pressed == eModalButtons::Accept) buy();
    };
    model.CreateAndShow();
}

// Records the cost as spent by the current hero and passes the hero on to be updated. Without a
// hero, only the local number of slots grows.
void CorvaneDragDropInventory::AddEmptySlot() {
    _emptySlotNum += _slotAddNum;
    CharacterRecord* hero = CharacterManager::Instance().CurrentCharacter();
    if (!hero) return;
    hero->ProgressFlagsRecord.hardCurrencySpent += GlobalBalanceData::Instance().addSlotCost;
    CharacterManager::Instance().UpdateCharacter(*hero, false, {});
}

// The prefab must have a BagItem, since the result is dereferenced unchecked. With 20 slots, the
// first 20 items go into slots 0 to 19, and the next becomes a child of the grid itself.
BagItem& CorvaneDragDropInventory::AddBagItem() {
    // Items that exceed the number of slots are placed after the last one, until the player has sold some.
    const size_t place = _inventoryItemList.size();
    SceneObject& parent = place < _emptySlotList.size() ? *_emptySlotList[place] : _slotGrid->GetSceneObject();
    SceneObject& item = Clone(*_itemPrefab, &parent);
    item.SetActive(true);
    item.SetName("Item");
    _inventoryItemList.emplace_back(&item);
    return *item.Get<BagItem>();
}

// Call this after the last AddBagItem, since dragging and scrolling are set by the length of the
// list.
void CorvaneDragDropInventory::ShowCount(int count, int limit) {
    if (_inventoryNumLabel) _inventoryNumLabel->SetText(ToText(count) + " / " + ToText(limit));
    UpdateDragItemRestriction();
    UpdateScrolling();
}

void CorvaneDragDropInventory::OnSlotsBought(QZ::Lumox::eResponseCode code, int slots) {
    // A code that fails the check leaves the slots and the amount spent unchanged.
    if (!eResponseCodeUIExtensions::CheckAndShowModal(code)) return;
    AddEmptySlot();
    // The reported total replaces the local estimate, so it must come after AddEmptySlot. With 20
    // slots and 5 added, the estimate is 25; if the reply says 30, 30 are built.
    _emptySlotNum = slots;
    // Builds the slots first, since it removes the items and UpdateInventory then places them in
    // the new slots.
    UpdateEmptySlots();
    UpdateInventory();
}

void CorvaneDragDropItem::OnDragDropRelease(SceneObject* surface) {
    Super::OnDragDropRelease(surface);
    // Otherwise it would stay where the finger has let go.
    if (surface && surface->GetInParents<DropContainer>()) GetSceneObject().SetLocalPosition(Vec3(0));
}

void CorvaneDragDropItem::OnDestroyed() {
    // The clone is a separate object, which could otherwise remain after the item is gone.
    if (mClone) Destroy(mClone.Get());
}

}  // namespace game
