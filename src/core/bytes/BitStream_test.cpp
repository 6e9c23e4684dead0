/*
 * Compares the stream's bytes with fixed hex text, so that a change of the format shows even when
 * writing and reading still agree. The round trips write with one stream and read the result with
 * another. The remaining tests cover refused sizes, values and calls, and bytes that are filled in
 * later.
 */
#include "core/bytes/BitStream.h"

#include <gtest/gtest.h>
#include <stdexcept>

namespace QZ {
namespace {

/// A field of each type, written the way game objects do it.
struct Everything {
    bool first = true;
    uint8_t byte = 0xAB;
    uint16_t uint16 = 0x0102;
    int16_t int16 = -2;
    uint32_t uint32 = 5;
    // Shares one byte with the first and third booleans, though other fields lie between: bits 1,
    // 0, 1 make the 05 at the front.
    bool second = false;
    int32_t int32 = -1;
    uint64_t uint64 = 1;
    int64_t int64 = -1;
    float single = 1;
    double twice = 1;
    std::string text = "abc";
    Vec2 vec2{1, 2};
    Vec3 vec3{0, 0, 1};
    Vec4 vec4{0, 0, 0, 1};
    // This is 0x123456, so the order of its three bytes is easy to see in the output.
    uint32_t uint24 = 1193046;
    // With 2 fractional bits this is exactly 3, so nothing is lost on the way.
    float fixed8 = 0.75f;
    // With 8 fractional bits this is 384, or 0x0180, whose low byte goes first: 80 01.
    float fixed16 = 1.5f;
    bool third = true;

