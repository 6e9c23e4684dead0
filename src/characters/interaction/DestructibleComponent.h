#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "shell/util/BaseComponent.h"

namespace game {

ENUM(eDestructibleMaterialType, clay = 0, stone, wood)

/// A prop that blocks the way until any attack breaks it. Its object needs a collider.
class DestructibleComponent : public BaseComponent {
    DESCRIBE(DestructibleComponent, BaseComponent)
public:
    eDestructibleMaterialType materialType = eDestructibleMaterialType::clay;
    /// The template of the effect with which it breaks, if any.
    Ref<SceneObject> _deathPrefab;
    /// With the killer.
    Delegate<void(SceneObject*)> onDestroy;

    void OnCreated() override;

private:
    void OnDeath(SceneObject* dead, SceneObject* killer, bool isForcedKill);
};

}  // namespace game
