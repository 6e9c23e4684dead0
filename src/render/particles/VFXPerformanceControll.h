#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Shows the parts of an effect below its child "HD", or those below "SD", as the device's profile says.
class VFXPerformanceControll : public Component {
    DESCRIBE(VFXPerformanceControll, Component)
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<SceneObject> HDVersion;
    Ref<SceneObject> SDVersion;
};

}  // namespace game
