/*
 * Moves an agent from the simulator that it was in to the active one; Join changes nothing while
 * the active one stays the same.
 */
#include "engine/navigation/SimulatedAgent.h"

#include "engine/navigation/Simulator.h"

namespace engine {

bool SimulatedAgent::Join() {
    Simulator* active = Simulator::Find();
    if (simulator != active) {
        Leave();
        simulator = active;
        if (active) active->AddAgent(agent);
    }
    return active != nullptr;
}

void SimulatedAgent::Leave() {
    if (simulator) simulator->RemoveAgent(*agent);
    simulator = nullptr;
    agent->velocity = Vec3(0);
    agent->newVelocity = Vec3(0);
}

}  // namespace engine
