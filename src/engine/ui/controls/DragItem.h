#pragma once

#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// Which movement picks an item up; with any other one the list around it scrolls.
ENUM(DragRestriction, None, Horizontal, Vertical, PressAndHold)

/// An object that can be dragged and dropped. Derived classes decide what a drop does.
class DragItem : public Component {
    DESCRIBE(DragItem, Component)
public:
    DragRestriction restriction = DragRestriction::None;
    /// Seconds, for DragRestriction::PressAndHold.
    float pressAndHoldDelay = 1;
    /// The item stays, and the finger takes a copy along.
    bool cloneOnDrag = false;

    void OnPress(bool isPressed) override;
    void OnDragStart() override;
    void OnDrag(Vec2 delta) override;
    void OnDragEnd() override;
    void OnFrame() override;

protected:
    /// Begins the drag; an override may refuse it. All further calls go to the copy if one is made.
    virtual void StartDragging();
    /// The item leaves its place: it moves below the DragRoot, and no longer hides what lies below the finger.
    virtual void OnDragDropStart();
    /// By pixels.
    virtual void OnDragDropMove(const Vec2& delta);
    /// Put down on an object, or on none. A copy ends here; the item itself goes into the DropContainer that it was
    /// dropped on, or back to where it was.
    virtual void OnDragDropRelease(SceneObject* surface);

private:
    void Reach(bool canBeTouched);
    static void LayOutAround(const SceneObject& object);

    /// The finger that holds it, and since when.
    int finger = -1;
    double pressedSince = 0;
    bool isDragging = false;
    Ref<SceneObject> formerParent;
    int formerIndex = 0;
    Vec3 formerPosition{0};
};

/// Takes what is dropped on its object or below it.
class DropContainer : public Component {
    DESCRIBE(DropContainer, Component)
public:
    /// Where dropped items go; none for the object itself.
    Ref<SceneObject> reparentTarget;
};

/// Holds what is being dragged, above all screens. There is one at a time.
class DragRoot : public Component {
    DESCRIBE(DragRoot, Component)
public:
    static DragRoot* Get();

    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace engine
