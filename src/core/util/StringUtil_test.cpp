/*
 * Checks which characters a key keeps and when a possessive gets only an apostrophe.
 */
#include "core/util/StringUtil.h"

#include <gtest/gtest.h>

namespace QZ {
namespace {

TEST(StringUtil, MakesSafeKeys) {
    EXPECT_EQ(StringUtil::SafeKey("Battle-Pass 2"), "battlepass2");
    EXPECT_EQ(StringUtil::SafeKey("Level_1/Böss"), "level_1/bss");
}

TEST(StringUtil, KnowsToWhomThingsBelong) {
    EXPECT_EQ(StringUtil::Possesive("James"), "James'");
    EXPECT_EQ(StringUtil::Possesive("BOSS"), "BOSS'");
    EXPECT_EQ(StringUtil::Possesive("Anna"), "Anna's");
    // An empty name doesn't end with an "s", so it takes the longer ending.
    EXPECT_EQ(StringUtil::Possesive(""), "'s");
}

}  // namespace
}  // namespace QZ
