/*
 * Runs the whole program loop headless inside a test scene and checks its exit code, clock and
 * picture, and separately how options are read.
 */
#include "engine/window/Program.h"

#include "engine/base/system/Files.h"
#include "engine/stage/looks/Texture.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/events/Input.h"

#include <filesystem>

using namespace engine;

TEST_F(SceneTest, AProgramWithoutAWindowWritesItsLastPicture) {
    const auto file = std::filesystem::temp_directory_path() / "Program_test.png";

    EXPECT_EQ(RunProgram({.headless = true, .frames = 2, .screenshot = file}), 0);

    EXPECT_EQ(GetClock().frame, 2);
    Texture picture;
    ASSERT_TRUE(picture.Decode(*ReadFile(file)));
    EXPECT_EQ(picture.GetHeight(), GetInput().GetScreenHeight());

    // Running works here and just the file can't be written. One error means that the write was
    // refused without an exception, which would have logged a second.
    EXPECT_EQ(RunProgram({.headless = true, .frames = 3, .screenshot = "/proc/no/such/folder.png"}), 1);
    EXPECT_THAT(TakeErrors(), testing::SizeIs(1));
}

TEST_F(SceneTest, AProgramGoesOnWhereItWasAfterAPause) {
    StartTask([]() -> Task {
        co_await NextFrame();
        std::this_thread::sleep_for(std::chrono::milliseconds(500));
    });
    // The half second asleep inside a frame counts in real time, but a step of the game's time is
    // cut to 0.33 s, so that it stays below 0.4.
    EXPECT_EQ(RunProgram({.headless = true, .frames = 2}), 0);
    EXPECT_GT(GetClock().RealTime(), 0.5);
    EXPECT_LT(GetClock().time, 0.4);
}

TEST_F(SceneTest, AProgramRefusesOptionsThatItDoesNotKnow) {
    const auto read = [](std::vector<const char*> arguments) {
        // Reading starts at index 1, after the program's name.
        arguments.insert(arguments.begin(), "client");
        return ReadOptions(int(arguments.size()), const_cast<char**>(arguments.data()));
    };
    const auto options = read({"--frames", "20", "--headless", "--screenshot", "a.png"});
    ASSERT_TRUE(options);
    EXPECT_TRUE(options->headless);
    EXPECT_EQ(options->frames, 20);
    EXPECT_EQ(options->screenshot, "a.png");
    // These are a missing value, a value that is no number and an unknown option.
    EXPECT_FALSE(read({"--frames"}));
    EXPECT_FALSE(read({"--frames", "many"}));
    EXPECT_FALSE(read({"--full"}));
}
