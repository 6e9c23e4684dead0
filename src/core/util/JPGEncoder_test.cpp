/*
 * Encodes painted pictures and decodes them again, to check size, orientation, quality and refused
 * input. The four quarters have different colours, so a flipped or mirrored picture would be
 * noticed.
 */
#include "core/util/JPGEncoder.h"

#include "core/util/TextureUtils.h"
#include "engine/stage/looks/Texture.h"

#include <gmock/gmock.h>

using namespace QZ;

/// Red above green on the left, white above blue on the right.
static void Paint(Texture& picture) {
    const int width = picture.GetWidth(), height = picture.GetHeight();
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const bool left = x < width / 2, low = y < height / 2;
            picture.SetPixel(x, y, left ? (low ? Colour::green : Colour::red) : (low ? Colour::blue : Colour::white));
        }
    }
}

// JPEG loses detail, so colours are compared with a tolerance. Alpha is left out because the
// format doesn't store it.
static void ExpectNear(const Colour& found, const Colour& wanted) {
    EXPECT_NEAR(found.r, wanted.r, 0.05f);
    EXPECT_NEAR(found.g, wanted.g, 0.05f);
    EXPECT_NEAR(found.b, wanted.b, 0.05f);
}

TEST(JPGEncoder, KeepsThePictureAtASmallerSize) {
    Texture screen(1280, 720);
    Paint(screen);

    Texture found;
    ASSERT_TRUE(found.Decode(JPGEncoder(screen, 25, 360.f / 1280).GetBytes()));

    EXPECT_EQ(found.GetWidth(), 360);
    // The scale is 0.28125, and 720 times that is 202.5, which rounds to the even 202.
    EXPECT_EQ(found.GetHeight(), 202);
    // The four points lie near the corners, far from the borders between colours, where
    // compression blurs most.
    ExpectNear(found.GetPixel(5, 195), Colour::red);
    ExpectNear(found.GetPixel(5, 5), Colour::green);
    ExpectNear(found.GetPixel(355, 195), Colour::white);
    ExpectNear(found.GetPixel(355, 5), Colour::blue);
}

TEST(JPGEncoder, TakesQualitiesFromOneToAHundred) {
    Texture picture(40, 30);
    Paint(picture);
    const auto encode = [&](int quality) { return TextureUtils::ToJPG(picture, quality); };

    // Qualities outside the range are clamped, so -5 encodes as 1 and 150 as 100.
    EXPECT_EQ(encode(-5), encode(1));
    EXPECT_EQ(encode(150), encode(100));
    EXPECT_LT(encode(1).size(), encode(50).size());
    EXPECT_LT(encode(50).size(), encode(100).size());
}

TEST(JPGEncoder, RefusesWhatIsNoPicture) {
    const Texture dot(1, 1);
    Texture found;
    EXPECT_TRUE(found.Decode(JPGEncoder(dot, 50).GetBytes()));
    EXPECT_EQ(found.GetWidth(), 1);

    // A side of one pixel becomes 0, -1, 70000 or NaN, and each is outside 1 to 65535.
    for (float scale : {0.f, -1.f, 70'000.f, NAN}) EXPECT_THROW(JPGEncoder(dot, 50, scale), std::invalid_argument);
    EXPECT_THROW(JPGEncoder(Texture(), 50), std::invalid_argument);
}
