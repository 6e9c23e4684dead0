#pragma once

#include "core/Names.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace QZ::FileSystem {

/// The mount points of all file systems.
std::vector<std::string> GetDrives();

/// The free space of the file system that holds the path, or that will hold it once it exists.
uint64_t GetAvailableSpaceInBytes(const std::string& pathOnDrive);

}  // namespace QZ::FileSystem

namespace QZ::IO::Path {

/// The second path below the first one, also when it begins with "/".
std::string Combine(std::string_view path1, std::string_view path2);

}  // namespace QZ::IO::Path
