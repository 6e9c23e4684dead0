#pragma once

#include "core/Names.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace QZ::FileSystem {

/// The folders at which file systems are mounted.
std::vector<std::string> GetDrives();

/// What a program may still write where the path lies. Throws std::filesystem::filesystem_error when there is no such
/// path.
uint64_t GetAvailableSpaceInBytes(const std::string& pathOnDrive);

}  // namespace QZ::FileSystem

namespace QZ::IO::Path {

/// The second path below the first one, also when it begins with "/".
std::string Combine(std::string_view path1, std::string_view path2);

}  // namespace QZ::IO::Path
