#pragma once

#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "engine/scene/World.h"

#include <gmock/gmock.h>
#include <string>
#include <vector>

namespace engine {

/// Starts each test from nothing, with a clock that only RunFrames moves. A test that causes errors says so by taking
/// their lines; any other error line fails it.
class SceneTest : public testing::Test {
protected:
    SceneTest() {
        ResetGlobals();
        LogListeners().Add([this](LogLevel level, std::string_view line) {
            if (level == LogLevel::Error) errors.emplace_back(line);
        });
    }

    ~SceneTest() override {
        EXPECT_THAT(errors, testing::IsEmpty());
        ResetGlobals();
    }

    /// The error lines since the last call.
    std::vector<std::string> TakeErrors() { return std::exchange(errors, {}); }

private:
    std::vector<std::string> errors;
};

}  // namespace engine
