/*
 * Hands requests and remote calls straight to the registered listener, which fills in the response
 * or the call's data. The callback runs before Service or RPC returns, so nothing is queued.
 */
#include "service/EndPointSimulator.h"

#include "engine/base/system/Log.h"

namespace QZ::Lumox {

int EndPointSimulator::Service(std::shared_ptr<Request> request, const Action<Response&>& callback) {
    if (listener) {
        Response response(std::move(request));
        listener->HandleRequest(response);
        callback(response);
    } else {
        LogWarning("Nobody answers " + request->uri().Path() + " while no simulation runs");
    }
    // There is no queue to look an id up in, and IsDone is true for any number.
    return -1;
}

void EndPointSimulator::RPC(const std::string& name, const List& arguments,
                            const Action<std::string, Value>& callback) {
    if (!listener) return LogWarning("The remote call " + name + " gets no answer: there is no simulator listener");
    SimulatedRPCData data{arguments};
    listener->HandleRPC(data);
    callback(data.error, data.obj);
}

}  // namespace QZ::Lumox
