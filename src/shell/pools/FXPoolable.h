#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "shell/pools/IPoolable.h"

namespace game {

/// For templates of the ObjectManager that need nothing done when they are used again.
class GenericPoolLogic : public Component, public IPoolable {
    DESCRIBE(GenericPoolLogic, Component)
};

/// What flies to a target, and keeps the layer that its template gives it.
class IProjectile {
public:
    virtual ~IProjectile() = default;
};

/// Begins an effect anew each time that it is taken from its pool: its particles, animations and sounds.
class FXPoolable : public Component, public IPoolable {
    DESCRIBE(FXPoolable, Component)
public:
    /// It is on the layer of what can be seen through.
    bool isTransparent = true;

    void OnPoolActivate() override;
    void OnPoolDeactivate() override;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;
};

}  // namespace game
