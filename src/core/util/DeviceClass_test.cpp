/*
 * Sets the density to both sides of the limit, 300 and 301, since HDAtlas compares strictly.
 */
#include "core/util/DeviceClass.h"

#include "engine/device/ScreenSize.h"
#include "engine/testing/SceneTest.h"

namespace QZ {
namespace {

using DeviceClassTest = SceneTest;

TEST_F(DeviceClassTest, DenseScreensGetHighResolution) {
    GetScreenSize().dotsPerInch = 300;
    EXPECT_FALSE(Misc::HDAtlas());
    GetScreenSize().dotsPerInch = 301;
    EXPECT_TRUE(Misc::HDAtlas());
}

}  // namespace
}  // namespace QZ
