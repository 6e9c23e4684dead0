#pragma once

#include "core/runtime/Action.h"
#include "service/login/Account.h"
#include "service/login/GameWorld.h"

namespace game {

/// The first world that is flagged as default; null if none is.
const QZ::Lumox::GameWorld* FindChosenWorld();

/// The account's first character in a world; null if it has none, or if there is no account.
std::shared_ptr<QZ::Lumox::User> FindCharacter(const QZ::Lumox::Account* account, int32_t worldId);

/// Closes all screens, and runs the last step of the login behind the loading screen.
void LeaveLoginScreens(const QZ::Action<>& enterGame, bool showBlock);

}  // namespace game
