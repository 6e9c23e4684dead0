/*
 * Checks the picture components against real assets, with reference counts as the measure of who
 * still holds what. The pictures are 2 and 8 pixels wide, so a texture's width tells which one a
 * widget shows.
 */
#include "content/testing/BundlesTest.h"
#include "engine/stage/cameras/RenderTexture.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "ui/common/textures/AsyncTexture2DComp.h"
#include "ui/common/textures/BuddyUITextureCmp.h"
#include "ui/common/textures/DialogueTextureCmp.h"
#include "ui/common/textures/ZVIconMaskHelper.h"

namespace game {
namespace {

using ReferencedTextureManager::CountReferences;
using testing::ElementsAre;
using testing::HasSubstr;

class TexturesTest : public VQ::BundlesTest {
protected:
    TexturesTest() {
        WriteAsset("Small/Small.png", Texture(2, 2).EncodePng());
        WriteAsset("Large/Large.png", Texture(8, 8).EncodePng());
        Update();
    }

    template <class T>
    static T& Add() {
        // The target is set before the frame runs, so it is in place when the component starts.
        auto& object = SceneObject::Create("card");
        auto& widget = object.Add<TextureWidget>();
        T& component = object.Add<T>();
        component.target = &widget;
        RunFrames(1);
        return component;
    }
    static int AwaitWidth(const TextureWidget& widget) {
        // Loading takes frames, so this waits for a texture to appear; it doesn't wait for a
        // particular one.
        RunFramesUntil([&] { return widget.GetTexture() != nullptr; });
        return widget.GetTexture()->GetWidth();
    }

    const std::string small = "Small";
    const std::string large = "Large";
};

TEST_F(TexturesTest, ALateAnswerNeitherShowsNorStays) {
    auto& other = Add<BuddyUITextureCmp>();
    auto& card = Add<BuddyUITextureCmp>();
    card.SetSpriteName(small);
    EXPECT_EQ(AwaitWidth(*card.target), 2);
    other.SetSpriteName(small);
    Add<BuddyUITextureCmp>().SetSpriteName(large);

    // The card goes to the large picture and back before any frame runs, so the answer for the
    // large one is out of date when it comes.
    card.SetSpriteName(large);
    card.SetSpriteName(small);
    other.SetSpriteName(large);
    EXPECT_EQ(AwaitWidth(*other.target), 8);
    EXPECT_EQ(AwaitWidth(*card.target), 2);
    // The card holds the small picture; the other card and the unnamed one hold the large one. The
    // card's brief request for the large picture must leave no third reference.
    EXPECT_EQ(std::pair(CountReferences(small), CountReferences(large)), std::pair(1, 2));

    DestroyNow(&card.GetSceneObject());
    EXPECT_EQ(CountReferences(small), 0);
    // Nobody holds the small picture any more, so one more release must log an error and do
    // nothing else.
    ReferencedTextureManager::ReleaseTexture(small);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("ReduceReference: isnot exist")));
}

TEST_F(TexturesTest, HidingGivesThePictureBackUnlessItIsKept) {
    auto& dialogue = Add<DialogueTextureCmp>();
    auto& background = Add<AsyncTexture2DComp>();
    background.textureName = large;
    for (const bool releases : {true, false}) {
        dialogue.m_IsRelease = releases;
        dialogue.SetSpriteName(small);
        for (SceneObject* object : {&dialogue.GetSceneObject(), &background.GetSceneObject()}) object->SetActive(true);
        EXPECT_EQ(AwaitWidth(*dialogue.target), 2);
        // The background counts no reference in the first round, before it was ever hidden, and
        // one in the second, after being hidden and shown again.
        EXPECT_EQ(CountReferences(large), releases ? 0 : 1);
        for (SceneObject* object : {&dialogue.GetSceneObject(), &background.GetSceneObject()}) object->SetActive(false);
        // Hiding always gives back the large picture, but the small one only while m_IsRelease is
        // set.
        EXPECT_EQ(std::pair(CountReferences(small), CountReferences(large)), std::pair(releases ? 0 : 1, 0));
    }
}

TEST_F(TexturesTest, TheMaskHelperShowsACopyOnceForEachName) {
    auto& icon = Add<ZVIconMaskHelper>();
    int loads = 0;
    icon.onLoadingOver.Add([&] { ++loads; });
    icon.SetTextureName(large);
    EXPECT_EQ(AwaitWidth(*icon.target), 8);
    // The same name again returns early, so the handler isn't run a second time.
    icon.SetTextureName(large);
    EXPECT_NE(dynamic_cast<RenderTexture*>(icon.target->GetTexture()), nullptr);
    EXPECT_EQ(loads, 1);
}

}  // namespace
}  // namespace game
