#include "service/HttpEndPoint.h"

#include "core/bytes/Encoding.h"
#include "core/bytes/Hash.h"
#include "core/bytes/QueryString.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "service/Nonce.h"
#include "service/Secrets.h"
#include "service/login/Device.h"
#include "service/net/WebRequest.h"

#include <algorithm>

namespace QZ::Lumox {

namespace {

/// Goes by real time: a game that stands still must not keep the server's answer away.
struct RealSeconds {
    explicit RealSeconds(double count) : end(GetClock().RealTime() + count) {}
    bool KeepWaiting() const { return GetClock().RealTime() < end; }
    double end;
};

}  // namespace

HttpEndPoint::HttpEndPoint(std::string url, EndPointOptions options) : EndPoint(std::move(url), std::move(options)) {
    if (!Options.Key.empty()) hmac = Hmac::Sha1(Options.Key);
}

int HttpEndPoint::Service(std::shared_ptr<Request> request, const Action<Response&>& callback) {
    const int id = nextId++;
    request->userData = callback;
    request->id = id;
    queue.Enqueue(std::move(request));
    SendNext();
    return id;
}

bool HttpEndPoint::IsDone(int requestId) const {
    const auto isMeant = [&](const std::shared_ptr<Request>& request) { return request->id == requestId; };
    return requestId < nextId && !(current && isMeant(current)) && std::ranges::none_of(queue, isMeant) &&
           std::ranges::none_of(backup, isMeant);
}

void HttpEndPoint::SendNext() {
    if (current || queue.empty()) return;
    current = queue.Dequeue();
    for (const auto& [key, value] : data) current->AddQuery(key, value);
    StartTask(Fetch(current), this);
}

Task HttpEndPoint::Fetch(std::shared_ptr<Request> request) {
    Response response(request);
    int retries = request->numRetries;
    for (int attempt = 0;; ++attempt) {
        if (attempt > 0) co_await RealSeconds(1 << attempt);
        if (!HasInternetConnectivity()) {
            Debug::Log("No internet connectivity");
            response.error = "ID_LUMOX_ERROR_NOT_CONNECTED";
            response.fatal = true;
            // Whoever asks again in the callback would else do so for ever in this frame.
            co_await NextFrame();
            break;
        }
        const auto transfer = Send(*request, attempt);
        co_await transfer;
        response.timeTaken = transfer->responseTime();
        if (Read(*transfer, response) != Next::Retry || attempt >= retries) break;
    }
    Complete(response);
}

std::shared_ptr<Net::WebRequest> HttpEndPoint::Send(Request& request, int attempt) {
    const int32_t device = Hash::StringHash(Device::UniqueIdentifier());
    request.AddQuery("logid", static_cast<uint32_t>(attempt ^ Time::Now() ^ device));
    if (Time::Valid()) request.AddQuery("ts", Time::Now());
    if (attempt > 0) request.AddQuery("retry", attempt);

    std::shared_ptr<Net::WebRequest> transfer;
    Table headers;
    if (!cookie.empty()) headers.Set("Cookie", cookie);
    if (request.isPost()) {
        if (!request.data().Contains("nonce")) request.AddData("nonce", Nonce::Generate());
        const std::string body = JSON::Stringify(request.data()).value_or("");
        request.AddQuery("sig", Sign("POST", request.uri(), body));
        headers.Set("Content-Type", "application/json");
        Debug::Log("Post: " + MaskUrl(request.url()) + "\n" + MaskJson(body));
        transfer = std::make_shared<Net::WebRequest>(request.url(), body, headers);
    } else {
        Table(request.query()).Remove("sig");
        request.AddQuery("sig", Sign("GET", request.uri(), QueryString::StringifySorted(request.query())));
        Debug::Log("Get: " + MaskUrl(request.url()));
        transfer = std::make_shared<Net::WebRequest>(request.url(), headers);
    }
    transfer->OnDataCallback = request.dataCallback;
    transfer->OnHeaders = request.headersCallback;
    transfer->Start();
    return transfer;
}

std::string HttpEndPoint::Sign(std::string_view method, const Uri& address, std::string_view content) {
    if (!hmac) return "";
    const std::string signedText =
        std::string(method) + "\n" + address.Host() + "\n" + address.Path() + "\n" + std::string(content) + "\n";
    return Encoding::ToBase64String(hmac->Hash(signedText));
}

HttpEndPoint::Next HttpEndPoint::Read(const Net::WebRequest& transfer, Response& response) {
    response.sucessful = false;
    response.fatal = true;
    if (transfer.error().empty() && response.request->dataCallback) {
        response.sucessful = true;
        response.fatal = false;
        return Next::Complete;
    }
    if (!transfer.error().empty() || transfer.bytesRecieved() == 0) {
        response.error = transfer.error().empty() ? "unknown" : "ID_LUMOX_NETWORK_ERROR";
        const bool isRefused = transfer.statusCode() >= 400 && transfer.statusCode() < 500;
        return isRefused ? Next::Complete : Next::Retry;
    }
    Decode(transfer, response);
    response.sucessful = !response.error;
    response.fatal = response.error && Dot::Bool("fatal", response.hashtable(), true);
    response.sessionError = response.error && Dot::Bool("invalid_session", response.hashtable(), false);
    return response.error && Dot::Bool("retry", response.hashtable(), true) ? Next::Retry : Next::Complete;
}

void HttpEndPoint::Decode(const Net::WebRequest& transfer, Response& response) {
    response.result = response.error = nullptr;
    if (const std::string sent = transfer.GetResponseHeader("set-cookie"); !sent.empty()) cookie = sent;
    const std::string type = transfer.GetResponseHeader("content-type");
    if (type.find("application/json") != type.npos) {
        response.text = transfer.text();
        DecodeJson(response);
    } else if (type == "application/octet-stream") {
        response.bytes = transfer.bytes();
    }
}

void HttpEndPoint::DecodeJson(Response& response) {
    Debug::Log("Result: {0}", MaskJson(response.text));
    const Value reply = JSON::Parse(response.text);
    if (!reply) return response.error = "Failed to decode json: " + response.text, void();
    auto* table = reply.As<Table>();
    if (!table) return response.error = "Obj is " + reply.ToText(), void();
    response.result = (*table)["result"];
    response.error = (*table)["err"];
    response.async = (*table)["async"];
    response.msg = (*table)["msg"];
    Time::SetNow(Dot::Integer("ts", reply, Time::Now()));
    lastActivity = Time::Now();
}

void HttpEndPoint::Complete(Response& response) {
    current = nullptr;
    const Action<Response&> callback = std::exchange(response.request->userData, {});
    Guarded("The answer to " + response.request->uri().Path(), [&] { callback(response); });
    Guarded("The PostHandler", [&] { PostHandler(response); });
    if (!response.sucessful && response.fatal && callback) DropRequests(response.error.ToText());
    SendNext();
}

void HttpEndPoint::DropRequests(const std::string& error) {
    Requests dropped = std::exchange(backup, {});
    dropped.splice(dropped.end(), queue);
    for (const auto& request : dropped) {
        Response response(request);
        response.error = error;
        response.dropped = true;
        Guarded("The end of " + request->uri().Path(), [&] { request->userData(response); });
    }
}

void HttpEndPoint::StartKeepAlive() {}
void HttpEndPoint::StopKeepAlive() {}

}  // namespace QZ::Lumox
