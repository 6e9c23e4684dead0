#include <cstdlib>
#include <filesystem>
#include <gmock/gmock.h>
#include <unistd.h>

namespace {

namespace fs = std::filesystem;

/// Each test finds the folders empty in which the program keeps its files, and those for temporary ones. It leaves
/// those of the person who runs it alone, and of the tests that run beside it.
class OwnFolders : public testing::EmptyTestEventListener {
public:
    OwnFolders() {
        for (const char* variable : {"TMPDIR", "TEST_TMPDIR"}) setenv(variable, folder.c_str(), true);
        setenv("XDG_DATA_HOME", (folder / "data").c_str(), true);
        setenv("XDG_CACHE_HOME", (folder / "cache").c_str(), true);
        // Most tests talk to servers of this machine.
        setenv("no_proxy", "127.0.0.1", true);
        // Nobody answers there, so that no test asks for the person's passwords.
        setenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/dev/null", true);
        // Compiled shaders outlast a test, and tests that run side by side need no threads to draw.
        setenv("MESA_SHADER_CACHE_DIR", REPOSITORY "/build", true);
        setenv("LP_NUM_THREADS", "0", true);
    }

private:
    void OnTestStart(const testing::TestInfo&) override { fs::create_directories(folder); }
    void OnTestEnd(const testing::TestInfo&) override {
        std::error_code ignored;
        fs::remove_all(folder, ignored);
    }

    const fs::path folder = fs::temp_directory_path() / ("client_test_" + std::to_string(getpid()));
};

}  // namespace

/// Runs the tests of a folder. They read their files by paths that start at the repository (TESTDATA).
int main(int argc, char** argv) {
    fs::current_path(REPOSITORY);
    testing::InitGoogleMock(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new OwnFolders);
    return RUN_ALL_TESTS();
}
