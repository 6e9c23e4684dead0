#include "core/util/FileSystem.h"

#include <algorithm>
#include <filesystem>

uint64_t QZ::FileSystem::GetAvailableSpaceInBytes(const std::string& pathOnDrive) {
    return std::filesystem::space(pathOnDrive).available;
}

std::string QZ::IO::Path::Combine(std::string_view path1, std::string_view path2) {
    path2.remove_prefix(std::min(path2.find_first_not_of('/'), path2.size()));
    // The library would add a "/" for an empty second path.
    return path2.empty() ? std::string(path1) : (std::filesystem::path(path1) / path2).string();
}
