#pragma once

#include "engine/scene/SceneObject.h"
#include "features/tasks/RewardStageData.h"

namespace engine {
class TextWidget;
}

namespace game {

/// The parts of a chest that shows a reward stage; a field of the screen that has it.
struct GameChest {
    DESCRIBE_RECORD(GameChest)

    RewardStageData StageData;
    Ref<SceneObject> Bg;
    Ref<SceneObject> Open;
    Ref<SceneObject> UnOpen;
    /// Shines while the reward can be claimed.
    Ref<SceneObject> Light;
    /// Shows the threshold; optional.
    Ref<TextWidget> Value;

    void SetUI(RewardStageData stage);
    void UpdateReceiveState(eReceiveState state);
};

}  // namespace game
