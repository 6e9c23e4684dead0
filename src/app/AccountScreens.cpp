/*
 * Answers requests for login menus without showing any: a listener logs in by device or enters a
 * world one frame later. Requests for other menus are left unanswered.
 */
#include "app/AccountScreens.h"

#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "service/login/Authenticator.h"
#include "service/login/LoginManager.h"
#include "shell/boot/GameScreens.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"

#include <algorithm>

namespace game {

using namespace QZ::Lumox;

static void EnterUsualWorld() {
    const auto& worlds = LoginManager::Instance().GameWorlds();
    const auto usual = std::ranges::find(worlds, true, &GameWorld::Default);
    // The list must not be empty, since the first world is the fallback.
    const GameWorld& world = usual == worlds.end() ? worlds.front() : *usual;
    QZ::Debug::Log("There is no screen to choose a world yet: entering {0}", world.Name);
    LoginManager::Instance().EnterGame({{"worldId", world.Id}});
}

static void Answer(const ShowMenu& menu) {
    if (menu.menuName == "AccountUI") return QZ::Debug::LogWarning("There is no screen {0} yet", menu.menuName);
    const bool choosesWorld = menu.menuName == "EnterGameUI";
    if (!choosesWorld && menu.menuName != "AthenticatorSelect") return;
    // Set at once, so whoever raised the event can see the answer on return. The lambda copies the
    // flag, since the event may be gone by the next frame.
    menu.isAnswered = true;
    // Whoever has asked hides the loading screen first.
    QZ::Coroutines::NextFrame([choosesWorld] {
        GetGameScreens().showLoadingScreen({});
        choosesWorld ? EnterUsualWorld() : LoginManager::Instance().Login("device");
    });
}

void StandInForAccountScreens() {
    EventManager::AddListener<ShowMenu>(&Answer);
}

}  // namespace game
