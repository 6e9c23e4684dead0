#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Moves a group of widgets so that their middle lies at the parent's origin.
class UICorvaneWidgetContainer : public Component {
    DESCRIBE(UICorvaneWidgetContainer, Component)
public:
    /// Centres once, in the next frame.
    bool center = false;
    /// Called after each centring.
    Delegate<void()> onCenter;

    void Center();
    void OnFrame() override;
};

}  // namespace game
