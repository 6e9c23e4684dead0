#pragma once

#include "core/Names.h"
#include "engine/frame/Task.h"

#include <filesystem>
#include <string>

namespace engine {
class Bundle;
}

/// A developer's build can take its bundles from a server in the office, so that new art needs no new build. Its
/// build.json then has "BundleMode": 0 and a "BundleServerAddress"; a player's build has neither.
namespace QZ::Assets {

enum class DevBundleType { Unset = -1, BundleServer, NoBundles, StandardBundles };

DevBundleType CurrentBundleMode();
bool HasBundles();
/// Empty unless the mode is BundleServer.
std::string BundleCacheServerAddress();
bool BundleCacheServerEnabled();

}  // namespace QZ::Assets

namespace QZ::Loader {

/// The bundle server sends this many bytes before each bundle.
inline constexpr size_t BundleCacheBlankHeaderSize = 1024;

/// The folder with the copies of what the bundle server sent.
std::filesystem::path DevDataPath();

/// Fetches a bundle from the bundle server and opens it. If the server can't be reached, the last copy is opened; null
/// if there is none.
Task OpenFromBundleServer(std::string relativePath, Answer<Ref<Bundle>> answer);

}  // namespace QZ::Loader
