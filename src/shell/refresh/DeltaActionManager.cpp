/*
 * Keeps the timed actions in the order they were added, processes them once per period and then
 * drops those that are finished.
 */
#include "shell/refresh/DeltaActionManager.h"

#include "core/runtime/Debug.h"

#include <algorithm>

namespace game {

void DeltaActionManager::AddAction(DeltaActionExcuter action) {
    QZ::Debug::Log("DeltaAction {0} is Start s={1} e={2} d={3}", action.id, action.start, action.end, action.delta);
    actions.push_back(std::make_shared<DeltaActionExcuter>(std::move(action)));
}

void DeltaActionManager::RemoveAction(std::string_view id) {
    const auto found = std::ranges::find(actions.rbegin(), actions.rend(), id, &DeltaActionExcuter::id);
    // The base of a reverse iterator is one past its element, hence the step back.
    if (found != actions.rend()) actions.erase(std::prev(found.base()));
}

// The copied shared pointers keep an action alive even if it removes itself while running.
void DeltaActionManager::Process() {
    // An action may add or remove others while it runs.
    for (const auto& action : std::vector(actions)) action->Process();
    std::erase_if(actions, [](const auto& action) { return action->NeedsDispose(); });
}

}  // namespace game
