#pragma once

#include "core/bytes/Uri.h"

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

/// Reads and writes HTTP/1.1 messages, also for websockets and proxies. Malformed or endless input throws NetworkError.
namespace QZ::Net {

class ITcpClient;
class Reader;

/// By name in lower case. The values of a repeated header are joined: "a=1; b=2".
using HttpHeaders = std::map<std::string, std::string>;

/// The head of a request: these lines and an empty one. Throws if a line contains a line break, which would begin
/// another header.
std::string MakeHead(const std::vector<std::string>& lines);

struct HttpStatus {
    int code = 0;
    std::string text;
};

HttpStatus ReadStatus(Reader& reader);

/// Reads up to the empty line that ends the headers.
HttpHeaders ReadHeaders(Reader& reader);

/// Reads the body that follows these headers, and passes it on in pieces.
void ReadBody(Reader& reader, const HttpHeaders& headers, const std::function<void(std::string_view)>& take);

/// The longest body that is kept in memory.
constexpr size_t kLongestBody = 128 * 1024 * 1024;

/// Unpacks a gzip body. Throws if the result is longer than the limit.
std::string Decompress(std::string_view packed, size_t longest = kLongestBody);

/// Makes the connected proxy open a tunnel to the server.
void OpenTunnel(ITcpClient& proxy, const Uri& server);

/// The address without user and query, for logs: the query can hold the session's token.
std::string WithoutSecrets(const Uri& address);

}  // namespace QZ::Net
