#include "engine/device/Folders.h"

#include <cstdlib>
#include <gmock/gmock.h>

using namespace engine;

/// Gives an environment variable another value for a while; null takes it away.
class Environment {
public:
    Environment(const char* name, const char* value) : name(name) {
        if (const char* now = std::getenv(name)) old = now;
        Set(value);
    }
    ~Environment() { Set(old ? old->c_str() : nullptr); }

private:
    void Set(const char* value) {
        if (value) setenv(name, value, 1);
        else unsetenv(name);
    }
    const char* name;
    std::optional<std::string> old;
};

TEST(Folders, LieWhereTheSystemSays) {
    const Environment home("HOME", "/home/anna");
    {
        const Environment data("XDG_DATA_HOME", "/data");
        const Environment cache("XDG_CACHE_HOME", "relative/ones/do/not/count");
        EXPECT_EQ(Folders::Of("game").persistent, "/data/game");
        EXPECT_EQ(Folders::Of("game").cache, "/home/anna/.cache/game");
    }
    const Environment data("XDG_DATA_HOME", nullptr);
    EXPECT_EQ(Folders::Of("game").persistent, "/home/anna/.local/share/game");
}
