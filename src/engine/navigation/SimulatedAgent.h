#pragma once

#include "engine/base/Ref.h"
#include "engine/navigation/Avoidance.h"

namespace engine {

class Simulator;

/// A component's agent, and its membership in the simulator of whichever level is loaded.
class SimulatedAgent {
public:
    /// Joins the active simulator, if it hasn't yet. False if there is none.
    bool Join();
    void Leave();

    AvoidanceAgent& operator*() const { return *agent; }
    AvoidanceAgent* operator->() const { return agent.get(); }

private:
    std::shared_ptr<AvoidanceAgent> agent = std::make_shared<AvoidanceAgent>();
    Ref<Simulator> simulator;
};

}  // namespace engine
