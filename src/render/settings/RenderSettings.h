#pragma once

#include "engine/scene/SceneObject.h"
#include "render/settings/RenderLook.h"

namespace game {

/// A look that a level offers under the name of its object, for the RenderSettingsManager to activate.
class RenderSettings : public Component, public RenderLook {
    DESCRIBE(RenderSettings, Component)
public:
    /// For the level's author; the manager goes by the object's name.
    std::string Name;
    /// The scene's default look: activated when it starts, and always switched to at once.
    bool StartActive = false;

    void Clone(const RenderLook& toClone) { static_cast<RenderLook&>(*this) = toClone; }

    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;
};

/// Activates the render settings of its object while it is enabled.
class AutoRenderSetting : public Component {
    DESCRIBE(AutoRenderSetting, Component)
public:
    void OnEnabled() override;
    void OnDisabled() override;
};

/// The least that characters need to be lit, for views without render settings.
class MyRenderSetting : public Component {
    DESCRIBE(MyRenderSetting, Component)
public:
    float LightProbeScale = 1;
    Vec3 GlobalLightRotation{1};

    void OnStarted() override;
};

}  // namespace game
