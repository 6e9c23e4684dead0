#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Keeps a part of the HUD above an object of the world on the screen, and is destroyed with that object.
class UnitHUD : public Component {
    DESCRIBE(UnitHUD, Component)
public:
    Ref<SceneObject> target;

    void OnStarted() override;
    void OnLateFrame() override;

private:
    void Show(bool visible);

    bool isVisible = true;
};

}  // namespace game
