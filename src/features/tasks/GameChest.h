#pragma once

#include "engine/scene/SceneObject.h"
#include "features/tasks/RewardStageData.h"

namespace engine {
class TextWidget;
}

namespace game {

/// The widgets of a chest that shows a reward stage. Used as a field of a screen.
struct GameChest {
    DESCRIBE_RECORD(GameChest)

    RewardStageData StageData;
    Ref<SceneObject> Bg;
    Ref<SceneObject> Open;
    Ref<SceneObject> UnOpen;
    /// Lit while the reward can be claimed.
    Ref<SceneObject> Light;
    /// Optional: shows the threshold.
    Ref<TextWidget> Value;

    void SetUI(RewardStageData stage);
    void UpdateReceiveState(eReceiveState state);
};

}  // namespace game
