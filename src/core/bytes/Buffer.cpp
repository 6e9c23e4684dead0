/*
 * Reads and writes bytes through a window, given by offset and capacity, onto storage that copies
 * and slices share. The cursor, length, is both the next place to read or write and the end of
 * what counts as written, so Digest, Sign and ToHexString work on the bytes before it. Sign
 * appends at the cursor, while Verify ignores the cursor, looks at the end of the window and
 * shortens it.
 */
#include "core/bytes/Buffer.h"

#include "core/bytes/Encoding.h"
#include "core/bytes/Hash.h"
#include "core/bytes/Hmac.h"
#include "engine/base/text/Format.h"

#include <algorithm>
#include <openssl/crypto.h>
#include <stdexcept>

namespace QZ {

// The capacity is taken from the storage, as the parameter has been moved from by then.
Buffer::Buffer(std::string bytes, bool setLength)
    : storage(std::make_shared<std::string>(std::move(bytes))),
      capacity(storage->size()),
      length(setLength ? capacity : 0) {}

char& Buffer::At(size_t index) const {
    // Checks against the window and not the storage, which may hold bytes of other slices.
    if (index >= capacity) throw std::out_of_range("Buffer Overflow");
    return (*storage)[offset + index];
}

void Buffer::WriteByte(uint8_t value) {
    // Throws when the window is full, before the cursor moves.
    Set(length, value);
    ++length;
}

void Buffer::WriteBytes(std::string_view bytes) {
    if (length + bytes.size() > capacity)
        throw std::out_of_range(
            Format("WriteBytes buffer overflow length: {0} count:{1} capacity{2}", length, bytes.size(), capacity));
    std::ranges::copy(bytes, storage->begin() + static_cast<ptrdiff_t>(offset + length));
    length += bytes.size();
}

void Buffer::WriteBuffer(const Buffer& other) {
    for (const char byte : other.ToArraySegment()) WriteByte(static_cast<uint8_t>(byte));
}

void Buffer::WriteString(std::string_view text) {
    WriteBytes(text);
    WriteByte(0);
}

uint8_t Buffer::ReadByte() {
    const uint8_t byte = (*this)[length];
    ++length;
    return byte;
}

std::string_view Buffer::ReadBytes(size_t count) {
    // The cursor can be past the end after ReadString, so it is compared first. The subtraction
    // then can't wrap, and a huge count can't overflow as it could in a sum.
    if (length > capacity || count > capacity - length)
        throw std::out_of_range(
            Format("ReadBytes buffer underun length: {0} count:{1} capacity{2}", length, count, capacity));
    const std::string_view bytes = ToArraySegment(true).substr(length, count);
    length += count;
    return bytes;
}

std::string Buffer::ReadString() {
    const std::string_view rest = Remaining().ToArraySegment(true);
    const std::string_view text = rest.substr(0, rest.find('\0'));
    // Steps over the zero byte too. Without one, reading "ab" leaves the cursor at 3.
    length += text.size() + 1;
    return Encoding::GetString(text);
}

Buffer Buffer::Slice(size_t start, size_t end, bool setLength) const {
    if (start > end || end > capacity) throw std::out_of_range("a slice reaches beyond its buffer");
    Buffer slice = *this;
    // Offsets add up, so a slice of a slice works: starting at 1 and then at 1 again gives offset
    // 2.
    slice.offset += start;
    slice.capacity = end - start;
    slice.length = setLength ? slice.capacity : 0;
    return slice;
}

Buffer Buffer::Remaining() const {
    // Reading a text without its zero byte leaves the cursor one past the end.
    return Slice(std::min(length, capacity), capacity, false);
}

std::string_view Buffer::ToArraySegment(bool all) const {
    return std::string_view(*storage).substr(offset, all ? capacity : std::min(length, capacity));
}

int32_t Buffer::Digest() const {
    return Hash::FNV32(ToArraySegment());
}

void Buffer::Sign(Hmac& hmac) {
    WriteBytes(hmac.Hash(ToArraySegment()));
}

bool Buffer::Verify(Hmac& hmac) {
    const size_t size = hmac.DigestSize();
    // Too short to hold a signature; the subtractions below would wrap.
    if (capacity < size) return false;
    const std::string_view window = ToArraySegment(true);
    const std::string tag = hmac.Hash(window.substr(0, capacity - size));
    // In constant time: otherwise the time would tell an attacker how many bytes of a forged signature are right.
    if (CRYPTO_memcmp(tag.data(), window.data() + capacity - size, size) != 0) return false;
    // Happens only after a match. Reads now stop before the signature: 21 bytes with an MD5
    // signature become 5.
    capacity -= size;
    return true;
}

std::string Buffer::ToHexString() const {
    return Encoding::ToHexString(ToArraySegment());
}

std::string Buffer::ToString() const {
    return Format("[Buffer: Length={0}, Capacity={1}, Offset={2}]", length, capacity, offset);
}

}  // namespace QZ
