#pragma once

#include "engine/base/Ref.h"
#include "service/EndPoint.h"

#include <string>

namespace QZ::Lumox {

struct SimulatedRPCData {
    List args;
    std::string error = {};
    Value obj = {};
};

/// Plays the server for an EndPointSimulator: a component of the scene, for example.
class SimulatorListener {
public:
    virtual ~SimulatorListener() = default;
    /// Fills in the response, which counts as failed at first.
    virtual void HandleRequest(Response& response) = 0;
    virtual void HandleRPC(SimulatedRPCData& data) = 0;
};

/// Answers requests inside the program, at once, through its listener. Without one they get no answer.
class EndPointSimulator : public EndPoint {
public:
    using EndPoint::EndPoint;

    void RegisterListener(SimulatorListener* value) { listener = value; }

    int Service(std::shared_ptr<Request> request, const Action<Response&>& callback) override;
    bool IsDone(int) const override { return true; }
    void RPC(const std::string& name, const List& arguments, const Action<std::string, Value>& callback) override;

private:
    Ref<SimulatorListener> listener;
};

}  // namespace QZ::Lumox
