/*
 * Checks both readers with an orange whose green part, 128 / 255, shows the scaling, and with
 * texts that each must refuse.
 */
#include "core/util/Colours.h"

#include <gtest/gtest.h>
#include <stdexcept>

namespace QZ {
namespace {

TEST(Colours, ReadsFourNumbers) {
    const Colour colour = Util::ColourFromString("rgba(255,128,0,0.5)", Colour::red);
    EXPECT_EQ(colour, (Colour{1, 128 / 255.0f, 0, 0.5f}));
    // These fail in turn by the start, the closing bracket, the number of parts, the capital
    // letters, a part that is no number and the bracket again.
    for (const char* text : {"", "rgba(", "rgba(1,2,3)", "RGBA(1,2,3,1)", "rgba(1,2,x,1)", "rgba(1,2,3,1"}) {
        EXPECT_EQ(Util::ColourFromString(text, Colour::red), Colour::red) << text;
    }
}

TEST(Colours, ReadsFromTheirFirstSixDigits) {
    const Colour orange{1, 128 / 255.0f, 0, 1};
    for (const char* hex : {"FF8000", "ff8000", "ff8000cc"}) EXPECT_EQ(Utilities::HexToColor(hex), orange);
    // The last text has six hexadecimal digits, but its first six characters include the "#".
    for (const char* hex : {"", "ff80", "#ff8000"}) EXPECT_THROW(Utilities::HexToColor(hex), std::invalid_argument);
}

}  // namespace
}  // namespace QZ
