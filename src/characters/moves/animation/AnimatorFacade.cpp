/*
 * Holds the facade's calls that do more than forward to the animator: a speed setter that
 * tolerates a missing animator, a layer search and the comparison behind the state queries.
 */
#include "characters/moves/animation/AnimatorFacade.h"

#include "engine/base/Describe.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(AnimatorFacade)

void AnimatorFacade::SetPlaybackSpeed(float speed) {
    if (_animator) _animator->speed = speed;
}

int AnimatorFacade::GetLayerIndex(std::string_view name) const {
    for (int layer = 0; layer < _animator->GetLayerCount(); ++layer) {
        if (_animator->GetLayerName(layer) == name) return layer;
    }
    return 0;
}

bool AnimatorFacade::IsAnyOf(const AnimatorState& state, const Names& states) {
    // Compares hashes of full paths; an empty list matches nothing.
    return std::ranges::any_of(states, [&](const AnimationName& name) { return name.hash == state.path; });
}

}  // namespace game
