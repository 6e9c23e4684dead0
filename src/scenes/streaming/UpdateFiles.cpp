/*
 * Chooses between the update server and the packaged folder, and fetches the configuration that
 * fits the device's processor profile. FetchLoadConfig waits for the profile, builds and checks
 * the file name, gets the text from either source and passes it to the parser only if it is a JSON
 * object.
 */
#include "scenes/streaming/UpdateFiles.h"

#include "content/bundles/AssetUtils.h"
#include "core/bytes/QueryString.h"
#include "core/json/JSON.h"
#include "core/json/JsonParts.h"
#include "core/runtime/Debug.h"
#include "engine/base/system/Files.h"
#include "engine/base/text/Text.h"
#include "engine/device/Download.h"
#include "engine/device/Folders.h"
#include "platform/device/PerformanceManager.h"
#include "service/Hub.h"
#include "shell/boot/GameEngine.h"
#include "shell/performance/PerformanceManager.h"
#include "shell/settings/UserData.h"

namespace game::UpdateFiles {

using namespace QZ;

static bool HasUpdateServer() {
    // The order matters: the instance is asked for its address only if the engine is available.
    return GameEngine::IsAvailable() && GameEngine::Instance().OtaServerAddress != UserData::localAssetAddress();
}

static std::filesystem::path GetPackagedFolder() {
    return GetFolders().packaged / "Streaming";
}

bool IsSafePath(std::string_view path) {
    // An empty path would name the folder itself, so it is refused as well.
    return !path.empty() && StaysBelow(path);
}

// Escapes each part on its own, to keep the slashes as separators. The result begins with a slash:
// "Maps/Cave.json" becomes "/Maps/Cave.json".
static std::string EncodePath(const std::string& path) {
    std::string encoded;
    for (const std::string& part : Split(path, '/')) encoded += "/" + QueryString::EscapeUtf8(part);
    return encoded;
}

std::string GetAddress(const std::string& fileName) {
    if (HasUpdateServer()) return GameEngine::Instance().OtaServer() + EncodePath(fileName);
    return "file://" + (GetPackagedFolder() / fileName).string();
}

static void LogFailure(const std::string& kind, const std::string& address, const std::string& error) {
    Debug::LogError("CAN NOT fetch {0} load config file from {1}, error = {2}", kind, address, error);
}

/// There is no hub in a tool that only shows a view.
static bool IsFetchingProfile() {
    if (!Lumox::Hub::Exists()) return false;
    const auto* profiles = Lumox::Hub::Instance().GetManager<Lumox::PerformanceManager>();
    return profiles && profiles->IsFetching();
}

// The parameters are taken by value, because the task goes on after the caller's arguments are
// gone.
Task FetchLoadConfig(std::string name, std::string kind, Action<std::string> parse) {
    while (IsFetchingProfile()) co_await NextFrame();
    // Built after the wait, as the profile decides the name: "SceneLoad" with a profile called
    // "High" gives "SceneLoad_High.json".
    const std::string fileName = name + "_" + PerformanceManager::Instance().PerformanceInfo.CpuProfileName + ".json";
    const std::string address = GetAddress(fileName);
    Debug::Log("[{0}Manager]LoadConfigAsyncImpl: {1}", name, address);
    if (!IsSafePath(fileName)) co_return LogFailure(kind, address, "the profile's name is no file name");

    std::string text;
    if (HasUpdateServer()) {
        Download download(address, {.maxRedirects = VQ::AssetUtils::kMaxRedirects, .acceptsGzip = true});
        co_await download;
        if (download.GetStatus() == 404)
            co_return Debug::LogError("HTTP 404 error when gettings file from url: {0}", address);
        // Answers with other statuses continue with their body, which then has to pass the JSON
        // check below.
        if (download.GetStatus() == 0 && !download.GetError().empty())
            co_return LogFailure(kind, address, download.GetError());
        text = download.GetBytes();
    } else {
        // Packaged configurations have no variant for each profile, so the plain name is read, and
        // turned back into text for the same parser.
        text = JSON::Stringify(JsonParts::Read(GetPackagedFolder() / (name + ".json"))).value_or("");
    }
    try {
        // Throws into the handler that also catches the parser's errors, so both are logged with
        // the address.
        if (!JSON::ParseOrNone(text, address).As<Table>()) throw std::invalid_argument("it is no JSON object");
        parse(text);
    } catch (const std::invalid_argument& error) {
        LogFailure(kind, address, error.what());
    }
}

}  // namespace game::UpdateFiles
