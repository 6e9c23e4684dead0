/*
 * Keeps the list of downloaded bundles in memory, in a JSON file and in QZ::Assets, which resolves
 * asset paths with it. At construction the folders are prepared before the record is read and its
 * entries are registered. Later additions are written after a delay, while removals are written at
 * once, because the caller goes on to replace the files.
 */
#include "content/bundles/LocalBundleManager.h"

#include "content/JSON.h"
#include "content/assets/Bundles.h"
#include "content/assets/Loader.h"
#include "content/bundles/AssetUtils.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/system/Files.h"
#include "engine/base/text/Text.h"
#include "engine/frame/Clock.h"

#include <algorithm>

namespace VQ {

namespace fs = std::filesystem;

LocalBundleManager::LocalBundleManager() {
    const fs::path folder = AssetUtils::AssetBundlePath();
    std::error_code error;
    fs::create_directories(folder, error);
    RemoveUnfinishedFiles(folder.parent_path());
    QZ::Loader::OverridePath(folder.parent_path() / "");
    // Register() uses the same folder name as packId, so the two must stay equal for registered
    // bundles to be found here.
    QZ::Loader::OverridePath(folder.filename(), folder / "");
    LoadLocalBundlesInfoFile();
}

void LocalBundleManager::LoadLocalBundlesInfoFile() {
    const auto record = ReadFile(AssetUtils::LocalAssetBundleInfoFile());
    if (!record) return;
    try {
        // The whole text is converted before the first entry is taken, so a damaged record adds
        // none of its bundles.
        for (BundleInfo& info : JSON::ToObject<std::vector<BundleInfo>>(*record)) {
            // Must come before the next line, which moves the entry away.
            Register(info);
            bundles.insert_or_assign(info.BundleName, std::move(info));
        }
    } catch (const std::exception& error) {
        QZ::Debug::LogWarning("The record of bundles can't be read, so they count as missing: {0}", error.what());
    }
}

void LocalBundleManager::Register(const BundleInfo& info) {
    QZ::Assets::AssetBundleInfo bundle{
        .packId = AssetUtils::AssetBundlePath().filename(), .id = info.BundleName, .parent = info.Parent};
    for (const std::string& path : info.Paths) {
        // The longer prefix goes first: "Assets/Resources/Icons/Hero" becomes "Icons/Hero",
        // whereas the other order would leave "Resources/Icons/Hero".
        if (!path.empty()) bundle.paths.push_back(Replace(Replace(path, "Assets/Resources/", ""), "Assets/", ""));
    }
    QZ::Assets::AddAssetBundleInfo(bundle);
}

const BundleInfo* LocalBundleManager::GetBundleInfo(std::string_view bundleName) const {
    const auto found = bundles.find(bundleName);
    return found == bundles.end() ? nullptr : &found->second;
}

const BundleInfo* LocalBundleManager::GetBundleInfoContainsAsset(std::string_view assetName) const {
    for (const auto& [name, info] : bundles) {
        if (std::ranges::count(info.Includes, assetName) > 0) return &info;
    }
    return nullptr;
}

void LocalBundleManager::AddLocalBundleInfo(const BundleInfo& info) {
    bundles.insert_or_assign(info.BundleName, info);
    Register(info);
    // Bundles that arrive shortly after each other are recorded together. After half a minute the record is written in
    // any case, so that a player who quits keeps what was downloaded.
    const double now = GetClock().RealTime();
    // Has to be asked before Stop(), or each bundle would look like the first of its row and the
    // 30 seconds would never run out.
    if (!delayedSave.IsRunning()) oldestUnsaved = now;
    delayedSave.Stop();
    constexpr double kLongestDelay = 30;
    // The delay is in milliseconds. Bundles at 0, 2 and 4 s are saved at 7 s; if one came every 2
    // s, the one at 30 s would get delay 0.
    delayedSave = QZ::Coroutines::SetTimeout([this] { SaveLocalBundlesInfoFile(); },
                                             now - oldestUnsaved < kLongestDelay ? 3000 : 0);
}

bool LocalBundleManager::RemoveLocalBundleInfo(const std::vector<std::string>& bundleNames) {
    std::vector<decltype(bundles)::node_type> removed;
    for (const std::string& name : bundleNames) {
        // Names without an entry are skipped. If none has one, the record needs no change and
        // isn't written.
        if (auto entry = bundles.extract(name)) removed.push_back(std::move(entry));
    }
    if (removed.empty() || SaveLocalBundlesInfoFile()) return true;
    // The file still lists these bundles, so memory is brought back in line with it.
    for (auto& entry : removed) bundles.insert(std::move(entry));
    return false;
}

bool LocalBundleManager::SaveLocalBundlesInfoFile() {
    // This write includes what the pending one would have saved.
    delayedSave.Stop();
    std::vector<BundleInfo> record;
    for (const auto& [name, info] : bundles) record.push_back(info);
    const bool isSaved = WriteFile(AssetUtils::LocalAssetBundleInfoFile(), JSON::ToJson(record));
    if (!isSaved) QZ::Debug::LogError("The record of bundles can't be saved: new ones will be downloaded again");
    return isSaved;
}

void LocalBundleManager::SaveIfDelayed() {
    if (delayedSave.IsRunning()) SaveLocalBundlesInfoFile();
}

}  // namespace VQ
