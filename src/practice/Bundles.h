#pragma once

#include <filesystem>
#include <map>
#include <string>

namespace practice {

/// Packs bundles as an update server offers them, by their files' names: "lobby.cz" for each one, and
/// "BundleShipInfo.json", the list of all.
///
/// Each folder below the given one is a bundle, and the files in it are its assets, by the paths that they have there.
/// "bundles.json" beside the folders can say more of one than that: {"Lobby": {"Parent": "Shared", "Priority": 1}}.
std::map<std::string, std::string> PackBundles(const std::filesystem::path& folder);

}  // namespace practice