    void Serialize(BitStream& stream) {
        stream.Serialize(first);
        stream.Serialize(byte);
        stream.Serialize(uint16);
        stream.Serialize(int16);
        stream.Serialize(uint32);
        stream.Serialize(second);
        stream.Serialize(int32);
        stream.Serialize(uint64);
        stream.Serialize(int64);
        stream.Serialize(single);
        stream.Serialize(twice);
        stream.Serialize(text);
        stream.Serialize(vec2);
        stream.Serialize(vec3);
        stream.Serialize(vec4);
        stream.SerializeUInt24(uint24);
        stream.SerializeFixed8(fixed8, 2);
        stream.SerializeFixed16(fixed16, 8);
        stream.Serialize(third);
    }
    bool operator==(const Everything&) const = default;
};

TEST(BitStream, WritesTheWireFormatAndReadsItBack) {
    Everything written;
    BitStream out(200);
    out.Serialize(written);
    const Buffer bytes = out.Slice();
    EXPECT_EQ(bytes.ToHexString(),
              "05"
              "AB"
              "0201"
              "FEFF"
              "05000000"
              "FFFFFFFF"
              "0100000000000000"
              "FFFFFFFFFFFFFFFF"
              "0000803F"
              "000000000000F03F"
              "61626300"
              "0000803F00000040"
              "00000000000000000000803F"
              "0000000000000000000000000000803F"
              "123456"
              "03"
              "8001");

    BitStream in(std::string(bytes.ToArraySegment()));
    // Each field starts with a value other than the written one, so a field that isn't read makes
    // the comparison fail.
    Everything read{false, 0, 0, 0, 0, true, 0, 0, 0, 0, 0, "", {}, {}, {}, 0, 0, 0, false};
    in.Serialize(read);
    EXPECT_EQ(read, written);
    EXPECT_FALSE(in.DataAvailable());
}

TEST(BitStream, NinthBooleanAndNewMessagesStartAByte) {
    Buffer buffer(8);
    BitStream out(buffer, true);
    bool on = true;
    for (int i = 0; i < 8; ++i) out.Serialize(on);
    uint8_t between = 7;
    out.Serialize(between);
    out.Serialize(on);
    // Without this the next boolean would take the second bit of the byte before and turn it into
    // 03.
    out.ResetBoolFlag();
    out.Serialize(on);
    EXPECT_EQ(buffer.ToHexString(), "FF070101");

    Buffer received = buffer.Clone();
    BitStream in(received, false);
    int count = 0;
    for (int i = 0; i < 8; ++i) in.Serialize(on), count += on;
    in.Serialize(between);
    in.Serialize(on), count += on;
    // Reads the unused second bit of the third byte, a 0, so the count stays at 9. Only the reset
    // below moves on to the fourth byte.
    in.Serialize(on), count += on;
    EXPECT_EQ(count, 9);
    in.ResetBoolFlag();
    in.Serialize(on);
    EXPECT_TRUE(on);
    EXPECT_EQ(received.Length(), 4u);
}

TEST(BitStream, RotationsTravelAsAngles) {
    Quat written = FromEuler(10, 200, 30);
    BitStream out(12);
    out.Serialize(written);
    Buffer bytes = out.Slice().Clone();
    // The second of three floats, in bytes 4 to 7. An angle of 200 has to stay 200 and not become
    // the equal turn of -160.
    EXPECT_NEAR(bytes.Slice(4, 8, false).ReadFloatLE(), 200, 0.001);

    Quat read;
    BitStream(bytes, false).Serialize(read);
    EXPECT_NEAR(Angle(read, written), 0, 0.1);
}

TEST(BitStream, SizesOfByteArraysGrowWithThem) {
    const struct {
        size_t size;
        const char* prefix;
    } cases[] = {{0, "00"}, {254, "FE"}, {255, "FFFF00"}, {65534, "FFFEFF"}};
    // 254 is the last size with a prefix of one byte, 255 the first with three, and 65534 the
    // largest allowed.
    for (const auto& [size, prefix] : cases) {
        std::string bytes(size, 'x');
        // Leaves room for the longest prefix, FF and two more bytes.
        BitStream out(size + 3);
        out.SerializeBytes(bytes);
        Buffer written = out.Slice();
        EXPECT_TRUE(written.ToHexString().starts_with(prefix)) << size;

        BitStream in(std::string(written.ToArraySegment()));
        Buffer read(0);
        in.Serialize(read);
        // The buffer that was read has its cursor at the start, so its bytes show only when the
        // whole window is asked for.
        EXPECT_EQ(read.ToArraySegment(true), bytes);
        EXPECT_EQ(read.Length(), 0u);
        EXPECT_FALSE(in.DataAvailable());
    }
    std::string tooLarge(65535, 'x');
    // Large enough for the bytes, so the error comes from the limit on sizes and not from a full
    // buffer.
    BitStream out(70000);
    EXPECT_THROW(out.SerializeBytes(tooLarge), std::length_error);
    uint32_t tooHigh = 1 << 24;
    EXPECT_THROW(out.SerializeUInt24(tooHigh), std::out_of_range);
    // Both checks come before the first write, so the stream is still empty.
    EXPECT_EQ(out.Slice().Length(), 0u);
}

TEST(BitStream, RefusesSizesBeyondTheMessage) {
    // The literal is split because the escape would otherwise take a, b and c as further hex
    // digits. The size says 5, but only 3 bytes follow.
    BitStream in(
        std::string("\x05"
                    "abc"));
    Buffer read(0);
    EXPECT_THROW(in.Serialize(read), std::out_of_range);
}

TEST(BitStream, FillsReservedBytesLaterAndSlicesMessages) {
    BitStream out(16);
    std::string text = "ab";
    out.Serialize(text);
    const size_t mask = out.Reserve();
    out.Serialize(text);
    // Fills position 3, right after 61 62 00, without moving the cursor.
    out.Poke(mask, 7);
    EXPECT_EQ(out.Slice().ToHexString(), "61620007616200");
    out.Serialize(text);
    EXPECT_EQ(out.Slice().ToHexString(), "616200");
    out.Reset();
    out.Serialize(text);
    EXPECT_EQ(out.Slice().ToHexString(), "616200");

    BitStream in{std::string("ab")};
    EXPECT_THROW(in.Reserve(), std::logic_error);
    EXPECT_THROW(in.Poke(0, 1), std::logic_error);
    EXPECT_THROW(in.Slice(), std::logic_error);
}

}  // namespace
}  // namespace QZ
