/*
 * Sets the packaged text, the machine's locale, the time zone or the id file, then checks what the
 * version functions make of it. These functions keep some of their results, so a test has to call
 * RefreshVersionInfo or ResetGlobals before a changed text or file is read.
 */
#include "core/util/Version.h"

#include "core/util/Symbols.h"
#include "engine/assets/Resources.h"
#include "engine/base/system/DateTime.h"
#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/device/Machine.h"
#include "engine/device/Settings.h"
#include "engine/testing/SceneTest.h"

using namespace QZ;
using testing::ElementsAre;

class VersionTest : public SceneTest {
protected:
    // Writes the text to version.txt in a folder of its own and adds that to the asset folders,
    // where it is found under the name "version".
    static void Package(const std::string& text) {
        const std::filesystem::path folder = GetFolders().packaged = GetFolders().cache / "packaged";
        ASSERT_TRUE(WriteFile(folder / "version.txt", text));
        AddAssetFolder(folder);
    }
};

TEST_F(VersionTest, ReadsThePackagedVersion) {
    struct Case {
        std::string text;
        std::string version;
        std::string full;
        int changeList;
    };
    // The version is the first three parts and the change list is the last one. So "1.2.3" uses
    // its 3 twice, five parts lose their fourth, and "abc" stays in the full version but counts as
    // 0.
    for (const Case& c : std::vector<Case>{{"1.2.3.4567\r\n", "1.2.3", "1.2.3.4567", 4567},
                                           {"1.2.3", "1.2.3", "1.2.3.3", 3},
                                           {"1.2.3.4.5", "1.2.3", "1.2.3.5", 5},
                                           {"1.2.3.abc", "1.2.3", "1.2.3.abc", 0}}) {
        Package(c.text);
        // GetVersion reads the text only while it holds no version, so without this call the later
        // cases would see the first one's.
        Version::RefreshVersionInfo();
        EXPECT_EQ(Version::GetVersion(), c.version);
        EXPECT_EQ(Version::GetFullVersion(), c.full);
        EXPECT_EQ(Version::GetChangeList(), c.changeList);
    }
}

TEST_F(VersionTest, GoesOnWithoutAVersion) {
    EXPECT_EQ(Version::GetVersion(), "0.0.0.0");
    // The fallback isn't empty, so this call doesn't read again and only one error is logged.
    EXPECT_EQ(Version::GetVersion(), "0.0.0.0");
    // The change list still has its initial "0", which becomes the fifth part.
    EXPECT_EQ(Version::GetFullVersion(), "0.0.0.0.0");
    EXPECT_EQ(Version::GetChangeList(), 0);
    EXPECT_THAT(TakeErrors(), ElementsAre("Could not load version text file. Defaulting to 0.0.0.0"));
}

TEST_F(VersionTest, NamesTheLocaleAsTheServerDoes) {
    // Dutch has no code in the table and Malay is passed over, so both become "en". So does "th",
    // since the table knows only "th-TH" and the country is cut off before the comparison.
    const std::pair<const char*, const char*> cases[] = {
        {"en_US", "en_US"},      {"de", "de_"},      {"nl_NL", "en_NL"}, {"ms_MY", "en_MY"}, {"zh_HK", "zh-Hant_HK"},
        {"zh_CN", "zh-Hans_CN"}, {"zh", "zh-Hans_"}, {"pt_BR", "pt_BR"}, {"th_TH", "en_TH"}};
    for (auto& [device, server] : cases) {
        GetMachine().locale = device;
        EXPECT_EQ(Version::GetLocale(), server);
    }
    EXPECT_EQ(Symbols::GetCode(Language::ThaiEnglish), "en-TH");
    EXPECT_EQ(Symbols::GetCode(Language::Unknown), "unknown");
}

TEST_F(VersionTest, KeepsTheTimeZoneOfTheFirstCall) {
    // In this notation positive hours lie west of Greenwich, so the offset is -3.5 * 3600 =
    // -12600.
    SetLocalTimeZone("NST3:30");
    EXPECT_EQ(Version::GetTimeZoneOffset(), -12600);
    SetLocalTimeZone("UTC");
    EXPECT_EQ(Version::GetTimeZoneOffset(), -12600);
}

TEST_F(VersionTest, KeepsTheDeviceIdWhenTheSettingsGo) {
    const std::string id = Version::GetUDID();
    EXPECT_EQ(id.size(), 32);
    GetSettings().DeleteAll();
    GetSettings().Save();
    // Drops the id from memory, so that the next call has to find it in the file.
    ResetGlobals();
    EXPECT_EQ(Version::GetUDID(), id);

    GetMachine().networkAddress = "02:42:ac:11:00:02";
    const Table info = Version::GetDeviceInfo();
    EXPECT_EQ(info["device_id"], Value(id));
    EXPECT_EQ(info["mac"], Value("0242ac110002"));
    EXPECT_EQ(info["os"], Value(GetMachine().system));
    EXPECT_EQ(info.Size(), 4);

    // What a disk fault has left would be the id of others, too.
    WriteFile(GetFolders().persistent / "device-id", std::string(32, '\0'));
    // The zeros have the right length but are no hexadecimal digits, so a new id is made.
    ResetGlobals();
    const std::string next = Version::GetUDID();
    EXPECT_THAT(next, testing::MatchesRegex("[0-9A-F]{32}"));
    EXPECT_NE(next, id);
}
