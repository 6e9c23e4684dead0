#include "core/bytes/SecurePrefs.h"

#include "core/BuildConfig.h"
#include "core/bytes/SignedRequest.h"
#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/device/Settings.h"
#include "engine/testing/SceneTest.h"

namespace QZ {
namespace {

TEST(SignedRequest, SignsThePayloadAsItStands) {
    Hmac hmac = Hmac::Sha1("key");
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"abc", "wDJ30rePC-4eEMmTwbndpMFZ_CM.YWJj"},
        {"\xFB\xFF", "pqoK39R03elEQGz5hQowrIhP4Fk.-_8"},
        {"", "9Cuw7rAY671Fl65yE3EexgdghD8."},
    };
    for (const auto& [payload, text] : cases) {
        EXPECT_EQ(SignedRequest::Stringify(payload, hmac), text);
        EXPECT_EQ(SignedRequest::Parse(text, hmac), payload);
    }
}

TEST(SignedRequest, RefusesWhatWasChanged) {
    Hmac hmac = Hmac::Sha1("key");
    for (std::string_view text : {"", "YWJj", "wDJ30rePC-4eEMmTwbndpMFZ_CM.YWJk", "wdj30rePC-4eEMmTwbndpMFZ_CM.YWJj",
                                  "wDJ30rePC-4eEMmTwbndpMFZ_CM.YWJj.", "."}) {
        EXPECT_EQ(SignedRequest::Parse(text, hmac), std::nullopt) << text;
    }
}

class SecurePrefsTest : public SceneTest {
protected:
    SecurePrefsTest() {
        GetFolders().packaged = GetFolders().cache / "packaged";
        WriteFile(GetFolders().packaged / "build.json", R"({"settingsKey": "key"})");
    }
};

TEST_F(SecurePrefsTest, KeepsValuesOfEachKind) {
    SecurePrefs::SetInt("level", 1);
    SecurePrefs::SetFloat("sound", -0.5f);
    SecurePrefs::SetString("name", "Æthel");
    SecurePrefs::SetString("empty", "");
    EXPECT_EQ(SecurePrefs::SetJSON("user", Table{{"id", 7}}), R"({"id":7})");

    EXPECT_EQ(GetSettings().GetText("level"), "HvGjaZtUM9cj0rE6NauZrdu-hGI.AQAAAA");
    EXPECT_EQ(SecurePrefs::GetInt("level", 9), 1);
    EXPECT_EQ(SecurePrefs::GetFloat("sound", 9), -0.5f);
    EXPECT_EQ(SecurePrefs::GetString("name", "x"), "Æthel");
    EXPECT_EQ(SecurePrefs::GetString("empty", "x"), "");
    EXPECT_EQ((*SecurePrefs::GetJSON("user").As<Table>())["id"], Value(7.0));
    EXPECT_TRUE(SecurePrefs::GetJSON("empty").IsNone());
    EXPECT_THROW(SecurePrefs::GetInt("empty", 0), std::invalid_argument);
}

TEST_F(SecurePrefsTest, ReadsEditedAndDeletedEntriesAsMissing) {
    SecurePrefs::SetInt("level", 1);
    GetSettings().SetText("level", "HvGjaZtUM9cj0rE6NauZrdu-hGI.BQAAAA");
    EXPECT_EQ(SecurePrefs::GetInt("level", 7), 7);
    SecurePrefs::SetInt("level", 1);
    SecurePrefs::Set("level", std::nullopt);
    EXPECT_EQ(SecurePrefs::GetInt("level", 7), 7);

    SecurePrefs::SetInt("a", 1);
    SecurePrefs::SetInt("b", 1);
    SecurePrefs::DeleteKey("a", "b");
    EXPECT_FALSE(GetSettings().Has("b"));
}

TEST_F(SecurePrefsTest, NeedsTheKeyOfTheBuild) {
    GetBuildConfig().Clear();
    EXPECT_THROW(SecurePrefs::SetInt("level", 1), std::runtime_error);
}

}  // namespace
}  // namespace QZ
