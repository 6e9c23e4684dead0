/*
 * Follows bundles from the written file to the loaded objects, including answers that arrive after
 * the bundle is gone, and damaged files. The fixture writes a small bundle to the temporary folder
 * for each test, and some tests overwrite it. Await runs frames until an answer is there, because
 * the tasks behind the answers go on from frame to frame.
 */
#include "engine/assets/Bundle.h"

#include "engine/assets/Level.h"
#include "engine/assets/Resources.h"
#include "engine/assets/TextAsset.h"
#include "engine/base/system/Files.h"
#include "engine/stage/looks/Texture.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/widgets/TextureWidget.h"

namespace engine {
namespace {

using testing::SizeIs;

class BundleTest : public SceneTest {
protected:
    BundleTest() {
        // "greeting.bytes" shares its name with a text, apart from letter case, and its six bytes
        // include a zero and a line that looks like an entry, which only reading by size gets
        // past. The empty text has size 0.
        WriteBundle(file, {{"Texts/Greeting.txt", "Hello"},
                           {"Texts/Empty.txt", ""},
                           {"greeting.bytes", std::string("\0\n1 x\n", 6)},
                           {"Levels/Cave.template.json", R"({"@children": {"Bat": {}}})"}});
    }

    const std::filesystem::path folder = std::filesystem::temp_directory_path();
    // Must be declared after folder, from which it is initialized.
    const std::filesystem::path file = folder / "texts.bundle";
    const Class& text = TextAsset::StaticClass();

    /// Runs frames until the answer is there.
    template <class T>
    T& Await(Answer<T> answer) {
        RunFramesUntil([&] { return !answer.KeepWaiting(); });
        return answer.Result();
    }
};

TEST_F(BundleTest, DeliversItsAssetsByNameOrPath) {
    Bundle& bundle = *Bundle::Open(file);
    auto* greeting = dynamic_cast<TextAsset*>(bundle.Load("greeting", text));
    ASSERT_TRUE(greeting);
    EXPECT_EQ(greeting->text, "Hello");
    EXPECT_EQ(bundle.Load("Texts/Greeting", text), greeting);
    // The same name gives another asset here, because the kind decides too.
    EXPECT_EQ(static_cast<BytesAsset*>(bundle.Load("Greeting", BytesAsset::StaticClass()))->bytes.size(), 6);
    EXPECT_FALSE(bundle.Load("Farewell", text));
    EXPECT_THAT(bundle.LoadAll(text), SizeIs(2));
    EXPECT_FALSE(LoadAsset<TextAsset>("Texts/Greeting")) << "a bundle's assets are no packaged resources";
}

TEST_F(BundleTest, OpensTwiceAndAnswersThoseWhoWait) {
    const Ref<Bundle> first = Await(Bundle::OpenLater(file));
    const Ref<Bundle> second = Bundle::Open(file);
    ASSERT_TRUE(first && second);
    const Ref<Object> greeting = Await(first->LoadLater("Greeting", text));
    EXPECT_TRUE(greeting);
    // Each opened bundle makes objects of its own, even from the same file.
    EXPECT_NE(second->Load("Greeting", text), greeting);
    EXPECT_THAT(Await(first->LoadAllLater(text)), SizeIs(2));

    // Both loads begin before the bundle is destroyed, and must still answer: one with null, the
    // other with an empty list.
    auto late = first->LoadLater("Greeting", text);
    auto allLate = first->LoadAllLater(text);
    DestroyNow(first.Get());
    EXPECT_FALSE(Await(late));
    EXPECT_THAT(Await(allLate), SizeIs(0));
    EXPECT_TRUE(greeting);
    Ref<Object> other = second->Load("Greeting", text);
    second->DestroyWithAssets();
    EXPECT_FALSE(second || other);
}

TEST_F(BundleTest, MakesPicturesBesideTheFrames) {
    // The picture is large so that making it takes longer than the three frames that begin runs.
    // The page refers to it and has to wait for it as well.
    WriteBundle(file, {{"Sky.png", Texture(2000, 2000).EncodePng()},
                       {"Page.template.json", R"({"@class": "TextureWidget", "texture": "Sky"})"}});
    const auto begin = [&](const Ref<Bundle>& bundle, const char* name = "Sky",
                           const Class& type = Texture::StaticClass()) {
        const auto sky = bundle->LoadLater(name, type);
        RunFrames(3);
        EXPECT_TRUE(sky.KeepWaiting());
        return sky;
    };
    const Ref<Bundle> bundle = Bundle::Open(file);
    const auto first = begin(bundle);
    const auto second = begin(bundle);
    // Loading at once, while two answers are pending, must not lead to a second object.
    Object* needed = bundle->Load("Sky", Texture::StaticClass());
    ASSERT_TRUE(needed);
    EXPECT_EQ(Await(first), needed);
    EXPECT_EQ(Await(second), needed);

    const Ref<Bundle> other = Bundle::Open(file);
    const Ref<Object> page = Await(begin(other, "Page", TextureWidget::StaticClass()));
    ASSERT_TRUE(page);
    EXPECT_EQ(static_cast<TextureWidget&>(*page).GetTexture(), other->Load("Sky", Texture::StaticClass()));

    const Ref<Bundle> closed = Bundle::Open(file);
    const auto third = begin(closed);
    // The picture is still being made when its bundle goes, and the answer must arrive all the
    // same.
    DestroyNow(closed.Get());
    EXPECT_FALSE(Await(third));
}

TEST_F(BundleTest, HoldsLevels) {
    Bundle::Open(file);
    const LevelLoad load = LoadLevel("Cave");
    // The level task waits for two frames, one before the search and one before the objects are
    // added, so three are enough.
    RunFrames(3);
    EXPECT_TRUE(load.HasSucceeded());
    EXPECT_TRUE(SceneObject::FindInScene("Cave/Bat"));
}

// Tries an empty file, the start of a zip archive, a bundle without its last byte, a negative
// size, a size beyond 64 bits and an entry without a line end. In the shortened one,
// "greeting.bytes" comes last by name order and has five bytes left where its line says six.
TEST_F(BundleTest, OpensNothingButWholeBundles) {
    const std::string whole = *ReadFile(file);
    for (const std::string& content :
         {std::string(), std::string("PK\3\4"), whole.substr(0, whole.size() - 1), std::string("bundle 1\n-5 a.txt\n"),
          std::string("bundle 1\n99999999999999999999 a.txt\n"), std::string("bundle 1\nabc")}) {
        WriteFile(file, content);
        EXPECT_FALSE(Bundle::Open(file)) << content;
    }
    EXPECT_FALSE(Bundle::Open(folder / "missing"));
    EXPECT_FALSE(Await(Bundle::OpenLater(folder / "missing")));
}

}  // namespace
}  // namespace engine
