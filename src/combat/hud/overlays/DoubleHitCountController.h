#pragma once

#include "combat/hud/overlays/VirtualWidgets.h"

namespace game {

struct CombatSenderHitEvent;

/// Counts the extra strikes that one side lands in a row, on the panel of the side that takes them.
class DoubleHitCountController : public Component {
    DESCRIBE(DoubleHitCountController, Component)
public:
    /// Each has a TweenAlpha that fades it in.
    Ref<SceneObject> challengerSide, defenderSide;
    Ref<VirtualUILabel> challengerCountWidget, defenderCountWidget;
    /// The count picks one of their children.
    Ref<SceneObject> challengerBgGroup, defenderBgGroup;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnSenderHit(const CombatSenderHitEvent& event);
    void OnTweenAlphaFinished();
    void HidePanels();

    Ref<SceneObject> activeSide;
    int32_t activeCount = 0;
};

}  // namespace game
