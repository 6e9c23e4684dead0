#pragma once

#include "service/Manager.h"
#include "service/login/Account.h"
#include "service/login/GameWorld.h"
#include "service/login/LoginAPI.h"
#include "service/login/LoginConfig.h"
#include "service/login/LoginState.h"

#include <memory>
#include <string>
#include <vector>

namespace QZ::Lumox {

/// Logs the player in, and keeps the login's data for the rest of the game.
///
/// Enumerate logs in a player whom an authenticator remembers; otherwise the listener shows the login methods and calls
/// Login. The listener then shows the worlds and calls EnterGame, unless the player returns to the last one. Each step
/// that fails ends in the listener's OnLoginFailed, unless an error handler of the Api has dealt with the refusal.
/// A new call replaces a login that is under way.
class LoginManager : public SubSystem {
    MANAGER(LoginManager, SubSystem)
public:
    void Enumerate();
    void Login(const std::string& authenticator);
    void Login(const Authenticator& authenticator);
    /// The data are "worldId" and, for a new character, its name and type.
    void EnterGame(const Table& characterData);

    Lumox::LoginState LoginState() const { return state; }
    /// Null until the player has entered a world.
    const std::shared_ptr<User>& LocalUser() const { return localUser; }
    Id LocalUserId() const { return localUser ? localUser->Id : Id::Null; }
    /// Null until the server has accepted the login.
    Lumox::Account* Account() const { return account.get(); }
    /// The login reply's data for each feature: "chat", "alliance" and so on. Features may take their entry out.
    Table& LoginData() { return loginData; }
    /// The same for the features of the mine.
    Table& JqData() { return jqData; }
    /// Sorted by id.
    const std::vector<GameWorld>& GameWorlds() const { return gameWorlds; }
    /// Raised when the next player must find nothing of the last one: at a logout, and when somebody else has signed in
    /// after a lost connection. That is before any of the new player's data arrive.
    Action<> OnPlayerLeft;
    /// Makes it the only world that is flagged as default.
    void ChooseWorld(int32_t worldId);
    /// The server's notice for all players who log in.
    std::string& Notice() { return notice; }
    /// The player's location, as detected by the server.
    const std::string& Geo() const { return geo; }

    /// The login methods that work on this device. Empty before the first login.
    const std::vector<std::shared_ptr<Authenticator>>& Authenticators() const { return authenticators; }
    std::shared_ptr<Authenticator> GetAuthenticator(std::string_view name) const;
    bool HasAuthenticator(std::string_view name) const;
    /// Lets the game show the publisher's login.
    void EnterYQLogin(const Value& parameter);

    /// Calls back with true if the player was renamed.
    void SetName(const std::string& name, const Action<bool>& callback);
    void CheckName(const std::string& name, const LoginAPI::Callback& callback) { api->CheckName(name, callback); }
    void ChangeUser(const std::string& characterId, const LoginAPI::Callback& callback) {
        api->ChangeUser(characterId, callback);
    }
    void DebugResetWorldUser(const Table& characterData, const LoginAPI::Callback& callback) {
        api->ResetWorldUser(characterData, callback);
    }
    /// Calls back with an error or the URL of the support page.
    void GetSupportUrl(const Action<std::string, std::string>& callback);
    LoginAPI& Api() const { return *api; }

    void Initialize(const Config& config) override;
    void Disconnect(bool isLogout) override;
    void Async(const std::string& message, const Value& payload) override;

private:
    void Begin(Task steps);
    Task Run(Task steps);
    void Fail(const std::string& error);
    void DemandUpdate(const std::string& storeUrl);
    void SetState(Lumox::LoginState value);
    void Tell(const Action<LoginListener&>& event) const;

    // The steps of a login. A step that fails throws, which ends the login.

    Task SetUpAuthenticators();
    Task LogInSilently();
    Task LogIn(std::string name);
    Task LogInToServer(std::string authenticator);
    Task EnterWorld(Table characterData);

    std::string ChooseRemembered() const;
    void TakeAccount(const Value& reply);
    void TakeUser(const Value& data);
    void ForgetPlayer();

    LoginConfig config;
    std::unique_ptr<LoginAPI> api;
    Lumox::LoginState state = Lumox::LoginState::Disconnected;
    TaskHandle login;
    int loginCount = 0;

    /// None before the first login.
    std::vector<std::shared_ptr<Authenticator>> authenticators;
    /// The authenticators' credentials, by their names.
    Table credentials;
    /// The authenticator of the last successful login.
    std::string lastAuthenticator;

    std::shared_ptr<User> localUser;
    std::unique_ptr<Lumox::Account> account;
    /// The id of the last account, which outlasts a lost connection.
    int64_t lastAccountId = 0;
    /// The last player, whose requests may outlast a lost connection.
    Id lastUserId;
    std::vector<GameWorld> gameWorlds;
    Table loginData;
    Table jqData;
    std::string geo;
    std::string notice;
};

}  // namespace QZ::Lumox
