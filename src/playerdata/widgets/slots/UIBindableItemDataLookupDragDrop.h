#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/ui/controls/DragItem.h"

namespace game {

/// Drags a copy of an item slot, and tells the slot about it.
class UIBindableItemDataLookupDragDrop : public DragItem {
    DESCRIBE(UIBindableItemDataLookupDragDrop, DragItem)
public:
    UIBindableItemDataLookupDragDrop() { cloneOnDrag = true; }

    /// A drag is about to start: CancelDrag refuses it.
    Delegate<void()> OnDragStartEvent;
    /// The copy was created.
    Delegate<void()> OnDragDropStartEvent;
    /// The copy has moved.
    Delegate<void()> OnDragEvent;
    /// The copy was dropped over an object, or over none (null), and is about to be destroyed.
    Delegate<void(SceneObject*)> OnDragDropReleaseEvent;

    void CancelDrag() { cancelDrag = true; }
    /// The copy during a drag, otherwise null.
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
    /// The active container, or null.
    static UIBindableItemDataLookupDragDropContainer* Instance();

    /// Destroys all copies.
    void ClearChildren();

    void OnStarted() override;
};

}  // namespace game
