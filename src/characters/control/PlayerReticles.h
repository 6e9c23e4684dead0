#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <optional>

namespace game {

/// The markers on the ground that tell the local player where the character goes. Before Create, nothing is shown.
class PlayerReticles {
public:
    /// How long the marker of a refused walk stays, in seconds.
    static constexpr float MOVE_RETICLE_LINGER_TIME = 0.5f;

    void Create(SceneObject& player, bool withDirection);
    /// Puts the markers beside the player, and the direction arrow below it.
    void SetParents(SceneObject& player);
    /// Hides and forgets all but the direction arrow.
    void Hide();

    void ShowMoveTarget(const std::optional<Vec3>& target);
    void SetMoveScale(float scale);
    /// Replaces the walk marker by the one of a refused walk.
    void ShowMoveFailed();
    void ShowSelf(SceneObject& player);
    void HideSelf();
    void ShowDirection();
    void Update(bool hasMoveTarget);

private:
    Ref<SceneObject> _moveReticle;
    /// The landing effect on the walk marker.
    Ref<SceneObject> _moveDrop;
    Ref<SceneObject> _moveFailedReticle;
    Ref<SceneObject> _selfSelectReticle;
    Ref<SceneObject> _moveDirection;
    double _lastMoveUpdate = 0;
    double _lastMoveFailedUpdate = 0;
};

}  // namespace game
