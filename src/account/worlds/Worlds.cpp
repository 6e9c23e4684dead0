/*
 * Looks up the chosen world and the account's character in a world, and leads from the login
 * screens into the game.
 */
#include "account/worlds/Worlds.h"

#include "service/login/LoginManager.h"
#include "ui/framework/stack/UIStack.h"

#include <algorithm>

namespace game {

using namespace QZ::Lumox;

// The pointer refers to an element of the login's list, so don't keep it after the worlds are
// loaded again.
const GameWorld* FindChosenWorld() {
    const auto& worlds = LoginManager::Instance().GameWorlds();
    const auto chosen = std::ranges::find(worlds, true, &GameWorld::Default);
    return chosen == worlds.end() ? nullptr : &*chosen;
}

std::shared_ptr<QZ::Lumox::User> FindCharacter(const Account* account, int32_t worldId) {
    if (!account) return nullptr;
    const auto found = std::ranges::find(account->Users, worldId, &QZ::Lumox::User::WorldId);
    return found == account->Users.end() ? nullptr : *found;
}

void LeaveLoginScreens(const QZ::Action<>& enterGame, bool showBlock) {
    UIStack& stack = *UIStack::Instance();
    stack.ExitStack(true);
    stack.ShowLoadingScreen(enterGame, true, false, showBlock);
}

}  // namespace game
