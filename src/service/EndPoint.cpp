/*
 * Picks the transport for a server address by its scheme, and holds what the transports have in
 * common. Get and Post build requests from the base address. ServiceTask passes a request to the
 * virtual Service and gives the id it returns to Wait, whose task asks the virtual IsDone frame by
 * frame, so a transport has to supply just those two for tasks to work.
 */
#include "service/EndPoint.h"

#include "engine/device/NetworkKind.h"
#include "service/HttpEndPoint.h"
#include "service/WebSocketEndPoint.h"

#include <stdexcept>

namespace QZ::Lumox {

std::unique_ptr<EndPoint> EndPoint::Create(const std::string& url, EndPointOptions options) {
    const std::string scheme = Uri(url).Scheme();
    if (scheme == "http" || scheme == "https") return std::make_unique<HttpEndPoint>(url, std::move(options));
    if (scheme == "ws" || scheme == "wss") return std::make_unique<WebSocketEndPoint>(url, std::move(options));
    throw std::invalid_argument("Unknown scheme " + scheme);
}

bool EndPoint::IsKnownScheme(const std::string& url) {
    const std::string scheme = Uri(url).Scheme();
    return scheme == "http" || scheme == "https" || scheme == "ws" || scheme == "wss";
}

std::shared_ptr<Request> EndPoint::Get(std::string_view path) const {
    return std::make_shared<Request>(Url + std::string(path), false);
}

std::shared_ptr<Request> EndPoint::Post(std::string_view path) const {
    return std::make_shared<Request>(Url + std::string(path), true);
}

TaskHandle EndPoint::ServiceTask(std::shared_ptr<Request> request, const Action<Response&>& callback) {
    return Wait(Service(std::move(request), callback));
}

TaskHandle EndPoint::Wait(int requestId) {
    return StartTask(
        [this, requestId]() -> Task {
            while (!IsDone(requestId)) co_await NextFrame();
        },
        this);
}

void EndPoint::RPC(const std::string& name, const List&, const Action<std::string, Value>&) {
    throw std::logic_error("remote calls need a websocket: " + name + " of " + Url);
}

bool EndPoint::HasInternetConnectivity() {
    return GetNetworkKind() != NetworkKind::None;
}

}  // namespace QZ::Lumox
