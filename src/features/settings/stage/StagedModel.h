#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

class MoveController;

/// Where the creation scene's stage lies, clear of the level.
inline constexpr Vec3 kCreationStage{780, 0, 0};

/// Puts the object, and that of every renderer below it, on the layer.
void SetObjLayer(SceneObject& object, int layer);

/// Stands a pooled variant on the stage and builds its character, idle. Gives its move controller, if it has one.
MoveController* StageModel(SceneObject& variant, SceneObject& stage, float x, float yaw);

}  // namespace game
