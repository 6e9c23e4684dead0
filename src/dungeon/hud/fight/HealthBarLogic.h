#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Label;
class ProgressBar;
}  // namespace engine

namespace game {

class StatsComponent;
struct LevelStartEvent;

/// The local player's health in the HUD. A second slider follows the first with a delay, to show how much a hit has
/// taken.
class HealthBarLogic : public Component {
    DESCRIBE(HealthBarLogic, Component)
public:
    Ref<Label> _uiLabel;
    Ref<ProgressBar> mainUISlider;
    Ref<ProgressBar> previousUISlider;

    /// Null is ignored.
    void SetCharacter(SceneObject* character);
    void OnHitPointsChange(float hitPoints, bool crit);
    void OnLevelStart(const LevelStartEvent& event);

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    Ref<StatsComponent> _vitalsComponent;
};

}  // namespace game
