/*
 * Makes the move of an item visible and holds back its completion until the item has arrived. A
 * move stores its callback, sends a picture of the item to the destination and runs the callback
 * on arrival, or at once if nothing can fly. The picture is a clone that is bound to the item and
 * then stripped of its data widgets. During a drag, the copy's parts float in a container with an
 * effect, and the slot that would receive the item is highlighted until the move completes.
 */
#include "playerdata/widgets/slots/UIBindableItemDataLookupWithGAMVFX.h"

#include "engine/base/Describe.h"
#include "engine/layout/LayoutBox.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/Sprite.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "playerdata/widgets/slots/ItemFlight.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookupDragDrop.h"

namespace game {

DESCRIBE_MEMBERS(UIBindableItemDataLookupWithGAMVFX, backgroundVFXPrefab, trailVFXPrefab, flyingTimer, highlight)

// Moves

void UIBindableItemDataLookupWithGAMVFX::DefferedInteraction(UIBindableItemDataLookup* destination,
                                                             const Delegate<void()>& onComplete) {
    DefferedInteractionEx(destination, onComplete, true);
}

void UIBindableItemDataLookupWithGAMVFX::DefferedInteractionEx(UIBindableItemDataLookup* destination,
                                                               const Delegate<void()>& onComplete, bool showFlight) {
    // A slot makes one move at a time, so this completes the previous one.
    std::exchange(pendingDefferedInteractionOnComplete, onComplete)();
    isMoving = true;
    // The number tells flights apart. If move 1 is still flying when move 2 starts, move 1 is
    // completed early and moveCount becomes 2, so the later arrival of flight 1 doesn't complete
    // move 2.
    const int move = ++moveCount;
    SceneObject* parent = GetFlightParent();
    // A slot that is already inactive doesn't start a flight, because the OnDisabled that would
    // complete it early may have run before.
    const bool canFly = destination && parent && !IsDragClone() && IsActiveAndEnabled();
    // Here the callback runs before this method returns, so callers can't rely on a delay.
    if (!showFlight || !canFly) return NotifyFlyAnimComplete();
    Fly(*destination, *parent, {this, [this, move] {
                                    if (isMoving && move == moveCount) NotifyFlyAnimComplete();
                                }});
}

SceneObject* UIBindableItemDataLookupWithGAMVFX::GetFlightParent() const {
    auto* container = UIBindableItemDataLookupDragDropContainer::Instance();
    return container ? &container->GetSceneObject() : nullptr;
}

// The state is reset and the callback taken out of its member before it is called. So the callback
// can start another move of this slot without being called twice or having the new move's state
// overwritten.
void UIBindableItemDataLookupWithGAMVFX::NotifyFlyAnimComplete() {
    isMoving = false;
    Highlight(nullptr);
    SetForceEmpty(false);
    std::exchange(pendingDefferedInteractionOnComplete, nullptr)();
}

void UIBindableItemDataLookupWithGAMVFX::OnDisabled() {
    Super::OnDisabled();
    // When the screen closes, pending moves complete at once.
    if (isMoving) NotifyFlyAnimComplete();
}

void UIBindableItemDataLookupWithGAMVFX::FlyAnim(UIBindableItemDataLookup& destination) {
    if (SceneObject* parent = GetFlightParent()) FlyAnimEx(destination, *parent);
}

void UIBindableItemDataLookupWithGAMVFX::FlyAnimEx(UIBindableItemDataLookup& destination, SceneObject& parent) {
    // Without a callback, the flight leaves isMoving and the pending move alone.
    Fly(destination, parent, nullptr);
}

void UIBindableItemDataLookupWithGAMVFX::Fly(UIBindableItemDataLookup& destination, SceneObject& parent,
                                             const Delegate<void()>& onArrived) {
    FlyItem(MakePicture(parent), destination.GetSceneObject(),
            {backgroundVFXPrefab, trailVFXPrefab, flyingTimer, onArrived});
}

// During a drag the picture is made from the dragged copy, so that the flight begins where the
// item was dropped, and it stays under the copy's parent. Otherwise it is made from this slot and
// put under the given parent.
SceneObject& UIBindableItemDataLookupWithGAMVFX::MakePicture(SceneObject& parent) {
    const UIBindableItemDataLookup* dragged = GetDragClone();
    SceneObject& model = dragged ? dragged->GetSceneObject() : GetSceneObject();
    GetWidgetHooks().stopFloating(model);
    SceneObject& picture = Clone(model, dragged ? model.GetParent() : &parent);
    picture.SetPosition(model.GetPosition());
    // Only the position is taken over. A model that was tilted or scaled flies upright and at
    // normal scale.
    picture.SetRotation(Quat(1, 0, 0, 0));
    picture.SetLocalScale(Vec3(1));
    // The picture is only for show and mustn't be hit while it passes over other slots.
    if (auto* collider = picture.Get<Collider>()) collider->SetEnabled(false);

    auto& copy = *picture.Get<UIBindableItemDataLookup>();
    copy.BecomeCopyOf(*this);
    // The picture is bound to the item's own path, as a list's slot is. A selection slot's path
    // would lead to whatever item is worn there. The forced emptiness is lifted because this slot
    // may be hiding its item while the picture flies.
    copy.IsSelectionSlot = false;
    copy.SetForceEmpty(false);
    copy.SetDefaultDataID(FinalDataID());
    PrepareFlyingCopy(copy);
    // Without these components, the picture no longer follows the data.
    for (auto* widget : picture.GetAllBelow<DataLookup>(Search::All)) Destroy(widget);
    if (auto* drag = picture.Get<DragItem>()) Destroy(drag);
    return picture;
}

// Drags

void UIBindableItemDataLookupWithGAMVFX::HandleStartDrag() {
    Super::HandleStartDrag();
    auto* copy = dynamic_cast<UIBindableItemDataLookupWithGAMVFX*>(GetDragClone());
    // Without an effect template, the copy is dragged as it is, with no floating container.
    if (!copy || !backgroundVFXPrefab) return;
    if (copy->highlight) Destroy(copy->highlight.Get());

    SceneObject& object = copy->GetSceneObject();
    // The children are listed before the container is created. Otherwise it would be among them
    // and be made its own parent.
    const auto parts = object.GetChildren();
    SceneObject& floating = SceneObject::Create("FloatingContainer", &object);
    auto& panel = floating.Add<Panel>();
    panel.depth = 1002;
    panel.sortingOrder = 15000;
    if (object.Get<LayoutBox>()) {
        // The parts keep the size that they have from the item's layout. The widget centres the box.
        floating.Add<Widget>();
        auto& box = floating.Add<LayoutBox>();
        box.flow = BoxFlow::Stack;
        box.at = BoxPlace::Fill;
    }
    for (SceneObject* part : parts) {
        // Inactive parts stay where they are, directly under the copy.
        if (part->IsActive()) part->SetParent(&floating);
    }
    SpawnUIVFX(backgroundVFXPrefab.Get(), floating);
    GetWidgetHooks().startFloating(floating);
}

void UIBindableItemDataLookupWithGAMVFX::HandleOnDragEvent() {
    // While there is no destination, the last highlight stays. A destination of another slot class
    // clears it, because the cast gives null.
    if (UIBindableItemDataLookup* destination = DragDestinationItem())
        Highlight(dynamic_cast<UIBindableItemDataLookupWithGAMVFX*>(destination));
}

// Keeps at most one target lit by this slot: the old one is switched off before the new one is
// switched on, and null only switches off.
void UIBindableItemDataLookupWithGAMVFX::Highlight(UIBindableItemDataLookupWithGAMVFX* slot) {
    if (targetItem == slot) return;
    if (targetItem) targetItem->SetHighlight(false);
    if (slot) slot->SetHighlight(true);
    targetItem = slot;
}

void UIBindableItemDataLookupWithGAMVFX::SetHighlight(bool isOn) {
    if (highlight) highlight->GetSceneObject().SetActive(isOn);
}

void UIBindableItemDataLookupWithGAMVFX::DeactiveItemHighlight(SceneObject& object) {
    if (auto* slot = object.Get<UIBindableItemDataLookupWithGAMVFX>()) slot->SetHighlight(false);
}

void UIBindableItemDataLookupWithGAMVFX::OnFocusChanged(bool hasFocus) {
    if (hasFocus) SetHighlight(false);
    Super::OnFocusChanged(hasFocus);
}

}  // namespace game
