/*
 * Checks each encoding in both directions with small inputs whose results can be worked out by
 * hand, and then the texts that the decoders must refuse. Broken UTF-8 is the exception: it is
 * replaced, not refused.
 */
#include "core/bytes/Encoding.h"

#include <gtest/gtest.h>
#include <stdexcept>

using namespace std::string_literals;

namespace QZ {
namespace {

TEST(Encoding, Base64GoesBothWays) {
    // The lengths cover two, one and no "=" at the end. The bytes FB FF give both "+" and "/", the
    // characters that differ in addresses. The last input needs the `s` suffix, as a plain literal
    // would end at its first zero.
    const struct {
        std::string bytes, standard, forUrls;
    } cases[] = {
        {"", "", ""},
        {"f", "Zg==", "Zg"},
        {"fo", "Zm8=", "Zm8"},
        {"foo", "Zm9v", "Zm9v"},
        {"\xFB\xFF", "+/8=", "-_8"},
        {"\0\0\0\0"s, "AAAAAA==", "AAAAAA"},
    };
    for (const auto& [bytes, standard, forUrls] : cases) {
        EXPECT_EQ(Encoding::ToBase64String(bytes), standard);
        EXPECT_EQ(Encoding::FromBase64String(standard), bytes);
        EXPECT_EQ(Encoding::ToBase64Url(bytes), forUrls);
        EXPECT_EQ(Encoding::BytesFromBase64Url(forUrls), bytes);
        EXPECT_EQ(Encoding::BytesFromBase64Url(standard), bytes);
    }
}

TEST(Encoding, WhatIsNotBase64IsRefused) {
    // Wrong lengths, too much padding, "=" in the middle, blanks and line ends, a byte outside
    // ASCII, and the digits of the address form.
    for (const char* text : {"Zg", "Zg=", "Z===", "====", "Zg==Zg==", "Z=g=", "Zm9v\n", "Zm 9", "Zm9\xC3", "-_8="}) {
        EXPECT_THROW(Encoding::FromBase64String(text), std::invalid_argument) << text;
    }
    EXPECT_THROW(Encoding::BytesFromBase64Url("Zm9vZ"), std::invalid_argument);
}

TEST(Encoding, HexadecimalGoesBothWays) {
    EXPECT_EQ(Encoding::ToHexString("\xAB\x01"), "AB01");
    EXPECT_EQ(Encoding::ToHexString("\0\xFF"s, 2), "00  FF  ");
    EXPECT_EQ(Encoding::FromHexString("ab 0F"), "\xAB\x0F");
    // An odd length, a sign, a prefix, a wrong first digit, and a tab, which isn't skipped as a
    // blank is.
    for (const char* text : {"abc", "+1", "0x", "g0", "0\t"}) {
        EXPECT_THROW(Encoding::FromHexString(text), std::invalid_argument) << text;
    }
}

TEST(Encoding, BrokenTextIsMended) {
    EXPECT_EQ(Encoding::GetString("caf\xC3\xA9 \xC3"), "café \uFFFD");
    // "_w" stands for "/w==", the single byte FF, which never occurs in UTF-8.
    EXPECT_EQ(Encoding::StringFromBase64Url("_w"), "\uFFFD");
}

}  // namespace
}  // namespace QZ
