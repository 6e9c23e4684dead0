#include "scenes/streaming/UpdateFiles.h"

#include "content/bundles/AssetUtils.h"
#include "core/json/JSON.h"
#include "core/json/JsonParts.h"
#include "core/runtime/Debug.h"
#include "engine/device/Download.h"
#include "engine/device/Folders.h"
#include "shell/boot/GameEngine.h"
#include "shell/performance/PerformanceManager.h"
#include "shell/settings/UserData.h"

#include <algorithm>
#include <cctype>

namespace game::UpdateFiles {

using namespace QZ;

static bool HasUpdateServer() {
    return GameEngine::IsAvailable() && GameEngine::Instance().OtaServerAddress != UserData::localAssetAddress();
}

static std::filesystem::path GetPackagedFolder() {
    return GetFolders().packaged / "Streaming";
}

bool IsPlainFileName(std::string_view name) {
    const auto isPlain = [](unsigned char c) {
        return std::isalnum(c) || c == '_' || c == '-' || c == '.' || c >= 0x80;
    };
    return !name.empty() && !name.starts_with('.') && std::ranges::all_of(name, isPlain);
}

std::string GetAddress(const std::string& fileName) {
    if (HasUpdateServer()) return GameEngine::Instance().OtaServer() + "/" + fileName;
    return "file://" + (GetPackagedFolder() / fileName).string();
}

static void LogFailure(const std::string& kind, const std::string& address, const std::string& error) {
    Debug::LogError("CAN NOT fetch {0} load config file from {1}, error = {2}", kind, address, error);
}

Task FetchLoadConfig(std::string name, std::string kind, Action<std::string> parse) {
    const std::string fileName = name + "_" + PerformanceManager::Instance().PerformanceInfo.CpuProfileName + ".json";
    const std::string address = GetAddress(fileName);
    Debug::Log("[{0}Manager]LoadConfigAsyncImpl: {1}", name, address);
    if (!IsPlainFileName(fileName)) co_return LogFailure(kind, address, "the profile's name is no file name");

    std::string text;
    if (HasUpdateServer()) {
        Download download(address, {.maxRedirects = VQ::AssetUtils::kMaxRedirects, .acceptsGzip = true});
        co_await download;
        if (download.GetStatus() == 404)
            co_return Debug::LogError("HTTP 404 error when gettings file from url: {0}", address);
        if (download.GetStatus() == 0 && !download.GetError().empty())
            co_return LogFailure(kind, address, download.GetError());
        text = download.GetBytes();
    } else {
        text = JSON::Stringify(JsonParts::Read(GetPackagedFolder() / (name + ".json"))).value_or("");
    }
    try {
        if (!JSON::Parse(text).As<Table>()) throw std::invalid_argument("it is no JSON object");
        parse(text);
    } catch (const std::invalid_argument& error) {
        LogFailure(kind, address, error.what());
    }
}

}  // namespace game::UpdateFiles
