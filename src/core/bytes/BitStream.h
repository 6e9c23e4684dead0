#pragma once

#include "core/bytes/Buffer.h"
#include "engine/base/maths/Maths.h"

#include <string>

namespace QZ {

/// Fixed-point numbers with `bits` fractional bits.
namespace Fixed {

int16_t ToFixed16(float value, int bits);
float FromFixed16(int16_t value, int bits);
uint8_t ToFixed8(float value, int bits);
float FromFixed8(uint8_t value, int bits);

}  // namespace Fixed

/// Writes values to a buffer or reads them back by the same calls. What travels between players has one method for
/// both directions:
///
///     void Serialize(BitStream& stream) {
///         stream.Serialize(level);
///         stream.Serialize(name);
///     }
class BitStream {
public:
    /// Writes to a buffer of its own.
    explicit BitStream(size_t capacity) : own(capacity), buffer(own), reading(false) {}
    /// Reads the bytes.
    explicit BitStream(std::string bytes) : own(std::move(bytes), false), buffer(own), reading(true) {}
    /// Starts at the buffer's cursor, and moves it.
    BitStream(Buffer& buffer, bool write);
    BitStream(const BitStream&) = delete;
    BitStream& operator=(const BitStream&) = delete;

    bool isReading() const { return reading; }
    bool isWriting() const { return !reading; }
    bool DataAvailable() const { return buffer.Length() < buffer.Capacity(); }

    /// Booleans are packed: up to eight share the byte that was written for the first one.
    void Serialize(bool& value);
    void Serialize(uint8_t& value) { Serialize(value, &Buffer::ReadByte, &Buffer::WriteByte); }
    void Serialize(uint16_t& value) { Serialize(value, &Buffer::ReadUInt16LE, &Buffer::WriteUInt16LE); }
    void Serialize(int16_t& value) { Serialize(value, &Buffer::ReadInt16LE, &Buffer::WriteInt16LE); }
    void Serialize(uint32_t& value) { Serialize(value, &Buffer::ReadUInt32LE, &Buffer::WriteUInt32LE); }
    void Serialize(int32_t& value) { Serialize(value, &Buffer::ReadInt32LE, &Buffer::WriteInt32LE); }
    void Serialize(uint64_t& value) { Serialize(value, &Buffer::ReadUInt64LE, &Buffer::WriteUInt64LE); }
    void Serialize(int64_t& value) { Serialize(value, &Buffer::ReadInt64LE, &Buffer::WriteInt64LE); }
    void Serialize(float& value) { Serialize(value, &Buffer::ReadFloatLE, &Buffer::WriteFloatLE); }
    void Serialize(double& value) { Serialize(value, &Buffer::ReadDoubleLE, &Buffer::WriteDoubleLE); }
    void Serialize(std::string& text) { Serialize(text, &Buffer::ReadString, &Buffer::WriteString); }
    template <int Size>
    void Serialize(glm::vec<Size, float>& vector) {
        for (int i = 0; i < Size; ++i) Serialize(vector[i]);
    }
    /// As the angles that FromEuler takes.
    void Serialize(Quat& rotation);
    /// What was written to the buffer, with its length. The one that is read shares the stream's bytes.
    void Serialize(Buffer& bytes);
    /// Anything that serializes itself.
    template <class T>
        requires requires(T& value, BitStream& stream) { value.Serialize(stream); }
    void Serialize(T& value) {
        value.Serialize(*this);
    }

    /// The same bytes as from a buffer.
    void SerializeBytes(std::string& bytes);
    /// In three bytes.
    void SerializeUInt24(uint32_t& value);
    void SerializeFixed8(float& value, int bits);
    void SerializeFixed16(float& value, int bits);

    /// Starts a new byte for the next boolean: no two messages share one.
    void ResetBoolFlag() { flags = none; }

    /// Leaves a byte free to be filled in later with Poke; returns its position.
    size_t Reserve();
    void Poke(size_t index, uint8_t data);

    /// What was written since the last slice. It shares the stream's bytes.
    Buffer Slice();
    void Reset();

private:
    static constexpr size_t none = -1;

    template <class T, class Written>
    void Serialize(T& value, T (Buffer::*read)(), void (Buffer::*write)(Written)) {
        if (reading) value = (buffer.*read)();
        else (buffer.*write)(value);
    }
    void WriteSize(size_t size);
    size_t ReadSize();
    void MustWrite(const char* error) const;

    Buffer own{0};
    Buffer& buffer;
    const bool reading;
    size_t sliceStart = 0;
    /// The position of the byte that holds the current booleans, and its next free bit.
    size_t flags = none;
    int nextFlag = 0;
};

}  // namespace QZ
