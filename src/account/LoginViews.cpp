#include "engine/scene/SceneObject.h"
#include "service/Hooks.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameStateEvents.h"
#include "shell/events/ScreenEvents.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/menus/MenuCreator.h"

#include <algorithm>

namespace game {

namespace {

/// The login requests these views by events, which only reach views that have a creator.
constexpr std::string_view kLoginViews[] = {"AthenticatorSelect", "AccountUI",    "EnterGameUI",
                                            "NoticeUI",           "ServerSelect", "New_UI_NameSelector"};

void CreateOnDemand(const ShowMenu& request) {
    if (request.isAnswered || std::ranges::find(kLoginViews, request.menuName) == std::end(kLoginViews)) return;
    GlobalMenuManager* menus = GlobalMenuManager::Instance();
    if (!menus || menus->HasMenuCreator(request.menuName)) return;
    auto& creator = SceneObject::Create(request.menuName, &menus->GetSceneObject()).Add<MenuCreator>();
    menus->AddCreator(creator);
    request.isAnswered = true;
    creator.CreateMenu(request.menuParam, request.queue);
}

/// The views contain a password, codes and an account's worlds, which the next player must not see.
void DestroyAfterLogin(const GameStateChangedEvent& change) {
    GlobalMenuManager* menus = change.oldState == eGameState::Login ? GlobalMenuManager::Instance() : nullptr;
    if (!menus) return;
    for (const std::string_view name : kLoginViews) {
        const SceneObject* place = menus->GetSceneObject().FindPath(name);
        if (auto* creator = place ? place->Get<MenuCreator>() : nullptr) creator->CloseAndDestroyMenu();
    }
}

const QZ::Lumox::HubStart start("LoginViews", [](const QZ::Lumox::Config&) {
    EventManager::AddListener<ShowMenu>(&CreateOnDemand);
    EventManager::AddListener<GameStateChangedEvent>(&DestroyAfterLogin);
});

}  // namespace

}  // namespace game
