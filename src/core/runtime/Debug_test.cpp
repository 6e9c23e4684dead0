/*
 * Checks which lines are kept and how their arguments are written. The fixture resets the globals,
 * fixes the clock so that time stamps are predictable, and only then starts keeping lines. Lines
 * reads them back through Dump, so the tests see what a report would contain.
 */
#include "core/runtime/Debug.h"

#include "engine/base/Global.h"
#include "engine/base/system/DateTime.h"

#include <gmock/gmock.h>

namespace QZ {
namespace {

using testing::ElementsAre;

ENUM(eKind, Gold = 7)

class DebugTest : public testing::Test {
protected:
    DebugTest() {
        ResetGlobals();
        SetDeviceClock([] { return DateTime(2026, 12, 18, 10, 1, 15, DateTime::Kind::Utc); });
        Debug::KeepLines();
    }
    ~DebugTest() override { ResetGlobals(); }

    static std::vector<std::string> Lines() {
        Table report;
        Debug::Dump(report);
        std::vector<std::string> lines;
        for (const Value& line : *report["log"].As<List>()) lines.push_back(line.ToText());
        return lines;
    }
};

TEST_F(DebugTest, KeepsTheLinesOfGameAndEngine) {
    Debug::Log("a lone { is fine");
    // The D4 has no effect, because FormatLogArgument ignores the format it is given: 3 is not
    // padded to 0003.
    Debug::LogWarning("{0} of {1:D4}, {2}", List{1, 2}, 3, Value());
    Debug::LogIf(false, "never");
    Debug::LogIf(true, "{0}", std::vector{eKind::Gold});
    engine::LogError("from the engine");
    EXPECT_THAT(Lines(), ElementsAre("2026-12-18 10:01:15 I:a lone { is fine",  //
                                     "2026-12-18 10:01:15 W:[1,2] of 3, null",  //
                                     "2026-12-18 10:01:15 I:[7]",               //
                                     "2026-12-18 10:01:15 E:from the engine"));
}

TEST_F(DebugTest, DropsTheOldestLines) {
    // Of 300 lines the ring keeps 255, so the first 45, numbered 0 to 44, are dropped and 45 is
    // the oldest.
    for (int i = 0; i < 300; ++i) Debug::Log("{0}", i);
    const auto lines = Lines();
    EXPECT_EQ(lines.size(), 255);
    EXPECT_THAT(lines.front(), testing::EndsWith("I:45"));
    EXPECT_THAT(lines.back(), testing::EndsWith("I:299"));
}

TEST_F(DebugTest, RefusesMalformedPatterns) {
    // A std::string is checked only at run time. The pattern needs a second argument, and the
    // exception comes before anything is logged.
    EXPECT_THROW(Debug::LogError(std::string("{0} {1}"), 1), FormatError);
    EXPECT_THAT(Lines(), testing::IsEmpty());
}

/// The error about what JSON can't express comes before the line itself.
TEST_F(DebugTest, FallsBackToTheTextForm) {
    Debug::Log("{0}", List{Value::Of(std::pair(1, 2))});
    EXPECT_THAT(Lines(), ElementsAre(testing::HasSubstr("E:Failed to serialize type"), testing::EndsWith("I:List[1]")));
}

}  // namespace
}  // namespace QZ
