#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// Lets code listen to the input events of any object. Each callback gets the object:
///
///     EventListener::Get(*row).onClick.Add(this, &MailView::OnRowClick);
class EventListener : public Component {
    DESCRIBE(EventListener, Component)
public:
    using Event = Delegate<void(SceneObject&)>;
    template <class T>
    using EventWith = Delegate<void(SceneObject&, T)>;

    /// Return was pressed while the object was selected.
    Event onSubmit;
    Event onClick;
    Event onDoubleClick;
    EventWith<bool> onHover;
    EventWith<bool> onPress;
    EventWith<bool> onSelect;
    EventWith<float> onScroll;
    Event onDragStart;
    EventWith<Vec2> onDrag;
    /// The other object is the one that is dragged.
    EventWith<SceneObject&> onDragOver;
    EventWith<SceneObject&> onDragOut;
    Event onDragEnd;
    EventWith<SceneObject&> onDrop;
    EventWith<Key> onKey;
    EventWith<bool> onTooltip;

    /// The object's listener; it gets one if it has none.
    static EventListener& Get(SceneObject& object) { return object.GetOrAdd<EventListener>(); }

    void OnClick() override { onClick(GetSceneObject()); }
    void OnDoubleClick() override { onDoubleClick(GetSceneObject()); }
    void OnHover(bool isOver) override { onHover(GetSceneObject(), isOver); }
    void OnPress(bool isPressed) override { onPress(GetSceneObject(), isPressed); }
    void OnSelect(bool isSelected) override { onSelect(GetSceneObject(), isSelected); }
    void OnScroll(float steps) override { onScroll(GetSceneObject(), steps); }
    void OnDragStart() override { onDragStart(GetSceneObject()); }
    void OnDrag(Vec2 delta) override { onDrag(GetSceneObject(), delta); }
    void OnDragOver(SceneObject& dragged) override { onDragOver(GetSceneObject(), dragged); }
    void OnDragOut(SceneObject& dragged) override { onDragOut(GetSceneObject(), dragged); }
    void OnDragEnd() override { onDragEnd(GetSceneObject()); }
    void OnDrop(SceneObject& dragged) override { onDrop(GetSceneObject(), dragged); }
    void OnKey(Key key) override;
    void OnTooltip(bool isShown) override { onTooltip(GetSceneObject(), isShown); }
};

}  // namespace engine
