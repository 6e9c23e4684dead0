#pragma once

#include "core/bytes/Uri.h"
#include "core/runtime/Action.h"
#include "engine/base/Value.h"
#include "service/net/Http.h"
#include "service/net/NetworkFailure.h"

#include <atomic>
#include <chrono>
#include <memory>
#include <stop_token>
#include <string>
#include <string_view>

namespace QZ::Net {

class ITcpClient;

/// One request over HTTP and its reply. Start it once and look in each frame whether it is done:
///
///     auto request = std::make_shared<WebRequest>("https://…/util/ping", body, headers);
///     request->Start();
///     co_await request;
///     if (request->error().empty()) Show(request->text());
///
/// One thread does all requests, one after the other. It shares the request, so the owner may drop it at any time.
class WebRequest : public std::enable_shared_from_this<WebRequest> {
public:
    enum class eState { None, Connecting, Sending, Receiving, Done, Error };

    /// Asks for a page.
    explicit WebRequest(std::string url, const Table& headers = {});
    /// Posts the data.
    WebRequest(std::string url, std::string postData, const Table& headers);

    /// Gets the body piece by piece, in place of the request. Like OnHeaders, it is called by the other thread.
    Action<std::string_view> OnDataCallback;
    /// Called when the status and the headers have come.
    Action<WebRequest&> OnHeaders;

    void Start();
    /// Nobody needs the reply any more: once the request is sent, the thread is free for the next one.
    void IgnoreReply() { ignoreReply.request_stop(); }

    bool isDone() const { return done; }
    bool KeepWaiting() const { return !done; }
    eState State() const { return state; }
    const std::string& url() const { return address; }
    /// The requests with the same key can share a connection.
    std::string connectionKey() const { return uri.Scheme() + uri.HostAndPort(); }
    int64_t bytesSent() const { return static_cast<int64_t>(body.size()); }

    // The rest is there to be read once the request is done; the status and the headers already in OnHeaders.

    /// Why it failed, or "". Any status but 200 is a failure, too.
    std::string error() const;
    /// The kind of failure; none when the server has answered, whatever it said.
    NetworkFailure failure() const { return failureCode; }
    /// 0 when there was no answer.
    int statusCode() const { return status.code; }
    const std::string& statusText() const { return status.text; }
    const HttpHeaders& responseHeaders() const { return headers; }
    /// "" when the reply has no such header. The letter case doesn't matter.
    std::string GetResponseHeader(std::string_view name) const;

    const std::string& bytes() const { return data; }
    size_t size() const { return data.size(); }
    std::string text() const;
    /// As they came over the network.
    int64_t bytesRecieved() const { return received; }

    /// Milliseconds from the end of the request to the reply's headers, and from the first byte to the last; -1 unless
    /// the status is 200.
    int responseTime() const { return Elapsed(requestSent, headersReceived); }
    int overallElapsed() const { return Elapsed(requestStart, bodyReceived); }

    /// An HTTP proxy for all requests that start from now on; none while it has no host.
    static Uri& Proxy();
    /// Closes the connections that wait for further requests.
    static void CleanConnections();

private:
    using Moment = std::chrono::steady_clock::time_point;

    void ThreadTask();
    void Exchange();
    bool TalkOverOld(ITcpClient& client);
    std::unique_ptr<ITcpClient> Connect();
    void Talk(ITcpClient& client);
    void WriteRequest(ITcpClient& client);
    void ReadResponse(ITcpClient& client);
    void AddData(std::string_view piece);
    void Fail(const std::string& message, NetworkFailure code);
    int Elapsed(Moment from, Moment to) const;

    const std::string address;
    const Uri uri;
    Uri proxy;
    const std::string method;
    Table requestHeaders;
    const std::string body;

    std::atomic<eState> state = eState::None;
    /// Set last, when the other thread has finished with all the rest.
    std::atomic<bool> done = false;
    std::stop_source ignoreReply;

    std::string failureText;
    NetworkFailure failureCode = NetworkFailure::None;
    HttpStatus status;
    HttpHeaders headers;
    std::string data;
    int64_t received = 0;
    Moment requestStart, requestSent, headersReceived, bodyReceived;
};

}  // namespace QZ::Net
