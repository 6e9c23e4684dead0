/*
 * Checks how bundled texts combine with packaged ones. The tests write files of both kinds, fetch
 * the asset list and load languages through one helper.
 */
#include "content/texts/GlobalHelper.h"

#include "content/testing/BundlesTest.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Coroutines.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Resources.h"
#include "engine/assets/TextAsset.h"

namespace game {
namespace {

using namespace QZ::Localizer;
using QZ::Language;

class LanguageBundleTest : public VQ::BundlesTest {
protected:
    /// Loads a language as the start of the game does, and when the player switches.
    static void Load(Language language) {
        // The packaged files go first, because a later entry replaces an earlier one with the same
        // id; in the other order the older texts would win.
        LoadAllFromResources(language, true);
        Await(QZ::Coroutines::Run(GlobalHelper::LoadAllLanguagesFromBundles()));
    }
};

TEST_F(LanguageBundleTest, BringsNewerTextsThanTheProgram) {
    WriteFile(GetFolders().packaged / "Languages/en/menu.txt", "ID_HELLO,Hello\nID_BYE,Bye");
    WriteFile(GetFolders().packaged / "Languages/ms/menu.txt", "ID_HELLO,Helo");
    AddAssetFolder(GetFolders().packaged);
    WriteAsset("Languages/en.txt", "ID_HELLO,Welcome");
    WriteAsset("Languages/zh-CN.txt", "ID_HELLO,你好");
    ASSERT_TRUE(FetchList());

    Load(Language::English);
    EXPECT_EQ(GetString("ID_HELLO") + GetString("ID_BYE"), "WelcomeBye");
    Load(Language::ChineseSimplified);
    // There is no packaged Chinese folder here, so "Bye" comes from the English one, which is read
    // for other languages too.
    EXPECT_EQ(GetString("ID_HELLO") + GetString("ID_BYE"), "你好Bye");
    Load(Language::Malay);
    EXPECT_EQ(GetString("ID_HELLO"), "Helo") << "the bundle has no Malay";
    EXPECT_FALSE(Bundle::FindInOpen("en", TextAsset::StaticClass())) << "the bundle is closed";
}

TEST_F(LanguageBundleTest, MayBeMissing) {
    // No bundle is written in this test, so this text must outlast the failed creation.
    LoadStringsInternal("ID_HELLO,Hello");
    ASSERT_TRUE(FetchList());
    Load(Language::English);
    EXPECT_EQ(GetString("ID_HELLO"), "Hello");
}

}  // namespace
}  // namespace game
