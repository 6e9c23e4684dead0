#pragma once

#include "core/runtime/Action.h"
#include "engine/frame/Task.h"

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>

/// Copies bundles out of the archive that a program may be delivered in, since they can only be opened as files. The
/// version of each copy is kept in a file beside it, such as "hero.assetbundle.hash".
namespace game::JarExtractor {

/// The place of a copy: all lie side by side, whatever folder they had in the archive.
std::filesystem::path GetOutFilename(const std::filesystem::path& file);

/// True unless the copy exists and its hash file holds the expected version.
bool NeedsCopy(const std::filesystem::path& output, int32_t expectedHash);
/// A hash that identifies an entry of a package.
int32_t GenerateJarLoadID(const std::string& package, const std::string& entry);

/// Copies one entry unless this version of it is there already; a large one takes many frames. False when it can't.
Answer<bool> SyncLoadFromJar(std::string package, std::string entry, std::filesystem::path output,
                             int32_t expectedHash);

/// Copies the ".assetbundle" entries whose names without ending are in the table, unless that version is there. All of
/// it happens on another thread, and so does the callback.
void ExtractAssetBundles(std::string package, std::map<std::string, int32_t> hashes, QZ::Action<bool> callback);

}  // namespace game::JarExtractor
