#pragma once

#include "core/Names.h"

#include <cstdint>
#include <string>

namespace QZ::Net {

class Reader;

enum class WebSocketOpCode : uint8_t { Continuation = 0, Text = 1, Binary = 2, Close = 8, Ping = 9, Pong = 10 };

/// A websocket frame: a message, a part of one, or a control frame such as ping or close.
struct WebSocketFrame {
    WebSocketOpCode opcode = WebSocketOpCode::Text;
    std::string payload = {};
    /// False when parts of the same message follow.
    bool fin = true;
};

/// Throws NetworkError when the frame makes no sense or is too long.
WebSocketFrame ReadFrame(Reader& reader);

/// As a client sends it: the payload is mixed with a mask, a new one for each frame.
std::string ToBytes(const WebSocketFrame& frame, uint32_t mask);

}  // namespace QZ::Net
