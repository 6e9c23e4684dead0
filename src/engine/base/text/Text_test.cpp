/*
 * Checks the text helpers mainly at their edges: blank or empty input, separators at the end, and
 * characters outside ASCII.
 */
#include "engine/base/text/Text.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Text, TrimsSplitsAndReplaces) {
    EXPECT_EQ(Trim(" \r\n a b\t"), "a b");
    EXPECT_EQ(Trim(" \t "), "");

    EXPECT_EQ(Split("a,,b,", ','), (std::vector<std::string>{"a", "", "b", ""}));
    EXPECT_EQ(Split("", ','), std::vector<std::string>{""});

    // What was put in isn't searched again: "aa" becomes "a", and the last "a" is left alone.
    EXPECT_EQ(Replace("aaa", "aa", "a"), "aa");
    EXPECT_EQ(Replace("1:2:3", ":", ""), "123");
    EXPECT_EQ(Replace("ab", "", "x"), "ab");
}

TEST(Text, LetterCaseCountsForAsciiAlone) {
    EXPECT_EQ(ToLower("ÄB金Z"), "Äb金z");
    EXPECT_EQ(ToUpper("äb金z"), "äB金Z");
    EXPECT_TRUE(EqualsIgnoringCase("True", "tRUE"));
    EXPECT_FALSE(EqualsIgnoringCase("True", "Tru"));
    EXPECT_FALSE(EqualsIgnoringCase("@", "`")) << "not letters, but as far apart as two cases";
}

}  // namespace
}  // namespace engine
