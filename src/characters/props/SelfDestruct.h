#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// Deactivates or destroys its object when the particle system on it has finished.
class SelfDestruct : public Component {
    DESCRIBE(SelfDestruct, Component)
public:
    bool destroy = false;

    void OnFrame() override;
};

}  // namespace game
