/*
 * Passes an action's questions and events on to its machine, and drops events while that machine
 * isn't active.
 */
#include "engine/graph/GraphAction.h"

#include "engine/base/Describe.h"
#include "engine/graph/StateMachine.h"

namespace engine {

DESCRIBE_MEMBERS(GraphAction)

SceneObject& GraphAction::GetOwner() const {
    return machine->GetSceneObject();
}

void GraphAction::Fire(const std::string& event) {
    if (!event.empty() && machine->active) machine->SendEvent(event);
}

}  // namespace engine
