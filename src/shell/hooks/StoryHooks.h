#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"

#include <cstdint>

namespace game {

/// Callbacks from battles and guides to the story, set by DialoguePlayUtil.
struct StoryHooks {
    /// Plays a dialogue. Nobody calls back while this is unset.
    Delegate<void(int32_t id, const Delegate<void()>& onFinish)> playDialogue;
};
StoryHooks& GetStoryHooks();

}  // namespace game
