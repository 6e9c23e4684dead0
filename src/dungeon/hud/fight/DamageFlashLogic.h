#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace engine {
class TextureWidget;
}

namespace game {

class StatsComponent;

/// Tints the edges of the screen: more strongly the less health the local player has, and for a moment after each hit.
class DamageFlashLogic : public Component {
    DESCRIBE(DamageFlashLogic, Component)
public:
    /// The seconds in which a flash appears, and again in which it fades.
    float flashDuration = 0.15f;
    float baseIntensity = 0.4f;

    void OnHitPointsChange(float hitPoints, bool crit);

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void Init();
    void Reset();
    float GetAlpha();

    Ref<StatsComponent> _statsComponent;
    std::vector<Ref<TextureWidget>> _uiTextures;
    /// 0 without a flash, 1 while it rises, -1 while it falls.
    int _flashing = 0;
    /// Seconds.
    float _progress = 0;
    float _intensity = 0;
    float _minIntensity = 0;
    float _lastHitPoints = 0;
};

}  // namespace game
