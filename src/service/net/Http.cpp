#include "service/net/Http.h"

#include "core/bytes/Unpack.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "service/net/ITcpClient.h"
#include "service/net/Reader.h"

#include <algorithm>
#include <charconv>

namespace QZ::Net {

namespace {

constexpr size_t kLongestHeaders = 256 * 1024;

NetworkError BadResponse(const std::string& message) {
    return NetworkError(message, NetworkFailure::BadServerResponse);
}

std::string Get(const HttpHeaders& headers, const std::string& name) {
    const auto found = headers.find(name);
    return found == headers.end() ? "" : found->second;
}

void ReadPieces(Reader& reader, int32_t size, const std::function<void(std::string_view)>& take) {
    constexpr int32_t most = 64 * 1024;
    for (; size > 0; size -= std::min(size, most)) take(reader.Read(std::min(size, most)));
}

int32_t ReadChunkSize(Reader& reader) {
    const std::string line = reader.ReadLine();
    const std::string_view digits = Trim(line);
    int32_t size = 0;
    const auto [end, error] = std::from_chars(digits.begin(), digits.end(), size, 16);
    if (error != std::errc() || end != digits.end() || size < 0)
        throw BadResponse("Failed to decoded chunked response, line:" + line);
    return size;
}

void ReadChunks(Reader& reader, const std::function<void(std::string_view)>& take) {
    while (const int32_t size = ReadChunkSize(reader)) {
        ReadPieces(reader, size, take);
        if (!reader.ReadLine().empty()) throw BadResponse("a chunk is longer than it says");
    }
    ReadHeaders(reader);
}

}  // namespace

std::string MakeHead(const std::vector<std::string>& lines) {
    std::string head;
    for (const std::string& line : lines) {
        if (line.find_first_of("\r\n") != std::string::npos)
            throw NetworkError("a line break in the address or a header", NetworkFailure::BadUrl);
        head += line + "\r\n";
    }
    return head + "\r\n";
}

HttpStatus ReadStatus(Reader& reader) {
    const std::string line = reader.ReadLine();
    const size_t first = line.find(' ');
    const size_t second = first == std::string::npos ? first : line.find(' ', first + 1);
    const auto code =
        second == std::string::npos ? std::nullopt : ParseInt32(line.substr(first + 1, second - first - 1));
    if (!code) throw BadResponse("Failed to parse status header: " + line);
    return {*code, line.substr(second + 1)};
}

HttpHeaders ReadHeaders(Reader& reader) {
    HttpHeaders headers;
    size_t size = 0;
    for (std::string line; !(line = reader.ReadLine()).empty();) {
        size += line.size();
        if (size > kLongestHeaders) throw BadResponse("the server sends headers without end");
        const size_t colon = line.find(':');
        if (colon == std::string::npos) throw BadResponse("Failed to parse header: " + line);
        const std::string name = ToLower(Trim(line.substr(0, colon)));
        const std::string_view value = Trim(std::string_view(line).substr(colon + 1));
        const auto [header, isNew] = headers.try_emplace(name, value);
        if (!isNew) header->second.append("; ").append(value);
    }
    return headers;
}

void ReadBody(Reader& reader, const HttpHeaders& headers, const std::function<void(std::string_view)>& take) {
    if (Get(headers, "transfer-encoding") == "chunked") return ReadChunks(reader, take);
    const std::string length = Get(headers, "content-length");
    if (!length.empty()) {
        const auto size = ParseInt32(length);
        if (!size || *size < 0) throw BadResponse("Failed to read body, content length header is missing");
        return ReadPieces(reader, *size, take);
    }
    if (Get(headers, "connection") != "close") throw BadResponse("Missing Content-Length header!");
    for (std::string piece; !(piece = reader.ReadSome()).empty();) take(piece);
}

std::string Decompress(std::string_view packed, size_t longest) {
    std::string bytes;
    const bool isWhole = Unpack(packed, [&](std::string_view piece) {
        bytes += piece;
        return bytes.size() <= longest;
    });
    if (!isWhole) throw BadResponse("the reply can't be unpacked");
    return bytes;
}

void OpenTunnel(ITcpClient& proxy, const Uri& server) {
    proxy.Write(
        MakeHead({Format("CONNECT {0}:{1} HTTP/1.1", server.Host(), server.Port()), "Host: " + server.HostAndPort()}));
    Reader reader(proxy);
    const std::string answer = ToLower(reader.ReadLine());
    if (!answer.starts_with("http/1.1 200 connection established") &&
        !answer.starts_with("http/1.0 200 connection established"))
        throw NetworkError("failed to connect to proxy", NetworkFailure::Unknown);
    ReadHeaders(reader);
    proxy.ServerName = server.Host();
}

std::string WithoutSecrets(const Uri& address) {
    return address.Protocol() + "://" + address.HostAndPort() + address.Path();
}

}  // namespace QZ::Net
