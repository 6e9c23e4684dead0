/*
 * Lets a finger pick up an item, carry it below the DragRoot and put it down. OnDragStart checks
 * the restriction, then StartDragging marks either the item or a fresh copy as dragged; OnDrag and
 * OnDragEnd ignore an item without that mark. OnDragDropStart stores the former place, which
 * OnDragDropRelease needs when no DropContainer takes the item.
 */
#include "engine/ui/controls/DragItem.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/DragScrollView.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/placement/ChildLayout.h"
#include "engine/ui/widgets/UIRoot.h"

namespace engine {

DESCRIBE_MEMBERS(DragItem, restriction, pressAndHoldDelay, cloneOnDrag)
DESCRIBE_MEMBERS(DropContainer, reparentTarget)
DESCRIBE_MEMBERS(DragRoot)

static Global<Ref<DragRoot>> dragRoot;

DragRoot* DragRoot::Get() {
    return dragRoot->Get();
}

void DragRoot::OnEnabled() {
    *dragRoot = this;
}

void DragRoot::OnDisabled() {
    // Another root may have taken over by now, and must stay.
    if (*dragRoot == this) *dragRoot = nullptr;
}

void DragItem::OnPress(bool isPressed) {
    // With -1 no finger holds the item, and OnFrame starts nothing.
    finger = isPressed && UIEvents::CurrentTouch() ? UIEvents::CurrentTouch()->finger : -1;
    pressedSince = GetClock().RealTime();
}

void DragItem::OnFrame() {
    if (restriction != DragRestriction::PressAndHold || finger < 0 || isDragging) return;
    if (GetClock().RealTime() - pressedSince < pressAndHoldDelay) return;
    UIEvents::BeginDrag(finger);
    // Begins one drag per press, even if an override of StartDragging refuses it.
    finger = -1;
}

void DragItem::OnDragStart() {
    const UITouch* touch = UIEvents::CurrentTouch();
    if (!touch || isDragging || !IsActiveAndEnabled()) return;
    // The longer axis decides: a way of 60, 20 picks up a Horizontal item but not a Vertical one.
    // With equal axes both are picked up.
    const Vec2 way = glm::abs(touch->position - touch->start);
    if (restriction == DragRestriction::Horizontal && way.x < way.y) return;
    if (restriction == DragRestriction::Vertical && way.y < way.x) return;
    const bool wasHeld = GetClock().RealTime() - pressedSince >= pressAndHoldDelay;
    if (restriction == DragRestriction::PressAndHold && !wasHeld) return;
    StartDragging();
}

void DragItem::StartDragging() {
    DragItem* dragged = this;
    if (cloneOnDrag) {
        SceneObject& copy = Clone(GetSceneObject(), GetSceneObject().GetParent());
        dragged = copy.Get<DragItem>();
        // The touch goes on with the copy. This item's isDragging stays false, so it keeps its
        // place.
        UIEvents::CurrentTouch()->dragged = &copy;
    }
    dragged->isDragging = true;
    dragged->OnDragDropStart();
}

// While dragged, the item mustn't be the surface found below the finger, or it would hide the
// container. Disabling the DragScrollView also makes it let go of its list.
void DragItem::Reach(bool canBeTouched) {
    if (auto* collider = GetSceneObject().Get<Collider>()) collider->SetEnabled(canBeTouched);
    if (auto* scroll = GetSceneObject().Get<DragScrollView>()) scroll->SetEnabled(canBeTouched);
}

void DragItem::LayOutAround(const SceneObject& object) {
    const SceneObject* parent = object.GetParent();
    if (auto* layout = parent ? parent->Get<ChildLayout>() : nullptr) layout->RepositionLater();
}

void DragItem::OnDragDropStart() {
    SceneObject& object = GetSceneObject();
    Reach(false);
    formerParent = object.GetParent();
    formerIndex = object.GetSiblingIndex();
    formerPosition = object.GetLocalPosition();
    // Must come before SetParent, as the layout is looked up on the parent that the item is about
    // to leave.
    LayOutAround(object);
    if (DragRoot::Get()) object.SetParent(&DragRoot::Get()->GetSceneObject());
}

void DragItem::OnDrag(Vec2 delta) {
    if (isDragging) OnDragDropMove(delta);
}

void DragItem::OnDragDropMove(const Vec2& delta) {
    // ToWorld converts a place on the screen, so the difference of two places gives the way
    // without the origin's offset.
    GetSceneObject().Move(UIRoot::ToWorld(delta) - UIRoot::ToWorld({0, 0}));
}

void DragItem::OnDragEnd() {
    // A drag that was refused or never began has nothing to release.
    if (!std::exchange(isDragging, false)) return;
    const UITouch* touch = UIEvents::CurrentTouch();
    OnDragDropRelease(touch ? touch->current.Get() : nullptr);
}

void DragItem::OnDragDropRelease(SceneObject* surface) {
    SceneObject& object = GetSceneObject();
    // The copy has this flag from its original, so it ends here even above a container.
    if (cloneOnDrag) return Destroy(&object);
    Reach(true);
    if (auto* container = surface ? surface->GetInParents<DropContainer>() : nullptr) {
        object.SetParent(container->reparentTarget ? container->reparentTarget.Get() : &container->GetSceneObject());
        LayOutAround(object);
        return;
    }
    // Its screen may have been closed meanwhile.
    if (!formerParent) return Destroy(&object);
    // The parent comes first, since sibling index and local position count relative to it.
    object.SetParent(formerParent.Get());
    object.SetSiblingIndex(formerIndex);
    object.SetLocalPosition(formerPosition);
    LayOutAround(object);
}

}  // namespace engine
