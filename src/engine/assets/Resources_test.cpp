/*
 * Checks the lookup of packaged resources: by path in any letter case, by kind, by folder, and
 * across folders that are added one after the other. The fixture adds the folder "packaged", and
 * tests that need more add it themselves. The last test covers how long references to destroyed
 * assets hold.
 */
#include "engine/assets/Resources.h"

#include "engine/assets/TextAsset.h"
#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class AssetsTest : public SceneTest {
protected:
    AssetsTest() { AddAssetFolder(TESTDATA "packaged"); }
};

TEST_F(AssetsTest, FindsResourcesByPathInAnyLetterCaseAndByKind) {
    auto* text = LoadAsset<TextAsset>("Texts/Common");
    ASSERT_TRUE(text);
    EXPECT_EQ(text->text, R"({"hello": "Hello"})");
    EXPECT_EQ(text->GetName(), "Common");
    EXPECT_EQ(text->GetPath(), "Texts/Common");
    EXPECT_EQ(LoadAsset<TextAsset>("texts/COMMON"), text);
    EXPECT_EQ(LoadAsset<Asset>("version"), LoadAsset<TextAsset>("version"));
    ASSERT_TRUE(LoadAsset<BytesAsset>("Texts/Common"));
    EXPECT_EQ(LoadAsset<BytesAsset>("Texts/Common")->bytes, std::string_view("\1\0\2", 3));
    EXPECT_FALSE(LoadAsset<BytesAsset>("version"));
}

TEST_F(AssetsTest, NeverTakesANameForAFilePath) {
    for (std::string_view name : {"Texts/../version", "./version", "/etc/hostname", "Texts", "", "version.txt"}) {
        EXPECT_FALSE(LoadAsset<Asset>(name)) << name;
    }
}

TEST_F(AssetsTest, ListsAFolderInTheOrderOfThePaths) {
    std::vector<std::string> paths;
    for (Asset* asset : LoadAssets<Asset>("texts")) paths.push_back(asset->GetPath());
    // Two assets may have paths that differ just in letter case.
    EXPECT_THAT(paths, ElementsAre("Texts/common", "Texts/Common", "Texts/Greeting"));
    EXPECT_THAT(LoadAssets<TextAsset>(""), testing::SizeIs(3));
    // "Text" is the beginning of a folder's name and no folder, so nothing matches.
    EXPECT_THAT(LoadAssets<TextAsset>("Text"), IsEmpty());
}

TEST_F(AssetsTest, LaterFoldersComeFirst) {
    AddAssetFolder(TESTDATA "update");
    EXPECT_EQ(LoadAsset<TextAsset>("Texts/Greeting")->text, "Hi");
    // The later folder has no such file, so the earlier one still provides it.
    EXPECT_TRUE(LoadAsset<TextAsset>("Texts/Common"));
    AddAssetFolder(TESTDATA "missing");
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("missing can't be listed")));
}

TEST_F(AssetsTest, LoadsADestroyedAssetAnew) {
    const Ref<TextAsset> first = LoadAsset<TextAsset>("version");
    DestroyNow(first.Get());
    EXPECT_FALSE(first);
    EXPECT_TRUE(LoadAsset<TextAsset>("version"));

    const Ref<TextAsset> made = &NewAsset<TextAsset>("made");
    Destroy(made.Get());
    // Destroy leaves the asset usable until the frame has run, unlike DestroyNow above.
    EXPECT_EQ(made->GetName(), "made");
    RunFrame(0.1f);
    EXPECT_FALSE(made);
}

}  // namespace
}  // namespace engine
