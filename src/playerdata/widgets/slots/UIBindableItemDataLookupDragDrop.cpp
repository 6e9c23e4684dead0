/*
 * Lets an item slot follow a drag in which the touch talks only to a copy of it. Starting a drag
 * first asks the listeners, who may refuse it; then the base class starts the drag, and the
 * component on the copy is wired to pass its moves and its drop back to the original. The
 * container at the end is the root for such copies.
 */
#include "playerdata/widgets/slots/UIBindableItemDataLookupDragDrop.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/system/Log.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/widgets/Panel.h"

namespace game {

DESCRIBE_MEMBERS(UIBindableItemDataLookupDragDrop)
DESCRIBE_MEMBERS(UIBindableItemDataLookupDragDropContainer)

void UIBindableItemDataLookupDragDrop::StartDragging() {
    OnDragStartEvent();
    // The flag is cleared as it is read, so a refusal by a listener of OnDragStartEvent stops this
    // attempt and not the next one.
    if (std::exchange(cancelDrag, false)) return;
    DragItem::StartDragging();

    // From now on, the touch sends its events to the copy only.
    mClone = UIEvents::CurrentTouch()->dragged;
    auto* copy = mClone ? mClone->Get<UIBindableItemDataLookupDragDrop>() : nullptr;
    if (!copy) return;
    // The copy carries this component too, and its overrides below raise the copy's own events.
    // These two handlers repeat them on the original, where the slot listens.
    copy->OnDragEvent.Add(this, [this] { OnDragEvent(); });
    copy->OnDragDropReleaseEvent.Add(this, [this](SceneObject* surface) { OnDragDropReleaseEvent(surface); });
    if (!UIBindableItemDataLookupDragDropContainer::Instance()) {
        QZ::Debug::LogWarning("[UIBindableItemDataLookupDragDrop]OnDragStart: Can't find dragDropContainer!");
    }
    OnDragDropStartEvent();
}

void UIBindableItemDataLookupDragDrop::OnDragDropMove(const Vec2& delta) {
    DragItem::OnDragDropMove(delta);
    OnDragEvent();
}

void UIBindableItemDataLookupDragDrop::OnDragDropRelease(SceneObject* surface) {
    // The copy must be destroyed even if a handler throws.
    Guarded(GetLogName(), [&] { OnDragDropReleaseEvent(surface); });
    DragItem::OnDragDropRelease(surface);
}

UIBindableItemDataLookupDragDropContainer* UIBindableItemDataLookupDragDropContainer::Instance() {
    // Also null if the active root is of another type.
    return dynamic_cast<UIBindableItemDataLookupDragDropContainer*>(DragRoot::Get());
}

void UIBindableItemDataLookupDragDropContainer::ClearChildren() {
    for (SceneObject* child : GetSceneObject().GetChildren()) Destroy(child);
}

void UIBindableItemDataLookupDragDropContainer::OnStarted() {
    GetSceneObject().GetOrAdd<Panel>();
}

}  // namespace game
