#pragma once

#include "core/Names.h"
#include "engine/frame/Task.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Bundle;
class Object;
}  // namespace engine

/// The bundles of this device by id, and which asset paths they hold. Assets.h loads from them, once they are open. Ids
/// and paths go in any letter case.
namespace QZ::Assets {

struct AssetBundleInfo {
    /// The pack whose folder holds the file, see Loader.h.
    std::string packId;
    std::string id;
    /// The paths of its assets.
    std::vector<std::string> paths;
    /// The bundle that must be open before this one, if any.
    std::string parent;

    /// None while it is closed.
    Ref<Bundle> bundle;
    /// How many tasks are reading from it.
    int asyncLoadingCount = 0;
    /// It is to be closed when nobody reads from it any more.
    bool unload = false;
    /// Its file was replaced while somebody read from the old one.
    bool isReplaced = false;

    bool isLoaded() const;
};

/// Registers a bundle. If it is registered already, its file has been replaced: an open bundle is then reopened, as
/// soon as nobody reads from it.
void AddAssetBundleInfo(const AssetBundleInfo& info);
/// To be called by whoever has finished reading.
void ReopenIfReplaced(AssetBundleInfo& info);

// These two give null when there is none.

AssetBundleInfo* GetBundleInfo(std::string_view bundleId);
AssetBundleInfo* GetBundleInfoOfPath(std::string_view path);
/// The id of the bundle that holds the path, or "".
std::string BundleName(std::string_view path);
/// The name that the asset at a path has inside its bundle: the file's name without its ending.
std::string AssetName(std::string_view path);
/// The asset paths below a folder that are in open bundles.
std::vector<std::string> GetOpenPaths(std::string_view folder);

/// Opens the bundle and those that it needs. Files of this device are open when the call returns.
TaskHandle LoadBundle(const std::string& bundleId);
/// The same for the bundle that holds the path; there is nothing to wait for when none does.
TaskHandle LoadBundleFromResourcePath(std::string_view path);
bool IsBundleLoaded(std::string_view bundleId);
/// Every asset of an open bundle; none, and an error line, when it isn't open.
std::vector<Object*> LoadAllBundleAssets(std::string_view bundleId);
/// Ends when no bundle is being downloaded.
TaskHandle WaitForIdle();

// For debugging: these write to the log.

/// The bundles that LoadBundle() would open, parents first.
void PrintBundleLoadList(std::string_view bundleId);
void PrintBundleList();
void PrintLoadedBundles();

/// Closes an open bundle with the next call of ProcessDeferedUnloads, unless it is asked for again before. What was
/// loaded from it stays for as long as it is in use.
void UnloadBundle(std::string_view bundleId);
void UnloadBundleFromResourcePath(std::string_view path);

/// To be called in each frame. With runCleanup, unused assets are freed if a bundle was closed; the task ends then.
TaskHandle ProcessDeferedUnloads(bool runCleanup);

/// Frees assets without users. While that is running, further calls return the same task.
TaskHandle UnloadUnusedAssets();
bool IsUnloadOperationDone();

}  // namespace QZ::Assets
