/*
 * Runs the service layer: one global Hub owns the managers, holds the API endpoint and is updated
 * from a frame step. A login moves it from Idle to Connecting, and an update that finds all
 * subsystems connected moves it to Connected, starts the keep-alive and tells the listener and
 * managers. Disconnect and FatalError both return it to Idle and clean up through EndSession.
 * Callbacks may end the session while a loop is still running, so the state is read again after
 * them. Going to the background suspends a connected endpoint, and a ping on return decides
 * whether the session goes on.
 */
#include "service/Hub.h"

#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Global.h"
#include "engine/device/NetworkKind.h"
#include "engine/frame/Frame.h"
#include "service/EndPoint.h"
#include "service/Hooks.h"
#include "service/login/LoginListener.h"

#include <algorithm>
#include <ranges>
#include <stdexcept>

namespace QZ::Lumox {

static Global<std::unique_ptr<Hub>> instance;

struct HubSteps {
    static void Run() {
        if (Hub::Exists()) Hub::Instance().Update();
    }
    // Constructing this static member enters the step, so nothing has to call it; until a Hub
    // exists, the step does nothing.
    static inline const FramePart step{Phase::Step, "service hub", Run};
};

// The Hub is stored before Initialize runs, so code called from there can already use Instance. If
// Initialize throws, the Hub is removed again and the caller gets the exception. A second call
// returns the running Hub and ignores the new config.
Hub& Hub::Create(Lumox::Config config) {
    if (Exists()) {
        LogWarning("Lumox is already initialized");
        return Instance();
    }
    instance->reset(new Hub(std::move(config)));
    try {
        Instance().Initialize();
    } catch (...) {
        instance.Reset();
        throw;
    }
    return Instance();
}

bool Hub::Exists() {
    // The global can exist without holding a Hub, so both are checked, and the global first.
    return instance.Exists() && *instance;
}

Hub& Hub::Instance() {
    if (!Exists()) throw std::logic_error("the service layer wasn't started");
    return **instance;
}

Hub::Hub(Lumox::Config config) : config(std::move(config)) {}

void Hub::Initialize() {
    HubStart::RunAll(config);
    // Zero or a negative value turns the keep-alive off: -5 gives no URL and an interval of 0.
    const bool keepAlive = config.ApiKeepAlive > 0;
    apiEndPoint = EndPoint::Create(config.ApiEndpoint,
                                   {.Key = config.ApiKey,
                                    .KeepAlive = keepAlive,
                                    .KeepAliveUrl = keepAlive ? "/util/ping" : "",
                                    .KeepAliveInterval = std::max(config.ApiKeepAlive, 0),
                                    .OnSessionLost = {this, [this](const std::string& error) { FatalError(error); }}});
    // The endpoint is made first, so it is there when a manager's Initialize runs.
    AddManagers(config.Managers);
    if (config.GameCenterConfig.Enabled) AddManagers({"GameCenterManager"});
    if (config.GameManagerConfig.Enabled) AddManagers({"GameManager"});
    AddManagers(config.GameComponents);
}

Hub::~Hub() {
    // The Hub lets go of the endpoint before the managers are disposed, so their Dispose can't
    // reach it through the Hub.
    apiEndPoint.reset();
    for (auto& manager : managers) Guarded(manager->GetLogName(), [&] { manager->Dispose(); });
}

// Unknown names are collected into one warning and skipped. A name that is known but belongs to no
// manager makes AddManager throw instead.
void Hub::AddManagers(const std::vector<std::string>& names) {
    std::vector<std::string> missing;
    for (const std::string& name : names) {
        if (const Class* type = Class::Find(name)) AddManager(*type);
        else missing.push_back(name);
    }
    if (!missing.empty()) Debug::LogWarning("LumoxHub: this program has no {0}", missing);
}

Manager& Hub::AddManager(const Class& type) {
    if (!type.Is(Manager::StaticClass()) || !type.create) {
        throw std::invalid_argument(std::string(type.name) + " is no manager that can be made");
    }
    std::unique_ptr<Manager> manager(static_cast<Manager*>(type.create()));
    // Initialize comes before the manager is registered, so one that throws here is freed and
    // never entered in the lists.
    manager->Initialize(config);
    return AddManager(std::move(manager));
}

Manager& Hub::AddManager(std::unique_ptr<Manager> manager) {
    // These two lists hold plain pointers to objects that the managers list owns. They stay valid
    // when that list grows, because only the owning pointers move.
    if (auto* subSystem = dynamic_cast<SubSystem*>(manager.get())) subSystems.push_back(subSystem);
    if (auto* updatable = dynamic_cast<Updatable*>(manager.get())) updatables.push_back(updatable);
    return *managers.emplace_back(std::move(manager));
}

// Returns the first match in the order of adding, or null. A manager derived from the wanted class
// matches too.
Manager* Hub::GetManager(const Class& type) const {
    const auto found = std::ranges::find_if(managers, [&](auto& manager) { return manager->GetClass().Is(type); });
    return found == managers.end() ? nullptr : found->get();
}

// Compares the exact class name, so a base class's name doesn't find a derived manager.
Manager* Hub::GetManager(std::string_view name) const {
    const auto found = std::ranges::find_if(managers, [&](auto& manager) { return manager->GetClass().name == name; });
    return found == managers.end() ? nullptr : found->get();
}

void Hub::Update() {
    // Read once before the loop, so a login or logout during an update doesn't change which
    // managers take part in this round.
    const bool isIdle = state == HubState::Idle;
    for (Updatable* updatable : updatables) {
        if (!isIdle || updatable->UpdateOffline()) Guarded("A manager's update", [&] { updatable->Update(); });
    }
    if (state == HubState::Connecting) CheckConnections();
    OnUpdate();
}

void Hub::OnLoginStateChanged(LoginState value) {
    loginState = value;
    if (value == LoginState::LoggedIn) Connect();
}

void Hub::Connect() {
    Debug::Log("LumoxHub: SubSystemConnect");
    state = HubState::Connecting;
    for (SubSystem* subSystem : subSystems) {
        // Set before Connect is called, so a subsystem that is ready or fails at once can
        // overwrite it. An exception becomes Error, which the next check turns into a fatal error.
        subSystem->State = SubSystemState::Connecting;
        try {
            subSystem->Connect();
        } catch (...) {
            LogCaught(subSystem->GetLogName());
            subSystem->State = SubSystemState::Error;
        }
        // It may have ended the session.
        if (state != HubState::Connecting) return;
    }
}

// Runs on each update while connecting. One error ends the login even if other subsystems are
// still busy. With no subsystems at all, any_of is false and all_of is true, so the first check
// connects.
void Hub::CheckConnections() {
    const auto isIn = [](SubSystemState wanted) {
        return [wanted](const SubSystem* subSystem) { return subSystem->State == wanted; };
    };
    if (std::ranges::any_of(subSystems, isIn(SubSystemState::Error))) {
        return FatalError(StringTables::Get("ID_LUMOX_ERROR_UNKNOWN"));
    }
    if (!std::ranges::all_of(subSystems, isIn(SubSystemState::Connected))) return;
    Debug::Log("LumoxHub: SubSystemConnected");
    // Changed before anyone is told, so a callback that ends the session ends it as a connected
    // one.
    state = HubState::Connected;
    apiEndPoint->StartKeepAlive();
    Tell([](LoginListener& listener) { listener.OnLoggedIn(); });
    for (auto& manager : managers) {
        // The listener or a manager may have ended the session.
        if (state != HubState::Connected) return;
        Guarded(manager->GetLogName(), [&] { manager->OnLoggedIn(); });
    }
}

void Hub::Disconnect(bool isLogout) {
    // Callbacks run by EndSession may call this again; the flag keeps the cleanup from starting a
    // second time inside itself.
    if (isEnding) return;
    const bool wasConnected = std::exchange(state, HubState::Idle) == HubState::Connected;
    Tell([](LoginListener& listener) { listener.OnDisconnected(""); });
    EndSession(isLogout, wasConnected);
}

// The error is logged even while a session is already ending. The listener hears OnDisconnected
// only if the session was connected; a subsystem that fails while connecting leads to
// OnLoginFailed.
void Hub::FatalError(const std::string& error, bool isLogout) {
    LogError("Lumox Fatal Error: " + error);
    if (isEnding) return;
    const bool wasConnected = std::exchange(state, HubState::Idle) == HubState::Connected;
    Tell([&](LoginListener& listener) {
        if (wasConnected) listener.OnDisconnected(error);
        else listener.OnLoginFailed(error);
    });
    EndSession(isLogout, wasConnected);
}

void Hub::Tell(const Action<LoginListener&>& event) const {
    if (auto& listener = config.LoginConfig.Listener) Guarded("The login listener", [&] { event(*listener); });
}

// The order decides what survives. For a connected session StopKeepAlive comes first and puts
// requests aside, and DropRequests then takes only what is left. After a failed login the queue is
// emptied beforehand, so there is nothing to put aside. A logout drops the requests put aside as
// well.
void Hub::EndSession(bool isLogout, bool wasConnected) {
    Debug::Log("LumoxHub: SubSystemDisconnect");
    isEnding = true;
    loginState = LoginState::Disconnected;
    // A login that didn't succeed asks everything anew.
    if (!wasConnected) apiEndPoint->DropRequests();
    // What the player has done last is sent in the next session; the LoginManager drops it if that is another player's.
    apiEndPoint->StopKeepAlive();
    apiEndPoint->DropRequests();
    if (isLogout) apiEndPoint->DropSuspended();
    // Subsystems are disconnected in the reverse order of adding, so later ones can still rely on
    // earlier ones.
    for (SubSystem* subSystem : std::views::reverse(subSystems)) {
        Guarded(subSystem->GetLogName(), [&] { subSystem->Disconnect(isLogout); });
        subSystem->State = SubSystemState::Disconnected;
    }
    // Whoever hears that a request was given up may ask again, and the answer would reach the next player.
    apiEndPoint->DropRequests();
    isEnding = false;
}

void Hub::OnPause(bool paused) {
    // A time other than zero means that the program is in the background, so a repeated notice of
    // the same kind is ignored.
    if (RunInBackground || paused == (enteredBackground != 0)) return;
    if (paused) EnterBackground();
    else EnterForeground();
}

void Hub::EnterBackground() {
    wasLoggedIn = state == HubState::Connected;
    // Read before the managers are told and the keep-alive stops, since both can change it.
    wasServiceActive = apiEndPoint->ServiceActive();
    Debug::Log("OnEnteredBackground: _wasLoggedIn: {0}, _wasServiceActive: {1}", wasLoggedIn, wasServiceActive);
    if (wasLoggedIn) {
        for (auto& manager : std::views::reverse(managers)) {
            Guarded(manager->GetLogName(), [&] { manager->OnEnteredBackground(); });
        }
        // Comes after the managers, so the suspension also covers requests they send on the way to
        // the background.
        apiEndPoint->StopKeepAlive();
    }
    enteredBackground = Time::Now();
}

void Hub::EnterForeground() {
    Debug::Log("OnEnteredForeground: since: {0}", Time::Since(enteredBackground));
    Debug::Log("OnEnteredForeground: reachability: {0}", GetNetworkKind());
    Debug::Log("OnEnteredForeground: _wasLoggedIn: {0}, _wasServiceActive: {1}", wasLoggedIn, wasServiceActive);
    // Cleared only after the log has used it; zero tells OnPause that the program is in front
    // again.
    enteredBackground = 0;
    if (wasLoggedIn) {
        // The session may have ended in the background.
        if (state == HubState::Connected) Resume();
    } else if (wasServiceActive && (state != HubState::Idle || loginState != LoginState::Disconnected)) {
        // The server may have dropped the unfinished login meanwhile, so it starts anew.
        Debug::Log("OnEnteredForeground: {0} re-login", state != HubState::Idle ? "HubState" : "LoginState");
        Disconnect(false);
    }
}

// The ping is queued before the managers hear of the return, so it is ahead of what they send.
// They don't wait for its answer, and the keep-alive starts only once it succeeds.
void Hub::Resume() {
    auto ping = apiEndPoint->Post("/util/ping");
    // If the program goes to the background again, the ping is discarded without an answer, so an
    // old result can't end or resume the session.
    ping->suspendMethod = eSuspendMethod::Break;
    // The network may need a moment to come back, too.
    ping->numRetries = 2;
    // Only a lost reply is worth another ping; an error from the server means that the session is
    // over.
    ping->retriesErrors = false;
    ping->dropsWaiting = false;
    apiEndPoint->Service(std::move(ping), [this](Response& response) {
        if (response.sucessful) {
            Debug::Log("OnEnteredForeground: ping is ok!");
            apiEndPoint->StartKeepAlive();
        } else {
            Debug::Log("OnEnteredForeground: sesstion timedout, re-login");
            Disconnect(false);
        }
    });
    for (auto& manager : managers) Guarded(manager->GetLogName(), [&] { manager->OnEnteredForeground(); });
}

}  // namespace QZ::Lumox
