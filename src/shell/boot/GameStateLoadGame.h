#pragma once

#include "shell/boot/GameState.h"

#include <cstdint>

namespace game {

/// The running game. The state machine of the object "GameFlowControl" leads it from view to view, until the session
/// ends.
class GameStateLoadGame : public GameState {
public:
    static constexpr eGameState kState = eGameState::LoadGame;

    Task Start() override;
    void Update() override;
    void End() override;

    /// Null while it is loaded.
    StateMachine* GetFlow() const;

private:
    void ScheduleLocalNotification();
};

/// The message templates lie above this folder, and fill this in.
struct ReminderHooks {
    /// By the number of the message; "" for the usual text.
    Delegate<std::string(int32_t message)> getText;
};
ReminderHooks& GetReminderHooks();

}  // namespace game
