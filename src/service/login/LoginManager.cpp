/*
 * Runs a login as a chain of coroutine steps: set up the authenticators, get credentials, ask the
 * server, enter a world. Begin stops the chain under way and starts a new one; a step hands an
 * Answer's callback to a request and awaits it, and an error thrown by a step reaches the listener
 * through Run and Fail. Where the player must choose, the chain tells the listener and ends, and
 * the listener's call of Login or EnterGame begins another. A disconnect without a logout keeps
 * the player and the credentials, so that the next login can return to the same world.
 */
#include "service/login/LoginManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "engine/device/Phone.h"
#include "service/Hooks.h"
#include "service/Hub.h"
#include "service/login/Authenticator.h"
#include "service/login/DataCache.h"
#include "service/login/LoginListener.h"
#include "service/login/UserManager.h"

#include <algorithm>

namespace QZ::Lumox {

DESCRIBE_MEMBERS(LoginManager)

using Stage = Lumox::LoginState;

namespace {

constexpr auto kUnknownError = "ID_LUMOX_ERROR_UNKNOWN";

/// Thrown to end a login with this error.
struct Failure {
    std::string error;
};

// An empty string means success. Call it only in steps that run under Run, which catches the
// Failure.
void Check(const std::string& error) {
    if (!error.empty()) throw Failure{error};
}

}  // namespace

void LoginManager::Initialize(const Config& all) {
    config = all.LoginConfig;
    // Tell dereferences the listener without a check, so a missing one must stop the game's start
    // here.
    if (!config.Listener) throw std::invalid_argument("Missing Login Listener");
    api = std::make_unique<LoginAPI>(Hub::Instance().ApiEndPoint());
}

void LoginManager::Enumerate() {
    Begin(LogInSilently());
}
void LoginManager::Login(const std::string& authenticator) {
    Begin(LogIn(authenticator));
}
void LoginManager::Login(const Authenticator& authenticator) {
    Login(authenticator.Name());
}
void LoginManager::EnterGame(const Table& characterData) {
    Begin(EnterWorld(characterData));
}

// The steps run inside StartTask up to their first wait, and the listener may call back in from
// there. If call 1 does so, the inner call raises loginCount to 2 and stores its own handle; the
// outer one then sees 1 != 2 and must not overwrite it.
void LoginManager::Begin(Task steps) {
    login.Stop();
    const int number = ++loginCount;
    const TaskHandle begun = StartTask(Run(std::move(steps)));
    // The listener may already have started another login.
    if (number == loginCount) login = begun;
}

// Any exception other than a Failure is logged and reported as kUnknownError, so the listener gets
// no internal details.
Task LoginManager::Run(Task steps) {
    std::string error = kUnknownError;
    try {
        co_await std::move(steps);
        co_return;
    } catch (const Failure& failure) {
        error = failure.error;
    } catch (...) {
        LogCaught("The login");
    }
    Fail(error);
}

// The player is forgotten before the listener hears of it, so a new attempt from inside
// OnLoginFailed asks for a world again. Such an attempt has raised loginCount, and its state must
// not be overwritten with Disconnected.
void LoginManager::Fail(const std::string& error) {
    Debug::LogError("LoginManager: Login Failed!: {0}", error);
    localUser = nullptr;
    const int failed = loginCount;
    Tell([&](LoginListener& listener) { listener.OnLoginFailed(error); });
    // The listener may try again at once.
    if (failed == loginCount) SetState(Stage::Disconnected);
}

// Returns normally instead of throwing, so the listener gets OnUpdateRequired without an
// OnLoginFailed after it.
void LoginManager::DemandUpdate(const std::string& storeUrl) {
    localUser = nullptr;
    Tell([&](LoginListener& listener) { listener.OnUpdateRequired(storeUrl); });
    SetState(Stage::Disconnected);
}

// The hub hears of changes only, except for LoggedIn, which it hears of each time. The new state
// is already stored when the hub is called.
void LoginManager::SetState(Stage value) {
    if (std::exchange(state, value) != value || value == Stage::LoggedIn) Hub::Instance().OnLoginStateChanged(value);
}

void LoginManager::Tell(const Action<LoginListener&>& event) const {
    Guarded("The login listener", [&] { event(*config.Listener); });
}

// Does its work once: later logins find the list filled and send no init request. The list is
// built aside and stored at the end, so a set-up that fails or is stopped halfway starts over at
// the next login.
Task LoginManager::SetUpAuthenticators() {
    if (!authenticators.empty()) co_return SetState(Stage::Initialized);
    SetState(Stage::Initializing);
    Answer<std::string, Value> reply;
    api->Init(reply.Callback());
    const auto& [error, data] = co_await reply;
    Check(error);

    geo = Dot::String("geo", data, geo);
    std::vector<std::shared_ptr<Authenticator>> valid;
    for (const auto make : config.Authenticators) {
        const auto authenticator = make();
        const std::string name = authenticator->Name();
        // The server must switch a method on, as with "auth.device"; a missing flag counts as off.
        if (!Dot::Bool("auth." + name, data, false)) continue;
        Answer<std::string, bool> ready;
        authenticator->Init(Dot::Object(name, data), ready.Callback());
        const auto& [initError, isValid] = co_await ready;
        // An error ends the whole login, while a method that is merely not valid is left out.
        Check(initError);
        if (!isValid) continue;
        Debug::Log("LoginManager: Adding authenticator: " + name);
        valid.push_back(authenticator);
    }
    if (valid.empty()) {
        LogError("LoginManager: No valid authenticators found!");
        throw Failure{kUnknownError};
    }
    authenticators = valid;
    SetState(Stage::Initialized);
    co_await NextFrame();
}

Task LoginManager::LogInSilently() {
    co_await SetUpAuthenticators();
    Debug::Log("InitAuthorizes: Init ok, silent authorize ...");
    Table remembered;
    for (const auto& authenticator : authenticators) {
        Answer<std::string, Value> answer;
        authenticator->Authenticate(true, answer.Callback());
        const auto& [error, data] = co_await answer;
        Check(error);
        // Even an empty table counts as remembered; only a null value means that the method
        // doesn't know the player.
        if (data) remembered.Set(authenticator->Name(), data);
    }
    credentials = remembered;
    if (remembered.Empty()) {
        Tell([&](LoginListener& listener) { listener.OnEnumerate(authenticators); });
        co_return;
    }
    const std::string best = ChooseRemembered();
    Debug::Log("InitAuthorizes: Choose best authenticator = {0} to login ...", best);
    // LogIn asks the chosen authenticator once more, this time not silently.
    co_await LogIn(best);
}

// Needs at least one entry in the credentials. Equal quality keeps the earlier one: with a = 1, b
// = 2, c = 2 the result is b. The search stops as soon as the best so far is the method of the
// last successful login, so after a login by a, the result is a.
std::string LoginManager::ChooseRemembered() const {
    std::shared_ptr<Authenticator> best;
    for (const auto& [name, data] : credentials) {
        const auto next = GetAuthenticator(name);
        if (!best || (next->IsLoggedIn() && next->Quailty() > best->Quailty())) best = next;
        if (best->Name() == lastAuthenticator) break;
    }
    return best->Name();
}

// The name is taken by value, because the coroutine outlives the caller's string.
Task LoginManager::LogIn(std::string name) {
    co_await SetUpAuthenticators();
    const auto authenticator = GetAuthenticator(name);
    if (!authenticator) throw Failure{kUnknownError};
    SetState(Stage::Authenticating);
    Answer<std::string, Value> answer;
    authenticator->Authenticate(false, answer.Callback());
    const auto& [error, data] = co_await answer;
    Check(error);
    if (!data) {
        Debug::Log("Login: authenticater {0} need relogin", name);
        // Thrown directly, as Check lets an empty error pass; the listener gets OnLoginFailed with
        // an empty text.
        throw Failure{""};
    }
    credentials.Set(name, data);
    co_await LogInToServer(name);
}

Task LoginManager::LogInToServer(std::string authenticator) {
    Answer<std::string, Value> preLogin;
    api->PreLogin(preLogin.Callback());
    const auto& [refusal, facts] = co_await preLogin;
    const std::string storeUrl = refusal.empty() ? "" : Dot::String("url", facts, "");
    // Must come before Check, which would turn the demand for an update into an ordinary failure.
    if (!storeUrl.empty()) co_return DemandUpdate(storeUrl);
    Check(refusal);

    Answer<std::string, Value> reply;
    api->Login(authenticator, credentials, {{"salt", Dot::String("salt", facts, "")}}, reply.Callback());
    const auto& [error, data] = co_await reply;
    Check(error);
    lastAuthenticator = authenticator;
    SetState(Stage::Authenticated);
    TakeAccount(data);
    // After a lost connection, the player returns to the same world.
    if (localUser) co_return co_await EnterWorld({{"worldId", localUser->WorldId}});
    Tell([&](LoginListener& listener) { listener.OnAuthorized(*GetAuthenticator(authenticator), *account); });
}

void LoginManager::TakeAccount(const Value& reply) {
    account = std::make_unique<Lumox::Account>(Dot::Find("account", reply), UserManager::Instance(), *this);
    // After a lost connection, somebody else may log in.
    if (account->AccountId != lastAccountId) ForgetPlayer();
    lastAccountId = account->AccountId;

    gameWorlds.clear();
    for (const Value& world : Dot::Array("worldlist", reply)) gameWorlds.emplace_back(world);
    std::ranges::stable_sort(gameWorlds, {}, &GameWorld::Id);
    notice = Dot::String("notice.content", reply, "");

    const auto chosen = std::ranges::find(gameWorlds, true, &GameWorld::Default);
    // If the server's default world is still the player's, localUser becomes the account's own
    // entry with the same id. If the account has none, it becomes null, and LogInToServer lets the
    // player choose a world.
    if (!localUser || chosen == gameWorlds.end() || chosen->Id != localUser->WorldId) return;
    const auto isLocal = [&](const std::shared_ptr<User>& user) { return user->Id == localUser->Id; };
    const auto known = std::ranges::find_if(account->Users, isLocal);
    localUser = known == account->Users.end() ? nullptr : *known;
}

// The event comes last, so that its handlers already see no player and no mine data.
void LoginManager::ForgetPlayer() {
    localUser = nullptr;
    jqData = {};
    OnPlayerLeft();
}

// An id that isn't in the list leaves no world flagged.
void LoginManager::ChooseWorld(int32_t worldId) {
    for (GameWorld& world : gameWorlds) world.Default = world.Id == worldId;
}

Task LoginManager::EnterWorld(Table characterData) {
    // After a refusal, the player may choose again without a new login.
    SetState(Stage::Authenticated);
    auto* cache = Hub::Instance().GetManager<DataCache>();
    if (cache) {
        // The tables are loaded first, as the versions sent to the server describe what is loaded.
        cache->LoadAll();
        characterData.Set("versions", cache->GetVersions());
    }
    Answer<std::string, Value> reply;
    api->LoginData(characterData, reply.Callback());
    const auto& [error, data] = co_await reply;
    Check(error);
    if (!data) {
        // An error handler leads the player on: to the creation of a character, for example.
        localUser = nullptr;
        co_return;
    }
    TakeUser(data);

    // Copied out before the removal, since ProcessCaches still needs them while loginData keeps
    // only the features' entries.
    const Value configs = loginData["configs"];
    loginData.Remove("configs");
    if (cache) {
        Answer<std::string> processed;
        cache->ProcessCaches(configs, processed.Callback());
        Check(co_await processed);
    }
    Answer<std::string, Value> mines;
    api->LoadData(mines.Callback());
    // An error is no reason to end the login: the game works without these data.
    const auto& [minesError, minesData] = co_await mines;
    // Without a table in the reply the old data stay, which is why ForgetPlayer has to empty them
    // for another account.
    jqData = Dot::Object("", minesData, jqData);
    SetState(Stage::LoggedIn);
    engine::GetPhone().attribution.Report("af_login");
}

void LoginManager::TakeUser(const Value& data) {
    loginData = Dot::Object("", data, loginData);
    localUser = UserManager::Instance().GetUser(Dot::Find("user", data));
    if (!localUser) {
        LogError("LoginManager: the server has sent no user");
        throw Failure{kUnknownError};
    }
    // Requests left over from a lost connection belong to the last player: if that was 1 and now 2
    // enters, they are dropped, but if 1 returns, they stay.
    if (std::exchange(lastUserId, localUser->Id) != localUser->Id) Hub::Instance().ApiEndPoint().DropSuspended();
    if (account) account->Add(localUser);
    ReportData::Add("uid", localUser->Id.ToString());
}

// Logs an error when the name is unknown; HasAuthenticator asks without one.
std::shared_ptr<Authenticator> LoginManager::GetAuthenticator(std::string_view name) const {
    const auto found = std::ranges::find_if(authenticators, [&](auto& other) { return other->Name() == name; });
    if (found != authenticators.end()) return *found;
    LogError("LoginManager: Error no authenticator found for name " + std::string(name));
    return nullptr;
}

bool LoginManager::HasAuthenticator(std::string_view name) const {
    return std::ranges::any_of(authenticators, [&](auto& authenticator) { return authenticator->Name() == name; });
}

void LoginManager::EnterYQLogin(const Value& parameter) {
    Tell([&](LoginListener& listener) { listener.OnYQLogin(parameter); });
}

void LoginManager::SetName(const std::string& name, const Action<bool>& callback) {
    if (!localUser) {
        LogError("Must be logged in before setting name!");
        return callback(false);
    }
    // The reply updates the user who asked, held by the lambda, even if localUser has changed
    // meanwhile.
    const auto onReply = [user = localUser, callback](const std::string& error, const Value& result) {
        const Value& data = Dot::Find("user", result);
        const bool isRenamed = error.empty() && data.As<Table>();
        if (isRenamed) user->Update(data);
        else if (error.empty()) LogError("Missing user object on set name!!!");
        callback(isRenamed);
    };
    api->SetName(name, {this, onReply});
}

void LoginManager::GetSupportUrl(const Action<std::string, std::string>& callback) {
    api->GetSupportUrl(
        [callback](const std::string& error, const Value& result) { callback(error, Dot::String("url", result, "")); });
}

// Sets the state directly, so the hub gets no OnLoginStateChanged from here. Without a logout, the
// player, the credentials and lastAuthenticator stay for the next login.
void LoginManager::Disconnect(bool isLogout) {
    login.Stop();
    state = Stage::Disconnected;
    account = nullptr;
    if (!isLogout) return;
    ForgetPlayer();
    lastAuthenticator.clear();
    // The member is emptied before the loop, which walks over the old table while the
    // authenticators log out.
    for (const auto& [name, data] : std::exchange(credentials, {})) {
        const auto authenticator = GetAuthenticator(name);
        if (authenticator->IsLoggedIn()) authenticator->Logout();
    }
}

void LoginManager::Async(const std::string& message, const Value& payload) {
    if (!EqualsIgnoringCase(message, "logout")) return;
    Debug::LogError("Got forced logout from the server {0}", payload);
    FatalError(StringTables::Get(payload ? payload.ToText() : kUnknownError));
}

}  // namespace QZ::Lumox
