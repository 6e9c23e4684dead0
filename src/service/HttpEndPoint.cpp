/*
 * Sends requests over HTTP one at a time, with signatures, retries and decoding. Service queues a
 * request, SendNext makes it the current one and starts Fetch, which repeats Send and Read until
 * there is a result; Complete then runs the callbacks and sends the next. While current is set,
 * nothing else starts. StopKeepAlive moves waiting requests to backup, and StartKeepAlive puts
 * them back ahead of the queue. Cancelled requests pass through dropped, where AnswerDropped gives
 * them their failed response.
 */
#include "service/HttpEndPoint.h"

#include "core/bytes/Encoding.h"
#include "core/bytes/Hash.h"
#include "core/bytes/QueryString.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/text/Text.h"
#include "service/Nonce.h"
#include "service/Secrets.h"
#include "service/login/Device.h"
#include "service/net/WebRequest.h"

#include <algorithm>

namespace QZ::Lumox {

namespace {

/// Waits in real time, so that retries go on while the game is paused.
struct RealSeconds {
    explicit RealSeconds(double count) : end(GetClock().RealTime() + count) {}
    bool KeepWaiting() const { return GetClock().RealTime() < end; }
    double end;
};

/// The address without its query, for logs.
std::string NameOf(const Request& request) {
    return Net::WithoutSecrets(request.uri());
}

void LogFailure(const Net::WebRequest& transfer) {
    if (transfer.statusCode() == 0) return;
    LogError("Url: " + MaskUrl(transfer.url()) + " Error: " + transfer.error() +
             " Status: " + ToText(transfer.statusCode()));
    if (transfer.responseHeaders().empty()) LogError("No response headers");
    for (const auto& [name, value] : transfer.responseHeaders()) {
        // Send returns this header's value to the server as the cookie, so it stays out of the
        // log.
        Debug::LogError("Error Header: {0}:{1}", name, name == "set-cookie" ? "***" : value);
    }
}

}  // namespace

HttpEndPoint::HttpEndPoint(std::string url, EndPointOptions options) : EndPoint(std::move(url), std::move(options)) {
    if (!Options.Key.empty()) hmac = Hmac::Sha1(Options.Key);
}

HttpEndPoint::~HttpEndPoint() {
    // The interval calls a method of this object, so it has to end first.
    Coroutines::ClearInterval(interval);
    if (lastTransfer) lastTransfer->IgnoreReply();
}

int HttpEndPoint::Service(std::shared_ptr<Request> request, const Action<Response&>& callback) {
    const int id = nextId++;
    // The callback travels with the request, through queue, backup and dropped alike, until Answer
    // takes it out.
    request->userData = callback;
    request->id = id;
    queue.Enqueue(std::move(request));
    SendNext();
    return id;
}

// Ids are handed out in rising order, so one below nextId that is neither current nor in queue or
// backup is finished. Requests in the dropped lists count as done already, even if their callbacks
// are still to come.
bool HttpEndPoint::IsDone(int requestId) const {
    const auto isMeant = [&](const std::shared_ptr<Request>& request) { return request->id == requestId; };
    return requestId < nextId && !(current && isMeant(current)) && std::ranges::none_of(queue, isMeant) &&
           std::ranges::none_of(backup, isMeant);
}

void HttpEndPoint::AddData(std::string_view key, const Value& value) {
    // A value that tests as false takes the field out again.
    if (value) data.Set(key, value);
    else data.Remove(key);
}

void HttpEndPoint::SendNext() {
    if (current || queue.empty()) return;
    current = queue.Dequeue();
    // A mark left by the request before must not give this one an extra attempt.
    isSuspended = false;
    // The shared fields are added when the request's turn comes, not when it is queued, so it
    // carries the values of that moment.
    for (const auto& [key, value] : data) current->AddQuery(key, value);
    fetch = StartTask(Fetch(current), this);
}

// Makes up to numRetries + 1 attempts. With numRetries = 2 the first goes out at once, the second
// after a pause of 2 seconds and the third after 4 more. The same response object serves all
// attempts, and Complete gets it as the last one left it.
Task HttpEndPoint::Fetch(std::shared_ptr<Request> request) {
    Response response(request);
    const int start = GetClock().frame;
    try {
        int retries = request->numRetries;
        for (int attempt = 0;; ++attempt) {
            if (attempt > 0) co_await RealSeconds(1 << attempt);
            co_await AwaitNetwork();
            if (!HasInternetConnectivity()) {
                Debug::Log("No internet connectivity");
                response.error = "ID_LUMOX_ERROR_NOT_CONNECTED";
                response.fatal = true;
                break;
            }
            const auto transfer = Send(*request, attempt);
            co_await transfer;
            // StopKeepAlive has marked this transfer while it was under way. If it failed, the
            // attempt doesn't count: with numRetries = 0, retries becomes 1 and the request goes
            // out once more. If it succeeded after all, the mark is cleared and the reply is read
            // as usual.
            if (std::exchange(isSuspended, false) && !transfer->error().empty()) {
                Debug::LogWarning("Fetch: retry suspend request {0}, error = {1}", NameOf(*request), transfer->error());
                ++retries;
                continue;
            }
            if (!Read(*transfer, response) || attempt >= retries) break;
        }
    } catch (const std::exception& error) {
        LogCaught(NameOf(*request));
        // An exception, such as the one Send throws for unwritable fields, ends the attempts but
        // still leads to Complete. Otherwise current would stay set and block the queue.
        response.sucessful = response.fatal = false;
        response.error = error.what();
    }
    // Otherwise a callback that repeats its request at once could loop for ever within one frame.
    if (GetClock().frame == start) co_await NextFrame();
    Complete(response);
}

/// When a phone wakes up, its network takes a few seconds. The session should survive that.
Task HttpEndPoint::AwaitNetwork() {
    // The wait also ends as soon as StartKeepAlive clears isPaused. Fetch checks the network again
    // afterwards.
    const RealSeconds patience(10);
    while (isPaused && !HasInternetConnectivity() && patience.KeepWaiting()) co_await NextFrame();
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
        // Made once and kept in the request's data, so a repeated post carries the same nonce as
        // its first attempt.
        if (!request.data().Contains("nonce")) request.AddData("nonce", Nonce::Generate());
        const std::optional<std::string> body = JSON::Stringify(request.data());
        if (!body) throw std::invalid_argument("the request has fields that can't be written as JSON");
        request.AddQuery("sig", Sign("POST", request.uri(), *body));
        headers.Set("Content-Type", "application/json");
        Debug::Log("Post: " + MaskUrl(request.url()) + "\n" + MaskJson(*body));
        transfer = std::make_shared<Net::WebRequest>(request.url(), *body, headers);
    } else {
        // The signature covers the whole query here, so that of an earlier attempt has to go
        // before the new one is computed.
        request.query().Remove("sig");
        request.AddQuery("sig", Sign("GET", request.uri(), QueryString::StringifySorted(request.query())));
        Debug::Log("Get: " + MaskUrl(request.url()));
        transfer = std::make_shared<Net::WebRequest>(request.url(), headers);
    }
    transfer->OnDataCallback = request.dataCallback;
    transfer->OnHeaders = request.headersCallback;
    PrepareConnections();
    transfer->Start();
    // Kept so that PrepareConnections and the destructor can tell it to ignore a late reply.
    return lastTransfer = transfer;
}

