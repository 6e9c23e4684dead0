#pragma once

#include "shell/boot/GameState.h"

#include <cstdint>
#include <optional>

namespace game {

/// The running game. The state machine of the object "GameFlowControl" leads it from view to view, until the session
/// ends.
class GameStateLoadGame : public GameState {
public:
    static constexpr eGameState kState = eGameState::LoadGame;

    Task Start() override;
    void End() override;

    /// Null while it is loaded.
    StateMachine* GetFlow() const;

private:
    void ScheduleLocalNotification();
};

/// Who knows what reminders say and when they come. Without an answer to the time there is no reminder.
struct ReminderHooks {
    /// Seconds from now, by the name in the configuration of the mines.
    Delegate<std::optional<int32_t>(const std::string& name)> getDelay;
    /// By the number of the message; "" for the usual text.
    Delegate<std::string(int32_t message)> getText;
};
ReminderHooks& GetReminderHooks();

}  // namespace game
