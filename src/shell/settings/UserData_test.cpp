/*
 * Checks what the player's settings hold on a new device, after a restart and with odd stored
 * values, and then duel requests and pausing. The tests on settings fill the store directly or
 * through SerializePrefs(), load, and compare. Duel requests go through the data cache instead,
 * and pausing depends on the replication hooks.
 */
#include "shell/settings/UserData.h"

#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/device/Machine.h"
#include "engine/device/Settings.h"
#include "engine/testing/SceneTest.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "shell/events/ReplicatedEvent.h"
#include "shell/settings/GameVars.h"

namespace game {
namespace {

using QZ::Language;
using testing::StartsWith;

class UserDataTest : public SceneTest {
protected:
    static UserData& Restart() {
        // Dropping the globals forces a new UserData, so what it holds comes from the settings.
        // References from before this call mustn't be used afterwards.
        ResetGlobals();
        UserData::Instance().DeserializePrefs();
        return UserData::Instance();
    }
};

TEST_F(UserDataTest, StartsWithDefaultsOnANewDevice) {
    // The default name is derived from the device's id, so a fixed id makes it predictable.
    WriteFile(GetFolders().persistent / "device-id", "0123456789ABCDEF0123456789ABCDEF");
    GetMachine().locale = "zh_CN";
    auto& data = UserData::Instance();
    data.DeserializePrefs();
    EXPECT_TRUE(data.AudioEnabled);
    EXPECT_FALSE(data.IsMusicMute);
    EXPECT_EQ(data.PlayerNum, -1);
    EXPECT_EQ(data.PlayerName, "Guestm3j3F");
    EXPECT_EQ(data.Locale, Language::ChineseSimplified);
    EXPECT_FALSE(GetSettings().Has("AudioEnabled")) << "reading writes nothing";
}

TEST_F(UserDataTest, OutlastsTheProgram) {
    auto& data = UserData::Instance();
    data.BGMusicEnabled = false;
    data.SFXVolume = 0.3f;
    data.PlayerName = "米拉";
    data.LatestCharacterId = 7;
    data.Locale = Language::Thai;
    // A copy of its own, to compare with after Restart() has dropped data.
    const UserData::Places places{{"bag", {1, -2.5f, 0}}};
    data.PersonalUIPosDic = places;
    data.SerializePrefs();
    GetSettings().Save();

    const auto& read = Restart();
    EXPECT_FALSE(read.BGMusicEnabled);
    EXPECT_EQ(read.SFXVolume, 0.3f);
    EXPECT_EQ(read.PlayerName, "米拉");
    EXPECT_EQ(read.LatestCharacterId, 7);
    EXPECT_EQ(read.Locale, Language::Thai);
    EXPECT_EQ(read.PersonalUIPosDic, places);
    EXPECT_EQ(GetSettings().GetText("PersonalUIPosDic"), R"-({"bag":"(1.0, -2.5, 0.0)"})-");
    EXPECT_EQ(GetSettings().GetText("DefaultUIPosDic"), "{}");
}

TEST_F(UserDataTest, TakesOnlyWhatMakesSense) {
    GetSettings().SetInt("AudioEnabled", 2);
    // French and 99 aren't among the supported languages and become English, as does 0. Malay is
    // supported and stays.
    for (const auto& [stored, language] : std::map<int, Language>{{0, Language::English},
                                                                  {int(Language::French), Language::English},
                                                                  {99, Language::English},
                                                                  {int(Language::Malay), Language::Malay}}) {
        GetSettings().SetInt("Locale", stored);
        // A fresh object has an Unknown language, so the first load takes the stored one. The
        // second load finds it set and leaves it alone.
        UserData data;
        data.DeserializePrefs();
        EXPECT_EQ(data.Locale, language) << stored;
        EXPECT_FALSE(data.AudioEnabled);

        GetSettings().SetInt("Locale", int(Language::Thai));
        data.DeserializePrefs();
        EXPECT_EQ(data.Locale, language) << "what was chosen since the start stays";
    }
}

TEST_F(UserDataTest, DuelRequestsStandInThePlayersData) {
    auto& data = UserData::Instance();
    // Nothing has been cached yet, so the answer is false and an error is logged.
    EXPECT_FALSE(data.PkRequestEnabled());
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(StartsWith("search data")));
    bool told = false;
    data.savePkRequest = [&](bool value) { told = value; };
    data.SetPkRequestEnabled(true);
    EXPECT_TRUE(told);
    EXPECT_TRUE(data.PkRequestEnabled());
}

TEST_F(UserDataTest, OnlyALocalGameCanBePaused) {
    // The game isn't local yet, so the flag is stored without any effect.
    GameVars::SetPaused(true);
    EXPECT_FALSE(GameVars::paused());
    EXPECT_EQ(GetClock().scale, 1);
    GetReplicationHooks().isLocalGame = [] { return true; };
    // The flag from the first call counts as soon as the game is local, but the clock stops only
    // at the next SetPaused().
    EXPECT_TRUE(GameVars::paused());
    GameVars::SetPaused(true);
    EXPECT_EQ(GetClock().scale, 0);
    GameVars::SetPaused(false);
    EXPECT_EQ(GetClock().scale, 1);
}

}  // namespace
}  // namespace game
