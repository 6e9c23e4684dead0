#pragma once

#include "core/bytes/Hmac.h"
#include "core/runtime/Collections.h"
#include "engine/device/NetworkKind.h"
#include "service/EndPoint.h"

#include <cstdint>
#include <optional>

namespace QZ::Net {
class WebRequest;
}

namespace QZ::Lumox {

/// Signed JSON over HTTP, one request at a time.
class HttpEndPoint : public EndPoint {
public:
    HttpEndPoint(std::string url, EndPointOptions options);
    ~HttpEndPoint() override;

    int Service(std::shared_ptr<Request> request, const Action<Response&>& callback) override;
    bool IsDone(int requestId) const override;
    bool ServiceActive() const override { return current || !queue.empty(); }

    void AddData(std::string_view key, const Value& value) override;
    std::string GetData(std::string_view key) const override { return data[key].ToText(); }

    void StartKeepAlive() override;
    void StopKeepAlive() override;
    /// Ends the request in flight as suspended, with this response for the SuspendHandler.
    void SuspendCallback(Response& response);
    void DropRequests() override;
    void DropSuspended() override;

private:
    using Requests = Collections::FastQueue<std::shared_ptr<Request>>;

    void SendNext();
    Task Fetch(std::shared_ptr<Request> request);
    Task AwaitNetwork();
    std::shared_ptr<Net::WebRequest> Send(Request& request, int attempt);
    void PrepareConnections();
    std::string Sign(std::string_view method, const Uri& address, std::string_view content);
    /// Reads the reply into the response. True if the request is worth another attempt.
    bool Read(const Net::WebRequest& transfer, Response& response);
    void Decode(const Net::WebRequest& transfer, Response& response);
    void DecodeJson(Response& response);
    void Complete(Response& response);
    void Answer(Response& response);
    void CancelWaiting();
    void RestoreWaiting();
    void AnswerDropped();
    void Drop(const std::shared_ptr<Request>& request);

    void KeepAlive();
    void Suspend(const std::shared_ptr<Request>& request);
    void Finish(Response& response);
    /// Cancels the request in flight; its reply is ignored.
    std::shared_ptr<Request> GiveUpCurrent();

    /// Waiting to be sent.
    Requests queue;
    /// Put aside until the keep-alive starts again.
    Requests backup;
    /// Cancelled requests whose callbacks must still be called: from the queue, and from the backup.
    Requests dropped;
    Requests droppedBackup;
    /// The request in flight, and the task that waits for its reply.
    std::shared_ptr<Request> current;
    TaskHandle fetch;
    std::shared_ptr<Net::WebRequest> lastTransfer;
    NetworkKind network = GetNetworkKind();
    /// The endpoint was suspended during the current attempt, so a failure doesn't use up a retry.
    bool isSuspended = false;
    /// The program is in the background, or has just come back and hasn't heard from the server yet.
    bool isPaused = false;
    int nextId = 1;

    Table data;
    std::string cookie;
    std::optional<Hmac> hmac;
    TaskHandle interval;
    int pingId = 0;
    /// The server's time at the last reply.
    int32_t lastActivity = -1;
};

}  // namespace QZ::Lumox
