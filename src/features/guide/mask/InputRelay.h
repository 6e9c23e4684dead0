/*
 * Each input hook passes its own member pointer and arguments to Relay, which calls the same hook
 * on the components that GetReceivers picks from the target. The receivers are collected anew for
 * each event, so a changed target or a disabled component counts from the next event on.
 */
#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Passes the input of its object on to the components of another one, as if the player had touched that.
class InputRelay : public Component {
    DESCRIBE(InputRelay, Component)
public:
    Ref<SceneObject> target;

    void OnPress(bool isPressed) override { Relay(&Component::OnPress, isPressed); }
    void OnClick() override { Relay(&Component::OnClick); }
    void OnDoubleClick() override { Relay(&Component::OnDoubleClick); }
    void OnHover(bool isOver) override { Relay(&Component::OnHover, isOver); }
    void OnSelect(bool isSelected) override { Relay(&Component::OnSelect, isSelected); }
    void OnDragStart() override { Relay(&Component::OnDragStart); }
    void OnDrag(Vec2 delta) override { Relay(&Component::OnDrag, delta); }
    void OnDragEnd() override { Relay(&Component::OnDragEnd); }
    void OnDragOver(SceneObject& dragged) override { Relay(&Component::OnDragOver, dragged); }
    void OnDragOut(SceneObject& dragged) override { Relay(&Component::OnDragOut, dragged); }
    void OnDrop(SceneObject& dragged) override { Relay(&Component::OnDrop, dragged); }
    void OnScroll(float steps) override { Relay(&Component::OnScroll, steps); }
    void OnKey(Key key) override { Relay(&Component::OnKey, key); }

private:
    // The hook's parameters and the passed values are deduced separately, because a type such as
    // SceneObject& in the hook wouldn't match the deduced argument. The arguments stay lvalues, so
    // several receivers can get the same ones.
    template <class... Parameters, class... Arguments>
    void Relay(void (Component::*hook)(Parameters...), Arguments&... arguments) const {
        // Each reference is tested right before its call, after the hooks of the earlier receivers
        // have run.
        for (const Ref<Component>& receiver : GetReceivers()) {
            if (receiver) (receiver.Get()->*hook)(arguments...);
        }
    }
    std::vector<Ref<Component>> GetReceivers() const;
};

}  // namespace game
