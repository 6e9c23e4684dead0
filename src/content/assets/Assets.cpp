/*
 * Loads assets by path and shares them between users. A request asks CoreAssets first, then the
 * open bundle that registers the path, and turns to the packaged resources when no bundle does.
 * Whatever is newly loaded passes through TrackPart, which picks the part of the wanted class and
 * registers the asset under its lower-case path with a first user. The asynchronous loads open the
 * bundle themselves, whereas Load needs it open already. Users are given back through Unload, and
 * FlushAllAndUnload gives them back for others.
 */
#include "content/assets/Assets.h"

#include "content/assets/Bundles.h"
#include "content/assets/CoreAssets.h"
#include "content/assets/Surrogates.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/assets/Resources.h"
#include "engine/base/text/Text.h"

#include <optional>

namespace QZ::Assets {

namespace {

/// The part of a newly loaded asset that is of the class. Counts its first user.
Object* TrackPart(std::string_view path, Object* loaded, const Class& type) {
    auto* asset = static_cast<Asset*>(loaded);
    Object* part = asset ? asset->FindPart(type) : nullptr;
    // The whole asset is registered, not the part, so users of its different parts are counted
    // together. An asset without a part of the class is not registered.
    if (part) CoreAssets::Instance().Add(ToLower(path), *asset);
    return part;
}

/// Keeps a bundle open while a task reads from it.
class Reading {
public:
    explicit Reading(AssetBundleInfo& info) : info(info) {
        // Starting to read withdraws an earlier request to close the bundle. A request that comes
        // later sets the mark again, but has to wait until the count is back at 0.
        info.unload = false;
        ++info.asyncLoadingCount;
    }
    // A copy would lower the count a second time for one increase.
    Reading(const Reading&) = delete;
    ~Reading() { --info.asyncLoadingCount; }

private:
    AssetBundleInfo& info;
};

}  // namespace

Object* Load(std::string_view path, const Class& type, bool returnSurrogate) {
    if (path.empty()) {
        Debug::Log("QZ.Assets.Load sent empty/null path!");
        return nullptr;
    }
    // This comes before the look at the bundle, so an asset in use is still found after its bundle
    // was closed.
    if (Object* known = CoreAssets::Instance().Find(ToLower(path), type)) return known;

    const AssetBundleInfo* info = GetBundleInfoOfPath(path);
    // A closed bundle is an error even if the program has a packaged asset at the path, since that
    // one may be out of date.
    if (info && !info->bundle) {
        Debug::LogError("ERROR: object at path {0} exists in bundle {1} but the bundle isn't loaded", path, info->id);
        return nullptr;
    }
    const Class& kind = ObjectTemplate::KindFor(type);
    Object* found = TrackPart(path, info ? info->bundle->Load(path, kind) : LoadAsset(path, kind), type);
    // The surrogate bypasses TrackPart, so it gets no user here. It writes no error line either,
    // unless it has no part of the class.
    if (!found && !info && returnSurrogate) found = MissingObject().FindPart(type);
    if (!found && info) Debug::LogError("Failed to load {0} from bundle {1}", path, info->id);
    else if (!found) Debug::LogError("Can't find: {0}", path);
    return found;
}

std::vector<Object*> LoadAll(std::string_view folder, const Class& type) {
    if (folder.ends_with('/')) folder.remove_suffix(1);
    const Class& kind = ObjectTemplate::KindFor(type);
    std::vector<Object*> all;
    const auto add = [&](const std::string& path, Object* loaded) {
        // An asset that is in use already wins over the copy just loaded. Either way the caller
        // becomes one more user of each result.
        Object* found = CoreAssets::Instance().Find(ToLower(path), type);
        if (!found) found = TrackPart(path, loaded, type);
        if (found) all.push_back(found);
    };
    for (Object* packaged : LoadAssets(folder, kind)) {
        const std::string& path = static_cast<Asset*>(packaged)->GetPath();
        const AssetBundleInfo* newer = GetBundleInfoOfPath(path);
        // A packaged asset gives way only while the bundle for its path is open. With the bundle
        // closed, the loop below would not deliver the path, so the packaged one is taken.
        if (!newer || !newer->bundle) add(path, packaged);
    }
    for (const std::string& path : GetOpenPaths(folder)) add(path, GetBundleInfoOfPath(path)->bundle->Load(path, kind));
    return all;
}

// Takes the path by value because the task goes on after its caller has returned. The class is
// kept as a pointer and must outlive the task.
static Task LoadLater(std::string path, const Class* type, Action<Object*> callback) {
    Object* found = CoreAssets::Instance().Find(ToLower(path), *type);
    AssetBundleInfo* info = GetBundleInfoOfPath(path);
    if (!found && info) {
        // Reading begins before the bundle is opened, so no deferred unload can close it between
        // opening and loading.
        std::optional<Reading> reading(*info);
        const TaskHandle opening = LoadBundle(info->id);
        // A bundle that opened within the call needs no wait.
        if (!info->bundle) co_await opening;
        Ref<Object> asset;
        if (info->bundle) asset = co_await info->bundle->LoadLater(path, ObjectTemplate::KindFor(*type));
        found = TrackPart(path, asset.Get(), *type);
        if (!found) Debug::LogError("Failed to load {0} from bundle {1}", path, info->id);
        // The count has to drop first, because ReopenIfReplaced does nothing while anybody is
        // reading, this task included.
        reading.reset();
        ReopenIfReplaced(*info);
    } else if (!found) {
        found = TrackPart(path, LoadAsset(path, ObjectTemplate::KindFor(*type)), *type);
    }
    callback(found);
}

TaskHandle LoadAsync(std::string path, const Class& type, Action<Object*> callback) {
    return Coroutines::Run(LoadLater(std::move(path), &type, std::move(callback)));
}

// Loads one path after the other, which keeps the results in the order of the paths. The callback
// may refer to the local list because each load is awaited before the next begins.
static Task LoadMultiLater(std::vector<std::string> paths, const Class* type,
                           Action<std::vector<Ref<Object>>> callback) {
    std::vector<Ref<Object>> all;
    for (const std::string& path : paths)
        co_await LoadLater(path, type, [&](Object* found) { all.emplace_back(found); });
    callback(all);
}

TaskHandle LoadMultiAsync(std::vector<std::string> paths, const Class& type,
                          Action<std::vector<Ref<Object>>> callback) {
    return Coroutines::Run(LoadMultiLater(std::move(paths), &type, std::move(callback)));
}

TaskHandle LoadBundleAssetsAndUnload(const std::string& bundleId) {
    return Coroutines::Run([=]() -> Task {
        co_await LoadBundle(bundleId);
        if (!IsBundleLoaded(bundleId)) co_return;
        // Each asset gains a user here that is not given back, which keeps it available after the
        // bundle is closed.
        for (const std::string& path : GetBundleInfo(bundleId)->paths) Load(path, Asset::StaticClass());
        UnloadBundle(bundleId);
        co_await ProcessDeferedUnloads(true);
    });
}

bool Exists(std::string_view path) {
    // A registered path counts without a look into its bundle. A packaged asset is loaded to find
    // out, but gets no user.
    return GetBundleInfoOfPath(path) || LoadAsset(path, Asset::StaticClass());
}

bool Unload(std::string_view path) {
    return CoreAssets::Instance().Unload(ToLower(path));
}

bool Unload(Object* asset) {
    CoreAssets& assets = CoreAssets::Instance();
    return asset && assets.Unload(assets.GetName(*asset));
}

void FlushAllAndUnload() {
    // The counts are a copy, so unloading doesn't disturb the loop. A path with 2 users is
    // unloaded twice, and its bundle is merely marked; ProcessDeferedUnloads closes it.
    for (const auto& [path, users] : GetUseCounts()) {
        if (!GetBundleInfoOfPath(path)) continue;
        UnloadBundleFromResourcePath(path);
        for (int i = 0; i < users; ++i) Unload(path);
    }
    CoreAssets::Instance().DelayUnloadUnusedAssets(1000);
}

void Track(std::string_view path, Asset& asset) {
    CoreAssets::Instance().Add(ToLower(path), asset);
}

Object* Find(std::string_view path) {
    return CoreAssets::Instance().Find(ToLower(path), Asset::StaticClass());
}

std::vector<std::string> GetLoadedAssets() {
    return CoreAssets::Instance().GetNames();
}

std::vector<std::pair<std::string, int>> GetUseCounts() {
    std::vector<std::pair<std::string, int>> counts;
    for (const std::string& path : GetLoadedAssets())
        counts.emplace_back(path, CoreAssets::Instance().CountUsers(path));
    return counts;
}

}  // namespace QZ::Assets
