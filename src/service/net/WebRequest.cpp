/*
 * Carries out HTTP requests on a single worker thread. Start queues a request; there ThreadTask
 * runs Exchange, which takes an idle connection or opens a new one, writes the request, reads the
 * reply and gives the connection back if it can serve again. Errors travel as exceptions up to
 * ThreadTask, which records them through Fail. The result fields have no lock: they belong to the
 * worker until done is set.
 */
#include "service/net/WebRequest.h"

#include "core/bytes/Encoding.h"
#include "core/runtime/Debug.h"
#include "core/runtime/ThreadPool.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "service/net/ConnectionPool.h"
#include "service/net/Reader.h"
#include "service/net/TcpClientFactory.h"

namespace QZ::Net {

namespace {

struct Worker : ThreadPool {
    Worker() : ThreadPool(1) {}
};

Global<ConnectionPool> connections;
Global<Worker> worker;
Global<Uri> proxyForAll;

}  // namespace

WebRequest::WebRequest(std::string url, const Table& headers) : address(std::move(url)), uri(address), method("GET") {
    for (const auto& [name, value] : headers) requestHeaders.Set(name, value.ToText());
}

WebRequest::WebRequest(std::string url, std::string postData, const Table& headers)
    : address(std::move(url)), uri(address), method("POST"), body(std::move(postData)) {
    for (const auto& [name, value] : headers) requestHeaders.Set(name, value.ToText());
    // Comes after the caller's headers, so the real length replaces any that they gave.
    requestHeaders.Set("Content-Length", ToText(body.size()));
}

Uri& WebRequest::Proxy() {
    return *proxyForAll;
}

void WebRequest::CleanConnections() {
    connections->Clear();
}

void WebRequest::Start() {
    // Copied on the caller's thread, so a later change of Proxy() doesn't touch a request that has
    // started.
    proxy = Proxy();
    // The captured pointer keeps the request alive until the task is gone. shared_from_this throws
    // unless a shared_ptr already owns the request.
    worker->Queue([self = shared_from_this()] { self->ThreadTask(); });
}

void WebRequest::ThreadTask() {
    try {
        Exchange();
        // Done means that a whole reply was read, whatever its status: a 404 ends here too, not in
        // Fail.
        state = eState::Done;
    } catch (const NetworkError& error) {
        Fail(error.what(), error.failure);
    } catch (const std::exception& error) {
        Fail(error.what(), NetworkFailure::Unknown);
    }
    done = true;
}

void WebRequest::Exchange() {
    auto client = connections->Take(connectionKey());
    if (!client || !TalkOverOld(*client)) {
        client = Connect();
        Talk(*client);
    }
    // After any other outcome the client is destroyed at the end of this function instead of being
    // used again.
    if (status.code == 200 && client->Connected() && GetResponseHeader("Connection") != "close")
        connections->Return(connectionKey(), std::move(client));
}

/// False if the idle connection was dead, so that the server never got the request.
bool WebRequest::TalkOverOld(ITcpClient& client) {
    try {
        Talk(client);
        return true;
    } catch (const NetworkError& error) {
        // Sending twice is allowed only if the first attempt can't have had an effect: no status
        // was read, and the client reports nothing delivered. Otherwise a POST might be carried
        // out twice, so the error goes on to ThreadTask.
        const bool isBroken = error.failure == NetworkFailure::TimedOut && status.code == 0;
        if (!isBroken || client.HasDelivered()) throw;
        return false;
    }
}

std::unique_ptr<ITcpClient> WebRequest::Connect() {
    state = eState::Connecting;
    const bool isSecure = uri.Scheme() == "https";
    const bool isDirect = proxy.Host().empty();
    const Uri& target = isDirect ? uri : proxy;
    auto client = TcpClientFactory::Create(isSecure);
    // The tunnel has to stand before TLS begins, because the certificate to check is the server's
    // and not the proxy's. The handler owns a copy of uri, as a pooled connection can outlive this
    // request.
    if (isSecure && !isDirect)
        client->ConnectedEvent.Add([server = uri](ITcpClient& connection) { OpenTunnel(connection, server); });
    if (!client->Connect(target.Host(), target.Port(), 5000))
        throw NetworkError(isDirect ? "Connect failed" : "Connect proxy failed", client->Error());
    client->ReadTimeout = 25'000;
    client->WriteTimeout = 10'000;
    return client;
}

void WebRequest::Talk(ITcpClient& client) {
    state = eState::Sending;
    WriteRequest(client);
    state = eState::Receiving;
    ReadResponse(client);
}

void WebRequest::WriteRequest(ITcpClient& client) {
    requestHeaders.Set("Host", uri.Host());
    // Pieces for OnDataCallback are handed on without being unpacked, so gzip is requested only
    // when the body is collected in data.
    if (!OnDataCallback) requestHeaders.Set("Accept-Encoding", "gzip");
    requestHeaders.Set("User-Agent", "Lumox/1.0");

    const std::string target = proxy.Host().empty() ? uri.PathAndQuery() : address;
    std::vector<std::string> lines{method + " " + target + " HTTP/1.1"};
    for (const auto& [name, value] : requestHeaders) lines.push_back(name + ":" + value.ToText());
    const std::string head = MakeHead(lines);

    requestStart = std::chrono::steady_clock::now();
    client.Write(head);
    client.Write(body);
    requestSent = std::chrono::steady_clock::now();
}

void WebRequest::ReadResponse(ITcpClient& client) {
    // All other requests wait for this one, and a reply that drips in would never time out. A file may take longer.
    constexpr std::chrono::minutes kPatience(2);
    const Moment end = OnDataCallback ? Moment::max() : requestSent + kPatience;
    Reader reader(client, ignoreReply.get_token(), end);
    status = ReadStatus(reader);
    headers = ReadHeaders(reader);
    OnHeaders(*this);
    headersReceived = std::chrono::steady_clock::now();

    ReadBody(reader, headers, [this](std::string_view piece) { AddData(piece); });
    if (GetResponseHeader("Content-Length") == "0") LogWarning("Zero length response for url " + WithoutSecrets(uri));
    // Must precede Decompress, which replaces data. It stays 0 when OnDataCallback took the body.
    received = static_cast<int64_t>(data.size());
    if (!data.empty() && GetResponseHeader("Content-Encoding") == "gzip") data = Decompress(data);
    bodyReceived = std::chrono::steady_clock::now();
}

void WebRequest::AddData(std::string_view piece) {
    if (OnDataCallback) return OnDataCallback(piece);
    if (data.size() + piece.size() > kLongestBody)
        throw NetworkError("the reply is too long to keep", NetworkFailure::BadServerResponse);
    data += piece;
}

void WebRequest::Fail(const std::string& message, NetworkFailure code) {
    failureText = message;
    // None would make failure() say that the server had answered.
    failureCode = code == NetworkFailure::None ? NetworkFailure::Unknown : code;
    state = eState::Error;
    if (!ignoreReply.stop_requested())
        Debug::LogError("http error: ({0}): {1} {2}", WithoutSecrets(uri), message, failureCode);
}

// A recorded failure comes before the status: a reply that breaks off after "200 OK" gives its
// failure text, while a complete 404 gives "Non-200 error (404)".
std::string WebRequest::error() const {
    if (!failureText.empty() || statusCode() == 200) return failureText;
    return Format("Non-200 error ({0})", statusCode());
}

std::string WebRequest::GetResponseHeader(std::string_view name) const {
    // Only the name asked for is lowered here; the keys must be lower case already.
    const auto found = headers.find(ToLower(name));
    return found == headers.end() ? "" : found->second;
}

std::string WebRequest::text() const {
    return Encoding::GetString(data);
}

int WebRequest::Elapsed(Moment from, Moment to) const {
    // A moment that was never reached is still the clock's zero and lies before from. So a body
    // that broke off after a 200 gives -1, not a huge negative number.
    if (statusCode() != 200 || to < from) return -1;
    return static_cast<int>(std::chrono::duration_cast<std::chrono::milliseconds>(to - from).count());
}

}  // namespace QZ::Net