void HttpEndPoint::PrepareConnections() {
    // A cancelled request would block the HTTP thread until its reply comes.
    if (lastTransfer) lastTransfer->IgnoreReply();
    // Open connections don't notice that the device has changed its network.
    const NetworkKind now = GetNetworkKind();
    if (std::exchange(network, now) != now) Net::WebRequest::CleanConnections();
}

std::string HttpEndPoint::Sign(std::string_view method, const Uri& address, std::string_view content) {
    if (!hmac) return "";
    const std::string signedText =
        std::string(method) + "\n" + address.Host() + "\n" + address.Path() + "\n" + std::string(content) + "\n";
    return Encoding::ToBase64String(hmac->Hash(signedText));
}

// Returns true if another attempt may help; Fetch decides whether one is left.
bool HttpEndPoint::Read(const Net::WebRequest& transfer, Response& response) {
    response.timeTaken = transfer.responseTime();
    // Clears what an earlier attempt has left in the shared response.
    response.sucessful = response.fatal = response.sessionError = false;
    response.error = response.result = nullptr;
    const std::string failure = transfer.error();
    // With a dataCallback nothing is decoded, and an empty body is no failure, because this test
    // comes before the one for the bytes.
    if (failure.empty() && response.request->dataCallback) {
        response.sucessful = true;
        return false;
    }
    if (!failure.empty() || transfer.bytesRecieved() == 0) {
        LogFailure(transfer);
        response.error = failure.empty() ? "unknown" : "ID_LUMOX_NETWORK_ERROR";
        response.fatal = true;
        // The server has refused a request with a status from 400 to 499, so repeating it is
        // pointless. A 503, or a 200 with an empty body, is tried again.
        return transfer.statusCode() < 400 || transfer.statusCode() > 499;
    }
    Decode(transfer, response);
    response.sucessful = !response.error;
    if (response.sucessful) return false;
    response.fatal = Dot::Bool("fatal", response.hashtable(), true);
    response.sessionError = Dot::Bool("invalid_session", response.hashtable(), false);
    // The text is set for JSON replies only. An error in such a reply is final unless the request
    // has retriesErrors; otherwise the reply's own "retry" field can still stop the attempts.
    const bool isAnswer = !response.text.empty();
    if (isAnswer && !response.request->retriesErrors) return false;
    return Dot::Bool("retry", response.hashtable(), true);
}

