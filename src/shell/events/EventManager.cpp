/*
 * Carries events from the bus to the scripts' state machines, and raises events that came from the
 * host.
 */
#include "shell/events/EventManager.h"

#include "engine/base/text/Text.h"
#include "engine/graph/StateMachine.h"
#include "shell/events/ReplicatedEvent.h"

namespace game {

/// "CORVANE_OnDamageEvent": the scripts know no namespaces.
static std::string NameForScripts(const std::type_info& event) {
    // "game::BellRang" splits at each colon, and the last piece is the class.
    return "CORVANE_" + Split(NameOfType(event), ':').back();
}

void EventManager::SendToStateMachines(const std::type_info& event) {
    StateMachine::SendEventToAll(NameForScripts(event));
}

void EventManager::SendToStateMachines(const std::type_info& event, const std::vector<Ref<SceneObject>>& objects) {
    const std::string name = NameForScripts(event);
    for (auto& object : objects) {
        if (object) StateMachine::SendEventBelow(*object, name);
    }
}

void EventManager::OnReplicatedEventRPC(const ReplicatedEvent& event) {
    // Raise would drop the event on a guest, and on a host send it out again.
    event.RaiseHere();
}

}  // namespace game
