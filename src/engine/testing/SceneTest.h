#pragma once

#include "engine/audio/Microphone.h"
#include "engine/base/Global.h"
#include "engine/base/maths/Random.h"
#include "engine/base/system/DateTime.h"
#include "engine/base/system/Log.h"
#include "engine/device/Desktop.h"
#include "engine/device/NetworkKind.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "engine/scene/World.h"

#include <chrono>
#include <gmock/gmock.h>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace engine {

/// Starts each test from nothing, on the first day of 2026, with a clock that only RunFrames moves. A test that causes
/// errors says so by taking their lines; any other error line fails it.
class SceneTest : public testing::Test {
protected:
    SceneTest() {
        ResetGlobals();
        LogListeners().Add([this](LogLevel level, std::string_view line) {
            const std::lock_guard guard(lock);
            if (level == LogLevel::Error) errors.emplace_back(line);
        });
        SetLinkOpener([this](const std::string& address) {
            links.push_back(address);
            return true;
        });
        // Results must not depend on the random seed, the date, the time zone or the network of the machine.
        GetRandom() = Random(1);
        SetDeviceClock([] { return DateTime(2026, 1, 1) + TimeSpan::FromSeconds(GetClock().RealTime()); });
        SetLocalTimeZone("UTC");
        PretendNetwork(NetworkKind::Local);
        PretendTone({});
    }

    ~SceneTest() override { ResetGlobals(); }

    /// The program ends first, while the servers that a test has as members still answer it.
    void TearDown() override {
        EXPECT_THAT(TakeErrors(), testing::IsEmpty());
        ResetGlobals();
    }

    /// The error lines since the last call.
    std::vector<std::string> TakeErrors() {
        const std::lock_guard guard(lock);
        return std::exchange(errors, {});
    }

    /// The pages that would have opened in the browser since the last call.
    std::vector<std::string> TakeLinks() { return std::exchange(links, {}); }

    /// Runs frames while the test waits for the real world, such as a server; it fails after ten seconds. With longer
    /// frames, game time passes faster than real time, as tests of pauses and timeouts need.
    template <class Condition>
    static void RunFramesUntil(Condition condition, float secondsPerFrame = 0.001f) {
        bool isMet = condition();
        for (int milliseconds = 0; milliseconds < 10'000 && !isMet; ++milliseconds) {
            RunFrame(secondsPerFrame);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            isMet = condition();
        }
        EXPECT_TRUE(isMet);
    }

private:
    /// Other threads log, too.
    std::mutex lock;
    std::vector<std::string> errors;
    std::vector<std::string> links;
};

}  // namespace engine
