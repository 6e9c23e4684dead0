#pragma once

#include "shell/boot/GameState.h"

#include <concepts>
#include <memory>
#include <vector>

namespace game {

/// Leads the client from its start to the running game, one state after the other.
class GameStateManager : public Component {
    DESCRIBE(GameStateManager, Component)
public:
    /// Creates the manager, which enters the download state.
    static void Initialize();
    /// Null before that.
    static GameStateManager* Instance();

    eGameState State() const { return stateId; }
    /// The current state when it is of this class, or null.
    template <class T>
    T* GetGameState() const {
        return dynamic_cast<T*>(state.get());
    }

    /// Ends the current state with all its tasks, and enters a new one. The transition gets the new state before the
    /// old one ends.
    template <std::derived_from<GameState> T>
    void SetGameState(const Delegate<void(T&)>& transition = {}) {
        auto next = std::make_unique<T>();
        transition(*next);
        Enter(std::move(next), T::kState);
    }

    /// Stops all tasks and calls of the current state, because the session that it needs has ended. The state object
    /// stays until the next state begins.
    void StopState();
    /// Ends the current state before the next one begins. State() still returns its id.
    void EndState();

    /// The level that the next state loads, if that state needs one.
    std::string LevelToLoad;

    /// The player watches a fight.
    static bool IsInCombatView();

    /// True if a real-time session is running. The hub's configuration never starts one.
    static bool HasLumoxGame() { return false; }

    void OnPause(bool paused) override;
    void OnFocusChanged(bool hasFocus) override;
    void OnCreated() override;
    void OnFrame() override;

private:
    void Enter(std::unique_ptr<GameState> next, eGameState id);

    eGameState stateId = eGameState::DebugStartScreen;
    std::unique_ptr<GameState> state;
    /// The next state is often entered from a method of the old one, which must stay in memory until that method has
    /// returned.
    std::vector<std::unique_ptr<GameState>> ended;
};

}  // namespace game
