#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// A button that is one object at rest and another while it is pressed. No screen has it yet.
class UIPressButton : public Component {
    DESCRIBE(UIPressButton, Component)
public:
    Ref<SceneObject> m_Normal;
    Ref<SceneObject> m_Pressed;
    Handlers onClick;

    void OnPress(bool isPressed) override;
    void OnClick() override { onClick(); }
};

}  // namespace game
