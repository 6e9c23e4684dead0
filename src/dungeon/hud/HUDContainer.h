#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// The object below which lies whatever follows the world on the screen: health bars, damage numbers, feedback.
class HUDContainer : public Component {
    DESCRIBE(HUDContainer, Component)
public:
    using SafeInit = Delegate<void()>;

    /// The container, or else the object of the scene that is named "HUDContainer"; null when there is neither.
    static SceneObject* instance();
    /// Calls back as soon as there is a container.
    static void SaftGetHUDContainer(const SafeInit& callback);
    /// Puts a part of the HUD over a point of the world. It stays where it is while no camera shows the world.
    static void PlaceOver(SceneObject& hud, const Vec3& worldPoint);

    void OnCreated() override;
};

}  // namespace game
