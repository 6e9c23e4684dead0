#pragma once

#include "core/Names.h"
#include "engine/assets/DataAsset.h"
#include "engine/base/Ref.h"
#include "engine/frame/Task.h"

#include <string>
#include <vector>

namespace game {

/// Saves the positions of the player and the main land's NPCs, and restores them after a story has moved them.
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
    /// Restores the player at once and the NPCs after a second. NPCs that weren't saved are removed two seconds later.
    void RecoverState();
    /// The NPCs' part of RecoverState. It goes on without this asset.
    Task RecoverNPC() const;
    void SetHumanData(const StoryHumanState& state);
};

}  // namespace game
