/*
 * Decides where a gem goes when it is dropped or double-clicked. Both gestures ask
 * FindAvailableSlot for a target among the owner list's empty, unlocked selection slots, and hand
 * that slot to MoveInto of the derived class, which also supplies the objections. A drag begins in
 * HandleStartDrag, which takes one gem off the shown quantity, and ends in OnStopDrag. OnStopDrag
 * may be called just to predict the destination; the search then stays quiet and MoveInto isn't
 * called.
 */
#include "features/equipment/gems/GemItem.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "playerdata/widgets/labels/UILabelDataLookup.h"
#include "ui/framework/stack/UIController.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(SocketViewSelectionDropTargetHandler, SelectionDropTarget)
DESCRIBE_MEMBERS(GemItem)

bool UIBindableItemDataLookupDistanceComparer::operator()(const UIBindableItemDataLookup* a,
                                                          const UIBindableItemDataLookup* b) const {
    return glm::distance(a->GetSceneObject().GetPosition(), mPosition) <
           glm::distance(b->GetSceneObject().GetPosition(), mPosition);
}

bool GemItem::TypeEquals(int32_t type) const {
    // Text that isn't a number parses to an empty result, which equals no number, so such a gem
    // doesn't even match type 0.
    return ParseInt32(GetLookupData<std::string>(FinalDataID() + ".type")) == type;
}

bool GemItem::CanBeChosen() const {
    return !GetItemSlotState().isInTransition && !IsSelectionSlot && !GetDragClone() && !ShowEmpty();
}

UIBindableItemDataLookup* GemItem::FindAvailableSlot(Gesture gesture, bool isQuiet) const {
    if (!OwnerList) return nullptr;
    std::vector<UIBindableItemDataLookup*> free;
    for (const auto& slot : OwnerList->GetSelectionSlots()) {
        if (slot && slot != this && slot->ShowEmpty() && !slot->Locked()) free.push_back(slot.Get());
    }
    std::string objection = FindObjection();
    // The derived class's objection takes precedence over the lack of a free slot. Past the next
    // check `free` has at least one element, which both front() and min() require.
    if (objection.empty() && free.empty()) objection = kNoFreeSlot;
    if (!objection.empty()) {
        if (!isQuiet) TellObjection(objection, gesture);
        return nullptr;
    }
    if (gesture == Gesture::Click) return free.front();
    const UIBindableItemDataLookup* copy = GetDragClone();
    return std::ranges::min(
        free, UIBindableItemDataLookupDistanceComparer{(copy ? copy : this)->GetSceneObject().GetPosition()});
}

bool GemItem::IsOnSocketArea(const SceneObject* dropTarget) const {
    const auto* screen = GetSceneObject().GetInParents<UIController>();
    const auto* area = screen ? screen->GetSceneObject().GetBelow<SocketViewSelectionDropTargetHandler>() : nullptr;
    const auto* target = dropTarget ? dropTarget->Get<Collider>() : nullptr;
    if (!area || !target || !area->SelectionDropTarget->GetBounds().Intersects(target->GetBounds())) return false;
    // Always true for a gem that is dropped on the screen's background, so exclude drops on the list.
    return !IsDragCloneOverOwnerList();
}

void GemItem::HandleStartDrag() {
    Super::HandleStartDrag();
    auto* copy = dynamic_cast<GemItem*>(GetDragClone());
    if (copy && copy->QuantityLabel) Destroy(&copy->QuantityLabel->GetSceneObject());
    // Only one gem of the stack is dragged.
    const int32_t quantity = CurrentQuantityNum();
    if (quantity <= 1) return;
    // A stack of 5 stays visible and shows 4 during the drag. A single gem has returned above and
    // stays as the base class left it.
    SetForceEmpty(false);
    SetCurrentQuantityNum(quantity - 1);
}

UIBindableItemDataLookup* GemItem::OnStopDrag(SceneObject* dropTarget, bool predictDestinationOnly) {
    if (!predictDestinationOnly) UpdateUI();
    if (GetItemSlotState().isInTransition || !IsOnSocketArea(dropTarget))
        return Super::OnStopDrag(dropTarget, predictDestinationOnly);
    // A gem dropped on itself skips the search, so the drag is cancelled without a message.
    UIBindableItemDataLookup* slot =
        dropTarget == &GetSceneObject() ? nullptr : FindAvailableSlot(Gesture::Drag, predictDestinationOnly);
    if (!slot) return CancelDrag(predictDestinationOnly);
    return predictDestinationOnly ? slot : MoveInto(*slot, Gesture::Drag);
}

void GemItem::OnDoubleClickSelection() {
    if (!CanBeChosen()) return;
    if (auto* slot = FindAvailableSlot(Gesture::Click)) MoveInto(*slot, Gesture::Click);
}

}  // namespace game
