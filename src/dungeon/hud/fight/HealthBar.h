#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class ProgressBar;
}

namespace game {

class StatsComponent;

/// The bar above a character's head, on a child of the character. While visible, the bar is a child of the
/// HUDContainer, otherwise of the character.
class HealthBar : public Component {
    DESCRIBE(HealthBar, Component)
public:
    Ref<SceneObject> ui;
    /// The height of the bar above the character's feet.
    float height = 2.4f;

    void AttachToUI();
    void DeattachFromUI();
    /// Shows the bar of a wounded character, and hides that of a healthy or dead one.
    void CheckHealthBarValidity();
    void OnDeath(SceneObject* victim, SceneObject* killer, bool isForcedKill);

    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    void Show(bool shown);

    Ref<SceneObject> _originalParent;
    Ref<StatsComponent> _statsComponent;
    Ref<ProgressBar> _uiSlider;
};

}  // namespace game
