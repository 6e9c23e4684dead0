/*
 * Checks the bytes that a Buffer stores, its cursor and its limits. Numbers go both ways against
 * fixed hex text, and the tests of limits look at the state after a refused call as well as at the
 * error. The last two tests show that slices write to the same storage and that a signature
 * notices a change in any byte.
 */
#include "core/bytes/Buffer.h"

#include "core/bytes/Encoding.h"
#include "core/bytes/Hash.h"
#include "core/bytes/Hmac.h"

#include <gtest/gtest.h>
#include <limits>
#include <stdexcept>

using namespace std::string_literals;

namespace QZ {
namespace {

// Runs the step and returns the message of its std::out_of_range, or "none" if nothing was thrown.
// Another kind of exception passes through and fails the test.
std::string ErrorOf(auto step) {
    try {
        step();
    } catch (const std::out_of_range& error) {
        return error.what();
    }
    return "none";
}

// Both method pointers use exactly T, so a case can't pair a write and a read of different types.
template <class T>
struct NumberCase {
    T value;
    void (Buffer::*write)(T);
    T (Buffer::*read)();
    const char* bytes;
};

// Writes each value, compares the bytes as hex, then goes back to the start and reads them. The
// buffer is just as large as the number, so a method that moved more bytes would throw.
template <class T>
void ExpectBothWays(std::initializer_list<NumberCase<T>> cases) {
    for (const auto& [value, write, read, bytes] : cases) {
        Buffer buffer(sizeof(T));
        (buffer.*write)(value);
        EXPECT_EQ(buffer.ToHexString(), bytes);
        buffer.Reset();
        EXPECT_EQ((buffer.*read)(), value);
        EXPECT_EQ(buffer.Length(), sizeof(T));
    }
}

TEST(Buffer, WritesNumbersInBothByteOrders) {
    ExpectBothWays<uint16_t>({{0xFF01, &Buffer::WriteUInt16LE, &Buffer::ReadUInt16LE, "01FF"},
                              {0xFF01, &Buffer::WriteUInt16BE, &Buffer::ReadUInt16BE, "FF01"}});
    // In two's complement -2 is FFFE, so the two orders give different bytes.
    ExpectBothWays<int16_t>({{-2, &Buffer::WriteInt16LE, &Buffer::ReadInt16LE, "FEFF"},
                             {-2, &Buffer::WriteInt16BE, &Buffer::ReadInt16BE, "FFFE"}});
    ExpectBothWays<uint32_t>({{0xFF000102, &Buffer::WriteUInt32LE, &Buffer::ReadUInt32LE, "020100FF"},
                              {258, &Buffer::WriteUInt32BE, &Buffer::ReadUInt32BE, "00000102"}});
    ExpectBothWays<int32_t>({{1, &Buffer::WriteInt32LE, &Buffer::ReadInt32LE, "01000000"},
                             {-2, &Buffer::WriteInt32BE, &Buffer::ReadInt32BE, "FFFFFFFE"}});
    ExpectBothWays<uint64_t>({{0xFF00000000000102, &Buffer::WriteUInt64LE, &Buffer::ReadUInt64LE, "02010000000000FF"},
                              {258, &Buffer::WriteUInt64BE, &Buffer::ReadUInt64BE, "0000000000000102"}});
    ExpectBothWays<int64_t>({{-2, &Buffer::WriteInt64LE, &Buffer::ReadInt64LE, "FEFFFFFFFFFFFFFF"},
                             {1, &Buffer::WriteInt64BE, &Buffer::ReadInt64BE, "0000000000000001"}});
    // As a float 1 is 3F800000, with the sign and exponent in the high bytes.
    ExpectBothWays<float>({{1, &Buffer::WriteFloatLE, &Buffer::ReadFloatLE, "0000803F"},
                           {1, &Buffer::WriteFloatBE, &Buffer::ReadFloatBE, "3F800000"}});
    ExpectBothWays<double>({{1, &Buffer::WriteDoubleLE, &Buffer::ReadDoubleLE, "000000000000F03F"},
                            {1, &Buffer::WriteDoubleBE, &Buffer::ReadDoubleBE, "3FF0000000000000"}});
}

TEST(Buffer, RefusesWhatDoesNotFit) {
    Buffer buffer(4);
    buffer.WriteByte(7);
    EXPECT_EQ(ErrorOf([&] { buffer.WriteInt32LE(-1); }), "WriteBytes buffer overflow length: 1 count:4 capacity4");
    EXPECT_EQ(ErrorOf([&] { buffer.ReadBytes(4); }), "ReadBytes buffer underun length: 1 count:4 capacity4");
    // Neither refused call moved the cursor.
    EXPECT_EQ(buffer.Length(), 1u);
    // The s suffix keeps the zero bytes, at which a plain literal would end.
    EXPECT_EQ(buffer.ReadBytes(3), "\0\0\0"s);
    // The cursor is at 4 of 4, and reading nothing there is allowed.
    EXPECT_EQ(buffer.ReadBytes(0), "");
    EXPECT_EQ(ErrorOf([&] { buffer.WriteByte(1); }), "Buffer Overflow");
    EXPECT_EQ(ErrorOf([&] { buffer.ReadByte(); }), "Buffer Overflow");

    // The bytes behind a slice are another's.
    Buffer slice = buffer.Slice(0, 1, false);
    // Index 1 exists in the shared storage but lies outside the slice's window of one byte.
    EXPECT_EQ(ErrorOf([&] { slice.Set(1, 1); }), "Buffer Overflow");
    EXPECT_NE(ErrorOf([&] { slice.ReadInt16LE(); }), "none");
    EXPECT_NE(ErrorOf([&] { slice.Slice(0, 2, false); }), "none");
    // Added to the cursor at 4, this count would wrap to 3 and seem to fit.
    EXPECT_NE(ErrorOf([&] { buffer.ReadBytes(std::numeric_limits<size_t>::max()); }), "none");
}

TEST(Buffer, TextsEndAtAZeroByteOrTheEnd) {
    Buffer buffer(6);
    buffer.WriteString("abc");
    buffer.WriteString("");
    EXPECT_EQ(buffer.ToHexString(), "6162630000");
    buffer.Reset();
    EXPECT_EQ(buffer.ReadString(), "abc");
    // Three letters and the zero byte.
    EXPECT_EQ(buffer.Length(), 4u);
    EXPECT_EQ(buffer.ReadString(), "");

    Buffer open("ab", false);
    EXPECT_EQ(open.ReadString(), "ab");
    // Without a zero byte the text runs to the end, and the cursor still goes one further: 3 in a
    // buffer of 2.
    EXPECT_EQ(open.Length(), 3u);
    EXPECT_EQ(open.ReadString(), "");
    EXPECT_EQ(open.Remaining().Capacity(), 0u);
    // Once the cursor is past the end, even a read of no bytes is refused.
    EXPECT_THROW(open.ReadBytes(0), std::out_of_range);
}

TEST(Buffer, SlicesShareTheBytes) {
    Buffer buffer(5);
    buffer.WriteBytes("abc");
    EXPECT_EQ(buffer.Slice().Length(), 3u);
    EXPECT_EQ(buffer.Slice(1).ToArraySegment(), "bc");
    EXPECT_EQ(buffer.ToArraySegment(true), "abc\0\0"s);

    Buffer clone = buffer.Clone();
    EXPECT_EQ(clone.Capacity(), 3u);
    EXPECT_EQ(clone.ReadByte(), 'a');
    // The clone has read the a, so bc remains and this slice is the c alone, at offset 2 of the
    // storage.
    Buffer rest = clone.Remaining().Slice(1, 2, false);
    rest.WriteByte('x');
    // The x arrived through the shared storage, while this buffer's own cursor stayed at 3.
    EXPECT_EQ(buffer.ToArraySegment(), "abx");

    Buffer joined(8);
    joined.WriteBuffer(buffer);
    joined.WriteBuffer(buffer.Slice(2));
    EXPECT_EQ(joined.ToArraySegment(), "abxx");
    EXPECT_EQ(joined.Digest(), Hash::FNV32("abxx"));
    EXPECT_EQ(joined.ToString(), "[Buffer: Length=4, Capacity=8, Offset=0]");
}

TEST(Buffer, KnowsWhetherSignedBytesWereChanged) {
    Hmac hmac = Hmac::MD5("key");
    Buffer buffer(32);
    buffer.WriteBytes("hello");
    buffer.Sign(hmac);
    const std::string sent(buffer.ToArraySegment());
    // 5 bytes of text and 16 of MD5.
    ASSERT_EQ(sent.size(), 21u);

    Buffer received(sent, false);
    EXPECT_TRUE(received.Verify(hmac));
    EXPECT_EQ(received.Capacity(), 5u);
    EXPECT_EQ(received.ReadBytes(5), "hello");

    for (size_t i = 0; i < sent.size(); ++i) {
        Buffer forged(sent, false);
        // Flips one bit, in the text for the first 5 positions and in the signature for the other
        // 16.
        forged.Set(i, forged[i] ^ 1);
        EXPECT_FALSE(forged.Verify(hmac));
        // A failed check leaves the window whole.
        EXPECT_EQ(forged.Capacity(), 21u);
    }
    // Leaves 15 bytes, fewer than the signature alone needs, and the answer is false rather than
    // an exception.
    EXPECT_FALSE(Buffer(sent.substr(6), false).Verify(hmac));
}

}  // namespace
}  // namespace QZ
