#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <optional>

namespace game {

/// The markers on the ground that show where the local player's character walks. Nothing is shown before Create.
class PlayerReticles {
public:
    /// The seconds for which the marker of a refused walk is shown.
    static constexpr float MOVE_RETICLE_LINGER_TIME = 0.5f;

    void Create(SceneObject& player, bool withDirection);
    /// Makes the markers siblings of the player, and the direction arrow a child.
    void SetParents(SceneObject& player);
    /// Hides and releases all markers except the direction arrow.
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
