#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// A button that is one object at rest and another while it is pressed.
class UIPressButton : public Component {
    DESCRIBE(UIPressButton, Component)
public:
    Ref<SceneObject> m_Normal;
    Ref<SceneObject> m_Pressed;
    Handlers onClick;

    void OnPress(bool isPressed) override;
    void OnClick() override { onClick(); }
};

/// Shows and hides an object at each click. It begins anew whenever it is shown.
class UIObjectToggle : public Component {
    DESCRIBE(UIObjectToggle, Component)
public:
    Ref<SceneObject> target;
    bool state = true;

    void OnCreated() override { initialState = state; }
    void OnEnabled() override;
    void OnDisabled() override { state = initialState; }
    void OnClick() override;

private:
    bool initialState = true;
};

}  // namespace game
