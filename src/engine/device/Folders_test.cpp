/*
 * Sets the environment variables one after another to walk through the fallbacks, from the XDG
 * folders over the home folder to "/tmp".
 */
#include "engine/device/Folders.h"

#include "engine/testing/Environment.h"

#include <gmock/gmock.h>

using namespace engine;

TEST(Folders, LieWhereTheSystemSays) {
    const Environment home("HOME", "/home/anna");
    {
        const Environment data("XDG_DATA_HOME", "/data");
        const Environment cache("XDG_CACHE_HOME", "relative/ones/do/not/count");
        EXPECT_EQ(Folders::Of("game").persistent, "/data/game");
        EXPECT_EQ(Folders::Of("game").cache, "/home/anna/.cache/game");
    }
    const Environment data("XDG_DATA_HOME", nullptr);
    // This matters once HOME is gone too: the temporary folder can't be found either, which leaves
    // "/tmp".
    const Environment temporary("TMPDIR", "/no/such/folder");
    EXPECT_EQ(Folders::Of("game").persistent, "/home/anna/.local/share/game");
    const Environment nothing("HOME", nullptr);
    EXPECT_EQ(Folders::Of("game").persistent, "/tmp/.local/share/game");
}
