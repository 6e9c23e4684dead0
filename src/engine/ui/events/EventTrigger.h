#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// Lists of handlers for the events of its object, for templates to bind.
class EventTrigger : public Component {
    DESCRIBE(EventTrigger, Component)
public:
    Handlers onHoverOver;
    Handlers onHoverOut;
    Handlers onPress;
    Handlers onRelease;
    Handlers onSelect;
    Handlers onDeselect;
    Handlers onClick;
    Handlers onDoubleClick;
    Handlers onDragStart;
    Handlers onDrag;
    /// Something is dragged over the object, or away from it.
    Handlers onDragOver;
    Handlers onDragOut;
    Handlers onDragEnd;

    /// The trigger whose handlers are running.
    static EventTrigger* Current();

    void OnHover(bool isOver) override { Run(isOver ? onHoverOver : onHoverOut); }
    void OnPress(bool isPressed) override { Run(isPressed ? onPress : onRelease); }
    void OnSelect(bool isSelected) override { Run(isSelected ? onSelect : onDeselect); }
    void OnClick() override { Run(onClick); }
    void OnDoubleClick() override { Run(onDoubleClick); }
    void OnDragStart() override { Run(onDragStart); }
    void OnDrag(Vec2) override { Run(onDrag); }
    void OnDragOver(SceneObject&) override { Run(onDragOver); }
    void OnDragOut(SceneObject&) override { Run(onDragOut); }
    void OnDragEnd() override { Run(onDragEnd); }

private:
    void Run(const Handlers& handlers);
};

}  // namespace engine
