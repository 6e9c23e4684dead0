/*
 * Reduces a zone's alternative arrangements to one. When the group is created in the running game,
 * LoadDefaultSet takes the preset arrangement or picks one by weight, and SetInteractionSet
 * destroys the objects of the rest.
 */
#include "dungeon/quests/InteractionSet.h"

#include "dungeon/services/SocketData.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "engine/stage/looks/Renderer.h"
#include "shell/boot/GameEngine.h"

namespace game {

DESCRIBE_MEMBERS(InteractionSetComponent, selectionRequirements, _weight)
DESCRIBE_MEMBERS(InteractionSetGroupComponent, defaultInteractionSet)
DESCRIBE_MEMBERS(InteractionSetHelper, selectedObject)

std::string InteractionSetComponent::BaseName() const {
    return Replace(GetSceneObject().GetName(), activeTag, "");
}

void InteractionSetGroupComponent::OnCreated() {
    // For a level that the server has assembled, the server chooses the arrangement.
    if (GameEngine::IsAvailable() && !QZ::Lumox::LumoxSocketData()) LoadDefaultSet();
}

/// The arrangement with the highest weight; of several, the last. Null if all weights are negative.
static InteractionSetComponent* ChooseByWeight(const std::vector<InteractionSetComponent*>& sets) {
    InteractionSetComponent* chosen = nullptr;
    for (InteractionSetComponent* set : sets) {
        // Until one is chosen, the bar is 0. Weights of -1, 3, 3 and 1 skip the first, take the
        // second, replace it with the equal third and reject the last.
        if (set->Weight() >= (chosen ? chosen->Weight() : 0)) chosen = set;
    }
    return chosen;
}

void InteractionSetGroupComponent::LoadDefaultSet() {
    const auto sets = GetSceneObject().GetAllBelow<InteractionSetComponent>();
    if (sets.empty()) return;
    // The choice is stored, so a later call keeps it even if weights have changed.
    if (!defaultInteractionSet) defaultInteractionSet = ChooseByWeight(sets);
    // If all weights are negative, nothing is destroyed, whereas passing null on would remove
    // every arrangement.
    if (defaultInteractionSet) SetInteractionSet(defaultInteractionSet.Get());
}

void InteractionSetGroupComponent::SetInteractionSet(InteractionSetComponent* activeSet) {
    SceneObject& group = GetSceneObject();
    if (activeSet) {
        // Undoes a hiding by ShowInteractionSet, which may have left renderers disabled.
        for (Renderer* renderer : group.GetAllBelow<Renderer>()) renderer->SetEnabled(true);
    }
    for (InteractionSetComponent* set : group.GetAllBelow<InteractionSetComponent>(Search::All)) {
        if (set != activeSet) Destroy(&set->GetSceneObject());
    }
}

void InteractionSetHelper::ShowInteractionSet(bool show) {
    if (GameEngine::IsAvailable()) return;
    for (Renderer* renderer : GetSceneObject().GetAllBelow<Renderer>()) renderer->SetEnabled(show);
}

}  // namespace game
