/*
 * Answers questions about mounted file systems from the system's mount table and the standard
 * library, and joins paths as text without looking at the disk.
 */
#include "core/util/FileSystem.h"

#include <algorithm>
#include <filesystem>
#include <memory>
#include <mntent.h>

std::vector<std::string> QZ::FileSystem::GetDrives() {
    // Closes the table on return. If it can't be opened, the pointer is null, the loop doesn't run
    // and the list is empty.
    const std::unique_ptr<FILE, int (*)(FILE*)> mounts(setmntent("/proc/mounts", "r"), endmntent);
    std::vector<std::string> drives;
    mntent mount;
    // The fields of mount point into this buffer, which the next entry overwrites, so each folder
    // is copied into a string.
    char texts[4096];
    while (mounts && getmntent_r(mounts.get(), &mount, texts, sizeof texts)) drives.emplace_back(mount.mnt_dir);
    return drives;
}

uint64_t QZ::FileSystem::GetAvailableSpaceInBytes(const std::string& pathOnDrive) {
    // An absolute path makes sure that the climb to an existing folder ends at "/", which has no
    // relative part.
    std::filesystem::path folder = std::filesystem::absolute(pathOnDrive);
    while (!std::filesystem::exists(folder) && folder.has_relative_path()) folder = folder.parent_path();
    return std::filesystem::space(folder).available;
}

std::string QZ::IO::Path::Combine(std::string_view path1, std::string_view path2) {
    // With a leading "/" the second path would replace the first. If it holds nothing but slashes,
    // the search gives npos, and min limits the cut to its length.
    path2.remove_prefix(std::min(path2.find_first_not_of('/'), path2.size()));
    // The library would add a "/" for an empty second path.
    return path2.empty() ? std::string(path1) : (std::filesystem::path(path1) / path2).string();
}