void HttpEndPoint::Decode(const Net::WebRequest& transfer, Response& response) {
    if (const std::string sent = transfer.GetResponseHeader("set-cookie"); !sent.empty()) cookie = sent;
    const std::string type = transfer.GetResponseHeader("content-type");
    // Searched for rather than compared, as the type may be followed by a character set.
    if (type.find("application/json") != type.npos) {
        response.text = transfer.text();
        DecodeJson(response);
    } else if (type == "application/octet-stream") {
        response.bytes = transfer.bytes();
    } else if (ToLower(type).starts_with("text/html")) {
        // The page of a gateway or a hotspot. The game server hasn't seen the request, which may be a purchase.
        response.error = "ID_LUMOX_NETWORK_ERROR";
    }
}

void HttpEndPoint::DecodeJson(Response& response) {
    constexpr size_t kLongestLogged = 100 * 1024;
    if (response.text.size() > kLongestLogged) LogWarning("Package size is bigger than 100K!");
    else Debug::Log("Result: " + MaskJson(response.text));

    Value reply;
    try {
        reply = JSON::Parse(response.text);
    } catch (const JsonError& error) {
        Debug::LogWarning("failed to decode www {0}", error.what());
        response.error = error.what();
        return;
    }
    auto* fields = reply.As<Table>();
    if (!fields) {
        response.error = reply ? "Obj is " + reply.ToText() : "Failed to decode json: " + MaskJson(response.text);
        return;
    }
    response.result = (*fields)["result"];
    response.error = (*fields)["err"];
    response.async = (*fields)["async"];
    response.msg = (*fields)["msg"];
    // The server's clock replaces ours; a reply without "ts" falls back on the present time.
    Time::SetNow(Dot::Integer("ts", reply, Time::Now()));
    // Only a reply with a JSON object gets here. KeepAlive measures the silence from this moment.
    lastActivity = Time::Now();
}

void HttpEndPoint::Complete(Response& response) {
    // Cleared before the callbacks, so that a request they make can start at once, and a
    // DropRequests they call doesn't stop the very task that is running them.
    current = nullptr;
    // This request's callback reports that the session is over, so the waiting requests needn't.
    const bool endsSession = response.fatal && response.request->userData && response.request->dropsWaiting;
    // Moved away before the callback runs, so that the requests it makes itself aren't cancelled
    // with the old ones.
    if (endsSession) CancelWaiting();
    Answer(response);
    // A callback that reports nothing clears the mark, and the requests behind it are sent after all.
    if (endsSession && !response.fatal) RestoreWaiting();
    Guarded("The PostHandler of " + Url, [&] { PostHandler(response); });
    AnswerDropped();
    SendNext();
}

void HttpEndPoint::Answer(Response& response) {
    // Taken out before the call, so the same request can't be answered twice, even if its callback
    // leads back here.
    const Action<Response&> callback = std::exchange(response.request->userData, {});
    Guarded("The answer to " + NameOf(*response.request), [&] { callback(response); });
}

void HttpEndPoint::DropRequests() {
    isPaused = false;
    // StopKeepAlive has marked this request to be repeated, so it joins those put aside instead of
    // being dropped. It was sent before them and goes to the front.
    if (current && isSuspended) {
        // Its reply may be lost, so the server must know that it comes again.
        current->AddQuery("retry", 1);
        backup.push_front(GiveUpCurrent());
    } else if (current) {
        dropped.Enqueue(GiveUpCurrent());
    }
    dropped.splice(dropped.end(), queue);
    AnswerDropped();
}

void HttpEndPoint::DropSuspended() {
    dropped.splice(dropped.end(), backup);
    AnswerDropped();
}

// Uses two lists, so that RestoreWaiting can return each request to where it came from.
void HttpEndPoint::CancelWaiting() {
    dropped.splice(dropped.end(), queue);
    droppedBackup.splice(droppedBackup.end(), backup);
}

