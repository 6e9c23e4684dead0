#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Keeps a part of the HUD over something in the world, as the player sees it, and ends with that.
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
