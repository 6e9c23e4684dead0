#pragma once

#include "engine/frame/Frame.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

/// Runs a frame of 0.05 s of game time, or less under the loading screen: loading fails after 30 s of game time, but on
/// a busy machine the practice server needs more real time to answer.
inline void RunFastFrame() {
    const UIStack* stack = UIStack::Instance();
    RunFrame(stack && stack->IsLoadingScreenUp() ? 0.005f : 0.05f);
}

}  // namespace game
