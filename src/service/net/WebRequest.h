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

/// An HTTP request and its reply. Start it once, and wait until it is done:
///
///     auto request = std::make_shared<WebRequest>("https://…/util/ping", body, headers);
///     request->Start();
///     co_await request;
///     if (request->error().empty()) Show(request->text());
///
/// One thread sends all requests, one at a time. It shares the request, so the owner may drop it at any time.
class WebRequest : public std::enable_shared_from_this<WebRequest> {
public:
    enum class eState { None, Connecting, Sending, Receiving, Done, Error };

    /// A GET request.
    explicit WebRequest(std::string url, const Table& headers = {});
    /// A POST request.
    WebRequest(std::string url, std::string postData, const Table& headers);

    /// Receives the body in pieces, which is then not stored here. Like OnHeaders, it is called on the other thread.
    Action<std::string_view> OnDataCallback;
    /// Called when the status and the headers have arrived.
    Action<WebRequest&> OnHeaders;

    void Start();
    /// Still sends the request, but doesn't wait for the reply, so that the thread is free for the next request.
    void IgnoreReply() { ignoreReply.request_stop(); }

    bool isDone() const { return done; }
    bool KeepWaiting() const { return !done; }
    eState State() const { return state; }
    const std::string& url() const { return address; }
    /// Requests with the same key can share a connection.
    std::string connectionKey() const { return uri.Scheme() + uri.HostAndPort(); }
    int64_t bytesSent() const { return static_cast<int64_t>(body.size()); }

    // Read the following only when the request is done; the status and the headers also in OnHeaders.

    /// The error, or "" on success. Any status but 200 is an error.
    std::string error() const;
    /// The kind of network failure. None if the server has answered, whatever the status.
    NetworkFailure failure() const { return failureCode; }
    /// 0 if there was no reply.
    int statusCode() const { return status.code; }
    const std::string& statusText() const { return status.text; }
    const HttpHeaders& responseHeaders() const { return headers; }
    /// "" if the reply has no such header. The letter case doesn't matter.
    std::string GetResponseHeader(std::string_view name) const;

    const std::string& bytes() const { return data; }
    size_t size() const { return data.size(); }
    std::string text() const;
    /// The length of the body before it was unpacked.
    int64_t bytesRecieved() const { return received; }

    /// Milliseconds from the end of the request to the reply's headers, and from the first byte to the last; -1 unless
    /// the status is 200.
    int responseTime() const { return Elapsed(requestSent, headersReceived); }
    int overallElapsed() const { return Elapsed(requestStart, bodyReceived); }

    /// The HTTP proxy for requests that start from now on. Without a host, there is none.
    static Uri& Proxy();
    /// Closes all idle connections.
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
    /// Set last: the other thread changes nothing after this.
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
