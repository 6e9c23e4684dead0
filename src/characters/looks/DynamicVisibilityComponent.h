#pragma once

#include "core/Names.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"

namespace game {

/// Scenery that may hide the player. The camera fades it out and in again, one step a frame.
class DynamicVisibilityComponent : public Component {
    DESCRIBE(DynamicVisibilityComponent, Component)
public:
    void FadeOut();
    /// True on the step that makes it fully visible.
    bool FadeIn();
    /// The number of the last frame in which FadeOut ran.
    int FadeOutFrameCount() const { return _fadeOutFrameCount; }

    void OnCreated() override;
    void OnDestroyed() override;

private:
    static constexpr float _minAlpha = 0.4f;
    static constexpr float _fadeTime = 0.3f;

    void ShowOpacity();

    Ref<Renderer> renderer;
    /// From _fadeTime, fully visible, down to 0.
    float _currentFadeTime = _fadeTime;
    int _fadeOutFrameCount = 0;
    std::vector<Ref<Material>> _sharedMaterialsOriginal;
    std::vector<Ref<Material>> _sharedMaterialsTransparent;
};

}  // namespace game
