/*
 * Turns each pack's table of contents into entries that the asset loader can look up, and
 * remembers which packs are known. LoadPacks gathers the names and awaits Load for one after
 * another; Load fetches "toc.txt", hands it to Register and may then open the bundles. The known
 * packs and the further names live in one global, which FindDiskAsset searches for loose files.
 * Further packs have to be added before LoadPacks copies their names.
 */
#include "content/packs/AssetPacks.h"

#include "content/assets/Bundles.h"
#include "content/assets/Loader.h"
#include "content/assets/Scenes.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/base/system/Files.h"
#include "engine/device/Download.h"

#include <algorithm>
#include <map>

namespace QZ::Assets {

namespace {

struct AssetPack {
    std::vector<std::string> bundles;
    /// The paths of the loose files by their first folder.
    std::map<std::string, std::vector<std::string>> files;
};

struct Packs {
    std::map<std::string, AssetPack> loaded;
    std::vector<std::string> dlc;
};
Global<Packs> packs;

std::string ToAddress(const std::string& path) {
    return path.find("://") == path.npos ? "file://" + path : path;
}

/// None, and an error, when there is no such file or no JSON in it.
Value ReadToc(const Download& file, std::string_view kind) {
    Value toc;
    Guarded("Reading a table of contents", [&] { toc = JSON::Parse(file.GetBytes()); });
    if (!toc) Debug::LogError("FATAL: Failed to decode {0} toc!: {1}", kind, file.GetBytes());
    return toc;
}

/// Packs come from servers, too.
bool MayBelongToPack(const std::string& path) {
    if (StaysBelow(path)) return true;
    Debug::LogError("exception {0} lies outside of its pack", path);
    return false;
}

AssetPack Register(const std::string& name, const Value& toc) {
    for (const auto& [scene, times] : Dot::Object("scenes", toc)) {
        if (MayBelongToPack(scene)) AddAssetSceneInfo({.packId = name, .id = scene});
    }
    AssetPack pack;
    for (const auto& [id, bundle] : Dot::Object("bundles", toc)) {
        // An entry that isn't a table is skipped silently, while one that leads out of the pack
        // logs an error.
        if (!bundle.As<Table>() || !MayBelongToPack(id)) continue;
        AssetBundleInfo info{.packId = name, .id = id, .parent = Dot::String("parent", bundle, "")};
        for (const Value& path : Dot::Array("paths", bundle)) info.paths.push_back(path.ToText());
        AddAssetBundleInfo(info);
        pack.bundles.push_back(id);
    }
    for (const auto& [folder, files] : Dot::Object("folders", toc)) {
        for (const Value& file : Dot::Array("", files)) {
            if (MayBelongToPack(file.ToText())) pack.files[folder].push_back(file.ToText());
        }
    }
    return pack;
}

Task Load(std::string name, bool mount) {
    if (HasPack(name)) {
        Debug::Log("pack already loaded skipping {0}", name);
    } else {
        const Download file(ToAddress(Loader::GetBaseURL(name) + "toc.txt"));
        co_await file;
        const Value toc = ReadToc(file, "asset");
        // The pack isn't marked as loaded, so a later call tries again.
        if (!toc) co_return;
        packs->loaded[name] = Register(name, toc);
        Debug::Log("Loaded {0} bundles", packs->loaded[name].bundles.size());
    }
    if (!mount) co_return;
    // A copy, as other code can change the registry while a bundle is awaited.
    const std::vector<std::string> bundles = packs->loaded[name].bundles;
    for (const std::string& bundle : bundles) co_await LoadBundle(bundle);
}

Task LoadAll(bool mount) {
    const Download file(ToAddress(Loader::DataPath() + "packs.txt"));
    co_await file;
    const Value toc = ReadToc(file, "packs");
    if (!toc) co_return;
    std::vector<std::string> names = packs->dlc;
    for (const Value& name : Dot::Array("", toc)) names.push_back(name.ToText());
    // A pack that is named in both lists is read the first time and skipped the second.
    for (const std::string& name : names) co_await Load(name, mount);
}

}  // namespace

TaskHandle LoadPacks(bool mount) {
    return Coroutines::Run(LoadAll(mount));
}

TaskHandle LoadPack(const std::string& name, bool mount) {
    return Coroutines::Run(Load(name, mount));
}

bool HasPack(const std::string& name) {
    return packs->loaded.contains(name);
}

void AddDlcPacks(const std::vector<std::string>& names) {
    packs->dlc.insert(packs->dlc.end(), names.begin(), names.end());
}

bool HasDlcPack(std::string_view name) {
    return std::ranges::find(packs->dlc, name) != packs->dlc.end();
}

std::string FindDiskAsset(std::string_view path) {
    // Files are grouped by their first folder, so "Faces/Mira" is sought among those of "Faces".
    // The match by prefix lets callers leave out the extension; "Faces/Mirabel.png" would match
    // too if it were listed first. Packs are searched in the order of their names, not of loading.
    const std::string folder(path.substr(0, path.find_first_of("/\\")));
    for (const auto& [name, pack] : packs->loaded) {
        const auto files = pack.files.find(folder);
        if (files == pack.files.end()) continue;
        const auto found = std::ranges::find_if(files->second, [&](auto& file) { return file.starts_with(path); });
        if (found != files->second.end()) return ToAddress(Loader::GetBaseURL(name) + *found);
    }
    return "";
}

}  // namespace QZ::Assets
