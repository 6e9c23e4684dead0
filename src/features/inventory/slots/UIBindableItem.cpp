/*
 * Moves items between bag cells and equipment slots. A double click, or the action set for the
 * tooltip, leads to OnToolTipSelection, which clears a selection slot or sends a bag cell's item
 * to a slot found by the bag list. The view is emptied at once, but the data changes in a callback
 * given to DefferedInteraction, which UIBindableItemWithFly runs after a flight. The state behind
 * GetItemSlotState is shared, so one move in transition blocks the others.
 */
#include "features/inventory/slots/UIBindableItem.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/layout/LayoutBox.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/motion/Motion.h"
#include "features/inventory/bag/UIInventoryBagLogic.h"
#include "features/tooltips/UITooltipManager.h"
#include "playerdata/widgets/slots/ItemFlight.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookupDragDrop.h"
#include "ui/common/effects/FloatingItemController.h"

namespace game {

DESCRIBE_MEMBERS(UIBindableItem, m_OwnerList, IsSelectionSlot, m_BagDataID, DoubleClickEnabled, TooltipEnabled)
DESCRIBE_MEMBERS(UIBindableItemWithFly, backgroundVFXPrefab, trailVFXPrefab, flyingTimer, isClone)

void UIBindableItem::Put(const Value& item) {
    // Anything but a table counts as an empty cell.
    m_ItemData = item.As<Table>() ? item : Value();
    UpdateUI();
}

std::string UIBindableItem::GetItemPath() const {
    // An item without an inventory_id gives a path that ends in ".0".
    return m_BagDataID + "." + QZ::Dot::String("inventory_id", m_ItemData, "0");
}

void UIBindableItem::QueuePendingClicks() {
    clicks.Add(*this, DoubleClickEnabled, [this](InteractionTypeValue click) { RaiseOnUserInteraction({click}); });
}

void UIBindableItem::RaiseOnUserInteraction(const UIUserInteractionEventArgs& interaction) {
    if (interaction.InteractionType == InteractionTypeValue::DOUBLE_CLICK) OnDoubleClickSelection();
    if (interaction.InteractionType == InteractionTypeValue::CLICK) ShowTooltip();
    OnUserInteraction(*this, interaction);
}

void UIBindableItem::ShowTooltip() {
    if (IsEmpty() || !TooltipEnabled) return;
    if (auto* tooltips = UITooltipManager::Instance()) tooltips->DisplayTooltip(GetItemPath());
    SetLoadAction({this, &UIBindableItem::OnToolTipSelection});
}

void UIBindableItem::OnToolTipSelection() {
    // Checked again here, because the tooltip's action runs later than ShowTooltip and the cell
    // may have changed by then.
    if (GetItemSlotState().isInTransition || IsEmpty()) return;
    if (IsSelectionSlot) ClearSelection(true, true);
    else DoSelection(GetAvaliableSlot());
}

void UIBindableItem::OnDoubleClickSelection() {
    OnToolTipSelection();
}

UIBindableItem* UIBindableItem::GetAvaliableSlot() const {
    // The result is null for an empty cell or one without a list, and DoSelection then does
    // nothing.
    return m_OwnerList && !IsEmpty() ? m_OwnerList->GetAvaliableSlot(*m_ItemData.As<Table>()) : nullptr;
}

void UIBindableItem::DoSelection(UIBindableItem* destination) {
    if (!destination) return;
    // Only empties the destination's view: its data stays until Put replaces it in the callback
    // below.
    if (!destination->IsEmpty()) destination->ClearSelection(false, false);
    // Must be set before DefferedInteraction, which may run the callback at once. Set afterwards,
    // it would stay true and block all further moves.
    GetItemSlotState().isInTransition = true;
    DisplayEmpty();
    // Captures the item, since this cell may show another one when the animation ends.
    DefferedInteraction(destination, [item = m_ItemData, slot = Ref(destination), bag = m_OwnerList] {
        // Comes before the check of the slot. If the slot is gone by the end of the flight, the
        // other cells must still be released.
        GetItemSlotState().isInTransition = false;
        if (!slot) return;
        slot->Put(item);
        slot->DoSelectionComplete();
        if (bag) bag->RefreshCurrentTab();
    });
}

// With clearData the item is really taken off: the transition flag is held, the data cleared and
// DoClearSelection called. Without it, only the view is emptied to make room for another item.
void UIBindableItem::ClearSelection(bool clearData, bool refreshBag) {
    if (clearData) GetItemSlotState().isInTransition = true;
    DisplayEmpty();
    DefferedInteraction(nullptr, [self = Ref(this), clearData, refreshBag] {
        if (clearData) GetItemSlotState().isInTransition = false;
        if (self && clearData) {
            self->Clear();
            self->DoClearSelection();
        }
        if (self && refreshBag && self->m_OwnerList) self->m_OwnerList->RefreshCurrentTab();
    });
}

void UIBindableItemWithFly::DefferedInteraction(UIBindableItem* destination, const Delegate<void()>& onComplete) {
    SceneObject* target = destination ? &destination->GetSceneObject() : nullptr;
    // An item that is taken off has no destination, so it flies to the bag's target if there is
    // one.
    if (!target && m_OwnerList) target = m_OwnerList->m_FlyTarget.Get();
    // Without a flight the callback still has to run, since it holds the actual change of data.
    if (isClone || !target) return onComplete();
    FloatingItemController::StopFloating(&GetSceneObject(), true);
    flyingCopy = &MakeFlyingCopy();
    FlyItem(*flyingCopy, *target, {backgroundVFXPrefab, trailVFXPrefab, flyingTimer, onComplete});
}

void UIBindableItemWithFly::OnDisabled() {
    Super::OnDisabled();
    // When the screen closes, a pending move completes at once.
    if (flyingCopy) StopMotions(*flyingCopy);
}

SceneObject& UIBindableItemWithFly::MakeFlyingCopy() const {
    Component* holder = UIBindableItemDataLookupDragDropContainer::Instance();
    if (!holder) holder = GetSceneObject().GetInParents<UIController>();
    SceneObject& copy = Clone(GetSceneObject(), holder ? &holder->GetSceneObject() : nullptr);
    if (auto* box = copy.Get<LayoutBox>()) box->at = BoxPlace::Free;
    copy.SetPosition(GetSceneObject().GetPosition());

    auto& item = *copy.Get<UIBindableItemWithFly>();
    // Keeps the copy from starting a flight with a copy of its own.
    item.isClone = true;
    item.IsSelectionSlot = false;
    // The original's view was emptied before the flight, so the copy needs the item put in again
    // to show it.
    item.Put(ItemData());
    if (auto* collider = copy.Get<BoxCollider>()) collider->SetEnabled(false);
    return copy;
}

}  // namespace game
