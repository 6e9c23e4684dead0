/*
 * Moves gems between the bag list and the slots for combining, by tap, double click or drag. The
 * widgets handle rules and animations, while GemCombination changes the stored data. A gem from
 * the bag is put into its slot after its animation, whereas a gem leaving a slot is moved in the
 * data as soon as its flight has been started.
 */
#include "features/equipment/gems/CombineViewGemItem.h"

#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/equipment/gems/GemCombination.h"
#include "ui/common/messages/Notices.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CombineViewGemItem)
DESCRIBE_MEMBERS(CombineViewGemsToCombineSlot, SlotIndex, filledEffect)

std::string CombineViewGemItem::FindObjection() const {
    // The gem in slot 0 decides which attribute the others must have. While that slot is empty,
    // there is no objection to any gem.
    const auto first = GetLookupData<std::string>(GemCombination::GetEntry(0));
    if (first.empty()) return "";
    const bool isSame =
        GetLookupData<std::string>(first + ".attribute") == GetLookupData<std::string>(FinalDataID() + ".attribute");
    return isSame ? "" : "ID_GEM_OTHER_ATTRIBUTE";
}

void CombineViewGemItem::TellObjection(const std::string& textId, Gesture) const {
    ShowTip(textId);
}

UIBindableItemDataLookup* CombineViewGemItem::MoveInto(UIBindableItemDataLookup& slot, Gesture) {
    const Ref destination = dynamic_cast<CombineViewGemsToCombineSlot*>(&slot);
    // Until the animation ends, this makes OnToolTipSelection of the combining slots ignore taps.
    GetItemSlotState().isInTransition = true;
    DefferedInteraction(&slot, [destination, stack = FinalDataID()] {
        GetItemSlotState().isInTransition = false;
        // If the screen was closed during the animation, it would never return the gem.
        if (destination && destination->ActiveInHierarchy()) GemCombination::Put(destination->SlotIndex, stack);
    });
    return &slot;
}

void CombineViewGemItem::OnToolTipSelection() {
    // Gems of another type than the target are ignored without a message.
    if (TypeEquals(GetLookupData<int32_t>("{" + std::string(GemCombination::kTarget) + "}.type")))
        OnDoubleClickSelection();
}

void CombineViewGemsToCombineSlot::OnStarted() {
    if (!IsDragClone()) {
        IsSelectionSlot = true;
        // Set before the base class starts. The slot also follows the whole list, because
        // GemCombination replaces it as one value.
        dataIDList = {GemCombination::GetEntry(SlotIndex), GemCombination::kGems};
    }
    Super::OnStarted();
}

void CombineViewGemsToCombineSlot::OnLookupUpdate(const std::string& dataID, const Value& value) {
    Super::OnLookupUpdate(dataID, value);
    SetShown(filledEffect, !ShowEmpty());
}

UIBindableItemDataLookup* CombineViewGemsToCombineSlot::ClearSelection(bool predictDestinationOnly, bool) {
    if (!GetDefaultLookupData<Value>() || !OwnerList) return nullptr;
    UIBindableItemDataLookup* cell = OwnerList->GetFirstAvailableSlot();
    // A prediction must leave the gem where it is, so it returns before any change.
    if (predictDestinationOnly) return cell;
    if (cell) FlyAnim(*cell);
    SetForceEmpty(false);
    GemCombination::Return(SlotIndex);
    // With no free cell the gem still goes back to the bag, but without a flight, and the slot
    // returns itself to show that it was cleared.
    return cell ? cell : this;
}

UIBindableItemDataLookup* CombineViewGemsToCombineSlot::MoveInto(UIBindableItemDataLookup& slot, Gesture) {
    const auto* destination = dynamic_cast<CombineViewGemsToCombineSlot*>(&slot);
    if (!destination) return nullptr;
    FlyAnim(slot);
    SetForceEmpty(false);
    // Return runs first, as the argument of Put. It empties this slot and gives the path of the
    // stack from which Put then takes one gem. A gem already in the destination goes back to the
    // bag.
    GemCombination::Put(destination->SlotIndex, GemCombination::Return(SlotIndex));
    return &slot;
}

void CombineViewGemsToCombineSlot::OnToolTipSelection() {
    if (!GetItemSlotState().isInTransition) ClearSelection(false, true);
}

}  // namespace game
