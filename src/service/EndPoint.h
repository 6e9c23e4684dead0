#pragma once

#include "core/runtime/Action.h"
#include "engine/frame/Task.h"
#include "service/Response.h"

#include <memory>
#include <string>
#include <string_view>

namespace QZ::Lumox {

struct EndPointOptions {
    /// Signs the requests; they aren't signed without it.
    std::string Key;
    /// The websocket's sub-protocol and its longest silence in milliseconds.
    std::string Protocol;
    int ActivityTimeout = 0;

    /// After so many seconds without a reply a request to this path keeps the session alive.
    bool KeepAlive = false;
    std::string KeepAliveUrl;
    int KeepAliveInterval = 0;
    /// Called when the server has ended the session meanwhile.
    Action<std::string> OnSessionLost;
};

/// Sends requests to a server and calls back with the responses:
///
///     auto request = endPoint.Post("/mail/receive");
///     request->AddData("mailId", id);
///     endPoint.Service(request, [](Response& response) { … });
///
/// Every request is answered once, in a later frame, unless its suspendMethod says otherwise. For the main thread only.
class EndPoint : public Tracked {
public:
    /// For "http" and "https", or for "ws" and "wss", which can do remote calls, too. Throws std::invalid_argument for
    /// any other scheme.
    static std::unique_ptr<EndPoint> Create(const std::string& url, EndPointOptions options = {});
    /// True if Create takes the address.
    static bool IsKnownScheme(const std::string& url);

    EndPoint(std::string url, EndPointOptions options) : Options(std::move(options)), Url(std::move(url)) {}

    const EndPointOptions Options;
    const std::string Url;

    /// Gets each response after the request's own callback.
    Action<Response&> PostHandler;
    /// Called with an empty response for each request that is given up with eSuspendMethod::Finish; fills it in.
    Action<Response&> SuspendHandler;

    /// A new request for a path of this server.
    std::shared_ptr<Request> Get(std::string_view path) const;
    std::shared_ptr<Request> Post(std::string_view path) const;

    /// Queues the request; one is sent at a time. Returns its id.
    virtual int Service(std::shared_ptr<Request> request, const Action<Response&>& callback) = 0;
    /// For tasks to wait for: co_await endPoint.ServiceTask(request, callback).
    TaskHandle ServiceTask(std::shared_ptr<Request> request, const Action<Response&>& callback);
    TaskHandle Wait(int requestId);
    /// The request was answered or given up.
    virtual bool IsDone(int requestId) const = 0;
    /// There are requests that aren't answered yet.
    virtual bool ServiceActive() const { return false; }

    /// A field that every request sends along, such as the session's token.
    virtual void AddData(std::string_view /*key*/, const Value& /*value*/) {}
    virtual std::string GetData(std::string_view /*key*/) const { return ""; }

    /// Goes on with the requests that StopKeepAlive has put aside.
    virtual void StartKeepAlive() {}
    virtual void StopKeepAlive() {}
    /// Cancels all waiting requests: their callbacks get a dropped response at once. Requests that StopKeepAlive has
    /// put aside stay.
    virtual void DropRequests() {}
    /// Cancels the requests that StopKeepAlive has put aside.
    virtual void DropSuspended() {}

    /// Calls a function of the server: callback(error, result). Throws std::logic_error where there is no websocket.
    virtual void RPC(const std::string& name, const List& arguments, const Action<std::string, Value>& callback);

    static bool HasInternetConnectivity();
};

}  // namespace QZ::Lumox
