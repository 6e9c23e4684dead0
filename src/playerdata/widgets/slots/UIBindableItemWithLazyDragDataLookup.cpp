/*
 * Finds the destination of a dragged item by distance instead of by the object under the touch.
 * The start of the drag records which paths accept the item and where the list is, and the later
 * decisions use these records. Over the list, a worn item returns to it and a list's item stays;
 * elsewhere the nearest accepting slot gets the item.
 */
#include "playerdata/widgets/slots/UIBindableItemWithLazyDragDataLookup.h"

#include "engine/base/Describe.h"
#include "engine/stage/contacts/Collider.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(UIBindableItemWithLazyDragDataLookup, LazydraggingEnabled, useEmptySlotOnlyForDragSelection)

void UIBindableItemWithLazyDragDataLookup::HandleStartDrag() {
    // Changes to the accepted paths or to the list's bounds during the drag don't affect where the
    // item can go.
    cachedValidSelection = ValidSelectionDataIDList();
    if (OwnerList) cachedOwnerListWorldBounds = OwnerList->WorldBounds();
    Super::HandleStartDrag();
}

UIBindableItemDataLookup* UIBindableItemWithLazyDragDataLookup::OnStopDrag(SceneObject* dropTarget,
                                                                           bool predictDestinationOnly) {
    if (!LazydraggingEnabled) return Super::OnStopDrag(dropTarget, predictDestinationOnly);
    UIBindableItemDataLookup* destination = GetClosestSelectionSlot(useEmptySlotOnlyForDragSelection);
    const bool isOverList = IsDragCloneOverOwnerList();
    // Predictions set this too, not only drops. It is true for an item from a selection slot
    // wherever it is, and for a list's item over the list or with an accepting slot.
    hasAvailableDragSlot = IsSelectionSlot || isOverList || destination;
    if (IsSelectionSlot && isOverList) return ClearSelection(predictDestinationOnly, true);
    // The list wins over a near slot: a list's item that still overlaps its list goes back. So
    // does a worn item whose nearest slot is its own.
    if (isOverList || !destination || destination == this) return CancelDrag(predictDestinationOnly);
    return IsSelectionSlot ? DoSelectionToSelection(*destination, predictDestinationOnly)
                           : DoSelection(destination->DefaultDataID(), predictDestinationOnly);
}

UIBindableItemDataLookup* UIBindableItemWithLazyDragDataLookup::GetClosestSelectionSlot(bool onlyEmpty) const {
    if (!OwnerList) return nullptr;
    const auto takesItem = [&](const UIBindableItemDataLookup& slot) {
        const std::string dataID = slot.DefaultDataID();
        return std::ranges::any_of(cachedValidSelection, [&](const std::string& valid) {
            return DataLookupsCache::Instance().AreDataIDEqualInLine(valid, dataID);
        });
    };
    const UIBindableItemDataLookup* copy = GetDragClone();
    // Without a copy, distances are measured from this slot.
    const Vec3 place = (copy ? copy : this)->GetSceneObject().GetPosition();
    UIBindableItemDataLookup* closest = nullptr;
    float least = 0;
    for (const auto& slot : OwnerList->GetSelectionSlots()) {
        if (!slot || slot->Locked() || !takesItem(*slot) || (onlyEmpty && !slot->ShowEmpty())) continue;
        const float distance = glm::distance(slot->GetSceneObject().GetPosition(), place);
        // The first candidate is taken whatever its distance; on a tie the earlier slot stays.
        // Distances of 5, 3 and 3 choose the second slot.
        if (closest && distance >= least) continue;
        closest = slot.Get();
        least = distance;
    }
    return closest;
}

bool UIBindableItemWithLazyDragDataLookup::IsDragCloneOverOwnerList() const {
    const UIBindableItemDataLookup* copy = GetDragClone();
    const auto* collider = copy ? copy->GetSceneObject().Get<Collider>() : nullptr;
    // Any overlap counts, so the copy's centre may already be outside the list. Without a copy or
    // its collider, the answer is false.
    return collider && cachedOwnerListWorldBounds.Intersects(collider->GetBounds());
}

}  // namespace game
