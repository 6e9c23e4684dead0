/*
 * Checks the joining of paths by a table of cases, and the free space for a path that exists and
 * for one that doesn't.
 */
#include "core/util/FileSystem.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace QZ {
namespace {

TEST(FileSystem, CombinesPaths) {
    // The cases cover a slash on either side, a second path of which nothing remains, and an empty
    // first path, which leaves a relative result.
    const struct {
        const char *first, *second, *combined;
    } cases[] = {
        {"/data", "/files", "/data/files"},
        {"/data/", "files", "/data/files"},
        {"/data", "//", "/data"},
        {"/data", "", "/data"},
        {"", "/files", "files"},
    };
    for (const auto& [first, second, combined] : cases) EXPECT_EQ(IO::Path::Combine(first, second), combined);
}

TEST(FileSystem, KnowsTheFreeSpace) {
    EXPECT_GT(FileSystem::GetAvailableSpaceInBytes("/tmp"), 0u);
    // Asking for this path directly would throw; the search goes up to "/" instead.
    EXPECT_GT(FileSystem::GetAvailableSpaceInBytes("/no such folder/file"), 0u);
}

}  // namespace
}  // namespace QZ
