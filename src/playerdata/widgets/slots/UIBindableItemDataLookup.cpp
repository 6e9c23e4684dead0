/*
 * Lets the player move an item between the slots of a list and the selection slots, by double
 * click, tooltip button or drag. A plain slot's path is that of its item, while a selection slot's
 * path holds the item's path as its value. Clicks pass through SlotClicks and drags through the
 * drag handler, and both end in DoSelection, DoSelectionToSelection, ClearSelection or CancelDrag.
 * These hand their final changes to DefferedInteraction, which may run them later, so each
 * completion checks or captures what it needs. One shared state holds the dragged slot and whether
 * a move is under way.
 */
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/widgets/Widget.h"
#include "engine/ui/widgets/WidgetBounds.h"
#include "playerdata/widgets/TooltipHooks.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookupDragDrop.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(UIBindableItemDataLookup, DoubleClickEnabled, IsDraggable, TooltipEnabled, GemCombineEnabled,
                 ClickSound, LockedImage, Background)

ItemSlotState& GetItemSlotState() {
    static Global<ItemSlotState> state(Lifetime::Account);
    return *state;
}

void UIBindableItemDataLookup::OnCreated() {
    // This also hides a lock picture that the template left visible.
    SetLocked(false);
    if (!GetSceneObject().Get<Collider>()) FitCollider(GetSceneObject());
}

void UIBindableItemDataLookup::OnStarted() {
    DataLookup::OnStarted();
    if (!GetSceneObject().Get<Widget>()) GetSceneObject().Add<Widget>().SetDepth(2);
    // A drag copy must not be draggable itself. BecomeCopyOf therefore has to mark it before it
    // starts.
    if (!isDragClone) ConnectDragDrop();
}

void UIBindableItemDataLookup::OnDisabled() {
    clicks.Cancel(*this);

    auto& state = GetItemSlotState();
    // The screen has closed during the drag.
    if (state.CurrentDragging != this) return;
    // The slot is no longer current before its copy goes, so a later release of the finger is
    // ignored. The data hasn't changed during the drag, and showing the item again is enough to
    // give it back.
    state.CurrentDragging = nullptr;
    if (UIBindableItemDataLookup* copy = GetDragClone()) Destroy(&copy->GetSceneObject());
    SetForceEmpty(false);
}

void UIBindableItemDataLookup::OnFocusChanged(bool hasFocus) {
    // The drag ends when the focus returns, not when it is lost.
    if (hasFocus && GetItemSlotState().CurrentDragging == this) ClearCurrent();
}

std::vector<std::string> UIBindableItemDataLookup::ValidSelectionDataIDList() const {
    // A plain slot keeps its own list, while a selection slot asks its owner about the item it
    // holds now. Without an owner nothing is valid.
    if (!IsSelectionSlot) return validSelectionDataIDList;
    return OwnerList ? OwnerList->GetItemValidSelectionDataIDList(FinalDataID()) : std::vector<std::string>();
}

std::string UIBindableItemDataLookup::FinalDataID() const {
    // A slot for "worn.hand" that holds the axe gives "bag.axe". A bag slot with the path
    // "bag.axe" gives that path directly.
    return IsSelectionSlot ? GetLookupData<std::string>(DefaultDataID()) : DefaultDataID();
}

bool UIBindableItemDataLookup::ShowEmpty() const {
    // forceEmpty hides an item that is on its way without touching the data. For a selection slot,
    // the value tested is the stored path, not the item behind it.
    return forceEmpty || !GetLookupData<Value>(DefaultDataID());
}

void UIBindableItemDataLookup::SetLocked(bool value) {
    locked = value;
    if (LockedImage) LockedImage->SetActive(value);
}

void UIBindableItemDataLookup::Clear() {
    SetDefaultDataID("");
    validSelectionDataIDList.clear();
    SetLocked(false);
}

// Clicks

void UIBindableItemDataLookup::OnPress(bool isPressed) {
    RaiseOnUserInteraction({isPressed ? InteractionTypeValue::PRESS : InteractionTypeValue::RELEASE});
}

void UIBindableItemDataLookup::QueuePendingClicks() {
    clicks.Add(*this, DoubleClickEnabled, [this](InteractionTypeValue click) { RaiseOnUserInteraction({click}); });
}

void UIBindableItemDataLookup::RaiseOnUserInteraction(const UIUserInteractionEventArgs& interaction) {
    // Listeners are called before the slot acts, so at a double click they still find the item in
    // it.
    OnUserInteraction(*this, interaction);
    if (interaction.InteractionType == InteractionTypeValue::DOUBLE_CLICK) OnDoubleClickSelection();
    if (interaction.InteractionType == InteractionTypeValue::CLICK) HandleClick();
}

