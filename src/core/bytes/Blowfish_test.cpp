/*
 * Checks the cipher against known results, then its handling of positions, incomplete blocks and
 * key lengths.
 */
#include "core/bytes/Blowfish.h"

#include "core/bytes/Encoding.h"

#include <gtest/gtest.h>
#include <stdexcept>

namespace QZ {
namespace {

TEST(Blowfish, GivesThePublishedValues) {
    const struct {
        const char *key, *clear, *encrypted;
    } cases[] = {
        {"0000000000000000", "0000000000000000", "4EF997456198DD78"},
        {"FFFFFFFFFFFFFFFF", "FFFFFFFFFFFFFFFF", "51866FD5B85ECB8A"},
        {"0123456789ABCDEF", "1111111111111111", "61F9C3802281B096"},
        {"FEDCBA9876543210", "0123456789ABCDEF", "0ACEAB0FC6A0A28D"},
        {"F0", "FEDCBA9876543210", "F9AD597C49DB005E"},
        {"F0E1D2C3B4A5968778695A4B3C2D1E0F0011223344556677", "FEDCBA9876543210", "05044B62FA52D080"},
    };
    for (const auto& [key, clear, encrypted] : cases) {
        const Blowfish cipher(Encoding::FromHexString(key));
        std::string block = Encoding::FromHexString(clear);
        // Source and result are the same string here, which also shows that a block can be
        // replaced in place.
        cipher.EncryptBlock(block, 0, block, 0);
        EXPECT_EQ(Encoding::ToHexString(block), encrypted) << key;
        cipher.DecryptBlock(block, 0, block, 0);
        EXPECT_EQ(Encoding::ToHexString(block), clear) << key;
    }
}

TEST(Blowfish, TakesBlocksAnywhereButOnlyWhole) {
    const Blowfish cipher("key");
    const std::string clear = "..8 bytes";
    std::string encrypted(10, '.');
    // From index 2 only 7 of the 9 characters are left.
    EXPECT_THROW(cipher.EncryptBlock(clear, 2, encrypted, 0), std::out_of_range);
    // The input has its 8 bytes from index 1, but the output has only 7 from index 3.
    EXPECT_THROW(cipher.EncryptBlock(clear, 1, encrypted, 3), std::out_of_range);
    // The index lies beyond the end, where size minus index would wrap.
    EXPECT_THROW(cipher.EncryptBlock(clear, 10, encrypted, 0), std::out_of_range);
    EXPECT_EQ(encrypted, "..........");

    // Both blocks reach exactly to the end of their strings: 1 + 8 = 9 and 2 + 8 = 10.
    cipher.EncryptBlock(clear, 1, encrypted, 2);
    std::string back(8, '.');
    cipher.DecryptBlock(encrypted, 2, back, 0);
    EXPECT_EQ(back, ".8 bytes");
    EXPECT_THROW(Blowfish(""), std::invalid_argument);
}

TEST(Blowfish, CountsTheFirst72BytesOfAKey) {
    const std::string longest(72, 'k');
    std::string a = "8 bytes.", b = a;
    Blowfish(longest).EncryptBlock(a, 0, a, 0);
    // This key has 76 bytes, and the last four must not change the result.
    Blowfish(longest + "more").EncryptBlock(b, 0, b, 0);
    EXPECT_EQ(a, b);
}

}  // namespace
}  // namespace QZ
