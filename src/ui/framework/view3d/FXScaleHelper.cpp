#include "ui/framework/view3d/FXScaleHelper.h"

#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE_MEMBERS(FXScaleHelper)

void FXScaleHelper::OnStarted() {
    SceneObject& effect = GetSceneObject();
    const Vec3 scale = effect.GetScale();
    // What is flat has no scale to go back to.
    if (scale.x != 0 && scale.y != 0 && scale.z != 0) effect.SetLocalScale(effect.GetLocalScale() / scale);
}

}  // namespace game
