#pragma once

#include "core/bytes/Buffer.h"
#include "core/bytes/Digest.h"
#include "core/bytes/Encoding.h"
#include "engine/testing/TcpServer.h"
#include "service/net/WebSocketFrame.h"

namespace QZ::Net {

/// The server's end of a websocket, for tests:
///
///     TcpServer server([](TcpServer::Connection& connection) {
///         WebSocketPeer peer(connection);
///         peer.Accept();
///         while (auto frame = peer.Take()) peer.Send("you said " + frame->payload);
///     });
class WebSocketPeer {
public:
    explicit WebSocketPeer(engine::TcpServer::Connection& connection) : connection(connection) {}

    /// Answers the client's request, and gives it; "" when the client has hung up.
    std::string Accept() {
        const std::string request = connection.TakeUntil("\r\n\r\n");
        const std::string header = "Sec-WebSocket-Key: ";
        const size_t start = request.find(header) + header.size();
        if (!request.empty()) Accept(request.substr(start, request.find('\r', start) - start));
        return request;
    }

    /// Answers a request that was read already, by the key in it.
    void Accept(const std::string& key) {
        // Proxies add what they think of the connection.
        const std::string connections = "Connection: keep-alive\r\nconnection: upgrade\r\n";
        connection.Send("HTTP/1.1 101 Switching Protocols\r\n" + connections +
                        "UPGRADE: WebSocket\r\nSec-WebSocket-Accept: " + GetProof(key) + "\r\n\r\n");
    }

    static std::string GetProof(const std::string& key) {
        return Encoding::ToBase64String(Digest::Sha1().Hash(key + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11"));
    }

    /// The client's next frame; none when it has hung up.
    std::optional<WebSocketFrame> Take() {
        const std::string head = connection.Take(2);
        if (head.size() < 2) return std::nullopt;
        size_t length = head[1] & 0x7F;
        if (length == 126) length = Buffer(connection.Take(2), false).ReadUInt16BE();
        else if (length == 127) length = Buffer(connection.Take(8), false).ReadUInt64BE();
        const std::string mask = connection.Take(4);
        WebSocketFrame frame{.opcode = WebSocketOpCode(head[0] & 0xF), .payload = connection.Take(length)};
        if (frame.payload.size() < length) return std::nullopt;
        for (size_t i = 0; i < length; ++i) frame.payload[i] ^= mask[i % 4];
        return frame;
    }

    bool Send(const std::string& text, WebSocketOpCode opcode = WebSocketOpCode::Text) {
        Buffer head(10);
        head.WriteByte(0x80 | static_cast<uint8_t>(opcode));
        if (text.size() < 126) {
            head.WriteByte(static_cast<uint8_t>(text.size()));
        } else if (text.size() < 65536) {
            head.WriteByte(126);
            head.WriteUInt16BE(static_cast<uint16_t>(text.size()));
        } else {
            head.WriteByte(127);
            head.WriteUInt64BE(text.size());
        }
        return connection.Send(std::string(head.ToArraySegment()) + text);
    }

    engine::TcpServer::Connection& connection;
};

}  // namespace QZ::Net
