#include "shell/boot/GameStateLogin.h"

#include "content/bundles/AssetManager.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/scene/World.h"
#include "gamedata/PlayerData.h"
#include "playerdata/tree/SessionGap.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "service/Hub.h"
#include "service/Request.h"
#include "service/login/Authenticator.h"
#include "service/login/LoginManager.h"
#include "shell/boot/GameEngine.h"
#include "shell/boot/GameScreens.h"
#include "shell/boot/GameStateLoadGame.h"
#include "shell/boot/GameStateManager.h"
#include "shell/boot/StateStep.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"
#include "shell/hierarchy/AudioHierarchyHelper.h"
#include "shell/hierarchy/ScreenStack.h"

namespace game {

using namespace QZ;
using namespace QZ::Lumox;

/// Opens one of the account's screens instead of the loading screen.
static void Open(const std::string& view, const Value& parameter = {}) {
    EventManager::Raise(ShowMenu{.menuName = view, .menuParam = parameter, .queue = true});
    GetGameScreens().hideLoadingScreen();
}

static void GoOnAfterError(const std::string& view) {
    // A ban can arrive before the list of worlds. Without the log-out, the banned account would be tried again.
    if (view == "EnterGameUI" && LoginManager::Instance().GameWorlds().empty()) Hub::Instance().Disconnect(true);
    else Open(view);
}

/// Removes everything of the last session, so that the next player finds nothing of it.
static void ForgetLastPlayer() {
    World::Get().Clear();
    ResetAccountGlobals();
    VQ::AssetManager::UnloadUnusedAssets();
}

Task GameStateLogin::Start() {
    ForgetLastPlayer();
    co_await ShowLoadingScreen();
    co_await BlockForNetworkWithDialog();
    if (auto* sounds = AudioHierarchyHelper::Instance()) sounds->Reload();
    // Its components open the login screens.
    co_await LoadObject("UI_Login");

    LoginListenerCorvane& listener = *GameEngine::Instance().LoginListener;
    listener.ResolveMultipleAuthenticatorsEvent.Add(this, &GameStateLogin::OnResolveMultipleAuthenticators);
    listener.ResolveYQLoginEvent.Add(this, &GameStateLogin::OnResolveYQLogin);
    listener.AuthorizedEvent.Add(this, &GameStateLogin::OnAuthorized);
    listener.LoginEvent.Add(this, &GameStateLogin::OnLogin);
    listener.LoginFailedEvent.Add(this, &GameStateLogin::OnLoginFailed);
    listener.UpdateEvent.Add(this, &GameEngine::ShowRequiredUpdate);
    LoginManager::Instance().Api().ErrorHandler.Add(this, &GameStateLogin::OnApiError);
    LoginManager::Instance().Enumerate();
}

void GameStateLogin::OnResolveMultipleAuthenticators(const LoginListenerCorvane::Authenticators& authenticators) {
    Debug::Log("GameStateLogin.OnResolveMultipleAuthenticators: {0} authenticators", authenticators.size());
    Open("AthenticatorSelect");
}

void GameStateLogin::OnResolveYQLogin(const Value& parameter) {
    Debug::Log("GameStateLogin.OnResolveYQMuthUIEvent");
    Open("AccountUI", parameter);
}

/// Screens that close after a log-out still send something. The answer may come when the last player is forgotten
/// already, but not after the next login's.
static void ForgetLateAnswers() {
    GetPlayerData().Clear();
    if (auto* data = Hub::Instance().GetManager<GameDataLumoxManager>()) data->Disconnect(false);
}

void GameStateLogin::OnAuthorized(Authenticator& authenticator, Account&) {
    Debug::Log("GameStateLogin.OnAuthorized: authenticator = {0}", authenticator.Name());
    ForgetLateAnswers();
    IsBetweenSessions() = false;
    if (LoginManager::Instance().GameWorlds().empty()) LoginManager::Instance().EnterGame({});
    else Open("EnterGameUI");
}

/// Takes the data of the next attempt. The failed one has left no screens that could still write theirs.
static void LogInAgain() {
    IsBetweenSessions() = false;
    LoginManager::Instance().Enumerate();
}

void GameStateLogin::OnLoginFailed(const std::string& error) {
    GetScreenStackHooks().exit();
    GetGameScreens().showLoadingScreen({});
    Debug::LogWarning("OnLoginFailed: login error = {0}", error);
    if (error.empty()) {
        engine::StartTask(
            []() -> Task {
                co_await Seconds(0.03f);
                LogInAgain();
            },
            this);
        return;
    }
    const std::string text = error.starts_with("ID_") ? Localizer::GetString(error) : error;
    const auto onAnswer = [](bool accepted) {
        if (accepted) return LogInAgain();
        // Otherwise a remembered player whom the server refuses could never choose another account.
        Hub::Instance().Disconnect(true);
    };
    GetGameScreens().showDialog(Dialog::Confirm(text, {this, onAnswer}));
}

bool GameStateLogin::OnApiError(Response& response, eResponseCode code) {
    const std::string error = response.error.ToText();
    std::string nextView;
    if (code == eResponseCode::UserNameExists || error == "ID_LUMOX_ERROR_NAME_TAKEN") nextView = "New_UI_NameSelector";
    if (error == "ID_LUMOX_ERROR_TEMP_BANNED" || error == "ID_LUMOX_ERROR_BANNED") nextView = "EnterGameUI";
    if (nextView.empty()) return false;
    // A new account sends no name, so the error doesn't mean that a name is taken: the account needs a character.
    if (nextView == "New_UI_NameSelector" && !response.request->data()["userName"]) {
        Open(nextView);
        return true;
    }
    GetGameScreens().showDialog(
        Dialog::Error(response.localizedError(), {this, [nextView] { GoOnAfterError(nextView); }}));
    return true;
}

void GameStateLogin::OnLogin() {
    LoginManager& login = LoginManager::Instance();
    // A player who chooses a world after a lost connection enters it without a new login, and so without account data.
    const Account* account = login.Account();
    Debug::Log("GameStateLogin.OnLogin: account = {0} user ={1}", account ? account->AccountId : 0,
               login.LocalUserId().ToString());
    engine::StartTask(WaitForReady(), this);
}

Task GameStateLogin::WaitForReady() {
    Debug::Log("[GameStateLogin]WaitForReady: Start to wait");
    // The hub tells this state first. The managers must have handled the login, too, before the game starts.
    co_await NextFrame();
    co_await StateStep::RunAll(kState);
    Debug::Log("[GameStateLogin]WaitForReady: Ready to play.");
    GameStateManager::Instance()->SetGameState<GameStateLoadGame>();
}

}  // namespace game
