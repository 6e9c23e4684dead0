/*
 * Puts a chosen enemy in front of the local player by way of an ordinary manual spawner with a
 * single location. The spawner is made at the first request and used again afterwards; each
 * request gives it a new one-enemy logic, moves it before the player, turns it to face them and
 * forces a run.
 */
#include "dungeon/spawning/SpawnerGroupLogic.h"

#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/navigation/AStarPathfindingUtils.h"
#include "dungeon/spawning/SpawnerComponent.h"
#include "dungeon/spawning/SpecificGroupSpawning.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(SpawnerGroupLogic)
DESCRIBE_MEMBERS(SpawnerHelper, sphereColor, linkColor, isDebugModeOn)

/// The enemy's distance in front of the player, and the tolerance.
constexpr float kDistance = 3;
constexpr float kMaxOffset = 10;

static SpawnerComponent& CreateSpawner() {
    // The spawner looks for its locations when it is created.
    auto& object = SceneObject::Create("DebugSpawner");
    object.SetActive(false);
    SceneObject::Create("Location", &object).Add<SpawnerLocationComponent>();
    auto& spawner = object.Add<SpawnerComponent>();
    spawner.SetSpawnerType(eSpawnerType::Character);
    spawner.spawnTriggerType = eSpawnTriggerType::Manual;
    object.SetActive(true);
    return spawner;
}

static Vec3 FindPlaceBefore(const SceneObject& player) {
    const Vec3 origin = player.GetPosition() + player.GetForward() * kDistance;
    const auto points = AStarPathfindingUtils::GetRandomPointsOnNavmesh(origin, 1, kMaxOffset);
    // Without a point on the navmesh, the enemy appears where the player stands.
    return points.empty() ? player.GetPosition() : points.front();
}

Task SpawnerGroupLogic::SpawnEnemy(Ref<CharacterModel> characterModel) {
    co_await EndOfFrame();
    const SceneObject* player = PlayerManager::LocalPlayerGameObject();
    // Checked after the wait, since either may have gone by the end of the frame.
    if (!player || !characterModel) co_return;
    if (!_spawnerComponent) _spawnerComponent = &CreateSpawner();
    _spawnerComponent->SetSpawningLogic(
        std::make_unique<SpecificGroupSpawning>(std::vector<CharacterModel*>{characterModel.Get()}));

    SceneObject& spawner = _spawnerComponent->GetSceneObject();
    spawner.SetPosition(FindPlaceBefore(*player));
    spawner.LookAt(player->GetPosition());
    // Forced, because the spawner has already run after the first request and its earlier enemies
    // may still be alive.
    _spawnerComponent->ForceSpawnEnemies(eSpawnAnimation::None);
}

}  // namespace game
