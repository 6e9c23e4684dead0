/*
 * Leads the client from its first scene until it quits. OnCreated sets up the device, the servers,
 * the listeners and the game states, in that order, and OnFrame then asks for the server list
 * every hour. Server addresses come from the scene or the build configuration first, and a valid
 * list from the server replaces them. Pausing and quitting save the player's settings and the
 * record of bundles. A logoff stops the current state and starts a task that clears the screens,
 * shows an error if there is one, and returns to the login.
 */
#include "shell/boot/GameEngine.h"

#include "content/assets/Bundles.h"
#include "content/bundles/BundleDownloads.h"
#include "content/texts/Languages.h"
#include "content/texts/Localizer.h"
#include "core/BuildConfig.h"
#include "core/bytes/QueryString.h"
#include "core/bytes/Uri.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/util/Version.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "engine/device/Desktop.h"
#include "engine/device/Download.h"
#include "engine/device/Phone.h"
#include "engine/device/ScreenSize.h"
#include "engine/device/Settings.h"
#include "engine/frame/Clock.h"
#include "engine/window/Program.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "service/EndPoint.h"
#include "service/Hub.h"
#include "service/login/Device.h"
#include "shell/boot/GameScreens.h"
#include "shell/boot/GameStateLogin.h"
#include "shell/boot/GameStateManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/WalletListenerCorvane.h"
#include "shell/hierarchy/HierarchyHelper.h"
#include "shell/hierarchy/ScreenStack.h"
#include "shell/settings/UserData.h"
#include "shell/util/objects/GameUtils.h"

#include <stdexcept>

