/*
 * Translates between frames and their bytes. A head has two bytes with the opcode, flags and a
 * length code, then an optional longer length and a mask. Reading accepts server frames and
 * refuses lengths before it takes the payload; writing always sets the mask bit, as the protocol
 * demands of clients.
 */
#include "service/net/WebSocketFrame.h"

#include "core/bytes/Buffer.h"
#include "core/runtime/Debug.h"
#include "engine/base/text/Format.h"
#include "service/net/Http.h"
#include "service/net/NetworkFailure.h"
#include "service/net/Reader.h"

namespace QZ::Net {

namespace {

constexpr uint8_t kFinal = 0x80;
constexpr uint8_t kMasked = 0x80;
/// These length codes say that the length follows in 2 or 8 bytes.
constexpr uint8_t kShort = 126;
constexpr uint8_t kLong = 127;

// Codes up to 125 are the length itself. A longer form may hold a small number: code 126 followed
// by 0005 means 5 bytes.
uint64_t ReadLength(Reader& reader, uint8_t code) {
    if (code < kShort) return code;
    if (code == kShort) return Buffer(reader.Read(2), false).ReadUInt16BE();
    const uint64_t length = Buffer(reader.Read(8), false).ReadUInt64BE();
    Debug::LogWarning("NetWebSocket.ReadFrame: 64 bit length {0}, cast to Int32", length);
    return length;
}

}  // namespace

WebSocketFrame ReadFrame(Reader& reader) {
    Buffer head(reader.Read(2), false);
    const uint8_t first = head.ReadByte();
    const uint8_t second = head.ReadByte();
    // 0x81 is a whole text: opcode 1 with the final bit. 0x01 is only its first part.
    WebSocketFrame frame{.opcode = WebSocketOpCode(first & 0xF), .fin = (first & kFinal) != 0};
    const uint8_t code = second & ~kMasked;
    if (code >= kShort && frame.opcode >= WebSocketOpCode::Close)
        throw NetworkError("Protocol error, control frame not allow to have payload > 125");

    const uint64_t length = ReadLength(reader, code);
    // Checked first, so that an absurd length is neither waited for nor stored.
    if (length > kLongestBody) throw NetworkError(Format("Protocol error, a frame of {0} bytes", length));
    // Servers that set this bit send a mask, but don't apply it.
    if (second & kMasked) reader.Read(4);
    frame.payload = reader.Read(length);
    return frame;
}

std::string ToBytes(const WebSocketFrame& frame, uint32_t mask) {
    const std::string& payload = frame.payload;
    // The longest head takes 2 + 8 + 4 = 14 bytes.
    Buffer bytes(payload.size() + 14);
    bytes.WriteByte(static_cast<uint8_t>(frame.opcode) | (frame.fin ? kFinal : 0));
    if (payload.size() < kShort) {
        bytes.WriteByte(kMasked | static_cast<uint8_t>(payload.size()));
    } else if (payload.size() < INT16_MAX) {
        bytes.WriteByte(kMasked | kShort);
        bytes.WriteUInt16BE(static_cast<uint16_t>(payload.size()));
    } else {
        // Our servers expect the long form from here on, not only from 65536.
        bytes.WriteByte(kMasked | kLong);
        bytes.WriteUInt64BE(payload.size());
    }
    bytes.WriteUInt32BE(mask);
    for (size_t i = 0; i < payload.size(); ++i) {
        // The mask's highest byte comes first: 0x01020304 gives 1, 2, 3, 4 and then 1 again. The
        // cast below drops the higher bits.
        const uint32_t key = mask >> (24 - 8 * (i % 4));
        bytes.WriteByte(static_cast<uint8_t>(payload[i] ^ key));
    }
    return std::string(bytes.ToArraySegment());
}

}  // namespace QZ::Net
