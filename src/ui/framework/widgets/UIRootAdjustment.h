#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Gives the UIRoot on its object more height on upright screens, so that the design keeps its width. No screen has it,
/// since a UIRoot fits the width by itself.
class UIRootAdjustment : public Component {
    DESCRIBE(UIRootAdjustment, Component)
public:
    int targetHeight = 720;

    void OnFrame() override;
};

}  // namespace game
