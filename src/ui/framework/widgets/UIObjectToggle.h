#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Shows and hides an object at each click. It begins anew whenever it is shown. No screen has it yet.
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
