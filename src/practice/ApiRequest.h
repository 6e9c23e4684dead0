#pragma once

#include "engine/base/Value.h"

#include <string>

namespace practice {

using namespace engine;

/// A request from a client.
struct ApiRequest {
    std::string method;
    /// The server's host name in the request, without the port.
    std::string host;
    std::string path;
    /// The query parameters, all as text.
    Table query;
    /// The fields of the body, or the query parameters if there is no body.
    Table data;
    /// The session token or, before the login, the client's cookie.
    std::string client;
    /// The character for which the server itself makes a request. For all others, the client leads to it.
    std::string uid;
    /// The language of the client, such as "zh-CN"; empty if it hasn't told any.
    std::string language;
};

}  // namespace practice
