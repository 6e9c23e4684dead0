#include "content/assets/Loader.h"

#include "content/assets/JarExtractor.h"
#include "core/runtime/Coroutines.h"
#include "core/util/FileSystem.h"
#include "engine/assets/Bundle.h"
#include "engine/base/Global.h"
#include "engine/device/Folders.h"

#include <map>

namespace QZ::Loader {

namespace {

struct Places {
    std::string dataPath = (GetFolders().packaged / "android/").string();
    std::map<std::string, std::string> packs;
};

Global<Places> places;

}  // namespace

std::string DataPath() {
    return places->dataPath;
}

void OverridePath(std::string dataPath) {
    places->dataPath = std::move(dataPath);
}

void OverridePath(const std::string& packName, std::string folder) {
    places->packs[packName] = std::move(folder);
}

std::string GetBaseURL(const std::string& packName) {
    const auto own = places->packs.find(packName);
    return own == places->packs.end() ? DataPath() + packName + "/" : own->second;
}

std::string GetBundlePath(const std::string& packName, std::string_view relativePath) {
    return IO::Path::Combine(GetBaseURL(packName), relativePath);
}

std::string GetBundlePath(std::string_view bundleId) {
    return std::string(bundleId) + ".assetbundle";
}

std::string GetSceneBundleName(std::string_view sceneName) {
    return "scene_" + GetBundlePath(sceneName);
}

static Task OpenPackaged(std::string path, Answer<Ref<Bundle>> answer) {
    const size_t end = path.find("!/");
    const std::string package = path.substr(0, end);
    const std::string entry = end == std::string::npos ? "" : path.substr(end + 2);
    const auto copy = game::JarExtractor::GetOutFilename(entry);
    constexpr int32_t kAnyVersion = -1;
    const bool isThere = co_await game::JarExtractor::SyncLoadFromJar(package, entry, copy, kAnyVersion);
    answer.Callback()(isThere ? Bundle::Open(copy) : nullptr);
}

Answer<Ref<Bundle>> OpenBundle(const std::string& path) {
    constexpr std::string_view kPackage = "jar:file://";
    constexpr std::string_view kFile = "file://";
    Answer<Ref<Bundle>> answer;
    if (path.starts_with(kPackage)) Coroutines::Run(OpenPackaged(path.substr(kPackage.size()), answer));
    else answer.Callback()(Bundle::Open(path.starts_with(kFile) ? path.substr(kFile.size()) : path));
    return answer;
}

}  // namespace QZ::Loader
