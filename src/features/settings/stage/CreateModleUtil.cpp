/*
 * Loads one pooled character variant and hands it to StageModel, with this component's own object
 * as the stage.
 */
#include "features/settings/stage/CreateModleUtil.h"

#include "characters/looks/CharacterVariant.h"
#include "engine/base/Describe.h"
#include "features/settings/stage/StagedModel.h"
#include "shell/pools/ObjectManager.h"

namespace game {

DESCRIBE_MEMBERS(CreateModleUtil, CreateModel)

TaskHandle CreateModleUtil::CreateModelAsync(const AnimModle& data) {
    // A failed load arrives as null and stages nothing. The model stands at x -18 with no yaw.
    const auto onLoaded = [this](SceneObject* variant) {
        if (variant) StageModel(*variant, GetSceneObject(), -18, 0);
    };
    return ObjectManager::GetNextAsync(CharacterVariant::PathOf(data.ModleName), Vec3(0), Quat(), {this, onLoaded});
}

}  // namespace game