void UIBindableItemDataLookup::HandleClick() {
    // The sound comes before the check, so an empty slot clicks audibly too.
    GetWidgetHooks().postSound(ClickSound);
    if (ShowEmpty()) return;
    if (GemCombineEnabled) return GotoGemCombine();
    if (!TooltipEnabled) return;
    GetTooltipHooks().showSlotItem(*this);
    AddLoadListener();
}

void UIBindableItemDataLookup::AddLoadListener() {
    SetLoadAction({this, &UIBindableItemDataLookup::OnToolTipSelection});
}

void UIBindableItemDataLookup::OnToolTipSelection() {
    // The settings for double clicks don't apply to the button. Only a move under way stops it.
    if (!GetItemSlotState().isInTransition) MoveToOtherSide();
}

void UIBindableItemDataLookup::OnDoubleClickSelection() {
    const auto& state = GetItemSlotState();
    if (state.isInTransition || !state.isDoubleClickEnabled || !DoubleClickEnabled) return;
    if (!GetWidgetHooks().isInputBlocked()) MoveToOtherSide();
}

void UIBindableItemDataLookup::MoveToOtherSide() {
    if (IsSelectionSlot) {
        ClearSelection(false, true);
    } else if (const auto valid = ValidSelectionDataIDList(); !valid.empty()) {
        // The first valid path wins, even if its slot is taken. The item there is then replaced.
        DoSelection(valid.front(), false);
    }
}

// Moves

UIBindableItemDataLookup* UIBindableItemDataLookup::FindSelectionSlot(const std::string& selectionDataID) const {
    if (!OwnerList) return nullptr;
    for (const auto& slot : OwnerList->GetSelectionSlots()) {
        if (slot && DataLookupsCache::Instance().AreDataIDEqualInLine(slot->DefaultDataID(), selectionDataID))
            return slot.Get();
    }
    return nullptr;
}

/// The server may have removed an item while it moved. When the session has ended, all items are gone.
static bool IsGone(const std::string& item) {
    return !DataLookup::GetLookupData<Value>(item);
}

/// Puts an item into the selection slot at a path. Returns the previous item, or "".
static std::string ReplaceSelected(const std::string& selectionDataID, const std::string& item) {
    auto former = DataLookup::GetLookupData<std::string>(selectionDataID);
    DataLookupsCache::Instance().CacheData(selectionDataID, item);
    // An item that was already there isn't reported as replaced, or the caller would add it to the
    // list while it is still selected. With "bag.sword" stored and "bag.axe" put in, the result is
    // "bag.sword".
    return former == item ? "" : former;
}

// Moves the item of a plain slot into a selection slot and returns that slot, or null if there is
// none or the item is gone. With predictDestinationOnly it only looks the slot up and changes
// nothing.
UIBindableItemDataLookup* UIBindableItemDataLookup::DoSelection(const std::string& selectionDataID,
                                                                bool predictDestinationOnly) {
    UIBindableItemDataLookup* destination = FindSelectionSlot(selectionDataID);
    if (!destination || predictDestinationOnly) return destination;

    const std::string item = DefaultDataID();
    // The server may have removed the item during the drag.
    if (item.empty()) return nullptr;
    // This is read before the completion can run, which may overwrite the path at once.
    const auto former = GetLookupData<std::string>(destination->DefaultDataID());
    GetItemSlotState().isInTransition = true;
    SetForceEmpty(true);
    OnSelection(*this, SelectionTypeValue::DO_SELECTION);
    DefferedInteraction(destination, [self = Ref(this), list = OwnerList, item, selectionDataID] {
        // The flag is reset before anything can return early, since it would otherwise block all
        // further moves.
        GetItemSlotState().isInTransition = false;
        if (IsGone(item)) return;
        const std::string replaced = ReplaceSelected(selectionDataID, item);
        // The slot may have got another item meanwhile.
        if (self && self->DefaultDataID() == item) self->Clear();
        // By now the source slot is cleared and may take the replaced item. If the axe from slot 0
        // replaces the sword, the sword can land in slot 0.
        if (list && !replaced.empty()) list->AddItem(replaced);
    });

    // The former item flies back at the same time.
    const bool isStillThere = !former.empty() && former != item && destination->FinalDataID() == former;
    // If the completion has already run, the path holds the new item and the former one was
    // returned there. Otherwise the former one leaves now, but its path isn't cleared, because the
    // new item will take it over.
    if (isStillThere) destination->ClearSelection(false, false);
    return destination;
}

