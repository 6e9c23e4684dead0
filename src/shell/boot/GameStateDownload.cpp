#include "shell/boot/GameStateDownload.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "core/util/Version.h"
#include "engine/assets/Assets.h"
#include "engine/base/Global.h"
#include "engine/device/Folders.h"
#include "engine/device/Settings.h"
#include "service/Response.h"
#include "service/net/DNS.h"
#include "service/net/TcpClientFactory.h"
#include "shell/boot/GameEngine.h"
#include "shell/boot/GameScreens.h"
#include "shell/boot/GameStateManager.h"
#include "shell/boot/GameStateStart.h"
#include "shell/boot/StateStep.h"
#include "shell/settings/UserData.h"

#include <filesystem>

namespace game {

using namespace QZ;

BundleLoading& GetBundleLoading() {
    static Global<BundleLoading> loading;
    return *loading;
}

Task GameStateDownload::Start() {
    UserData::Instance().DeserializePrefs();
    Localizer::LoadAllFromResources(UserData::Instance().Locale, true);
    CreateUI();
    co_await StateStep::RunAll(kState);
    Net::TcpClientFactory::LoadCertStore("Crypto/Certs");
    Net::DNS::LoadHosts("hosts");
    Answer<> isRead;
    GetGameScreens().showWarningScreen(isRead.Callback());
    co_await isRead;
    co_await BlockForNetworkWithDialog();
    co_await FetchServerList();
    if (IsStoppedByServers()) co_return;
    co_await ShowLoadingScreen();
    if (GetBundleLoading().readList) co_await LoadBundles();
    else Debug::LogWarning("This program can't load bundles: it has only its packaged assets");
    GameStateManager::Instance()->SetGameState<GameStateStart>();
}

void GameStateDownload::CreateUI() {
    auto& ui = Clone(*LoadAsset<SceneObject>("UI/MainHudUI"));
    ui.SetName("MainHudUI");
}

Task GameStateDownload::FetchServerList() {
    GameEngine& boot = GameEngine::Instance();
    while (!boot.ApiCheckCompleted) {
        Answer<> isDone;
        boot.CheckApiRequest(
            [&boot, done = isDone.Callback()](Lumox::Response& response) {
                boot.ApiCheckCompleted = response.sucessful && !response.empty();
                done();
            },
            boot.ApiServerAddress);
        co_await isDone;
        if (!boot.ApiCheckCompleted) co_await ShowNetworkRetryDialog();
    }
}

bool GameStateDownload::IsStoppedByServers() {
    const GameEngine& boot = GameEngine::Instance();
    if (boot.NeedsUpdate) boot.ShowRequiredUpdate(boot.StoreUrl);
    else if (boot.ServerMaintenance) boot.ShowMaintenance(boot.MaintenanceMessage);
    return boot.NeedsUpdate || boot.ServerMaintenance;
}

static bool IsNewVersion() {
    return UserData::Instance().InitedVersion != Version::GetFullVersion();
}

Task GameStateDownload::LoadBundles() {
    co_await DownloadFromStreamingFolder();
    co_await DownloadFromOtaServer();
    GetBundleLoading().fetchRest();
    if (IsNewVersion()) {
        UserData::Instance().InitedVersion = Version::GetFullVersion();
        UserData::Instance().SerializePrefs();
    }
    Answer<> hasLanguages;
    GetBundleLoading().loadLanguages(hasLanguages.Callback());
    co_await hasLanguages;
}

/// Which bundles there are of this version, for this kind of device.
static Answer<bool> ReadList(const std::string& versionFolder) {
    Answer<bool> hasList;
    GetBundleLoading().readList(versionFolder + "/Standalones/BundleShipInfo.json", hasList.Callback());
    return hasList;
}

/// Takes over the bundles that a new version was delivered with.
Task GameStateDownload::DownloadFromStreamingFolder() {
    if (!IsNewVersion()) {
        Debug::Log("DownloadFromStreamingFolder: full version doesn't changed, skip local asset bundles");
        co_return;
    }
    if (!co_await ReadList(UserData::localAssetAddress() + "/" + Version::GetVersion())) {
        Debug::Log("DownloadFromStreamingFolder: skip local asset bundles");
        co_return;
    }
    co_await FetchBundles(-1);
    ClearStreamingBundlesCache();
}

Task GameStateDownload::DownloadFromOtaServer() {
    const GameEngine& boot = GameEngine::Instance();
    const BundleProgress local = GetBundleLoading().getProgress();
    if (boot.OtaServerAddress == UserData::localAssetAddress() && local.total > 0 && local.IsComplete()) {
        Debug::Log("DownloadFromOtaServer: local asset bundles totally downloaded");
        co_return;
    }
    while (!co_await ReadList(boot.OtaServer())) {
        Debug::LogWarning("DownloadAssetBundleManifest failed");
        co_await ShowNetworkRetryDialog();
    }
    if (GetBundleLoading().getProgress().IsComplete()) co_return;
    co_await BlockForLocalAreaNetworkWithDialog();
    // A new player shouldn't wait for what he needs only later.
    const int32_t priority = IsNewVersion() ? 0 : -1;
    while (true) {
        co_await FetchBundles(priority);
        if (GetBundleLoading().getProgress().IsComplete()) co_return;
        co_await ShowNetworkRetryDialog();
    }
}

Task GameStateDownload::FetchBundles(int32_t priority) {
    const auto& getProgress = GetBundleLoading().getProgress;
    GetBundleLoading().fetch(priority);
    int64_t before = getProgress().bytes;
    while (getProgress().isRunning) {
        co_await Seconds(1);
        const int64_t now = getProgress().bytes;
        downloadSpeed = std::max<int64_t>(now - std::exchange(before, now), 0);
    }
    const BundleProgress progress = getProgress();
    if (progress.IsComplete()) co_return;
    Debug::LogWarning("Download asset bundles failed, downloaded {0} != total {1}", progress.downloaded,
                      progress.total);
}

/// Older versions may have kept data and settings in another form. Only who the player is must stay, or guests would
/// lose their account.
void GameStateDownload::ClearStreamingBundlesCache() {
    Debug::Log("GameStateDownload: Clear caches because full version changed");
    std::error_code error;
    std::filesystem::remove_all(GetFolders().persistent / "Caches", error);
    if (error) Debug::LogWarning("The caches can't be cleared: {0}", error.message());
    Settings& settings = GetSettings();
    std::map<std::string, std::string> identity;
    for (const char* key : {"udid", "DeviceAuthId"}) {
        if (settings.Has(key)) identity[key] = settings.GetText(key);
    }
    settings.DeleteAll();
    for (const auto& [key, text] : identity) settings.SetText(key, text);
}

}  // namespace game
