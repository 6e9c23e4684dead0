#pragma once

#include "core/runtime/Action.h"
#include "engine/frame/Task.h"
#include "shell/events/GameStateEvents.h"

#include <string_view>

namespace game {

/// Work of higher folders that a state of the client must wait for: what is set up once when the user interface is
/// there (eGameState::Download), or the hub with its managers (eGameState::Start), or loaded after each login
/// (eGameState::Login) or just before the game's flow (eGameState::LoadGame). Each is a constant of its source file:
///
///     static const StateStep scenes(eGameState::Login, "scenes", [](const QZ::Action<bool>& done) { … });
///
/// The step calls done(true) when it has finished. After done(false) it is called again, once the player agrees. Each
/// login begins with an empty scene, so the objects of Download and Start steps must be kept across levels.
class StateStep {
public:
    using Run = void (*)(const QZ::Action<bool>& done);
    /// Throws for a state that runs no steps.
    StateStep(eGameState state, std::string_view name, Run run);

    /// Runs the steps of a state one after the other, ordered by name.
    static Task RunAll(eGameState state);
};

}  // namespace game