UIBindableItemDataLookup* UIBindableItemDataLookup::DoSelectionToSelection(UIBindableItemDataLookup& destination,
                                                                           bool predictDestinationOnly) {
    if (predictDestinationOnly) return &destination;
    DefferedInteraction(&destination, [list = OwnerList, from = DefaultDataID(), to = destination.DefaultDataID(),
                                       item = FinalDataID()] {
        // A slot dropped on itself gets here too, because its own path is valid for its item.
        // Without this check the item would be written and then erased by the null below.
        if (from == to || IsGone(item)) return;
        const std::string replaced = ReplaceSelected(to, item);
        DataLookupsCache::Instance().CacheData(from, nullptr);
        if (list && !replaced.empty()) list->AddItem(replaced);
    });
    return &destination;
}

// Sends the selected item back to the list and returns the slot expected to receive it. The result
// is null if nothing is selected, there is no owner, or the list offers no slot.
UIBindableItemDataLookup* UIBindableItemDataLookup::ClearSelection(bool predictDestinationOnly, bool clearCachedData) {
    const auto item = GetLookupData<std::string>(DefaultDataID());
    if (item.empty() || !OwnerList) return nullptr;
    UIBindableItemDataLookup* destination = OwnerList->GetFirstAvailableSlot();
    if (predictDestinationOnly) return destination;

    // The receiving slot is held empty until the item arrives, but only if it is in view.
    // Otherwise AddItem places the item without a reservation.
    const Ref reserved = destination && OwnerList->IsSlotVisible(*destination) ? destination : nullptr;
    if (reserved) reserved->SetForceEmpty(true);
    GetItemSlotState().isInTransition = true;
    SetForceEmpty(true);
    DefferedInteraction(destination, [list = OwnerList, reserved, item] {
        GetItemSlotState().isInTransition = false;
        // While the reserved slot is forced empty, AddItem treats it as free.
        if (list) list->AddItem(item);
        if (reserved) reserved->SetForceEmpty(false);
    });
    // The completion has its own copy of the item's path, so clearing the data here loses nothing
    // even if it runs later.
    if (clearCachedData) DataLookupsCache::Instance().CacheData(DefaultDataID(), nullptr);
    return destination;
}

UIBindableItemDataLookup* UIBindableItemDataLookup::CancelDrag(bool predictDestinationOnly) {
    // With no completion the data stays as it is, and the slot merely shows its item again.
    if (!predictDestinationOnly) DefferedInteraction(this, nullptr);
    return this;
}

void UIBindableItemDataLookup::DefferedInteraction(UIBindableItemDataLookup*, const Delegate<void()>& onComplete) {
    // This version takes no time and ignores the destination. The slot is shown normally again
    // before the completion changes the data.
    SetForceEmpty(false);
    onComplete();
}

// Drags

UIBindableItemDataLookupDragDrop* UIBindableItemDataLookup::DragDropHandler() const {
    return GetSceneObject().Get<UIBindableItemDataLookupDragDrop>();
}

UIBindableItemDataLookup* UIBindableItemDataLookup::GetDragClone() const {
    const auto* handler = DragDropHandler();
    return handler && handler->Clone() ? handler->Clone()->Get<UIBindableItemDataLookup>() : nullptr;
}

void UIBindableItemDataLookup::ConnectDragDrop() {
    // A handler that is already there keeps its settings, such as a delay before the drag.
    auto& handler = GetSceneObject().GetOrAdd<UIBindableItemDataLookupDragDrop>();
    handler.OnDragStartEvent.Add(this, &UIBindableItemDataLookup::HandleDragStart);
    handler.OnDragDropStartEvent.Add(this, &UIBindableItemDataLookup::HandleStartDrag);
    handler.OnDragEvent.Add(this, &UIBindableItemDataLookup::HandleOnDragEvent);
    handler.OnDragDropReleaseEvent.Add(this, &UIBindableItemDataLookup::HandleDragDropRelease);
}

void UIBindableItemDataLookup::HandleDragStart() {
    const auto& state = GetItemSlotState();
    // Another finger may drag an item already.
    const bool isAnyDragged = state.CurrentDragging && state.CurrentDragging->GetDragClone();
    // A waiting click blocks drags because it may still turn into a double click that moves an
    // item. A current slot without a copy doesn't count as a drag.
    const bool isBusy = !state.isDragDropEnabled || state.isInTransition || SlotClicks::IsAnyPending() || isAnyDragged;
    if (isBusy || ShowEmpty() || !IsDraggable) DragDropHandler()->CancelDrag();
}

