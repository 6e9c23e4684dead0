#pragma once

#include "core/Names.h"
#include "engine/base/maths/Maths.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace VQ::DataCache {
struct DialogueInfo;
}

namespace game {

/// The camera that shows a speaker's model.
struct LobbyCameraData {
    Vec3 Position;
    /// In degrees.
    Vec3 Rotation;
    /// Half the height of the picture; for a camera with perspective its field of view.
    float Size = 0;
    bool Orthographic = true;
};

/// Something that is said in a dialogue.
struct DialogueStepData {
    int32_t DialogueId = 0;
    int32_t StepId = 0;
    /// A portrait, "Header_…", or the id of a hero whose model is shown.
    std::string Icon;
    /// "#name" is the player.
    std::string SpeakName;
    /// 0 tells the story in the middle; 1 stands on the left, all others on the right.
    int32_t Layout = 0;
    std::string Context;
    int32_t Shade = 0;
    /// Seconds after which the next step comes by itself; 0 waits for the player.
    int32_t StayTime = 2;
    int32_t StepNum = 0;
    int32_t FontSize = 48;
    std::optional<LobbyCameraData> LobbyCamera;
};

struct DialogueData {
    int32_t DialogueId = 0;
    /// Step 1 is at index 0. Steps that the table lacks are empty.
    std::vector<std::optional<DialogueStepData>> Steps;

    /// Stores the step at its number. Logs an error if the dialogue isn't that long.
    void AddStep(const VQ::DataCache::DialogueInfo& row);
};

}  // namespace game
