#pragma once

#include "engine/frame/Frame.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

/// One frame of a test's fast time. Loading fails after half a minute of game time, so that goes slower meanwhile:
/// else it would run away from a server that has little of a busy machine.
inline void RunFastFrame() {
    const UIStack* stack = UIStack::Instance();
    RunFrame(stack && stack->IsLoadingScreenUp() ? 0.005f : 0.05f);
}

}  // namespace game
