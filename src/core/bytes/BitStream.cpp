/*
 * Moves values between variables and a Buffer, where the stream's fixed direction decides whether
 * a Serialize call fills the variable or stores it. Both sides have to make the same calls in the
 * same order, since no types or names are stored. The buffer's cursor is the shared state: values
 * go on from it, while packed booleans go back to an earlier byte by its position.
 */
#include "core/bytes/BitStream.h"

#include "engine/base/text/Numbers.h"

#include <stdexcept>

namespace QZ {

namespace Fixed {

/// The fixed-point value of 1.
static float Steps(int bits) {
    // The mask keeps the shift defined; with 8 bits the result is 256.
    return static_cast<float>(1u << (bits & 31));
}

int16_t ToFixed16(float value, int bits) {
    // Cuts towards zero: 1.3 with 8 bits is 332.8, stored as 332 and read back as 1.296875.
    return static_cast<int16_t>(static_cast<int32_t>(value * Steps(bits)));
}

float FromFixed16(int16_t value, int bits) {
    return value / Steps(bits);
}

uint8_t ToFixed8(float value, int bits) {
    return static_cast<uint8_t>(static_cast<int32_t>(value * Steps(bits)));
}

float FromFixed8(uint8_t value, int bits) {
    return value / Steps(bits);
}

}  // namespace Fixed

BitStream::BitStream(Buffer& buffer, bool write) : buffer(buffer), reading(!write), sliceStart(buffer.Length()) {}

void BitStream::Serialize(bool& value) {
    if (flags == none) {
        flags = buffer.Length();
        nextFlag = 0;
        // Takes the cursor past the shared byte, so that other values can follow while later
        // booleans still find this one by its position.
        if (reading) buffer.ReadByte();
        else buffer.WriteByte(0);
    }
    const uint8_t bit = 1 << nextFlag;
    // A false needs no write, as the byte starts at 0; true, false, true give 1 + 4 = 5.
    if (reading) value = buffer[flags] & bit;
    else if (value) buffer.Set(flags, buffer[flags] | bit);
    if (++nextFlag == 8) ResetBoolFlag();
}

void BitStream::Serialize(Quat& rotation) {
    Vec3 angles = reading ? Vec3() : ToEuler(rotation);
    Serialize(angles);
    if (reading) rotation = FromEuler(angles);
}

void BitStream::Serialize(Buffer& bytes) {
    if (reading) {
        const size_t size = ReadSize();
        const size_t start = buffer.Length();
        // Checks the size and moves the cursor; the slice below then covers the same bytes without
        // a copy.
        buffer.ReadBytes(size);
        bytes = buffer.Slice(start, start + size, false);
    } else {
        WriteSize(bytes.Length());
        buffer.WriteBuffer(bytes);
    }
}

void BitStream::SerializeBytes(std::string& bytes) {
    if (reading) {
        bytes = buffer.ReadBytes(ReadSize());
    } else {
        WriteSize(bytes.size());
        buffer.WriteBytes(bytes);
    }
}

/// One byte, or 0xFF and two more bytes for sizes from 255 on.
void BitStream::WriteSize(size_t size) {
    // Refused before a byte is written. The largest size, 65534, goes out as FF FE FF.
    if (size >= 0xFFFF) throw std::length_error("Byte array too large for bitstream " + ToText(size));
    if (size < 0xFF) return buffer.WriteByte(static_cast<uint8_t>(size));
    buffer.WriteByte(0xFF);
    buffer.WriteUInt16LE(static_cast<uint16_t>(size));
}

size_t BitStream::ReadSize() {
    const uint8_t size = buffer.ReadByte();
    return size == 0xFF ? buffer.ReadUInt16LE() : size;
}

void BitStream::SerializeUInt24(uint32_t& value) {
    if (isWriting() && value >= 1 << 24) throw std::out_of_range("uint too big to store in 24-bits");
    uint8_t bytes[] = {static_cast<uint8_t>(value >> 16), static_cast<uint8_t>(value >> 8),
                       static_cast<uint8_t>(value)};
    // High byte first, unlike the other integers: 0x123456 goes as 12 34 56. When reading, the
    // bytes set above are overwritten.
    for (uint8_t& byte : bytes) Serialize(byte);
    value = bytes[0] << 16 | bytes[1] << 8 | bytes[2];
}

void BitStream::SerializeFixed8(float& value, int bits) {
    uint8_t fixed = reading ? 0 : Fixed::ToFixed8(value, bits);
    Serialize(fixed);
    if (reading) value = Fixed::FromFixed8(fixed, bits);
}

void BitStream::SerializeFixed16(float& value, int bits) {
    int16_t fixed = reading ? 0 : Fixed::ToFixed16(value, bits);
    Serialize(fixed);
    if (reading) value = Fixed::FromFixed16(fixed, bits);
}

size_t BitStream::Reserve() {
    MustWrite("Can't reserve space while reading");
    buffer.WriteByte(0);
    return buffer.Length() - 1;
}

void BitStream::Poke(size_t index, uint8_t data) {
    MustWrite("Can't poke while reading");
    buffer.Set(index, data);
}

Buffer BitStream::Slice() {
    MustWrite("Can't take a slice while reading");
    const Buffer slice = buffer.Slice(sliceStart);
    sliceStart = buffer.Length();
    return slice;
}

void BitStream::Reset() {
    buffer.Reset();
    // Goes back with the cursor, or Slice could be asked for a start beyond its end.
    sliceStart = 0;
}

void BitStream::MustWrite(const char* error) const {
    if (reading) throw std::logic_error(error);
}

}  // namespace QZ
