#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

class MoveController;

/// The position of the creation scene's stage, which is outside of the level.
inline constexpr Vec3 kCreationStage{780, 0, 0};

/// Places a pooled variant on the stage, and creates its character in the idle state. Returns the character's move
/// controller, or null.
MoveController* StageModel(SceneObject& variant, SceneObject& stage, float x, float yaw);

}  // namespace game
