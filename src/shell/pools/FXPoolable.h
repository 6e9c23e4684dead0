#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "shell/pools/IPoolable.h"

namespace game {

/// Makes a template poolable that needs no reset between uses.
class GenericPoolLogic : public Component, public IPoolable {
    DESCRIBE(GenericPoolLogic, Component)
};

/// Marks projectiles, which keep their template's layer.
class IProjectile {
public:
    virtual ~IProjectile() = default;
};

/// Restarts an effect's particles, animations and sounds each time it is taken from its pool.
class FXPoolable : public Component, public IPoolable {
    DESCRIBE(FXPoolable, Component)
public:
    /// Puts the effect on the layer of transparent objects.
    bool isTransparent = true;

    void OnPoolActivate() override;
    void OnPoolDeactivate() override;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;
};

}  // namespace game
