#pragma once

#include "engine/base/Delegate.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/LoadClick.h"
#include "playerdata/widgets/slots/IItemList.h"
#include "playerdata/widgets/slots/ItemInteraction.h"

#include <optional>

namespace game {

class UIBindableItemDataLookupDragDrop;

/// What all item slots on all screens have in common.
struct ItemSlotState {
    /// Screens on which clicks and drags mean something else switch these off.
    bool isDoubleClickEnabled = true;
    bool isDragDropEnabled = true;
    /// An item is on its way to another slot. Until it is there, no other one can be picked up or chosen.
    bool isInTransition = false;
    /// The slot whose item the finger has.
    Ref<UIBindableItemDataLookup> CurrentDragging;
    /// The slot whose click may still become a double one.
    Ref<UIBindableItemDataLookup> pendingInteractionInstance;
};
ItemSlotState& GetItemSlotState();

/// A place for one item on the screens that show what the player owns.
///
/// A slot of a list is bound to its item. A selection slot, where an item is put on or used, is bound to a path at
/// which the item's own path stands, or nothing. A double click, the load button of the tooltip or a drag moves an item
/// from one kind to the other: the move is written into the player's data, from which all widgets show it.
class UIBindableItemDataLookup : public DataLookup {
    DESCRIBE(UIBindableItemDataLookup, DataLookup)
public:
    /// Without it, a click counts at once.
    bool DoubleClickEnabled = true;
    bool IsDraggable = true;
    bool TooltipEnabled = true;
    /// A click leads to the combining of gems instead of the tooltip.
    bool GemCombineEnabled = false;
    std::string ClickSound = "UI/General/ButtonClick";
    /// Shown while the slot is locked.
    Ref<SceneObject> LockedImage;
    /// Stays behind when the item is dragged.
    Ref<SceneObject> Background;

    Delegate<void(UIBindableItemDataLookup&, const UIUserInteractionEventArgs&)> OnUserInteraction;
    /// The slot's item leaves for a selection slot.
    Delegate<void(UIBindableItemDataLookup&, SelectionTypeValue)> OnSelection;

    // What the list tells its slots.

    Ref<IItemList> OwnerList;
    bool IsSelectionSlot = false;
    /// Where the slot's item can be put.
    std::vector<std::string> ValidSelectionDataIDList() const;
    void SetValidSelectionDataIDList(std::vector<std::string> value) { validSelectionDataIDList = std::move(value); }

    /// The path of the item that the slot shows; empty when there is none.
    std::string FinalDataID() const;
    virtual bool ShowEmpty() const;
    /// Shows nothing, whatever the data: the item is on its way.
    bool ForceEmpty() const { return forceEmpty; }
    virtual void SetForceEmpty(bool value) { forceEmpty = value; }
    bool Locked() const { return locked; }
    void SetLocked(bool value);
    /// Lets go of the item and unlocks the slot.
    virtual void Clear();

    // The moves. Each gives the slot that the item goes to, or null. With predictDestinationOnly, nothing moves.

    /// From a list into the selection slot at a path. The item that was there goes back to its list.
    virtual UIBindableItemDataLookup* DoSelection(const std::string& selectionDataID, bool predictDestinationOnly);
    /// From one selection slot to another. The item that was there goes back to its list.
    UIBindableItemDataLookup* DoSelectionToSelection(UIBindableItemDataLookup& destination,
                                                     bool predictDestinationOnly);
    /// From a selection slot back to its list. Without clearCachedData, another item takes its place.
    virtual UIBindableItemDataLookup* ClearSelection(bool predictDestinationOnly, bool clearCachedData);
    virtual UIBindableItemDataLookup* CancelDrag(bool predictDestinationOnly);
    /// Ends a move: shows the item's way to the destination, if there is one, and calls onComplete when it is there.
    virtual void DefferedInteraction(UIBindableItemDataLookup* destination, const Delegate<void()>& onComplete);
    /// Decides what a drag means that ends over an object, or over none.
    virtual UIBindableItemDataLookup* OnStopDrag(SceneObject* dropTarget, bool predictDestinationOnly);

    virtual void OnToolTipSelection();
    virtual void OnDoubleClickSelection();
    virtual void GotoGemCombine() {}

    // What lists ask of special slots; the others don't do it and say so.

    /// Moves the gem into a free socket.
    virtual bool OnGemInset() { return false; }
    /// Takes the gem out of the socket.
    virtual bool UnSocketGemNoFly() { return false; }
    /// Offers to unlock the slot.
    virtual void ShowUnlockNotice() {}

    UIBindableItemDataLookupDragDrop* DragDropHandler() const;
    /// The copy that the finger has, or null.
    UIBindableItemDataLookup* GetDragClone() const;
    bool IsDragClone() const { return isDragClone; }
    void BecomeCopyOf(const UIBindableItemDataLookup& original);
    /// The slot that would get the item if it were dropped now.
    UIBindableItemDataLookup* DragDestinationItem();
    static void StopCurrentDragging();
    /// Ends a drag whose finger got lost.
    static void ClearCurrent();

    void OnCreated() override;
    void OnStarted() override;
    void OnDisabled() override;
    void OnFocusChanged(bool hasFocus) override;
    void OnPress(bool isPressed) override;
    void OnClick() override { QueuePendingClicks(); }

protected:
    virtual void HandleStartDrag();
    virtual void HandleOnDragEvent() {}
    virtual void HandleDragDropRelease(SceneObject* surface);
    /// Where a drag ends whose finger got lost.
    virtual SceneObject* GetLostDropTarget() const { return nullptr; }
    /// From now on, the load button of the open tooltip calls OnToolTipSelection. The slot that heard of it before
    /// doesn't any more.
    void AddLoadListener();

private:
    void RaiseOnUserInteraction(const UIUserInteractionEventArgs& interaction);
    void HandleClick();
    void QueuePendingClicks();
    void ProcessPendingUserInteraction();

    void OnLoadClick(eLoadType type);

    void ConnectDragDrop();
    void HandleDragStart();
    void Drop(SceneObject* surface);
    static void EndCurrentDrag(SceneObject* dropTarget);
    /// Into the first selection slot that takes the item, or from there back to the list.
    void MoveToOtherSide();
    UIBindableItemDataLookup* FindSelectionSlot(const std::string& selectionDataID) const;

    std::vector<std::string> validSelectionDataIDList;
    bool forceEmpty = false;
    bool locked = false;
    bool isDragClone = false;

    /// What to report when the wait for a second click is over.
    std::optional<InteractionTypeValue> pendingUserInteraction;
    int clickCount = 0;
    TaskHandle clickWait;
};

}  // namespace game
