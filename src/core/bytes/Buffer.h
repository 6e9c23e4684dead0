#pragma once

#include "core/Names.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace QZ {

class Hmac;

/// A byte buffer of fixed size with one cursor, from which both reads and writes go on. Copies and slices share the
/// bytes, each with a cursor of its own. Going beyond the end throws std::out_of_range.
class Buffer {
public:
    explicit Buffer(size_t capacity) : Buffer(std::string(capacity, '\0'), false) {}
    /// The cursor starts at the end if setLength is true, otherwise at the start, ready to read the bytes.
    Buffer(std::string bytes, bool setLength);

    /// The cursor.
    size_t Length() const { return length; }
    size_t Capacity() const { return capacity; }
    uint8_t operator[](size_t index) const { return static_cast<uint8_t>(At(index)); }
    void Set(size_t index, uint8_t value) { At(index) = static_cast<char>(value); }

    /// Back to the start; the bytes stay.
    void Reset() { length = 0; }

    void WriteByte(uint8_t value);
    void WriteBytes(std::string_view bytes);
    /// Appends what was written to the other one.
    void WriteBuffer(const Buffer& other);
    /// Ends the text with a zero byte.
    void WriteString(std::string_view text);

    uint8_t ReadByte();
    /// Copies nothing: the bytes last as long as any buffer that shares them.
    std::string_view ReadBytes(size_t count);
    /// Up to a zero byte or the end.
    std::string ReadString();

    void WriteUInt16LE(uint16_t value) { Write<std::endian::little>(value); }
    void WriteUInt16BE(uint16_t value) { Write<std::endian::big>(value); }
    void WriteInt16LE(int16_t value) { Write<std::endian::little>(value); }
    void WriteInt16BE(int16_t value) { Write<std::endian::big>(value); }
    void WriteUInt32LE(uint32_t value) { Write<std::endian::little>(value); }
    void WriteUInt32BE(uint32_t value) { Write<std::endian::big>(value); }
    void WriteInt32LE(int32_t value) { Write<std::endian::little>(value); }
    void WriteInt32BE(int32_t value) { Write<std::endian::big>(value); }
    void WriteUInt64LE(uint64_t value) { Write<std::endian::little>(value); }
    void WriteUInt64BE(uint64_t value) { Write<std::endian::big>(value); }
    void WriteInt64LE(int64_t value) { Write<std::endian::little>(value); }
    void WriteInt64BE(int64_t value) { Write<std::endian::big>(value); }
    void WriteFloatLE(float value) { Write<std::endian::little>(value); }
    void WriteFloatBE(float value) { Write<std::endian::big>(value); }
    void WriteDoubleLE(double value) { Write<std::endian::little>(value); }
    void WriteDoubleBE(double value) { Write<std::endian::big>(value); }

    uint16_t ReadUInt16LE() { return Read<uint16_t, std::endian::little>(); }
    uint16_t ReadUInt16BE() { return Read<uint16_t, std::endian::big>(); }
    int16_t ReadInt16LE() { return Read<int16_t, std::endian::little>(); }
    int16_t ReadInt16BE() { return Read<int16_t, std::endian::big>(); }
    uint32_t ReadUInt32LE() { return Read<uint32_t, std::endian::little>(); }
    uint32_t ReadUInt32BE() { return Read<uint32_t, std::endian::big>(); }
    int32_t ReadInt32LE() { return Read<int32_t, std::endian::little>(); }
    int32_t ReadInt32BE() { return Read<int32_t, std::endian::big>(); }
    uint64_t ReadUInt64LE() { return Read<uint64_t, std::endian::little>(); }
    uint64_t ReadUInt64BE() { return Read<uint64_t, std::endian::big>(); }
    int64_t ReadInt64LE() { return Read<int64_t, std::endian::little>(); }
    int64_t ReadInt64BE() { return Read<int64_t, std::endian::big>(); }
    float ReadFloatLE() { return Read<float, std::endian::little>(); }
    float ReadFloatBE() { return Read<float, std::endian::big>(); }
    double ReadDoubleLE() { return Read<double, std::endian::little>(); }
    double ReadDoubleBE() { return Read<double, std::endian::big>(); }

    /// A part of the buffer. setLength puts its cursor at the end, otherwise it is at the start.
    Buffer Slice(size_t start, size_t end, bool setLength) const;
    /// The bytes from a position up to the cursor, as a buffer whose cursor is at the end.
    Buffer Slice(size_t start = 0) const { return Slice(start, length, true); }
    /// What was written, ready to be read.
    Buffer Clone() const { return Slice(0, length, false); }
    /// What wasn't read yet.
    Buffer Remaining() const;
    /// What was written, or the whole window. The bytes last as long as any buffer that shares them.
    std::string_view ToArraySegment(bool all = false) const;

    /// A quick checksum of what was written.
    int32_t Digest() const;
    /// Appends the signature of what was written.
    void Sign(Hmac& hmac);
    /// Checks the signature at the end of the window and takes it out of the window; false when it is wrong.
    bool Verify(Hmac& hmac);

    std::string ToHexString() const;
    std::string ToString() const;

private:
    char& At(size_t index) const;

    template <std::endian order, class T>
    void Write(T value) {
        auto bytes = std::bit_cast<std::array<char, sizeof(T)>>(value);
        if (order != std::endian::native) std::reverse(bytes.begin(), bytes.end());
        WriteBytes({bytes.data(), bytes.size()});
    }
    template <class T, std::endian order>
    T Read() {
        std::array<char, sizeof(T)> bytes;
        ReadBytes(sizeof(T)).copy(bytes.data(), sizeof(T));
        if (order != std::endian::native) std::reverse(bytes.begin(), bytes.end());
        return std::bit_cast<T>(bytes);
    }

    std::shared_ptr<std::string> storage;
    size_t offset = 0;
    size_t capacity;
    size_t length;
};

}  // namespace QZ
