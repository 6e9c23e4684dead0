#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "engine/scene/Component.h"

namespace game {

/// Lets a template call methods when the object is dragged.
class DragEventDispatcher : public Component {
    DESCRIBE(DragEventDispatcher, Component)
public:
    Handlers onDragStartFunc;
    Handlers onDragFunc;
    Handlers onDragEndFunc;

    void OnDragStart() override { onDragStartFunc(); }
    void OnDrag(Vec2) override { onDragFunc(); }
    void OnDragEnd() override { onDragEndFunc(); }
};

ENUM(DragDirection, Left = 0, Right, Up, Down)
/// The result for the current press: not yet decided, a drag in the expected direction, or anything else.
ENUM(DRAG_TYPE, NONE = 0, DRAGE_MODEL, OTHER)

/// Like DragEventDispatcher, but only for drags that start in a certain direction. onDragEndFunc runs at the end of
/// every press.
class DragClassifyEventDispatcher : public Component {
    DESCRIBE(DragClassifyEventDispatcher, Component)
public:
    Handlers onDragStartFunc;
    Handlers onDragFunc;
    Handlers onDragEndFunc;
    DragDirection eDragDirection = DragDirection::Left;
    /// The minimum distance in world units, and the maximum deviation from the direction in degrees.
    float MIN_DISTANCE = 0.1f;
    float MIN_ANGLE = 15;

    /// For use in onDragEndFunc: true if the press was a drag in the expected direction.
    bool WasRecognised() const { return wasRecognised; }

    virtual void OnThisDragStart() { onDragStartFunc(); }
    virtual void OnThisDrag() { onDragFunc(); }
    virtual void OnThisDragEnd();

    void OnPress(bool isPressed) override;
    void OnFrame() override;

private:
    void Classify();

    DRAG_TYPE eDragType = DRAG_TYPE::NONE;
    Vec3 startClickPosition{0};
    bool isPress = false;
    bool wasRecognised = false;
};

}  // namespace game
