#pragma once

#include "core/Names.h"
#include "engine/stage/cameras/Projector.h"

namespace game {

/// Fades the ring under the local player in and out. Its object is deactivated once the ring is invisible.
class SelfSelectReticleComponent : public Component {
    DESCRIBE(SelfSelectReticleComponent, Component)
public:
    Ref<Projector> projector;
    /// Opacity per second.
    float speed = 5;

    void Show();
    /// Waits until the ring has faded in fully.
    void Hide() { _shouldHide = true; }

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    bool _shouldShow = false;
    bool _shouldHide = false;
    float _alpha = 0;
    Ref<Material> _projectorMaterialInstance;
};

}  // namespace game
