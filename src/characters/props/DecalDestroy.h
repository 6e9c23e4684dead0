#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Fades a decal out and removes it.
class DecalDestroy : public Component {
    DESCRIBE(DecalDestroy, Component)
public:
    /// In seconds.
    float lifeTime = 10;

    /// Counts frames, not seconds.
    Task FadeOut(float time);
    void OnCreated() override;
};

}  // namespace game
