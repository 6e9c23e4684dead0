#pragma once

#include "engine/base/Value.h"

#include <string>

namespace practice {

using namespace engine;

/// What a client asks.
struct Request {
    std::string method;
    /// As the client names the server, without the port.
    std::string host;
    std::string path;
    /// The fields behind the "?", all of them texts.
    Table query;
    /// The fields of the body, or those behind the "?" when there is none.
    Table data;
};

}  // namespace practice
