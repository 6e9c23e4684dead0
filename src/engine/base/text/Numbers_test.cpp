/*
 * Checks writing and reading of numbers at the edges where the form changes: the last whole number
 * shown in full, the step to exponent form, the limits of each type. Most tests are tables of a
 * value and its text, run through one loop. A random test compares the rounding of doubles with
 * that of printf. Reading is checked as much for what it refuses as for what it accepts.
 */
#include "engine/base/text/Numbers.h"

#include <cmath>
#include <gtest/gtest.h>
#include <limits>
#include <random>

namespace engine {
namespace {

TEST(Numbers, WritesDoublesWithFifteenDigits) {
    const std::pair<double, const char*> cases[] = {
        {0.0, "0"},
        {-0.0, "0"},
        {12, "12"},
        {-2.5, "-2.5"},
        {123.456, "123.456"},
        {0.1 + 0.2, "0.3"},
        {0.0001, "0.0001"},
        {0.00001, "1E-05"},
        {1.5e-7, "1.5E-07"},
        {0.05, "0.05"},
        {999999999999999, "999999999999999"},
        {-1e15, "-1E+15"},
        {999999999999999.9, "1E+15"},
        {99999999999999.96, "100000000000000"},
        {9007199254740992, "9.00719925474099E+15"},
        {1234567890123456789, "1.23456789012346E+18"},
        {100000000000000.5, "100000000000001"},     // a true half goes up ...
        {0.1234567890123455, "0.123456789012345"},  // ... this one lies a trace below it
        {1e100, "1E+100"},
        {5e-324, "4.94065645841247E-324"},
        {std::numeric_limits<double>::max(), "1.79769313486232E+308"},
        {std::numeric_limits<double>::quiet_NaN(), "NaN"},
        {-std::numeric_limits<double>::infinity(), "-Infinity"},
    };
    // The values around 1e15 and 0.0001 guard both ends of the fixed form. 99999999999999.96
    // rounds up to fifteen digits and stays fixed, while 999999999999999.9 rounds to sixteen and
    // doesn't.
    for (const auto& [value, text] : cases) {
        EXPECT_EQ(ToText(value), text);
    }
}

TEST(Numbers, WritesFloatsWithSevenDigits) {
    const std::pair<float, const char*> cases[] = {
        {0.1f, "0.1"},           {1.0f / 3, "0.3333333"},      {16777216, "1.677722E+07"}, {9999999, "9999999"},
        {1e7f, "1E+07"},         {8590000128, "8.59E+09"},     {1e-45f, "1.401298E-45"},   {0.5f, "0.5"},
        {1234567.5f, "1234568"}, {8590001152, "8.590001E+09"}, {-INFINITY, "-Infinity"},
    };
    // 9999999 is the last whole float before the exponent form begins at 1e7f. 16777216 has eight
    // digits and loses one: "1.677722E+07".
    for (const auto& [value, text] : cases) {
        EXPECT_EQ(ToText(value), text);
    }
}

TEST(Numbers, RoundsTheExactValue) {
    // A fixed seed gives the same numbers on each run, so a failure can be repeated.
    std::mt19937_64 random(7);
    for (int i = 0; i < 20000; ++i) {
        // 53 bits and never a true half, which printf would send to the even neighbour.
        const auto bits = static_cast<double>((random() >> 11) | (uint64_t{1} << 52) | 1);
        // The power of two runs from -204 to -5. An odd number scaled so is never whole, so each
        // value goes through Decimal and not the short cut for whole numbers.
        const double value = std::ldexp(bits, static_cast<int>(random() % 200) - 204);
        char expected[64];
        std::snprintf(expected, sizeof expected, "%.14e", value);
        char written[64];
        // The text is read back and printed like the expected value, which makes fixed and
        // exponent form comparable. Fifteen digits survive the way through a double, so any
        // difference comes from ToText or ParseDouble.
        std::snprintf(written, sizeof written, "%.14e", ParseDouble(ToText(value)).value());
        EXPECT_STREQ(written, expected);
    }
}

TEST(Numbers, WritesIntegersOfEveryWidth) {
    EXPECT_EQ(ToText(std::numeric_limits<int64_t>::min()), "-9223372036854775808");
    EXPECT_EQ(ToText(std::numeric_limits<uint64_t>::max()), "18446744073709551615");
    // An 8-bit integer is a number here, not a character.
    EXPECT_EQ(ToText(uint8_t{200}), "200");
    EXPECT_EQ(ToText(-7), "-7");
    EXPECT_EQ(ToText(true), "True");
}

TEST(Numbers, ReadsIntegers) {
    const std::pair<const char*, std::optional<int32_t>> cases[] = {
        {" 12\t", 12},      {"+12", 12}, {"-2147483648", INT32_MIN},
        {"2147483648", {}}, {"", {}},    {"-", {}},
        {"+-1", {}},        {"1 2", {}}, {"1.0", {}},
        {"0x1", {}},
    };
    for (const auto& [text, value] : cases) {
        EXPECT_EQ(ParseInt32(text), value) << text;
    }
    EXPECT_EQ(ParseInt64("-9223372036854775808"), INT64_MIN);
    EXPECT_EQ(ParseUInt64("18446744073709551615"), UINT64_MAX);
    // A minus is refused for unsigned types instead of wrapping round to 4294967295.
    EXPECT_EQ(ParseUInt32("-1"), std::nullopt);
}

TEST(Numbers, ReadsDoubles) {
    const std::pair<const char*, std::optional<double>> cases[] = {
        {"12", 12},
        {" -2.5 ", -2.5},
        {"+.5", 0.5},
        {"5.", 5},
        {"1e2", 100},
        {"1,234,567.5", 1234567.5},
        {"1.5E-07", 1.5e-7},
        {"Infinity", INFINITY},
        {"-Infinity", -INFINITY},
        {"1e999", {}},
        {"-1e999", {}},
        {"1e-999", 0},
        {"1e-99999999999999999999", 0},
        {"0e999", 0},
        {"", {}},
        {"-", {}},
        {".", {}},
        {"1e", {}},
        {"1-2", {}},
        {"1.2.3", {}},
        {"1.2,3", {}},
        {"- 1", {}},
        {"--1", {}},
        {"inf", {}},
        {"nan", {}},
        {"0x10", {}},
        {"12a", {}},
    };
    for (const auto& [text, value] : cases) {
        EXPECT_EQ(ParseDouble(text), value) << text;
    }
    // NaN equals nothing, itself included, so it can't stand in the table.
    EXPECT_TRUE(std::isnan(ParseDouble("NaN").value()));
    // Too small without any exponent: the zeros behind the point must be counted.
    EXPECT_EQ(ParseDouble("0." + std::string(400, '0') + "1"), 0);
    // A negative exponent doesn't make a number small: 401 digits less 50 are still too many for a
    // double.
    EXPECT_EQ(ParseDouble("1" + std::string(400, '0') + "e-50"), std::nullopt);
    EXPECT_EQ(ParseFloat("0.1"), 0.1f);
    // A double could hold this and the next value; the limits are those of float.
    EXPECT_EQ(ParseFloat("1e39"), std::nullopt);
    EXPECT_EQ(ParseFloat("1e-60"), 0.0f);
}

TEST(Numbers, ReadsBooleans) {
    EXPECT_EQ(ParseBool(" TRUE "), true);
    EXPECT_EQ(ParseBool("false"), false);
    EXPECT_EQ(ParseBool("1"), std::nullopt);
    EXPECT_EQ(ParseBool(""), std::nullopt);
}

}  // namespace
}  // namespace engine
