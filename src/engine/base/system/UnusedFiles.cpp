/*
 * Uses a file's modification time as the time of its last use: marking sets it to now, and
 * cleaning deletes regular files whose time lies too far back.
 */
#include "engine/base/system/UnusedFiles.h"

#include <chrono>

namespace engine {

namespace fs = std::filesystem;

void MarkAsUsed(const fs::path& file) {
    std::error_code isGone;
    fs::last_write_time(file, fs::file_time_type::clock::now(), isGone);
}

void RemoveUnusedFiles(const fs::path& folder, int days) {
    const auto oldest = fs::file_time_type::clock::now() - std::chrono::days(days);
    std::error_code error;
    for (fs::recursive_directory_iterator entry(folder, error), end; entry != end; entry.increment(error)) {
        std::error_code isGone;
        if (!entry->is_regular_file(isGone)) continue;
        const auto lastUse = entry->last_write_time(isGone);
        // A failed query returns the earliest possible time, which would look unused, so the error
        // is checked first.
        if (!isGone && lastUse < oldest) fs::remove(entry->path(), isGone);
    }
}

}  // namespace engine
