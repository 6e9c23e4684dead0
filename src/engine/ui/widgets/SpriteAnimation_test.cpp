/*
 * Runs frames of chosen lengths and compares the picture names that the sprite has after each, for
 * a looping animation and for one that ends.
 */
#include "engine/ui/widgets/SpriteAnimation.h"

#include "engine/stage/looks/Texture.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/widgets/Sprite.h"

namespace engine {
namespace {

using testing::ElementsAre;

class SpriteAnimationTest : public SceneTest {
protected:
    SpriteAnimationTest() {
        // Neither "star" nor "50" begins with "5_", so three pictures remain.
        for (const char* name : {"5_0", "star", "5_1", "50", "5_2"})
            atlas.sprites.push_back({.name = name, .width = 10, .height = 20});
        atlas.texture = &texture;
        sprite.SetAtlas(&atlas);
        animation.namePrefix = "5_";
        animation.framesPerSecond = 5;
        animation.ResetToBeginning();
    }

    std::vector<std::string> Watch(int frames, float seconds) {
        std::vector<std::string> seen;
        for (int i = 0; i < frames; ++i) {
            RunFrame(seconds);
            seen.push_back(sprite.GetSpriteName());
        }
        return seen;
    }

    Texture texture{64, 64};
    Atlas atlas;
    SceneObject& object = SceneObject::Create("emoji");
    Sprite& sprite = object.Add<Sprite>();
    SpriteAnimation& animation = object.Add<SpriteAnimation>();
};

TEST_F(SpriteAnimationTest, ShowsThePicturesOfItsPrefixInTurn) {
    // At 5 pictures a second each lasts 0.2 s, so every second frame of 0.1 s brings a new one.
    EXPECT_THAT(Watch(6, 0.1f), ElementsAre("5_0", "5_1", "5_1", "5_2", "5_2", "5_0"));
    // A slow frame leaves pictures out.
    EXPECT_THAT(Watch(1, 0.4f), ElementsAre("5_2"));
    EXPECT_EQ(sprite.GetSize(), Vec2(10, 20));
}

TEST_F(SpriteAnimationTest, StopsAtItsLastPictureAndBeginsAnew) {
    animation.loop = false;
    // The third frame would pass the end, so it stops there and keeps the last picture.
    EXPECT_THAT(Watch(4, 0.2f), ElementsAre("5_1", "5_2", "5_2", "5_2"));
    EXPECT_FALSE(animation.IsPlaying());
    animation.Play();
    // Play went back to "5_0", and 0.2 s later the next one is due.
    EXPECT_THAT(Watch(1, 0.2f), ElementsAre("5_1"));
}

}  // namespace
}  // namespace engine
