#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/ui/DragItem.h"

namespace game {

/// Lets the finger take a copy of an item slot along, and tells the slot about it.
class UIBindableItemDataLookupDragDrop : public DragItem {
    DESCRIBE(UIBindableItemDataLookupDragDrop, DragItem)
public:
    UIBindableItemDataLookupDragDrop() { cloneOnDrag = true; }

    /// A drag is about to start: CancelDrag refuses it.
    Delegate<void()> OnDragStartEvent;
    /// The copy is there.
    Delegate<void()> OnDragDropStartEvent;
    /// The copy has moved.
    Delegate<void()> OnDragEvent;
    /// The copy was let go over an object, or over none, and is about to end.
    Delegate<void(SceneObject*)> OnDragDropReleaseEvent;

    void CancelDrag() { cancelDrag = true; }
    /// The copy, while the finger has one.
    SceneObject* Clone() const { return mClone.Get(); }

protected:
    void StartDragging() override;
    void OnDragDropMove(const Vec2& delta) override;
    void OnDragDropRelease(SceneObject* surface) override;

private:
    Ref<SceneObject> mClone;
    bool cancelDrag = false;
};

/// Holds the copies of items that are dragged or fly to another slot, above all screens.
class UIBindableItemDataLookupDragDropContainer : public DragRoot {
    DESCRIBE(UIBindableItemDataLookupDragDropContainer, DragRoot)
public:
    /// The one in use, or null.
    static UIBindableItemDataLookupDragDropContainer* Instance();

    /// Destroys all copies.
    void ClearChildren();

    void OnStarted() override;
};

}  // namespace game
