#include <filesystem>

#include <gmock/gmock.h>

/// Runs the tests of a folder. They read their files by paths that start at the repository (TESTDATA).
int main(int argc, char** argv) {
    std::filesystem::current_path(REPOSITORY);
    testing::InitGoogleMock(&argc, argv);
    return RUN_ALL_TESTS();
}
