#pragma once

#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"
#include "shell/events/GameStateEvents.h"

#include <string>

namespace game {

/// The names are those of the folders with the platforms' bundles.
ENUM(BuildPlatform, WebPlayer = 0, Standalones, IOS, Android, WP8)

/// Base of the client's states: each step of the start, and the running game. A class names its state:
///
///     class GameStateLogin : public GameState {
///     public:
///         static constexpr eGameState kState = eGameState::Login;
///
/// Each time a state is entered, a new object is created. When the state ends, its tasks are stopped and callbacks to
/// its methods are dropped.
class GameState : public Tracked {
public:
    /// The state's work. After entering the next state it must return.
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
    /// Frees the assets that nobody uses after the last level.
    static void PostLoadCleanUp();

    /// Waits a moment, in case the problem passes by itself, then asks the player to try again.
    static Task ShowNetworkRetryDialog(std::string textId = "ID_LUMOX_NETWORK_RETYR");
    /// Asks whether the download may use mobile data, and tells whether the player has agreed.
    static Answer<bool> ShowNetworkConfirmDialog();

protected:
    static Task ShowLoadingScreen();

    // These two repeat the dialog until there is a network.

    static Task BlockForNetworkWithDialog();
    /// Also asks the player to agree to a download over mobile data.
    static Task BlockForLocalAreaNetworkWithDialog();

    /// Creates the object that this state needs from its template. On a failure the player is asked to try again, until
    /// it works.
    Task LoadObject(std::string name);
    /// Destroyed with the state.
    Ref<SceneObject> object;

private:
    friend class GameStateManager;
};

/// Does nothing. It stands for the time before the first state begins.
class GameStateDebugStartScreen : public GameState {
public:
    static constexpr eGameState kState = eGameState::DebugStartScreen;
    Task Start() override { co_return; }
};

}  // namespace game