namespace game {

using namespace QZ;
using Lumox::Response;
namespace Device = Lumox::Device;

DESCRIBE_MEMBERS(GameEngine, TargetFrameRate, IsFTE, GameComponents, ApiCheckCompleted, ApiServerAddress,
                 AuthServerAddress, OtaServerAddress)

constexpr double ApiUpdateInterval = 3600;

// Null until OnCreated has run, so code that may run earlier has to ask IsAvailable before it
// calls Instance.
static Global<Ref<GameEngine>> instance;

bool GameEngine::IsAvailable() {
    return bool(*instance);
}

GameEngine& GameEngine::Instance() {
    if (!IsAvailable()) throw std::logic_error("the GameEngine must be the first object of the first scene");
    return **instance;
}

void GameEngine::OnCreated() {
    // A second component switches itself off before it registers anything, so the listeners below
    // aren't added twice.
    if (IsAvailable()) {
        Debug::LogError("There should be only one GameEngine object");
        return SetEnabled(false);
    }
    *instance = this;
    GetPhone().permissions.Request("android.permission.READ_PHONE_STATE");
    GetSceneObject().KeepAcrossLevels();
    SetScreenMaySleep(false);
    SetTargetFrameRate(TargetFrameRate);
    nextApiUpdate = GetClock().RealTime() + ApiUpdateInterval;

    const ScreenSize& screen = GetScreenSize();
    Debug::Log("Device reports DPI of {0}", GetScreenDensity());
    Debug::Log("Device reports resolution of {0}x{1}", screen.width, screen.height);
    Debug::Log("Device is using {0} assets!", UseHDAssets() ? "HD" : "SD");

    GetSettings().onSaveFailed.Add(this,
                                   [] { ShowFatalError(Localizer::GetString("ID_LUMOX_CONTENT_FAILED_EXTRACT"), {}); });
    ChooseServers();
    WalletListener = std::make_shared<WalletListenerCorvane>();
    LoginListener->LogoffEvent.Add(this, &GameEngine::OnLogOff);
    // HasSession reads the state from this manager, so pausing and logging off depend on this
    // call.
    GameStateManager::Initialize();
    // Reset the shader values, so that the last state's fog isn't visible in the next one.
    EventManager::AddListener<GameStateChangedEvent>({this, [](const auto&) { GameUtils::SetShaderDefaults(); }});
}

void GameEngine::ChooseServers() {
    // Addresses from the scene survive only if it has set ApiCheckCompleted. Those that it left
    // empty are still filled in below, each on its own.
    if (!ApiCheckCompleted) ApiServerAddress = AuthServerAddress = OtaServerAddress = "";
    const auto fill = [](std::string& address, const std::string& otherwise) {
        if (address.empty()) address = otherwise;
    };
    fill(ApiServerAddress, RequireBuildConfig("apiServer"));
    fill(AuthServerAddress, RequireBuildConfig("apiServer"));
    fill(OtaServerAddress, UserData::localAssetAddress());
}

std::string GameEngine::OtaServer() const {
    // The parts are joined as they are: "base" and version "1.2.3" give "base/1.2.3". The base
    // address should therefore not end in a slash.
    return OtaServerAddress + "/" + Version::GetVersion();
}

bool GameEngine::UseHDAssets() {
    constexpr float HDMinimumDPI = 200;
    constexpr int HDMinimumResolution = 960;
    const float density = GetScreenDensity();
    // A known density decides alone: a screen 1920 pixels wide with a density of 160 gets SD
    // assets, and exactly 200 is still SD. Only without a density does the longer side count,
    // where 960 is enough for HD.
    if (density > 0) return density > HDMinimumDPI;
    return std::max(GetScreenSize().width, GetScreenSize().height) >= HDMinimumResolution;
}

void GameEngine::CheckApiRequest(const Action<Response&>& callback, const std::string& requestFrom) {
    // In this case no request is sent and the callback doesn't run, so a caller must not wait for
    // it.
    if (requestFrom.empty() && !Lumox::Hub::Exists()) return Debug::LogWarning("CheckApiRequest: url set not");
    // The end point is a member because the reply arrives after this method has returned. A later
    // call with an address replaces it.
    if (!requestFrom.empty()) serverListEndPoint = Lumox::EndPoint::Create(requestFrom);
    auto& endPoint = requestFrom.empty() ? Lumox::Hub::Instance().ApiEndPoint() : *serverListEndPoint;
    auto request = endPoint.Get(Format("/public/api/{0}/{1}", Device::Platform, Version::GetVersion()));
    request->numRetries = 2;
    const auto onReply = [this, callback](Response& response) {
        // Cleared first, so that a failed request doesn't keep the verdict on an earlier list. The
        // other values from that list stay.
        HasBadServerList = false;
        response.fatal = false;
        if (response.sucessful && !response.empty()) TakeServerList(response.result);
        else Debug::LogWarning("CheckApiRequest failed, error: {0}", response.error);
        // Runs after failures too, and after the list was read, so the callback can use the new
        // addresses and flags but has to check the response itself.
        callback(response);
    };
    endPoint.Service(std::move(request), {this, onReply});
}

/// An empty address is valid: it keeps the current one.
static bool CheckAddress(const std::string& address, bool (*isKnownScheme)(const std::string&)) {
    if (address.empty() || isKnownScheme(address)) return true;
    Debug::LogWarning("The list of servers is refused: the address {0} has no known scheme", address);
    return false;
}

// Accepts a list as a whole or not at all. If one address is refused, the update and maintenance
// values also stay as they were.
void GameEngine::TakeServerList(const Value& result) {
    const Value& servers = Dot::Find(std::string(Device::Source) + std::string(Device::ChildSource), result);
    const std::string language = Localizer::GetLumoxLanguageCode(UserData::Instance().Locale);
    // Prefers the address for a language, such as "api.urls.en", to "api.url".
    const auto find = [&](const std::string& path) {
        // For the language "en", "maintenance.message" is first looked up as
        // "maintenance.messages.en". An empty text there counts as missing.
        const std::string own = Dot::String(path + "s." + language, servers, "");
        return own.empty() ? Dot::String(path, servers, "") : own;
    };
    const auto take = [](std::string& address, const std::string& found) {
        if (!found.empty()) address = found;
    };
    const std::string apiServer = find("api.url");
    const std::string authServer = Dot::String("auth.url", servers, "");
    const std::string otaServer = find("ota.url");
    // All three are checked before the first is taken, so that addresses from two lists don't get
    // mixed. The check stops at the first bad address, so only that one is logged.
    HasBadServerList = !CheckAddress(apiServer, Lumox::EndPoint::IsKnownScheme) ||
                       !CheckAddress(authServer, Lumox::EndPoint::IsKnownScheme) ||
                       !CheckAddress(otaServer, Download::IsKnownScheme);
    if (HasBadServerList) return;
    take(ApiServerAddress, apiServer);
    take(AuthServerAddress, authServer);
    take(OtaServerAddress, otaServer);
    // The list has no server for client versions that are too old.
    NeedsUpdate = apiServer.empty();
    StoreUrl = find("api.storeUrl");
    ServerMaintenance = Dot::Bool("maintenance.state", servers, false);
    MaintenanceMessage = find("maintenance.message");
}

void GameEngine::CheckApi() {
    CheckApiRequest({this, [this](Response& response) {
                         // NeedsUpdate may date from an earlier list if this one was empty or
                         // refused.
                         if (response.sucessful && NeedsUpdate) ShowRequiredUpdate(StoreUrl);
                     }});
}

/// Adds the device to the store's address. The store's other fields stay as they came.
static std::string WithDevice(const std::string& storeUrl) {
    const Table device{{"platform", Device::Platform}, {"source", Device::Source}, {"child", Device::ChildSource}};
    Uri address(storeUrl);
    std::string query;
    for (const std::string& field : Split(address.Query(), '&')) {
        // Fields are compared by the name before the "=", or as a whole without one. From
        // "id=7&platform=x&&ref" this keeps "id=7&ref&", whose last "&" joins the device's fields.
        // Dropping the old "platform" prevents a duplicate.
        if (!field.empty() && !device.Contains(field.substr(0, field.find('=')))) query += field + "&";
    }
    address.SetComponent(Uri::Component::Query, query + QueryString::Stringify(device));
    return address.ToString();
}

void GameEngine::ShowRequiredUpdate(const std::string& storeUrl) {
    const std::string go = storeUrl.empty() ? "" : Localizer::GetString("ID_DIALOG_BUTTON_GO");
    // The link is opened whatever the answer is. The lambda copies the address, since the
    // reference may be to StoreUrl, which a later list can change.
    GetGameScreens().showDialog({.title = Localizer::GetString("ID_LUMOX_APP_UPDATE_TITLE"),
                                 .text = Localizer::GetString("ID_LUMOX_APP_UPDATE_MESSAGE"),
                                 .accept = go,
                                 .isLasting = true,
                                 .onAnswer = [storeUrl](bool) { OpenLink(WithDevice(storeUrl)); }});
}

void GameEngine::ShowMaintenance(const std::string& message) {
    const std::string text = message.empty() ? Localizer::GetString("ID_LUMOX_SERVER_MAINTENANCE_TITLE") : message;
    GetGameScreens().showDialog({.title = Localizer::GetString("ID_DIALOG_TITLE_TIPS"), .text = text});
}

void GameEngine::ShowFatalError(const std::string& message, const Delegate<void()>& callback) {
    GetGameScreens().showDialog(Dialog::Error(message, callback));
}

void GameEngine::OnFrame() {
    Assets::ProcessDeferedUnloads(false);
    const double now = GetClock().RealTime();
    if (now <= nextApiUpdate) return;
    // Set before the request, so a failed check also waits an hour for the next one. Counting from
    // now avoids a burst after a long pause: a check due at 3600 that runs at 10000 is followed by
    // one at 13600.
    nextApiUpdate = now + ApiUpdateInterval;
    CheckApi();
}

static void SaveAll() {
    UserData::Instance().SerializePrefs();
    VQ::AssetManager::SaveRecordOfBundles();
}

static bool HasSession() {
    // Relies on the order of the eGameState values: Login and every state after it count as a
    // session.
    return GameStateManager::Instance()->State() >= eGameState::Login;
}

void GameEngine::OnPause(bool paused) {
    Debug::Log("OnApplicationPause: {0}", paused);
    // A phone may end a paused app without a call of OnQuit, so this may be the last chance to
    // save.
    if (paused) SaveAll();
    if (HasSession()) Lumox::Hub::Instance().OnPause(paused);
}

void GameEngine::OnQuit() {
    SaveAll();
}

void GameEngine::OnLogOff(const std::string& error) {
    Debug::Log("Received LogOff Event: {0}", error);
    // Without a session there is nothing to leave, and an ongoing start isn't interrupted.
    if (!HasSession()) return;
    // Its pending tasks would enter the game without a session.
    GameStateManager::Instance()->StopState();
    // A battle may have paused the clock, and the next steps wait for game time.
    GetClock().scale = 1;
    // A second logoff replaces a return that is still under way, so that two tasks don't both
    // switch to the login. The later error is the one shown.
    relogin.Stop();
    relogin = StartTask(Relogin(error));
}

// The error is taken by value, because the task goes on after OnLogOff has returned and its
// reference may be gone.
Task GameEngine::Relogin(std::string error) {
    co_await Seconds(0.1f);
    GetScreenStackHooks().exit();
    co_await Seconds(0.1f);
    HierarchyHelper::ReloadAllHierarchyHelpers();
    // A logoff without an error skips the dialog and goes to the login right after the two short
    // waits.
    if (!error.empty()) {
        Answer<> isReady;
        GetGameScreens().showLoadingScreen(isReady.Callback());
        // The loading screen has to be up before the state ends, so that it covers the scene.
        co_await isReady;
        // Otherwise the scene would go on behind the dialog, and a battle there would close it without an answer.
        GameStateManager::Instance()->EndState();
        // A request that waits for the next session would keep the player from closing the dialog.
        GetWidgetHooks().unblockInput(InputBlockReason::UI_SERVER_REQUEST);
        Answer<> isRead;
        ShowFatalError(error, isRead.Callback());
        // The login waits until the player has closed the dialog.
        co_await isRead;
    }
    GameStateManager::Instance()->SetGameState<GameStateLogin>();
}

}  // namespace game
