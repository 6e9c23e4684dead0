#include "shell/boot/GameStateDownload.h"

#include "content/assets/DownloadProgress.h"
#include "content/bundles/BundleDownloader.h"
#include "content/bundles/BundleDownloads.h"
#include "content/texts/GlobalHelper.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "core/util/Version.h"
#include "engine/assets/Resources.h"
#include "engine/device/Folders.h"
#include "engine/device/Settings.h"
#include "engine/frame/Clock.h"
#include "service/EndPoint.h"
#include "service/Response.h"
#include "service/net/DNS.h"
#include "service/net/TcpClientFactory.h"
#include "shell/boot/GameEngine.h"
#include "shell/boot/GameScreens.h"
#include "shell/boot/GameStateManager.h"
#include "shell/boot/GameStateStart.h"
#include "shell/boot/StateStep.h"
#include "shell/settings/UserData.h"

#include <algorithm>
#include <filesystem>

namespace game {

using namespace QZ;
namespace AssetManager = VQ::AssetManager;

constexpr const char* kBadAddress = "ID_LUMOX_BAD_SERVER_ADDRESS";

/// A retry can't fix an address of the program's own configuration, so the dialog stays open.
static bool IsStoppedByOwnAddress() {
    const std::string& address = GameEngine::Instance().ApiServerAddress;
    if (Lumox::EndPoint::IsKnownScheme(address)) return false;
    Debug::LogError("The server address {0} has no known scheme, so the game can't start", address);
    GetGameScreens().showDialog(
        {.title = Localizer::GetString("ID_DIALOG_TITLE_ERROR"), .text = Localizer::GetString(kBadAddress)});
    return true;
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
    if (IsStoppedByOwnAddress()) co_return;
    co_await BlockForNetworkWithDialog();
    // The list may take minutes to fail, and the player should see that the game is running.
    co_await ShowLoadingScreen();
    co_await FetchServerList();
    if (IsStoppedByServers()) co_return;
    co_await LoadBundles();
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
                boot.ApiCheckCompleted = response.sucessful && !response.empty() && !boot.HasBadServerList;
                done();
            },
            boot.ApiServerAddress);
        co_await isDone;
        if (boot.HasBadServerList) co_await ShowNetworkRetryDialog(kBadAddress);
        else if (!boot.ApiCheckCompleted) co_await ShowNetworkRetryDialog();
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

/// Limits the download's parallel bundles and memory.
static void SetLimits(int bundles, int64_t megabytes) {
    AssetManager::GetDownloadSettings().MaxDecompressQueueSize = bundles;
    AssetManager::GetDownloadSettings().MaxMemorySize = megabytes << 20;
}

Task GameStateDownload::LoadBundles() {
    SetLimits(100, 200);
    AssetManager::InitilizeThreadPool();
    co_await DownloadFromStreamingFolder();
    co_await DownloadFromOtaServer();
    // The rest is downloaded in the background, while the game needs memory and processor.
    SetLimits(25, 50);
    VQ::BundleDownloader::threadPool().Resize(1);
    AssetManager::DownloadTotalAssetBundlesBackground();
    if (IsNewVersion()) {
        UserData::Instance().InitedVersion = Version::GetFullVersion();
        UserData::Instance().SerializePrefs();
    }
    co_await GlobalHelper::LoadAllLanguagesFromBundles();
}

/// Reads the list of this version's bundles from a folder or server. False if there is none.
static Answer<bool> ReadList(const std::string& versionFolder) {
    // "Android", which is what this client calls itself to the server.
    const std::string folder = versionFolder + "/" + ToText(GameState::GetCurrentBuildPlatform()) + "/";
    Answer<bool> hasList;
    AssetManager::SetRemoteBundleFileBaseUrl(folder);
    AssetManager::GetRemoteBundlesInfoFile(folder + "BundleShipInfo.json", hasList.Callback());
    return hasList;
}

static bool IsAnyMissing(int32_t priority) {
    return std::ranges::any_of(AssetManager::GetRemoteBundles().GetBundleNames(priority),
                               AssetManager::IsLocalBundleOutdated);
}

static Task FetchBundles(std::string step, int32_t priority) {
    const TaskHandle download = AssetManager::DownloadRequiredAssetBundles(priority);
    while (download.IsRunning()) {
        const int64_t before = AssetManager::GetDownloadedSize();
        const double end = GetClock().RealTime() + 1;
        while (download.IsRunning() && GetClock().RealTime() < end) co_await NextFrame();
        Assets::GetDownloadProgress().DownloadSpeed = std::max<int64_t>(AssetManager::GetDownloadedSize() - before, 0);
    }
    if (!IsAnyMissing(priority)) co_return;
    const auto& progress = Assets::GetDownloadProgress();
    Debug::LogWarning("{0}: Download asset bundles failed, downloaded {1} != total {2}", step,
                      progress.DownloadedBundles, progress.ToDownloadBundles);
}

/// Installs the bundles that are packaged with a new version.
Task GameStateDownload::DownloadFromStreamingFolder() {
    if (!IsNewVersion()) {
        Debug::Log("DownloadFromStreamingFolder: full version doesn't changed, skip local asset bundles");
        co_return;
    }
    AssetManager::GetDownloadSettings().SuppressErrors = true;
    if (!co_await ReadList(UserData::localAssetAddress() + "/" + Version::GetVersion())) {
        Debug::Log("DownloadFromStreamingFolder: skip local asset bundles");
        co_return;
    }
    co_await FetchBundles("DownloadFromStreamingFolder", -1);
    ClearStreamingBundlesCache();
}

Task GameStateDownload::FetchOtaList() {
    const GameEngine& boot = GameEngine::Instance();
    while (!co_await ReadList(boot.OtaServer())) {
        Debug::LogWarning("DownloadAssetBundleManifest failed: {0}", boot.OtaServer());
        // The program came without bundles, and no server has others.
        if (boot.OtaServerAddress == UserData::localAssetAddress()) co_return;
        co_await ShowNetworkRetryDialog();
    }
}

Task GameStateDownload::DownloadFromOtaServer() {
    AssetManager::GetDownloadSettings().SuppressErrors = false;
    co_await FetchOtaList();
    // On a first start, bundles that are only needed later are left to the background.
    const int32_t priority = IsNewVersion() ? 0 : -1;
    if (!IsAnyMissing(priority)) co_return;
    co_await BlockForLocalAreaNetworkWithDialog();
    while (IsAnyMissing(priority)) {
        co_await FetchBundles("DowloadFromOtaServer", priority);
        if (!IsAnyMissing(priority)) co_return;
        if (Assets::GetDownloadProgress().IsDeviceFull)
            co_await ShowNetworkRetryDialog("ID_LUMOX_CONTENT_FAILED_EXTRACT");
        else co_await ShowNetworkRetryDialog();
        // A new version may have replaced the bundles on the server meanwhile.
        co_await FetchOtaList();
    }
}

/// Older versions may have stored data and settings in another format. Only the player's identity is kept, or guests
/// would lose their account.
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
