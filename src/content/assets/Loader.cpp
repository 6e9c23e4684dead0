/*
 * Turns the names of packs and bundles into paths, and opens a bundle wherever its path leads.
 * OpenBundle tries the bundle server first, if it is enabled and the path lies below the data
 * path, then looks for an archive's or a web address, and takes the rest as plain files. Plain
 * files are opened at once; the other ways run as tasks that fill the same answer later. Downloads
 * pass through a temporary file, while copies from an archive are kept.
 */
#include "content/assets/Loader.h"

#include "content/assets/BundleServer.h"
#include "content/assets/JarExtractor.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "core/util/FileSystem.h"
#include "engine/assets/Bundle.h"
#include "engine/base/Global.h"
#include "engine/base/system/Files.h"
#include "engine/device/Download.h"
#include "engine/device/Folders.h"

#include <map>

namespace QZ::Loader {

namespace {

struct Places {
    std::string dataPath = (GetFolders().packaged / Folder).string();
    std::map<std::string, std::string> packs;
};

Global<Places> places;

constexpr int kMaxDownloads = 2;

/// Each running download holds one more reference to the counter, however its task ends.
struct Downloads {
    std::shared_ptr<int> running = std::make_shared<int>();
};
Global<Downloads> downloads;

}  // namespace

std::string DataPath() {
    return places->dataPath;
}

// The path must end in "/", since GetBaseURL puts the pack's name right behind it.
void OverridePath(std::string dataPath) {
    places->dataPath = std::move(dataPath);
}

// The folder is returned by GetBaseURL as it is given here, so it must bring its own "/" at the
// end.
void OverridePath(const std::string& packName, std::string folder) {
    places->packs[packName] = std::move(folder);
}

std::string GetBaseURL(const std::string& packName) {
    const auto own = places->packs.find(packName);
    // With the data path "/data/android/" the pack "ui" gives "/data/android/ui/", unless it has a
    // folder of its own.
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

std::unique_ptr<Download> Load(const std::string& packName, std::string_view relativePath) {
    std::string url = GetBundlePath(packName, relativePath);
    if (url.find("://") == url.npos) url = "file://" + url;
    Debug::Log("Loading {0}", url);
    return std::make_unique<Download>(url);
}

std::unique_ptr<Download> LoadBundle(const std::string& packName, std::string_view bundleId) {
    return Load(packName, GetBundlePath(bundleId));
}

int CountDownloads() {
    // One reference is the counter's own: while two downloads run, use_count() is 3 and the result
    // 2.
    return static_cast<int>(downloads->running.use_count()) - 1;
}

static Task OpenRemote(std::string url, Answer<Ref<Bundle>> answer) {
    while (CountDownloads() >= kMaxDownloads) co_await NextFrame();
    // Taken without a wait after the check above, so that waiting tasks can't all pass it in the
    // same frame. It is released with the task.
    const auto running = downloads->running;
    const Download download(url);
    co_await download;
    if (!download.GetError().empty()) Debug::LogError("WWW error: {0}", download.GetError());
    // A bundle can only be opened as a file, and it has read all of that file once it is open.
    const auto copy = GetFolders().cache / "DownloadedBundle" / std::filesystem::path(url).filename();
    // Nothing waits between this and the removal, so two downloads whose addresses end in the same
    // file name don't disturb each other's file.
    const bool isThere = download.GetError().empty() && WriteFile(copy, download.GetBytes());
    Bundle* bundle = isThere ? Bundle::Open(copy) : nullptr;
    std::error_code error;
    std::filesystem::remove(copy, error);
    answer.Callback()(bundle);
}

static Task OpenPackaged(std::string path, Answer<Ref<Bundle>> answer) {
    // "/game.zip!/assets/hero" is split into "/game.zip" and "assets/hero". Without "!/" the whole
    // path is the package and the entry is empty, which ends in a null answer.
    const size_t end = path.find("!/");
    const std::string package = path.substr(0, end);
    const std::string entry = end == std::string::npos ? "" : path.substr(end + 2);
    const auto copy = game::JarExtractor::GetOutFilename(entry);
    constexpr int32_t kAnyVersion = -1;
    const bool isThere = co_await game::JarExtractor::SyncLoadFromJar(package, entry, copy, kAnyVersion);
    answer.Callback()(isThere ? Bundle::Open(copy) : nullptr);
}

/// The path below the data path; empty if it lies elsewhere or climbs out with "..".
static std::string GetRelativePath(const std::string& path) {
    const std::string dataPath = DataPath();
    if (!path.starts_with(dataPath)) return "";
    // Normalising comes before the test for "..": below the data path, "ui/../hero" becomes "hero"
    // and is accepted, while "ui/../../hero" becomes "../hero" and is refused.
    const auto relative = std::filesystem::path(path.substr(dataPath.size())).lexically_normal().relative_path();
    return relative.string().starts_with("..") ? "" : relative.string();
}

Answer<Ref<Bundle>> OpenBundle(const std::string& path) {
    constexpr std::string_view kPackage = "jar:file://";
    constexpr std::string_view kFile = "file://";
    Answer<Ref<Bundle>> answer;
    // Empty if the server is disabled or the path lies elsewhere; both lead on to the other ways.
    const std::string served = Assets::BundleCacheServerEnabled() ? GetRelativePath(path) : "";
    if (!served.empty()) Coroutines::Run(OpenFromBundleServer(served, answer));
    else if (path.starts_with(kPackage)) Coroutines::Run(OpenPackaged(path.substr(kPackage.size()), answer));
    else if (path.starts_with("http://") || path.starts_with("https://")) Coroutines::Run(OpenRemote(path, answer));
    else answer.Callback()(Bundle::Open(path.starts_with(kFile) ? path.substr(kFile.size()) : path));
    return answer;
}

}  // namespace QZ::Loader
