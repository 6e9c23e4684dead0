#pragma once

#include "core/Names.h"
#include "engine/base/Object.h"
#include "engine/frame/Task.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {
class Bundle;
}

/// The downloaded bundles that are open, each for as long as it has users. Only AssetManager.h uses this; call that
/// instead. A user of a bundle also counts as a user of the bundles that it needs.
namespace VQ::OpenBundles {

// These open the bundle if need be, and add a user. None when that fails: then nobody was added.

Bundle* Open(const std::string& bundleName);
/// Also downloads it when it isn't up to date.
Task OpenLater(std::string bundleName, Ref<Bundle>& bundle);

/// To be held while an asset is read from a bundle. Bundles that are being opened count by themselves.
std::shared_ptr<int> BeginReading();
bool IsReading();

/// What is closed once it has no users; the rest stays open for the next ones.
struct Closing {
    bool bundle = false;
    bool ancestors = false;
};
void RemoveUser(const std::string& bundleName, Closing closing);
/// Destroys everything that came from the bundle. Its users count until they are removed.
void DestroyContent(const std::string& bundleName);

// Who uses an asset of an open bundle is a user of the bundle as well. These two add a user of the asset alone.

/// Null when nobody uses it yet.
Object* FindAsset(const std::string& bundleName, const std::string& name, const Class& kind);
/// Null when it isn't there.
Object* LoadAsset(const std::string& bundleName, const std::string& name, const Class& kind);
/// False when nobody uses it.
bool RemoveAssetUser(const std::string& bundleName, const std::string& name);

/// The names of the assets that have users, from all bundles.
std::vector<std::string> GetUsedAssets();

}  // namespace VQ::OpenBundles
