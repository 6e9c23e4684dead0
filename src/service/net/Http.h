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

/// By their names in lower case. A header that comes more than once has all its values, as in "a=1; b=2".
using HttpHeaders = std::map<std::string, std::string>;

/// The first lines of a request and the empty one behind them. Throws when one of them holds a line break, which would
/// begin a header of its own.
std::string MakeHead(const std::vector<std::string>& lines);

struct HttpStatus {
    int code = 0;
    std::string text;
};

HttpStatus ReadStatus(Reader& reader);

/// Up to the empty line behind them.
HttpHeaders ReadHeaders(Reader& reader);

/// Hands on the body that follows these headers, piece by piece.
void ReadBody(Reader& reader, const HttpHeaders& headers, const std::function<void(std::string_view)>& take);

/// The longest body that is kept in memory.
constexpr size_t kLongestBody = 128 * 1024 * 1024;

/// Unpacks a body in the gzip format, which may grow a thousandfold.
std::string Decompress(std::string_view packed, size_t longest = kLongestBody);

/// Asks the proxy at the other end to pass everything on to a server from now on.
void OpenTunnel(ITcpClient& proxy, const Uri& server);

/// The address as logs may show it: the query can hold a session's token.
std::string WithoutSecrets(const Uri& address);

}  // namespace QZ::Net
