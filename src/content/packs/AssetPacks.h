#pragma once

#include "core/Names.h"
#include "engine/frame/Task.h"

#include <string>
#include <string_view>
#include <vector>

/// Packs: folders of bundles and loose files. The file "toc.txt" in each says what is there, and "packs.txt" in the
/// data path names those that came with the program. Loader.h knows where a pack lies.
namespace QZ::Assets {

/// Registers the content of all packs, those of AddDlcPacks first. Their bundles can be opened at once, too.
TaskHandle LoadPacks(bool mount);
TaskHandle LoadPack(const std::string& name, bool mount);
bool HasPack(const std::string& name);

/// Further packs for LoadPacks, such as downloaded ones.
void AddDlcPacks(const std::vector<std::string>& names);
bool HasDlcPack(std::string_view name);

/// The address of the first loose file whose path begins like this, or "".
std::string FindDiskAsset(std::string_view path);

}  // namespace QZ::Assets
