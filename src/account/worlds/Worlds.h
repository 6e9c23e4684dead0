#pragma once

#include "core/runtime/Action.h"
#include "service/login/Account.h"
#include "service/login/GameWorld.h"

namespace game {

/// The first world with the flag Default; null if there is none.
const QZ::Lumox::GameWorld* FindChosenWorld();

/// The account's first character in a world; null if there is no character or no account.
std::shared_ptr<QZ::Lumox::User> FindCharacter(const QZ::Lumox::Account* account, int32_t worldId);

/// Closes all screens, and calls enterGame behind the loading screen.
void LeaveLoginScreens(const QZ::Action<>& enterGame, bool showBlock);

}  // namespace game
