#pragma once

#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"
#include "shell/events/GameState.h"

#include <string>

namespace game {

/// Its name is that of the folder with the platform's bundles.
ENUM(BuildPlatform, WebPlayer = 0, Standalones, IOS, Android, WP8)

/// Base of the client's states: each step of the start, and the running game. A class names its state:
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

    /// The platform whose bundles the client uses, and the one that it runs on.
    static BuildPlatform GetCurrentBuildPlatform() { return BuildPlatform::Android; }
    static BuildPlatform GetRuntimeBuildPlatform() { return BuildPlatform::Standalones; }

    virtual void LoadLevel(const std::string& levelName);
    virtual void LoadLevelAdditive(const std::string& levelName);
    /// Frees what the last level has left unused.
    static void PostLoadCleanUp();

    /// Asks the player to try again, after a moment in which the trouble may pass by itself.
    static Task ShowNetworkRetryDialog(std::string textId = "ID_LUMOX_NETWORK_RETYR");
    /// Asks whether the download may use mobile data, and tells whether the player has agreed.
    static Answer<bool> ShowNetworkConfirmDialog();

protected:
    static Task ShowLoadingScreen();

    // These two repeat the dialog until there is a network.

    static Task BlockForNetworkWithDialog();
    /// Also asks the player to agree to a download over mobile data.
    static Task BlockForLocalAreaNetworkWithDialog();

    /// Makes the object that this state can't do without from its template. The player is asked to try again until that
    /// works.
    Task LoadObject(std::string name);
    /// It goes with the state.
    Ref<SceneObject> object;

private:
    friend class GameStateManager;
};

/// Does nothing. The client is in it, by name, until its first state begins.
class GameStateDebugStartScreen : public GameState {
public:
    static constexpr eGameState kState = eGameState::DebugStartScreen;
    Task Start() override { co_return; }
};

}  // namespace game
