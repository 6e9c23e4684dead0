#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Value.h"
#include "service/Request.h"

#include <memory>
#include <string>

namespace QZ::Lumox {

/// The server's response to a request, or the error that took its place.
class Response {
public:
    explicit Response(std::shared_ptr<Request> request = nullptr) : request(std::move(request)) {}

    std::shared_ptr<Request> request;
    bool sucessful = false;

    /// Any data. The next four read it: none, 0 or "" when it is something else.
    Value result;
    const Value& hashtable() const;
    const Value& arrayList() const;
    double number() const { return result.ToNumber(); }
    std::string str() const;
    /// No result, or one without content.
    bool empty() const;

    /// The server's error, or the endpoint's; none when it was successful.
    Value error;
    /// The error as the player reads it, or "".
    std::string localizedError() const;
    /// The error ends the session, and the requests that wait behind this one are dropped. A callback that deals with
    /// the error alone clears this, so that they are sent.
    bool fatal = false;
    /// The server has forgotten the session.
    bool sessionError = false;
    /// The session ended before the request was answered. The player has seen why, so this error isn't shown.
    bool dropped = false;

    /// Push messages that came with the reply. The code that handles them sets this to none.
    Value async;
    Value msg;

    /// The reply as it came: JSON, or bytes of another kind.
    std::string text;
    std::string bytes;
    /// Milliseconds from the request to the reply.
    int timeTaken = 0;

    int id() const { return request->id; }
    std::string url() const { return request->url(); }

    /// Errors that the string tables don't know go through this function.
    static void SetErrorTranslatorHandler(const Function<std::string, std::string>& handler);
};

}  // namespace QZ::Lumox
