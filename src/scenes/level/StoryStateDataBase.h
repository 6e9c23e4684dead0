#pragma once

#include "core/Names.h"
#include "engine/assets/DataAsset.h"
#include "engine/base/Ref.h"

#include <string>
#include <vector>

namespace game {

/// Remembers where the player and the NPCs of the main land stand, to put them back after a story has moved them.
class StoryStateDataBase : public DataAsset {
    DESCRIBE(StoryStateDataBase, DataAsset)
public:
    struct StoryHumanState {
        DESCRIBE_RECORD(StoryHumanState)
        /// "Player0", or an NPC's locator.
        std::string name;
        std::string model;
        Vec3 pos{0};
        /// Degrees.
        Vec3 rotation{0};
    };
    struct StoryCameraState {
        DESCRIBE_RECORD(StoryCameraState)
        std::string camera_param;
        std::string target_name;
    };

    std::vector<StoryHumanState> _HumanStates;
    StoryCameraState _CameraState;

    void SaveState();
    /// The player at once, the NPCs after a second; those that weren't saved leave two seconds later.
    void RecoverState();
    void SetHumanData(const StoryHumanState& state);
};

}  // namespace game
