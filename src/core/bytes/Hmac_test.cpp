/*
 * Compares HMACs with known results, then checks that the key survives a result and a reset while
 * pending input doesn't. The random bytes, which serve as keys, are tested here too.
 */
#include "core/bytes/Hmac.h"

#include "core/bytes/Crypto.h"
#include "core/bytes/Encoding.h"

#include <gtest/gtest.h>

namespace QZ {
namespace {

TEST(Hmac, GivesThePublishedValues) {
    struct Case {
        Hmac (*make)(std::string);
        std::string key, message, tag;
    };
    // The 80-byte key is longer than a block of 64 and is hashed first; the empty key is the other
    // extreme.
    const Case cases[] = {
        {Hmac::Sha1, "Jefe", "what do ya want for nothing?", "EFFCDF6AE5EB2FA2D27416D5F184DF9C259A7C79"},
        {Hmac::Sha1, std::string(80, '\xAA'), "Test Using Larger Than Block-Size Key - Hash Key First",
         "AA4AE5E15272D00E95705637CE8A3B55ED402112"},
        {Hmac::Sha1, "", "", "FBDB1D1B18AA6C08324B7D64B71FB76370690E1D"},
        {Hmac::MD5, "Jefe", "what do ya want for nothing?", "750C783E6AB0B503EAA86E310A5DB738"},
        {Hmac::MD5, std::string(16, '\xAA'), std::string(50, '\xDD'), "56BE34521D144C88DBB8C733F0E8B3F6"},
    };
    for (const Case& c : cases) {
        Hmac hmac = c.make(c.key);
        EXPECT_EQ(Encoding::ToHexString(hmac.Hash(c.message)), c.tag);
        EXPECT_EQ(Encoding::ToHexString(hmac.Hash(c.message)), c.tag) << "the key stays for the next message";
        EXPECT_EQ(hmac.DigestSize() * 2, c.tag.size());
    }
}

TEST(Hmac, TakesPiecesAndForgetsThemOnReset) {
    Hmac hmac = Hmac::MD5("key");
    const std::string whole = hmac.Hash("message");
    // Never finished, so it would spoil the next result if Reset left it in.
    hmac.Update("rubbish");
    hmac.Reset();
    hmac.Update("mess");
    hmac.Update("age");
    EXPECT_EQ(hmac.Final(), whole);
}

TEST(Crypto, RandomBytesNeverRepeat) {
    EXPECT_EQ(Crypto::RandomBytes(32).size(), 32u);
    // Two equal draws of 256 random bits are too unlikely to ever fail this by chance.
    EXPECT_NE(Crypto::RandomBytes(32), Crypto::RandomBytes(32));
}

}  // namespace
}  // namespace QZ
