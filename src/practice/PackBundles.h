#pragma once

#include <filesystem>
#include <map>
#include <string>

namespace practice {

/// Packs bundles like those on an update server, and returns them by file name: "lobby.cz" for each bundle, and
/// "BundleShipInfo.json" with the list.
///
/// Each subfolder is a bundle, and the files in it are its assets, with the same relative paths. An optional file
/// "bundles.json" next to these folders adds values to the list: {"Lobby": {"Parent": "Shared", "Priority": 1}}.
std::map<std::string, std::string> PackBundles(const std::filesystem::path& folder);

}  // namespace practice
