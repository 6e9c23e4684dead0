/*
 * Checks how reports made between two frames are spread over the frames that follow. Each test
 * reports to the Input from GetInput, runs frames and compares what they show.
 */
#include "engine/ui/events/Input.h"

#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

using testing::ElementsAre;

class InputTest : public SceneTest {
protected:
    /// What the next frames see of the touches, as in "0 Began (5, 5)".
    std::vector<std::string> Watch(int frames) {
        std::vector<std::string> seen;
        for (int i = 0; i < frames; ++i) {
            RunFrame(0.1f);
            std::string line;
            for (const Touch& touch : input.GetTouches()) {
                line += std::to_string(touch.finger) + " " + ToText(touch.phase) + " " +
                        std::to_string(int(touch.position.x)) + "  ";
            }
            seen.push_back(line);
        }
        return seen;
    }

    Input& input = GetInput();
};

TEST_F(InputTest, EachChangeOfAFingerLastsAFrame) {
    // All of it happens between two frames.
    input.PressFinger(3, {10, 0});
    input.Move(3, {20, 0});
    input.Move(3, {30, 0});
    input.Release(3);
    input.PressFinger(3, {50, 0});
    // The two moves merge into one to 30, which waits behind the press. The second frame takes
    // that move and the release; the new press waits until the ended touch is gone, so it begins
    // in the third.
    EXPECT_THAT(Watch(4), ElementsAre("3 Began 10  ", "3 Ended 30  ", "3 Began 50  ", "3 Stationary 50  "));
    input.PressFinger(4, {1, 0});
    input.Cancel(3);
    // Different fingers don't hold each other up: one may begin in the frame in which another is
    // canceled.
    EXPECT_THAT(Watch(2), ElementsAre("3 Canceled 50  4 Began 1  ", "4 Stationary 1  "));
}

TEST_F(InputTest, QuickTapsOnOneSpotAreCounted) {
    std::vector<int> counts;
    for (const float x : {0.0f, 5.0f, 300.0f}) {
        input.PressFinger(1, {x, 0});
        input.Release(1);
        RunFrame(0.05f);
        counts.push_back(input.GetTouches()[0].tapCount);
        // Takes the release, which can't share a frame with its press. Without this frame, the
        // next press would wait and the old touch would still be at index 0. The second tap is 5
        // pixels from the first, within the limit of 40; the third is 295 away, so it counts 1.
        RunFrame(0.05f);
    }
    EXPECT_THAT(counts, ElementsAre(1, 2, 1));
}

TEST_F(InputTest, AKeyStruckBetweenTwoFramesIsSeen) {
    input.PressKey(Key::A);
    input.Type("a");
    input.ReleaseKey(Key::A);
    RunFrame(0.1f);
    EXPECT_TRUE(input.WentDown(Key::A) && input.IsDown(Key::A));
    EXPECT_EQ(input.GetTypedText(), "a");
    // The release had to wait, as the key had already changed in the frame before.
    RunFrame(0.1f);
    EXPECT_TRUE(input.WentUp(Key::A) && !input.IsDown(Key::A));
    EXPECT_EQ(input.GetTypedText(), "");
}

}  // namespace
}  // namespace engine