void HttpEndPoint::RestoreWaiting() {
    queue.splice(queue.begin(), dropped);
    backup.splice(backup.begin(), droppedBackup);
}

void HttpEndPoint::AnswerDropped() {
    // Requests from the backup have waited longer than those of the queue, so they are answered
    // first.
    dropped.splice(dropped.begin(), droppedBackup);
    // A callback may call this function again, which then answers the rest.
    while (!dropped.empty()) Drop(dropped.Dequeue());
}

void HttpEndPoint::Drop(const std::shared_ptr<Request>& request) {
    Response response(request);
    response.error = "ID_LUMOX_NETWORK_ERROR";
    response.dropped = true;
    Answer(response);
}

// Stops the Fetch task, so Complete won't run for this request. The caller must answer it or put
// it aside.
std::shared_ptr<Request> HttpEndPoint::GiveUpCurrent() {
    fetch.Stop();
    return std::exchange(current, nullptr);
}

void HttpEndPoint::StartKeepAlive() {
    isPaused = false;
    if (!interval.IsRunning() && Options.KeepAlive && Options.KeepAliveInterval > 0 && !Options.KeepAliveUrl.empty()) {
        // Looks four times per interval: for 45 seconds that is every 11250 milliseconds, so a
        // ping is at most about a quarter of the interval late.
        interval = Coroutines::SetInterval({this, &HttpEndPoint::KeepAlive}, Options.KeepAliveInterval * 1000 / 4);
    }
    if (!backup.empty()) Debug::Log("StartKeepAlive: restore {0} requests", backup.size());
    queue.splice(queue.begin(), backup);
    SendNext();
}

void HttpEndPoint::KeepAlive() {
    // One ping is enough, and without a network it would only end the session.
    if (!IsDone(pingId) || !HasInternetConnectivity()) return;
    // StopKeepAlive sets lastActivity to -1, which holds pings back until another reply has come.
    // With an interval of 45, a silence of 45 seconds isn't enough yet, but 46 are.
    if (lastActivity < 1 || Time::Now() - lastActivity <= Options.KeepAliveInterval) return;
    auto ping = Post(Options.KeepAliveUrl);
    // A tunnel or a restart of the server mustn't end the session.
    ping->numRetries = 2;
    // An error reply to the ping is final at once; the two retries are for failed transfers. Its
    // failure leaves the waiting requests in place.
    ping->retriesErrors = false;
    ping->dropsWaiting = false;
    pingId = Service(std::move(ping), [this](Response& response) {
        if (response.fatal) Options.OnSessionLost(response.localizedError());
    });
}

void HttpEndPoint::StopKeepAlive() {
    isPaused = true;
    Coroutines::ClearInterval(interval);
    lastActivity = -1;
    // Collected first, because Suspend may run callbacks: what they queue goes to the emptied
    // queue and isn't suspended in the same round.
    Requests suspended;
    if (current) {
        Debug::LogWarning("StopKeepAlive: Suspend current request {0}", NameOf(*current));
        // A request to be repeated stays in flight, as its reply may still arrive. Fetch sends it
        // again if the transfer fails.
        if (current->suspendMethod == eSuspendMethod::Retry) isSuspended = true;
        else suspended.Enqueue(GiveUpCurrent());
    }
    suspended.splice(suspended.end(), queue);
    for (const auto& request : suspended) Suspend(request);
    Net::WebRequest::CleanConnections();
}

void HttpEndPoint::Suspend(const std::shared_ptr<Request>& request) {
    Debug::LogWarning("StopKeepAlive: {0} request {1}", request->suspendMethod, NameOf(*request));
    if (request->suspendMethod == eSuspendMethod::Retry) return backup.Enqueue(request);
    // Break forgets the callback, so no answer comes, though IsDone turns true.
    if (request->suspendMethod == eSuspendMethod::Break) return request->userData.Clear();
    Response response(request);
    Finish(response);
}

void HttpEndPoint::Finish(Response& response) {
    // The handler gets the response in place of the request's own callback; without a handler that
    // callback gets a dropped one.
    if (!SuspendHandler) return Drop(response.request);
    Guarded("The SuspendHandler of " + Url, [&] { SuspendHandler(response); });
}

void HttpEndPoint::SuspendCallback(Response& response) {
    if (!current || response.request != current) {
        // The request in flight still waits for its own answer.
        return LogError("Something went seriously wrong in the service queue");
    }
    GiveUpCurrent();
    Finish(response);
    // Complete won't run for the request given up, so the next one has to be started here.
    SendNext();
}

}  // namespace QZ::Lumox
