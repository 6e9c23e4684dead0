/*
 * Drives Format with literal patterns and compares whole strings, so padding, rounding and signs
 * are all pinned down. Number cases and malformed patterns run as tables through one loop each,
 * with the pattern printed on failure. The last test hands FormatValues a function that writes the
 * arguments in place of the usual formats.
 */
#include "engine/base/text/Format.h"

#include "engine/base/system/DateTime.h"

#include <cmath>
#include <gtest/gtest.h>

namespace engine {

ENUM(eWeather, Sunny = 0, Rainy)

namespace {

// Rounding goes by the decimal digits shown: the double nearest 2.675 lies slightly below it, yet
// two decimals give "2.68". "F1" keeps the sign of -0.04 as "-0.0", while "##.##" leaves nothing
// at all of -0.001.
TEST(Format, WritesNumbers) {
    const struct {
        const char* pattern;
        Value value;
        const char* text;
    } cases[] = {
        {"{0:D2}", 7, "07"},
        {"{0:D2}", -107, "-107"},
        {"{0:D2}", 5.0, "05"},  // numbers of a server's reply are doubles
        {"{0:F2}", 2.675, "2.68"},
        {"{0:F2}", 0.1f, "0.10"},
        {"{0:f0}", 1234.5, "1235"},
        {"{0:F1}", -0.04, "-0.0"},
        {"{0:F1}", 99.96, "100.0"},
        {"{0:F}", 0.005, "0.01"},
        {"{0:F2}", 0.0049, "0.00"},
        {"{0:N0}", 1234567, "1,234,567"},
        {"{0:N2}", -999.999, "-1,000.00"},
        {"{0:N0}", INT64_MIN, "-9,223,372,036,854,775,808"},
        {"{0:P0}", 0.125, "13%"},
        {"{0:P1}", 0, "0.0%"},
        {"{0:X4}", 0xE9, "00E9"},
        {"{0:x}", 255.0, "ff"},
        {"{0:F2}", NAN, "NaN"},
        {"{0:00}", 7, "07"},
        {"{0:00}", 123, "123"},
        {"{0:00}", -7, "-07"},
        {"{0:##.##}", 12.5, "12.5"},
        {"{0:##.##}", 12.0, "12"},
        {"{0:##.##}", 0.126, ".13"},
        {"{0:##.##}", -0.001, ""},
        {"{0:0.0#}", 3, "3.0"},
        {"{0:### ### ###}", 1234567, "1 234 567"},
        {"{0:### ###}", 500, " 500"},
        {"{0:### ###}", 1234567, "1234 567"},
        {"{0:D2}", "text", "text"},
        {"{0:D2}", true, "True"},
    };
    for (const auto& [pattern, value, text] : cases) EXPECT_EQ(Format(pattern, value), text) << pattern;
}

TEST(Format, FillsPlaceholders) {
    EXPECT_EQ(Format("no braces"), "no braces");
    EXPECT_EQ(Format("{1}{0}{1}", "a", 2.5f), "2.5a2.5");
    EXPECT_EQ(Format("${{{0}}}", "name"), "${name}");
    // Width counts characters, not bytes: the two characters take six bytes and still get two
    // spaces to reach 4. A width below the text's length cuts nothing.
    EXPECT_EQ(Format("[{0,4}|{0,-4}|{0, 1}]", "金币"), "[  金币|金币  |金币]");
    EXPECT_EQ(Format("{0,6:F1}", 2), "   2.0");
    EXPECT_EQ(Format("{0}{1}{2}", eWeather::Rainy, '!', nullptr), "Rainy!");
}

TEST(Format, WritesDates) {
    const DateTime date(2026, 3, 8, 15, 4, 9);
    EXPECT_EQ(Format("{0:yyyy-MM-dd HH:mm} {0:MM}", date), "2026-03-08 15:04 03");
    EXPECT_EQ(Format("{0}, {1}", date, TimeSpan::FromSeconds(61)), "2026-03-08 15:04:09, 00:01:01");
}

TEST(Format, RefusesMalformedPatterns) {
    for (const char* pattern : {"{", "}", "{0", "0}", "{}", "{x}", "{-1}", "{0 1}", "{0,}", "{0,x}", "{0{0}}", "{1}",
                                "{99999999999}", "{0,100000}", "{0:Q2}", "{0:#,0}", "{0:0;0}"}) {
        EXPECT_THROW(Format(pattern, 5), FormatError) << pattern;
    }
    // 0.5 has no hexadecimal digits, and 1e30 is whole but beyond int64_t.
    EXPECT_THROW(Format("{0:X}", 0.5), FormatError);
    EXPECT_THROW(Format("{0:X}", 1e30), FormatError);
}

TEST(Format, LetsACallerWriteTheArguments) {
    const Value arguments[] = {nullptr, 5};
    const ArgumentFormatter plain = [](const Value& argument, std::string_view) {
        return argument.IsNone() ? std::string("null") : argument.ToText();
    };
    // The caller's function gets the format and may ignore it: "D3" would have given "005".
    EXPECT_EQ(FormatValues("{0} {1:D3}", arguments, plain), "null 5");
}

}  // namespace
}  // namespace engine
