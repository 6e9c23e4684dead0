#pragma once

#include "engine/base/Delegate.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/LoadClick.h"
#include "playerdata/widgets/slots/IItemList.h"
#include "playerdata/widgets/slots/SlotClicks.h"

namespace game {

class UIBindableItemDataLookupDragDrop;

/// The state that all item slots share.
struct ItemSlotState {
    /// Switched off by screens that use clicks and drags for something else.
    bool isDoubleClickEnabled = true;
    bool isDragDropEnabled = true;
    /// An item is moving to another slot. Until it arrives, no other item can be dragged or selected.
    bool isInTransition = false;
    /// The slot whose item is being dragged.
    Ref<UIBindableItemDataLookup> CurrentDragging;
};
ItemSlotState& GetItemSlotState();

/// A slot for one item on the screens that show the player's inventory.
///
/// A list's slot is bound to the path of its item. A selection slot, in which an item is worn or used, is bound to a
/// path that contains the item's path, or nothing. A double click, the tooltip's load button or a drag moves an item
/// between the two kinds: the move is written into the player's data, which all widgets show.
class UIBindableItemDataLookup : public DataLookup {
    DESCRIBE(UIBindableItemDataLookup, DataLookup)
public:
    /// If off, clicks are handled without waiting for a second one.
    bool DoubleClickEnabled = true;
    bool IsDraggable = true;
    bool TooltipEnabled = true;
    /// A click opens the screen for combining gems instead of the tooltip.
    bool GemCombineEnabled = false;
    std::string ClickSound = "UI/General/ButtonClick";
    /// Shown while the slot is locked.
    Ref<SceneObject> LockedImage;
    /// Isn't moved when the item is dragged.
    Ref<SceneObject> Background;

    Delegate<void(UIBindableItemDataLookup&, const UIUserInteractionEventArgs&)> OnUserInteraction;
    /// Called when the slot's item moves to a selection slot.
    Delegate<void(UIBindableItemDataLookup&, SelectionTypeValue)> OnSelection;

    // Set by the list

    Ref<IItemList> OwnerList;
    bool IsSelectionSlot = false;
    /// The paths of the selection slots that accept the item.
    std::vector<std::string> ValidSelectionDataIDList() const;
    void SetValidSelectionDataIDList(std::vector<std::string> value) { validSelectionDataIDList = std::move(value); }

    /// The path of the shown item; empty if there is none.
    std::string FinalDataID() const;
    virtual bool ShowEmpty() const;
    /// Shows an empty slot regardless of the data, while the item is flying.
    bool ForceEmpty() const { return forceEmpty; }
    virtual void SetForceEmpty(bool value) { forceEmpty = value; }
    bool Locked() const { return locked; }
    void SetLocked(bool value);
    /// Unbinds the item and unlocks the slot.
    virtual void Clear();

    // Moves of the item. Each returns the item's new slot, or null. With predictDestinationOnly, nothing is moved.

    /// From a list into the selection slot at a path. The item in that slot returns to its list.
    virtual UIBindableItemDataLookup* DoSelection(const std::string& selectionDataID, bool predictDestinationOnly);
    /// From one selection slot to another. The item in that slot returns to its list.
    UIBindableItemDataLookup* DoSelectionToSelection(UIBindableItemDataLookup& destination,
                                                     bool predictDestinationOnly);
    /// From a selection slot back to its list. clearCachedData is false if another item takes its place.
    virtual UIBindableItemDataLookup* ClearSelection(bool predictDestinationOnly, bool clearCachedData);
    virtual UIBindableItemDataLookup* CancelDrag(bool predictDestinationOnly);
    /// Ends a move: shows the item flying to the destination, if there is one, and calls onComplete on its arrival.
    virtual void DefferedInteraction(UIBindableItemDataLookup* destination, const Delegate<void()>& onComplete);
    /// Decides what a drag means that ends over an object, or over none.
    virtual UIBindableItemDataLookup* OnStopDrag(SceneObject* dropTarget, bool predictDestinationOnly);

    virtual void OnToolTipSelection();
    virtual void OnDoubleClickSelection();
    virtual void GotoGemCombine() {}

    // Actions of special slots. The others return false.

    /// Moves the gem into a free socket.
    virtual bool OnGemInset() { return false; }
    /// Takes the gem out of the socket.
    virtual bool UnSocketGemNoFly() { return false; }
    /// Offers to unlock the slot.
    virtual void ShowUnlockNotice() {}

    UIBindableItemDataLookupDragDrop* DragDropHandler() const;
    /// The copy that is being dragged, or null.
    UIBindableItemDataLookup* GetDragClone() const;
    bool IsDragClone() const { return isDragClone; }
    void BecomeCopyOf(const UIBindableItemDataLookup& original);
    /// The slot that would get the item if it were dropped now.
    UIBindableItemDataLookup* DragDestinationItem();
    static void StopCurrentDragging();
    /// Ends a drag whose touch was interrupted.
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
    /// The drop target of a drag whose touch was interrupted.
    virtual SceneObject* GetLostDropTarget() const { return nullptr; }
    /// Makes the load button of the open tooltip call OnToolTipSelection of this slot, and of no other.
    void AddLoadListener();

private:
    void RaiseOnUserInteraction(const UIUserInteractionEventArgs& interaction);
    void HandleClick();
    void QueuePendingClicks();

    void ConnectDragDrop();
    void HandleDragStart();
    void Drop(SceneObject* surface);
    static void EndCurrentDrag(SceneObject* dropTarget);
    /// Moves the item into the first selection slot that accepts it, or from there back to the list.
    void MoveToOtherSide();
    UIBindableItemDataLookup* FindSelectionSlot(const std::string& selectionDataID) const;

    std::vector<std::string> validSelectionDataIDList;
    bool forceEmpty = false;
    bool locked = false;
    bool isDragClone = false;
    SlotClicks clicks;
};

}  // namespace game