void UIBindableItemDataLookup::BecomeCopyOf(const UIBindableItemDataLookup& original) {
    isDragClone = true;
    // With the same kind and owner, the copy resolves its path to an item just as the original
    // does.
    IsSelectionSlot = original.IsSelectionSlot;
    OwnerList = original.OwnerList;
    TooltipEnabled = false;
    if (Background) Background->SetActive(false);
}

void UIBindableItemDataLookup::HandleStartDrag() {
    // The handler must have made the copy before this event, since it is used without a check.
    UIBindableItemDataLookup* copy = GetDragClone();
    copy->BecomeCopyOf(*this);
    GetItemSlotState().CurrentDragging = this;
    SetForceEmpty(true);
    RaiseOnUserInteraction({.InteractionType = InteractionTypeValue::START_DRAG, .ItemDragClone = copy});
}

void UIBindableItemDataLookup::Drop(SceneObject* surface) {
    // Null means that the item found no destination, so it has to be shown again in its slot.
    if (!OnStopDrag(surface, false)) CancelDrag(false);
}

void UIBindableItemDataLookup::HandleDragDropRelease(SceneObject* surface) {
    // The drag may have been ended before the finger let go.
    if (GetItemSlotState().CurrentDragging != this) return;
    // The slot stops being current before the drop, and listeners hear of STOP_DRAG only after it.
    // By then the slot may already be empty.
    GetItemSlotState().CurrentDragging = nullptr;
    const Ref copy = GetDragClone();
    Drop(surface);
    RaiseOnUserInteraction(
        {.InteractionType = InteractionTypeValue::STOP_DRAG, .ItemDragClone = copy, .DropTarget = surface});
}

// Chooses the move for a drop, and with predictDestinationOnly just names its destination. An axe
// valid for "worn.hand" is selected there, but dropped on the head it stays in the bag. A worn
// item dropped where it isn't accepted goes back to the list.
UIBindableItemDataLookup* UIBindableItemDataLookup::OnStopDrag(SceneObject* dropTarget, bool predictDestinationOnly) {
    auto* target = dropTarget ? dropTarget->Get<UIBindableItemDataLookup>() : nullptr;
    if (target && target->IsSelectionSlot && !target->Locked()) {
        const auto valid = ValidSelectionDataIDList();
        const std::string dataID = target->DefaultDataID();
        if (std::ranges::find(valid, dataID) != valid.end()) {
            // A selection slot's own path isn't that of the item, so only the item's path is moved.
            return IsSelectionSlot ? DoSelectionToSelection(*target, predictDestinationOnly)
                                   : DoSelection(dataID, predictDestinationOnly);
        }
    }
    // Dropping a selected item on its own slot, for instance while that is locked, doesn't clear
    // it.
    if (IsSelectionSlot && dropTarget != &GetSceneObject()) return ClearSelection(predictDestinationOnly, true);
    return CancelDrag(predictDestinationOnly);
}

UIBindableItemDataLookup* UIBindableItemDataLookup::DragDestinationItem() {
    const UITouch* touch = UIEvents::CurrentTouch();
    // Prediction takes the same path as a real drop, so the two agree on the destination. Without
    // a current touch, the last object hit is used.
    return OnStopDrag(touch ? touch->current.Get() : UIEvents::LastHit(), true);
}

void UIBindableItemDataLookup::EndCurrentDrag(SceneObject* dropTarget) {
    // Taking the slot out of the state first makes a later release do nothing. Unlike
    // HandleDragDropRelease, this raises no STOP_DRAG and destroys the copy itself.
    const Ref dragged = std::exchange(GetItemSlotState().CurrentDragging, nullptr);
    if (!dragged) return;
    const Ref copy = dragged->GetDragClone();
    dragged->Drop(dropTarget);
    if (copy) Destroy(&copy->GetSceneObject());
}

void UIBindableItemDataLookup::StopCurrentDragging() {
    // Without a surface a bag item stays in its slot, but a selected one returns to the list,
    // since null counts as a place outside its slot.
    EndCurrentDrag(nullptr);
}

void UIBindableItemDataLookup::ClearCurrent() {
    const Ref dragged = GetItemSlotState().CurrentDragging;
    if (!dragged) return;
    // The dragged slot names the surface itself, because no release event supplies one here.
    EndCurrentDrag(dragged->GetLostDropTarget());
    if (auto* container = UIBindableItemDataLookupDragDropContainer::Instance()) container->ClearChildren();
}

}  // namespace game
