#pragma once

#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"
#include "shell/events/GameState.h"

#include <string>

namespace game {

/// Base of what the client does as a whole: each step of the start, and the running game. A class says which one it is:
///
///     class GameStateLogin : public GameState {
///     public:
///         static constexpr eGameState kState = eGameState::Login;
///
/// There is a new object for each time that a state is entered. Its tasks end with the state, and its methods aren't
/// called any more.
class GameState : public Tracked {
public:
    /// The state's work. It may enter the next state, and must return then.
    virtual Task Start() = 0;
    virtual void Update() {}
    virtual void End() {}
    virtual void OnPause(bool /*paused*/) {}
    virtual void OnFocus(bool /*hasFocus*/) {}

    /// Frees what the last level has left unused.
    static void PostLoadCleanUp();

    /// Asks the player to try again, after a moment in which the trouble may pass by itself.
    static Task ShowNetworkRetryDialog(std::string textId = "ID_LUMOX_NETWORK_RETYR");

protected:
    static Task ShowLoadingScreen();

    // Both ask the player again and again while there is no network.

    static Task BlockForNetworkWithDialog();
    /// Also lets the player agree to a download that his phone company may charge for.
    static Task BlockForLocalAreaNetworkWithDialog();

    /// Makes the object that this state can't do without from its template. The player is asked to try again until that
    /// works.
    Task LoadObject(std::string name);
    /// It goes with the state.
    Ref<SceneObject> object;

private:
    friend class GameStateManager;
};

}  // namespace game
