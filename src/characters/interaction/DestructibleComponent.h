#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "shell/util/objects/BaseComponent.h"

namespace game {

ENUM(eDestructibleMaterialType, clay = 0, stone, wood)

/// A prop that is an obstacle until any attack breaks it. Its object needs a collider.
class DestructibleComponent : public BaseComponent {
    DESCRIBE(DestructibleComponent, BaseComponent)
public:
    eDestructibleMaterialType materialType = eDestructibleMaterialType::clay;
    /// Optional: the template of the effect that is shown when it breaks.
    Ref<SceneObject> _deathPrefab;
    /// Called with the killer.
    Delegate<void(SceneObject*)> onDestroy;

    void OnCreated() override;

private:
    void OnDeath(SceneObject* dead, SceneObject* killer, bool isForcedKill);
};

}  // namespace game
