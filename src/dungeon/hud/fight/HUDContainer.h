#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// The parent of everything on the screen that follows objects of the world: health bars, damage numbers, feedback.
class HUDContainer : public Component {
    DESCRIBE(HUDContainer, Component)
public:
    using SafeInit = Delegate<void()>;

    /// The container or, without one, the scene's object named "HUDContainer". Null if there is neither.
    static SceneObject* instance();
    /// Calls back as soon as there is a container.
    static void SaftGetHUDContainer(const SafeInit& callback);
    /// Places a part of the HUD above a point of the world. Doesn't move it if no camera shows the world.
    static void PlaceOver(SceneObject& hud, const Vec3& worldPoint);

    void OnCreated() override;
};

}  // namespace game
