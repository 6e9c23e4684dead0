#pragma once

#include <filesystem>

/// For files that the program can make or fetch again. Both functions may run on any thread.
namespace engine {

void MarkAsUsed(const std::filesystem::path& file);
/// Removes the files in a folder and below it that were neither written nor marked as used for so many days.
void RemoveUnusedFiles(const std::filesystem::path& folder, int days);

}  // namespace engine
