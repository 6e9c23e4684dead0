/*
 * Compares the digests with known values, written as upper-case hexadecimal, and then checks what
 * state remains after a result. The library's digests start anew by themselves, while the FNV ones
 * carry on until Reset. The last test covers the plain hash functions beneath them.
 */
#include "core/bytes/Digest.h"

#include "core/bytes/Encoding.h"

#include <gtest/gtest.h>

namespace QZ {
namespace {

std::string Hex(std::string_view bytes) {
    return Encoding::ToHexString(bytes);
}

TEST(Digest, GivesThePublishedValues) {
    struct Case {
        // A function rather than a Digest, which owns its algorithm and can't be copied into the
        // table.
        Digest (*make)();
        std::string message, digest;
    };
    // Fills 15,625 blocks of 64 bytes, so the state has to carry over from block to block.
    const std::string million(1'000'000, 'a');
    // FNV results have their lowest byte first: without input, the start value 0x811C9DC5 gives
    // "C59D1C81".
    const Case cases[] = {
        {Digest::Sha1, "", "DA39A3EE5E6B4B0D3255BFEF95601890AFD80709"},
        {Digest::Sha1, "abc", "A9993E364706816ABA3E25717850C26C9CD0D89D"},
        {Digest::Sha1, million, "34AA973CD4C4DAA4F61EEB2BDBAD27316534016F"},
        {Digest::MD5, "", "D41D8CD98F00B204E9800998ECF8427E"},
        {Digest::MD5, "message digest", "F96B697D7CB7938D525A2F31AAF161D0"},
        {Digest::FNV32, "", "C59D1C81"},
        {Digest::FNV32, "a", "7E5D0C05"},
        {Digest::FNV64, "a", "BEB701864CBD63AF"},
    };
    for (const Case& c : cases) {
        Digest digest = c.make();
        EXPECT_EQ(Hex(digest.Hash(c.message)), c.digest);
        EXPECT_EQ(digest.DigestSize() * 2, c.digest.size());
    }
}

TEST(Digest, TakesPiecesAndStartsAnewAfterEachResult) {
    Digest digest = Digest::Sha1();
    const std::string whole = digest.Hash("abc");
    EXPECT_EQ(digest.Update("a").Update("bc").Final(), whole);
    EXPECT_EQ(digest.Update("rubbish").Reset().Hash("abc"), whole);
}

TEST(Digest, FnvGoesOnUntilItIsReset) {
    Digest digest = Digest::FNV32();
    digest.Hash("a");
    EXPECT_EQ(digest.Hash("bc"), Digest::FNV32().Hash("abc"));
    EXPECT_EQ(digest.Reset().Hash("a"), Digest::FNV32().Hash("a"));
}

TEST(Hash, CarriesTheBitsInASignedNumber) {
    // The start value 0x811C9DC5 is 2166136261; less 2^32 that is -2128831035.
    EXPECT_EQ(Hash::StringHash(""), -2128831035);
    EXPECT_EQ(Hash::StringHash("abc"), 0x439C2F4B);
    EXPECT_EQ(Hash::FNV32("bc", Hash::FNV32("a")), Hash::FNV32("abc"));
    // Bytes above 0x7F must enter as 0xC3 and 0xA9. Were they widened with their sign, the upper
    // 24 bits would be flipped as well.
    EXPECT_EQ(Hash::FNV32("\xC3\xA9"),
              static_cast<int32_t>((Hash::HASH_INIT_32 * Hash::HASH_PRIME_32 ^ 0xC3) * Hash::HASH_PRIME_32 ^ 0xA9));
    EXPECT_EQ(Hash::FNV64("a"), 0xAF63BD4C8601B7BE);
}

}  // namespace
}  // namespace QZ
