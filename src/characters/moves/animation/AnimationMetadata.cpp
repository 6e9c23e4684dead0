/*
 * Finds the event times of a clip by its name in a catalog asset that is loaded on first use and
 * then shared. Lookups search a plain vector from the front, and the pointers they return are
 * valid only until that vector changes.
 */
#include "characters/moves/animation/AnimationMetadata.h"

#include "content/assets/Assets.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(AnimationMetadata, name, length, hitTime, leaveGroundTime, hitGroundTime, interruptComboTime,
                 resetComboTime, interruptMoveTime, vfxTime, soundTime, footstepTime)
DESCRIBE_MEMBERS(AnimationMetadataCatalog, _allMetadata)

static Global<Ref<AnimationMetadataCatalog>> instance;

float AnimationMetadata::GetEventTime(eAnimationEvent eventType) const {
    // The order must match eAnimationEvent: Sound has number 7 and picks soundTime.
    const float times[] = {hitTime,           leaveGroundTime, hitGroundTime, interruptComboTime, resetComboTime,
                           interruptMoveTime, vfxTime,         soundTime,     footstepTime};
    const auto index = static_cast<size_t>(eventType);
    // A negative number turns into a huge index, so one comparison covers both ends.
    return index < std::size(times) ? times[index] : -1;
}

AnimationMetadataCatalog* AnimationMetadataCatalog::Instance() {
    // While the reference is empty, each call tries to load again.
    if (!*instance) *instance = QZ::Assets::Load<AnimationMetadataCatalog>("Bundles/DataModels/AnimationMetadata");
    return instance->Get();
}

const AnimationMetadata* AnimationMetadataCatalog::GetAnimationMetadata(std::string_view name) const {
    const auto found = std::ranges::find(_allMetadata, name, &AnimationMetadata::name);
    return found == _allMetadata.end() ? nullptr : &*found;
}

void AnimationMetadataCatalog::AddMetadata(const AnimationMetadata& metadata) {
    if (!GetAnimationMetadata(metadata.name)) return _allMetadata.push_back(metadata);
    std::ranges::replace(_allMetadata, metadata.name, metadata, &AnimationMetadata::name);
}

}  // namespace game
