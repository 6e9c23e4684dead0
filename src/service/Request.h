#pragma once

#include "core/bytes/Uri.h"
#include "core/runtime/Action.h"
#include "engine/base/Enum.h"
#include "engine/base/Value.h"

#include <string>
#include <string_view>

namespace QZ::Net {
class WebRequest;
}

namespace QZ::Lumox {

class Response;

/// What becomes of a request that isn't answered yet when the program goes to the background or the session ends.
/// Retry: it is sent again afterwards. Finish: it is given up, and the endpoint's SuspendHandler answers it. Break: it
/// is given up, and its callback is never called.
ENUM(eSuspendMethod, Retry, Finish, Break)

/// A request to the game server. Create it with EndPoint::Get or Post, add the fields, and send it with
/// EndPoint::Service.
class Request {
public:
    /// Feature code calls the endpoint's Get and Post instead.
    Request(std::string_view url, bool isPost);

    /// A field behind the "?". Throws std::invalid_argument for none, which an address can't express.
    void AddQuery(std::string_view key, const Value& value);
    /// A field of the body, or behind the "?" when there is no body.
    void AddData(std::string_view key, const Value& value);
    void AddData(const Table& fields);

    /// How many further attempts follow a failed one.
    int numRetries = 0;
    /// False if an error that the server answers with is final, so that only a lost reply is worth another attempt.
    bool retriesErrors = true;
    eSuspendMethod suspendMethod = eSuspendMethod::Retry;
    /// False if the requests that wait behind this one are sent even after a fatal error.
    bool dropsWaiting = true;

    /// Gets the reply's body in pieces, on another thread. The response stays empty then.
    Action<std::string_view> dataCallback;
    /// Called on another thread when the status and the headers have come.
    Action<Net::WebRequest&> headersCallback;

    /// With the query, which may hold the session's token.
    std::string url() const;
    const Uri& uri() const { return address; }
    bool isPost() const { return post; }
    Table& query() { return queryFields; }
    Table& data() { return dataFields; }

    // The endpoint sets these.

    /// From 1 on, in the order of the requests.
    int id = 0;
    /// Gets the response.
    Action<Response&> userData;

private:
    const Uri address;
    const bool post;
    Table queryFields;
    /// The same table as queryFields when there is no body.
    Table dataFields;
};

}  // namespace QZ::Lumox
