/*
 * Follows errors through Guarded to the log listeners, then captures stderr to see which lines end
 * up there.
 */
#include "engine/base/system/Log.h"

#include "engine/base/Global.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

using testing::ElementsAre;

TEST(Log, NamesWhatFailedAndNeverFailsItself) {
    ResetGlobals();
    std::vector<std::string> lines;
    LogListeners().Add([&](LogLevel, std::string_view line) { lines.emplace_back(line); });
    Guarded("Door", [] { throw std::out_of_range("no hinge"); });
    // An int has no what(), so only the fixed text can describe it.
    Guarded("Gate", [] { throw 5; });
    EXPECT_THAT(lines, ElementsAre("Door: std::out_of_range: no hinge", "Gate: an error of an unknown kind"));

    // What nobody hears is written to the terminal.
    testing::internal::CaptureStderr();
    LogListeners().Add([](LogLevel, std::string_view) { throw std::runtime_error("the disk is full"); });
    LogWarning("heard by some");
    // Also drops the listener that refers to the local lines before those go away.
    ResetGlobals();
    LogWarning("heard by nobody");
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "heard by some\nheard by nobody\n");
}

}  // namespace
}  // namespace engine
