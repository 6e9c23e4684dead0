/*
 * Checks the defaults, the stored values and the change event of the options, using a settings key
 * written to a temporary build file.
 */
#include "core/util/Options.h"

#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/device/Settings.h"
#include "engine/testing/SceneTest.h"

namespace QZ {
namespace {

class OptionsTest : public SceneTest {};

TEST_F(OptionsTest, KeepsWhatThePlayerChoseAndTellsEachChange) {
    GetFolders().packaged = GetFolders().cache / "packaged";
    WriteFile(GetFolders().packaged / "build.json", R"({"settingsKey": "key"})");
    EXPECT_EQ(Options::SFX(), 1);
    EXPECT_FALSE(Options::UseImperial());

    int changes = 0;
    Options::SettingsChanged().Add([&] { ++changes; });
    Options::SetSFX(0.5f);
    Options::SetUseImperial(true);
    Options::SetUseImperial(true);
    // One change of volume and two of units; the second of those counts though it changed nothing.
    EXPECT_EQ(changes, 3);
    EXPECT_EQ(Options::SFX(), 0.5f);
    EXPECT_EQ(Options::Music(), 1);
    EXPECT_TRUE(Options::UseImperial());

    GetSettings().SetText("sfx", "2");
    // The bare "2" is rejected, and the default comes back, not the earlier 0.5.
    EXPECT_EQ(Options::SFX(), 1) << "an entry edited by hand counts";
}

}  // namespace
}  // namespace QZ
