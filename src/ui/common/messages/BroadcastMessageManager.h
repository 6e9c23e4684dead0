#pragma once

#include "service/Manager.h"
#include "shell/refresh/DeltaActionExcuter.h"

#include <string>

namespace game {

/// Shows what the server announces to all players: at once, or as a tip that repeats within a window of time.
class BroadcastMessageManager : public QZ::Lumox::Manager {
    MANAGER(BroadcastMessageManager, QZ::Lumox::Manager)
public:
    /// Shows a numbered message: {"id": 901033, "param": ["Mira", 2001]}.
    static void ShowWordMessage(const Value& payload);
    /// Shows a text in each kind listed: {"type": [5, 6], "localize": {"id": "{0} has won", "param": ["Mira"]}}.
    static void ShowNormalMessage(const Value& payload);
    /// The text of an "ID_" key or the name of an equipment id; anything else as it is.
    static std::string GetString(const std::string& id);
    /// The text of a "localize" table, filled with its parameters.
    static std::string LocalizeString(const Value& content);

    /// Registers the tips of the login data.
    void OnLoggedIn() override;
    void Async(const std::string& message, const Value& payload) override;
};

/// Shows a repeating tip once.
class DeltaTipAction : public DeltaAction {
    DESCRIBE(DeltaTipAction, DeltaAction)
public:
    void Excute(const Value& data) override;
};

}  // namespace game
