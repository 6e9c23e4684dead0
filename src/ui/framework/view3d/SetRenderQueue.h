#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// Draws an effect or a mesh at a chosen place of the render queue, whatever its material says. The renderers get
/// materials of their own for that. No screen has it yet: it waits for art.
class SetRenderQueue : public Component {
    DESCRIBE(SetRenderQueue, Component)
public:
    int renderQueue = 3000;
    /// For all active particle systems on the object and below it, and not for the object's own renderer.
    bool isParticle = true;

    void SetRenderQ();

    void OnStarted() override { SetRenderQ(); }
    void OnFrame() override;

private:
    int currentRenderQueue = 0;
};

}  // namespace game
