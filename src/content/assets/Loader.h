#pragma once

#include "core/Names.h"
#include "engine/frame/Task.h"

#include <memory>
#include <string>
#include <string_view>

namespace engine {
class Bundle;
class Download;
}  // namespace engine

/// Where the bundles of each pack lie. A pack is a folder below the data path, or one of its own. Paths may begin with
/// "file://", or with "jar:file://" and lead into an archive: "jar:file:///game.zip!/assets/".
namespace QZ::Loader {

/// The name of the platform's folder.
inline constexpr std::string_view Folder = "android/";

std::string DataPath();
void OverridePath(std::string dataPath);
void OverridePath(const std::string& packName, std::string folder);

/// The folder of a pack, with "/" at its end.
std::string GetBaseURL(const std::string& packName);
std::string GetBundlePath(const std::string& packName, std::string_view relativePath);
/// The file of a bundle, below its pack's folder.
std::string GetBundlePath(std::string_view bundleId);
std::string GetSceneBundleName(std::string_view sceneName);

/// Start to fetch a file of a pack.
std::unique_ptr<Download> Load(const std::string& packName, std::string_view relativePath);
std::unique_ptr<Download> LoadBundle(const std::string& packName, std::string_view bundleId);

/// How many bundles OpenBundle is downloading. It keeps further ones waiting.
int CountDownloads();

/// Opens a bundle by its path or address. The answer is there when the call returns, unless the bundle lies in an
/// archive or on a server. It is null if the bundle can't be opened.
Answer<Ref<Bundle>> OpenBundle(const std::string& path);

}  // namespace QZ::Loader
