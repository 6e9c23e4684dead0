/*
 * Checks the hexadecimal form of colours, and that a gradient blends its colour keys and its
 * opacity keys independently.
 */
#include "engine/base/maths/Colour.h"

#include "engine/base/maths/Gradient.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Colour, ReadsAndWritesHexadecimalDigits) {
    EXPECT_EQ(Colour::FromHex("ff0080"), (Colour{1, 0, 128 / 255.0f, 1}));
    EXPECT_EQ(Colour::FromHex("00FF0000"), (Colour{0, 1, 0, 0}));
    // Wrong lengths, letters beyond F and a sign where a digit belongs.
    for (const char* text : {"", "fff", "ff00zz", "ff00-1", "ff00800", "ff0080ff0"}) {
        EXPECT_EQ(Colour::FromHex(text), std::nullopt) << text;
    }
    EXPECT_EQ((Colour{1, -3, 0.5f, 9}.ToHex()), "FF0080FF");
}

TEST(Gradient, BlendsColoursAndOpacityApart) {
    EXPECT_EQ(Gradient().Evaluate(0.3f), Colour::white);

    const Gradient gradient{{{Colour::red, 0.2f}, {Colour::blue, 0.6f}}, {{0, 0}, {1, 1}}};
    EXPECT_EQ(gradient.Evaluate(-1), (Colour{1, 0, 0, 0}));
    EXPECT_EQ(gradient.Evaluate(2), Colour::blue);
    // The time is halfway between the colour keys at 0.2 and 0.6, but 0.4 of the way between the
    // opacity keys at 0 and 1.
    const Colour middle = gradient.Evaluate(0.4f);
    EXPECT_NEAR(middle.r, 0.5f, 1e-5f);
    EXPECT_NEAR(middle.b, 0.5f, 1e-5f);
    EXPECT_NEAR(middle.a, 0.4f, 1e-5f);
}

}  // namespace
}  // namespace engine
