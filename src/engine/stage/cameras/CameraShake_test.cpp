/*
 * Runs a shake frame by frame and compares the object's x with its unshaken place, both for a
 * camera left alone and for one moved in the middle of a shake.
 */
#include "engine/stage/cameras/CameraShake.h"

#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

class CameraShakeTest : public SceneTest {
protected:
    CameraShakeTest() { object.SetPosition({1, 2, 3}); }

    /// How far the camera is from where it should be, after each of some frames.
    std::vector<float> Watch(int frames) {
        std::vector<float> seen;
        for (int i = 0; i < frames; ++i) {
            RunFrame(0.25f);
            // Rounded to hundredths, which hides that the speed is only nearly 2 pi.
            seen.push_back(std::round((object.GetPosition().x - 1) * 100) / 100);
        }
        return seen;
    }

    SceneObject& object = SceneObject::Create("camera");
    CameraShake& camera = object.Add<CameraShake>();
    /// A quarter of a shake a frame.
    const Shake shake{.numberOfShakes = 2, .distance = 1, .speed = 6.2832f, .decay = 0.5f};
};

TEST_F(CameraShakeTest, ShakesLessAndLessAndEndsWhereItWas) {
    camera.Start(shake);
    // The second swing is half as wide, as the decay is 0.5; the eighth frame ends it.
    EXPECT_THAT(Watch(9), testing::ElementsAre(1, 0, -1, 0, 0.5f, 0, -0.5f, 0, 0));
    EXPECT_EQ(object.GetPosition(), Vec3(1, 2, 3));
    EXPECT_TRUE(camera.GetShakes().empty());
}

TEST_F(CameraShakeTest, FollowsACameraThatIsLedElsewhere) {
    camera.Start(shake);
    RunFrame(0.25f);
    object.SetPosition({5, 2, 3});
    RunFrame(0.5f);
    // Three quarters of a round are over, where the sine is -1: 5 - 1 = 4.
    EXPECT_NEAR(object.GetPosition().x, 4, 0.001f);
    EXPECT_EQ(CameraShake::GetAll().size(), 1);
    camera.StopAll();
    EXPECT_EQ(object.GetPosition(), Vec3(5, 2, 3));
}

}  // namespace
}  // namespace engine
