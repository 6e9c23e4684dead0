#pragma once

#include "characters/moves/animation/AnimationNames.h"
#include "engine/assets/DataAsset.h"

namespace game {

/// The times of one clip's events, in seconds from its start; -1 for events that it doesn't have.
struct AnimationMetadata {
    DESCRIBE_RECORD(AnimationMetadata)
    std::string name;
    float length = 0;
    float hitTime = -1;
    float leaveGroundTime = -1;
    float hitGroundTime = -1;
    float interruptComboTime = -1;
    float resetComboTime = -1;
    float interruptMoveTime = -1;
    float vfxTime = -1;
    float soundTime = -1;
    float footstepTime = -1;

    float GetEventTime(eAnimationEvent eventType) const;
};

class AnimationMetadataCatalog : public DataAsset {
    DESCRIBE(AnimationMetadataCatalog, DataAsset)
public:
    std::vector<AnimationMetadata> _allMetadata;

    /// Logs an error and returns null if the asset is missing.
    static AnimationMetadataCatalog* Instance();

    /// The first record of a clip, or null.
    const AnimationMetadata* GetAnimationMetadata(std::string_view name) const;
    /// Replaces the records of its name, if there are any.
    void AddMetadata(const AnimationMetadata& metadata);
    void ClearMetadata() { _allMetadata.clear(); }
};

}  // namespace game
