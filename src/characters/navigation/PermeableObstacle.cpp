/*
 * Opens and closes areas of the navigation mesh by switching a NavmeshCut on the same object: the
 * area is closed while the cut is active. Enabling finds or adds that cut and enters the obstacle
 * in a shared list, through which SetAllPermeable reaches the enabled obstacles. The start of the
 * level then closes the area.
 */
#include "characters/navigation/PermeableObstacle.h"

#include "engine/base/Describe.h"
#include "engine/stage/contacts/Collider.h"
#include "shell/events/EventManager.h"

namespace game {

DESCRIBE_MEMBERS(PermeableObstacle, renderOnlyDuringNavGeneration, SetPermeable)

static Global<std::vector<Ref<PermeableObstacle>>> allObstacles;

const std::vector<Ref<PermeableObstacle>>& PermeableObstacle::sAllObstacles() {
    return *allObstacles;
}

void PermeableObstacle::SetAllPermeable(bool isPermeable) {
    for (const auto& obstacle : sAllObstacles()) obstacle->SetPermeable(isPermeable);
}

void PermeableObstacle::SetPermeable(bool isPermeable) {
    // Without effect while the obstacle is disabled, as OnDisabled drops the cut.
    if (_graphUpdate) _graphUpdate->isActive = !isPermeable;
}

void PermeableObstacle::OnEnabled() {
    SceneObject& object = GetSceneObject();
    _graphUpdate = object.Get<NavmeshCut>();
    if (!_graphUpdate) {
        _graphUpdate = &object.Add<NavmeshCut>();
        // A cut is active by default, so a new one is switched off to keep the area walkable until
        // the level starts.
        _graphUpdate->isActive = false;
        if (const auto* collider = object.Get<Collider>()) _graphUpdate->Cover(collider->GetBounds());
    }
    allObstacles->push_back(this);
    EventManager::AddListener(this, &PermeableObstacle::OnLevelStart);
}

void PermeableObstacle::OnDisabled() {
    EventManager::RemoveListener(this, &PermeableObstacle::OnLevelStart);
    std::erase(*allObstacles, this);
    _graphUpdate = nullptr;
}

void PermeableObstacle::OnLevelStart(const LevelStartEvent&) {
    if (renderOnlyDuringNavGeneration) renderOnlyDuringNavGeneration->SetActive(false);
    SetPermeable(false);
}

}  // namespace game
