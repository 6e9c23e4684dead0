#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "engine/scene/Component.h"

namespace game {

/// Lets a template bind methods to the drags on its object.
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
/// What a press has turned out to be: nothing yet, a drag in the wanted direction, or another one.
ENUM(DRAG_TYPE, NONE = 0, DRAGE_MODEL, OTHER)

/// The same for drags that set out in one direction. onDragEndFunc runs at every release, whatever the press was.
class DragClassifyEventDispatcher : public Component {
    DESCRIBE(DragClassifyEventDispatcher, Component)
public:
    Handlers onDragStartFunc;
    Handlers onDragFunc;
    Handlers onDragEndFunc;
    DragDirection eDragDirection = DragDirection::Left;
    /// How far the finger must move, in world units, and how many degrees it may be off.
    float MIN_DISTANCE = 0.1f;
    float MIN_ANGLE = 15;

    /// Inside onDragEndFunc: whether the press was a drag in the direction.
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
