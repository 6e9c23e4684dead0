/*
 * Takes the keyboard through opening, typing, closing and opening again.
 */
#include "core/util/AndroidKeyboard.h"

#include "engine/base/Global.h"

#include <gtest/gtest.h>

namespace QZ {
namespace {

TEST(AndroidKeyboard, StartsEmptyEachTimeItOpens) {
    ResetGlobals();
    EXPECT_FALSE(AndroidKeyboard::IsVisible());
    AndroidKeyboard::Open();
    AndroidKeyboard::StandIn().text = "hello";
    AndroidKeyboard::StandIn().isDone = true;
    AndroidKeyboard::Close();
    EXPECT_FALSE(AndroidKeyboard::IsVisible());
    // Closing only hides the keyboard, so the text can still be read afterwards.
    EXPECT_EQ(AndroidKeyboard::Text(), "hello");
    AndroidKeyboard::Open();
    EXPECT_TRUE(AndroidKeyboard::IsVisible());
    EXPECT_FALSE(AndroidKeyboard::IsDone());
    EXPECT_EQ(AndroidKeyboard::Text(), "");
    // Leaves no open keyboard to tests that run later in the same process.
    ResetGlobals();
}

}  // namespace
}  // namespace QZ
