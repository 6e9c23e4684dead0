#pragma once

#include "core/runtime/Action.h"
#include "engine/frame/Task.h"
#include "shell/events/GameState.h"

#include <string_view>

namespace game {

/// Work of higher folders that a state of the client must wait for: what is set up once when the user interface is
/// there (eGameState::Download), or the hub with its managers (eGameState::Start), or loaded after each login
/// (eGameState::Login) or just before the game's flow (eGameState::LoadGame). Each is a constant of its source file:
///
///     static const StateStep scenes(eGameState::Login, "scenes", [](const QZ::Action<bool>& done) { … });
///
/// It tells when it is done, and whether it has worked; if not it is called again, once the player agrees. Each login
/// begins with an empty scene, so what the first two put there must be kept across levels.
class StateStep {
public:
    using Run = void (*)(const QZ::Action<bool>& done);
    /// Throws for a state that runs no steps.
    StateStep(eGameState state, std::string_view name, Run run);

    /// Runs those of a state, one after the other in the order of their names.
    static Task RunAll(eGameState state);
};

}  // namespace game
