#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace engine {
class Panel;
class Widget;
}  // namespace engine

namespace game {

/// Clears the particle system beside it while its cell is out of sight, since panels don't clip particles.
class ParticleAutoHideController : public Component {
    DESCRIBE(ParticleAutoHideController, Component)
public:
    Ref<Panel> ContainerUIPanel;
    /// The picture that counts as the cell.
    Ref<Widget> ShowSprite;
    /// How far, in world units, it may reach over the panel's left or right edge.
    float skin = 0.02f;

    bool IsInRect() const;
    void OnFrame() override;

private:
    /// The particles were cleared, and must be played anew.
    bool m_isShowBefore = false;
};

}  // namespace game
