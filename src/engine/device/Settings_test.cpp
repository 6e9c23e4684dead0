/*
 * Tests that settings outlast a restart, save themselves in the background, merge with another
 * client's changes and cope with damaged files or a folder that can't be written. Restart() plays
 * the next start of the program: it resets the globals, so that GetSettings() reads the file anew.
 */
#include "engine/device/Settings.h"

#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/testing/SceneTest.h"

using namespace engine;

class SettingsTest : public SceneTest {
protected:
    const std::filesystem::path file = GetFolders().persistent / "settings.json";

    /// What the next start of the program finds.
    static Settings& Restart() {
        ResetGlobals();
        return GetSettings();
    }
};

TEST_F(SettingsTest, OutlastTheProgramOnceSaved) {
    Settings& settings = GetSettings();
    // The smallest int32_t, written as a difference because 2147483648 doesn't fit an int.
    settings.SetInt("Level", -2147483647 - 1);
    // A float needs up to nine digits to come back exactly, so this value shows whether any are
    // lost.
    settings.SetFloat("Volume", 0.1234567891f);
    settings.SetText("Name", "\"Zoë\"\n🐉\\");
    settings.SetText("Old", "x");
    settings.Delete("Old");
    EXPECT_TRUE(settings.Save());
    WriteFile(file, "{\"Lev");
    // Nothing has changed since the last save, yet the unreadable file is replaced from the values
    // in memory.
    EXPECT_TRUE(settings.Save()) << "mends what a disk fault has left";
    // This change is never saved, as no frame runs before the restart. The old number is therefore
    // expected below.
    settings.SetInt("Level", 7);

    const Settings& next = Restart();

    EXPECT_EQ(next.GetInt("Level"), -2147483647 - 1);
    EXPECT_EQ(next.GetFloat("Volume"), 0.1234567891f);
    EXPECT_EQ(next.GetText("Name"), "\"Zoë\"\n🐉\\");
    EXPECT_FALSE(next.Has("Old"));
}

TEST_F(SettingsTest, SaveThemselvesSoonAfterAChange) {
    GetSettings().SetInt("Level", 1);
    // These frames must cover the delay of one second before a background save.
    RunFrames(20);
    EXPECT_EQ(Restart().GetInt("Level"), 1);

    // The end of the program waits for the thread, and an older text never replaces a newer one.
    GetSettings().SetInt("Level", 2);
    RunFrames(20);
    GetSettings().SetInt("Level", 3);
    // Pausing saves at once, so this 3 needs no further frames, even if the thread is still
    // writing the 2.
    World::Get().Pause(true);
    EXPECT_EQ(Restart().GetInt("Level"), 3);
}

TEST_F(SettingsTest, OfTwoClientsKeepTheChangesOfBoth) {
    GetSettings().SetInt("Level", 1);
    GetSettings().SetFloat("Volume", 0.3f);
    GetSettings().SetText("Account", "Anna");
    GetSettings().Save();
    // Both read the same file and so start with the same three values, like two clients running
    // side by side.
    Settings first, second;

    first.SetInt("Level", 2);
    first.SetFloat("Volume", 1);
    first.Delete("Account");
    EXPECT_TRUE(first.Save());
    // At their end, clients set all that they know once more.
    second.SetInt("Level", 1);
    // Values equal to those that `second` already has aren't noted as changes. Its save writes
    // just "Name" and leaves the level 2 and the volume 1 of `first` in the file.
    second.SetFloat("Volume", 0.3f);
    second.SetText("Name", "Zoë");
    EXPECT_TRUE(second.Save());

    const Settings& next = Restart();
    EXPECT_EQ(next.GetInt("Level"), 2);
    EXPECT_EQ(next.GetFloat("Volume"), 1);
    EXPECT_FALSE(next.Has("Account"));
    EXPECT_EQ(next.GetText("Name"), "Zoë");
}

TEST_F(SettingsTest, TryAgainWhenTheyCannotBeSavedAndSaySoOnce) {
    // /dev/null isn't a folder, so no file can be created below it.
    const std::filesystem::path folder = std::exchange(GetFolders().persistent, "/dev/null");
    int complaints = 0;
    GetSettings().onSaveFailed = [&] { ++complaints; };
    GetSettings().SetInt("Level", 3);
    std::vector<std::string> errors;
    RunFramesUntil(
        [&] {
            std::ranges::move(TakeErrors(), std::back_inserter(errors));
            // The second error comes from the retry, 30 seconds of game clock after the first.
            return errors.size() == 2;
        },
        0.5f);

    GetFolders().persistent = folder;
    // The next retry finds the folder usable again and still knows the unsaved key.
    RunFramesUntil([&] { return std::filesystem::exists(file); }, 0.5f);

    // The delegate is emptied when it is called, so the second failure was only logged.
    EXPECT_EQ(complaints, 1);
    EXPECT_EQ(Restart().GetInt("Level"), 3);
}

TEST_F(SettingsTest, GiveTheDefaultForAMissingKeyAndForAnotherKind) {
    Settings& settings = GetSettings();
    settings.SetText("Number", "12");
    settings.SetFloat("Half", 0.5f);

    EXPECT_EQ(settings.GetInt("Number", 3), 3);
    // 0.5 is a number but not a whole one, so the default is returned instead of a rounded value.
    EXPECT_EQ(settings.GetInt("Half", 3), 3);
    EXPECT_EQ(settings.GetText("Half", "none"), "none");
    EXPECT_EQ(settings.GetText("Missing", "none"), "none");
    EXPECT_THROW(settings.SetFloat("Half", std::nanf("")), std::invalid_argument);
    // The refused value has left the earlier one in place.
    EXPECT_EQ(settings.GetFloat("Half"), 0.5f);

    settings.DeleteAll();
    EXPECT_FALSE(settings.Has("Number"));
}

TEST_F(SettingsTest, KeepADamagedFileAside) {
    // One text is cut short, one has an expression where JSON wants a number, and one is valid
    // JSON but not a table.
    for (std::string damaged : {"{\"Level\": 3, \"Na", "{\"Level\": 1-2}", "[]"}) {
        WriteFile(file, damaged);

        EXPECT_FALSE(Restart().Has("Level"));

        EXPECT_EQ(ReadFile(file.string() + ".damaged"), damaged);
        // The damaged file was renamed, and nothing is written in its place until something is
        // saved.
        EXPECT_FALSE(std::filesystem::exists(file));
    }
}

TEST_F(SettingsTest, SayThatTheyCannotBeSaved) {
    GetFolders().persistent = "/dev/null";
    GetSettings().SetInt("Level", 3);

    EXPECT_FALSE(GetSettings().Save());

    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("/dev/null/settings.json")));
    // A failed save doesn't take back the value in memory.
    EXPECT_EQ(GetSettings().GetInt("Level"), 3);
}
