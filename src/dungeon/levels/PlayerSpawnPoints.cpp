/*
 * Picks the local player's start position and removes the visible markers of spawn points when the
 * level starts.
 */
#include "dungeon/levels/PlayerSpawnPoints.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Renderer.h"
#include "realtime/Replication.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(PlayerSpawnPoints, spawnPoints)
DESCRIBE_MEMBERS(PlayerSpawnPoint)

SceneObject* PlayerSpawnPoints::GetLocalSpawnPoint() const {
    if (spawnPoints.empty()) return nullptr;
    const auto last = static_cast<int32_t>(spawnPoints.size()) - 1;
    // With three points, the player index 5 gives the last one, 2, and a negative index gives 0.
    return spawnPoints[std::clamp(Replication::LocalPlayerIndex(), 0, last)].Get();
}

void PlayerSpawnPoint::OnStarted() {
    // A renderer on the spawn point itself is only disabled, since destroying its object would
    // remove the spawn point too.
    if (auto* marker = GetSceneObject().Get<Renderer>()) marker->SetEnabled(false);
    else if (auto* markerBelow = GetSceneObject().GetBelow<Renderer>()) Destroy(&markerBelow->GetSceneObject());
}

}  // namespace game
