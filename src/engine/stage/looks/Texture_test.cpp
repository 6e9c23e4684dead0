/*
 * Pins down the picture class through its public calls: what survives encoding and decoding, which
 * way up the rows go, how sampling blends, and how a plain fill becomes stored pixels. Several
 * tests build tiny pictures in code, others read files below TESTDATA. The asset test works on
 * global state and resets it at both ends.
 */
#include "engine/stage/looks/Texture.h"

#include "engine/assets/Resources.h"
#include "engine/base/Global.h"
#include "engine/base/system/Files.h"

#include <gmock/gmock.h>

using namespace engine;

TEST(Texture, KeepsItsPixelsThroughPng) {
    Texture picture(3, 2);
    picture.SetPixel(0, 0, Colour::red);
    picture.SetPixel(2, 1, {0, 0, 1, 0.2f});
    // Column 3 is just beyond a picture 3 wide. The write has to be dropped, not carried over to
    // the start of the next row.
    picture.SetPixel(3, 0, Colour::white);

    Texture copy;
    ASSERT_TRUE(copy.Decode(picture.EncodePng()));

    EXPECT_EQ(copy.GetWidth(), 3);
    EXPECT_EQ(copy.GetHeight(), 2);
    EXPECT_THAT(copy.GetPixels(), testing::ElementsAreArray(picture.GetPixels()));
    EXPECT_EQ(copy.GetPixel(0, 0), Colour::red);
    // An alpha of 0.2 is 51 of 255, so it fits into eight bits without a rounding error.
    EXPECT_EQ(copy.GetPixel(2, 1), (Colour{0, 0, 1, 0.2f}));
}

TEST(Texture, ReadsPicturesWithTheTopRowLast) {
    for (auto file : {"corners.png", "corners.jpg"}) {
        SCOPED_TRACE(file);
        Texture picture;
        ASSERT_TRUE(picture.Decode(*ReadFile(std::string(TESTDATA) + file)));
        ASSERT_EQ(picture.GetWidth(), 32);
        ASSERT_EQ(picture.GetHeight(), 16);
        // Red above green, left of white and blue.
        EXPECT_GT(picture.GetPixel(4, 12).r, 0.9f);
        EXPECT_LT(picture.GetPixel(4, 12).g, 0.1f);
        EXPECT_GT(picture.GetPixel(4, 4).g, 0.9f);
        EXPECT_GT(picture.GetPixel(28, 12).g, 0.9f);
        EXPECT_GT(picture.GetPixel(28, 4).b, 0.9f);
        EXPECT_LT(picture.GetPixel(28, 4).g, 0.1f);
    }
}

TEST(Texture, StaysAsItIsWhenAPictureIsBroken) {
    Texture picture(1, 1);
    picture.SetPixel(0, 0, Colour::green);
    const std::string png = *ReadFile(TESTDATA "corners.png");
    const std::string jpeg = *ReadFile(TESTDATA "corners.jpg");
    // The two cut files start like real pictures, so looking at the first bytes is not enough to
    // refuse them.
    for (auto& bytes : {std::string(), std::string("no picture"), png.substr(0, png.size() / 2), jpeg.substr(0, 100)}) {
        EXPECT_FALSE(picture.Decode(bytes));
        EXPECT_EQ(picture.GetPixel(0, 0), Colour::green);
    }
}

TEST(Texture, BlendsBetweenTheMiddlesOfPixels) {
    Texture picture(2, 1);
    picture.SetPixel(0, 0, Colour::black);
    picture.SetPixel(1, 0, Colour::white);

    EXPECT_EQ(picture.Sample(0, 0), Colour::black);
    EXPECT_EQ(picture.Sample(0.25f, 0.5f), Colour::black);
    // The middles of the two pixels lie at 0.25 and 0.75, so 0.5 is halfway between them. Further
    // out than a middle, the edge pixel's colour goes on.
    EXPECT_EQ(picture.Sample(0.5f, 0.5f), Colour::grey);
    EXPECT_EQ(picture.Sample(1, 1), Colour::white);

    picture.repeats = true;
    // Now the left neighbour of the first pixel is the last one, and the edge is halfway between
    // black and white. Likewise 1.25 wraps round to 0.25, the middle of the black pixel.
    EXPECT_EQ(picture.Sample(0, 0), Colour::grey);
    EXPECT_EQ(picture.Sample(1.25f, 0.5f), Colour::black);
    EXPECT_EQ(Texture().Sample(0, 0), Colour::clear);
}

TEST(Texture, OneColourCanBeLookedAtAndEdited) {
    Texture picture(2, 2);
    picture.Fill(Colour::green);
    const int version = picture.GetVersion();
    EXPECT_EQ(picture.GetPixels()[3], (Texture::Pixel{0, 255, 0, 255}));
    picture.Fill(Colour::green);
    // Filling with the colour it already has is no edit, even after the pixels were read, so
    // copies stay valid.
    EXPECT_EQ(picture.GetVersion(), version);
    EXPECT_TRUE(picture.IsPlain());

    picture.SetPixel(1, 0, Colour::red);
    EXPECT_FALSE(picture.IsPlain());
    EXPECT_EQ(picture.GetPixel(0, 0), Colour::green);
    EXPECT_EQ(picture.GetPixel(1, 0), Colour::red);
    picture.Fill(Colour::green);
    EXPECT_EQ(picture.GetPixel(1, 0), Colour::green);
    // Index 1 is the pixel that was red: a fill must also replace pixels that are already stored.
    EXPECT_EQ(picture.GetPixels()[1], (Texture::Pixel{0, 255, 0, 255}));
}

TEST(Texture, IsAnAsset) {
    ResetGlobals();
    AddAssetFolder(TESTDATA);
    auto* picture = LoadAsset<Texture>("Corners");
    ASSERT_NE(picture, nullptr);
    EXPECT_EQ(picture->GetWidth(), 32);
    ResetGlobals();
}
