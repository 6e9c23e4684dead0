/*
 * Decides when a spawner runs and hands one enemy to each location. The host's poll in
 * CheckEnemies, a script's SpawnEnemies or a forced call starts SafeSpawnEnemies, which visits one
 * location per frame; TrySpawn asks the spawning logic for the next model and passes it to the
 * location. The location reports back through OnSpawned and OnEnemyKilled, which move the enemy
 * count up and down. That count, the running flag and the flag for a finished run together decide
 * in CanSpawn whether a normal run may begin.
 */
#include "dungeon/spawning/SpawnerComponent.h"

#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/data/Catalogs.h"
#include "characters/data/DifficultyRatings.h"
#include "characters/network/NetworkOwnershipComponent.h"
#include "core/runtime/Debug.h"
#include "dungeon/items/ModelIds.h"
#include "dungeon/spawning/ServerSpawning.h"
#include "dungeon/spawning/SpecificGroupSpawning.h"
#include "engine/base/Describe.h"
#include "realtime/Replication.h"
#include "shell/events/EventManager.h"
#include "shell/events/LevelEvents.h"
#include "shell/pools/ObjectManager.h"
#include "shell/util/geometry/GeometryUtils.h"
#include "shell/util/objects/ComponentUpdate.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(SpawnerComponent, spawnTriggerType, spawnRadius, _spawnerType, _locationsCharacterModelIDs,
                 _locationsCharacterModels, _spawnAnimationIndex, _playSpawnEffects, _difficultyRatingName, _minCount,
                 _maxCount, _minimumSingleDifficultyRating, _maximumSingleDifficultyRating, SetHasSpawnedOnceRPC)

constexpr int kChecksPerSecond = 3;

// Defined here because the header only declares ISpawningLogic, and the unique_ptr needs the
// complete type to delete it.
SpawnerComponent::SpawnerComponent() = default;
SpawnerComponent::~SpawnerComponent() = default;

void SpawnerComponent::OnCreated() {
    ReplicationView::Observe(*this);
    for (auto* location : GetSceneObject().GetAllBelow<SpawnerLocationComponent>()) _locations.emplace_back(location);
    // The order of names decides who stands where: children created as B, A, C are filled as A, B,
    // C. Equal names keep the order in which they were found.
    std::ranges::stable_sort(_locations, {}, [](const auto& location) { return location->GetName(); });
    for (const auto& location : _locations) location->onSpawned.Add(this, &SpawnerComponent::OnSpawned);
    EventManager::AddListener(this, &SpawnerComponent::OnLevelStart);
    // Before InitializeLogic, which only reads the ids and would spawn nobody otherwise.
    TakeIds(_locationsCharacterModels, _locationsCharacterModelIDs, "character", GetName());
    InitializeLogic();
}

void SpawnerComponent::OnEnabled() {
    ComponentUpdateManager::StartUpdate(*this, {this, &SpawnerComponent::CheckEnemies}, kChecksPerSecond);
}

void SpawnerComponent::OnDisabled() {
    // They go on if only the component is disabled, and a second run could begin beside the first.
    StopTasks();
    // A stopped run never reaches its own last line, so without this CanSpawn would stay false
    // after the component is enabled again.
    _isCurrentlySpawning = false;
}

void SpawnerComponent::Initialize() {
    ReplicationView::Renew(*this);
    for (const auto& location : _locations) {
        if (location) location->Initialize();
    }
}

void SpawnerComponent::InitializeLogic() {
    // The other types get no logic here. Until SetSpawningLogic supplies one, TrySpawn finds no
    // model and the run ends at its first location.
    if (_spawnerType != eSpawnerType::Character) return;
    std::vector<CharacterModel*> characters;
    for (const int32_t id : _locationsCharacterModelIDs) {
        characters.push_back(CharacterCatalog::Instance().GetModel(id));
        if (characters.back()) ObjectManager::Preload(characters.back()->ResourcePrefabName());
    }
    // A logic that was set earlier stays; the ids above are preloaded all the same.
    if (!_spawningLogic) _spawningLogic = std::make_unique<SpecificGroupSpawning>(characters);
}

void SpawnerComponent::SetSpawningLogic(std::unique_ptr<ISpawningLogic> logic) {
    _spawningLogic = std::move(logic);
}

int SpawnerComponent::GetDR() const {
    int value = 0;
    // The loop doesn't stop at a match, so the last matching rating counts, and with an empty name
    // each one matches.
    DifficultyRatings::Instance().ForEachModel([&](const DifficultyRatingModel& rating) {
        if (_difficultyRatingName.empty() || rating.name == _difficultyRatingName) value = rating.value;
    });
    return value;
}

std::vector<EnemyController*> SpawnerComponent::GetSpawnedEnemies() const {
    std::vector<EnemyController*> enemies;
    for (const auto& location : _locations) {
        if (!location) continue;
        for (const auto& enemy : location->SpawnedEnemies()) {
            if (enemy) enemies.push_back(enemy.Get());
        }
    }
    return enemies;
}

// When to spawn

void SpawnerComponent::OnLevelStart(const LevelStartEvent&) {
    _isLevelStarted = true;
}

void SpawnerComponent::CheckEnemies() {
    if (!Replication::IsHost() || !_isLevelStarted) return;
    CheckForEnemyAggro();
    if (spawnTriggerType == eSpawnTriggerType::Automatic && CanSpawn() && IsPlayerClose())
        StartTask(SafeSpawnEnemies());
}

bool SpawnerComponent::IsPlayerClose() const {
    const Vec3 position = GetSceneObject().GetPosition();
    return std::ranges::any_of(PlayerManager::sPlayerControllers(), [&](const auto& player) {
        // Comparing squares saves the root. With a radius of 5, a player 4 units away passes (16
        // <= 25) and one 10 units away doesn't (100 > 25); the edge itself counts as close.
        return GameUtils::GetDistSq(player->GetSceneObject().GetPosition(), position) <= spawnRadius * spawnRadius;
    });
}

void SpawnerComponent::CheckForEnemyAggro() {
    const bool isAggroed =
        std::ranges::any_of(GetSpawnedEnemies(), [](const EnemyController* enemy) { return enemy->AttackTarget(); });
    // The event is raised on a change of the whole group. If one of two fighting enemies loses its
    // target, the group stays aggroed and nothing is raised.
    if (std::exchange(_areEnemiesAggroed, isAggroed) != isAggroed)
        EventManager::Raise(SpawnerEnemiesAggroEvent(&GetSceneObject(), isAggroed));
}

int SpawnerComponent::SpawnEnemies() {
    if (!Replication::IsHost()) return 0;
    if (spawnTriggerType != eSpawnTriggerType::Manual) {
        Debug::LogError("Spawner cannot be triggered because its trigger type is not set to Manual.");
        return 0;
    }
    if (CanSpawn()) StartTask(SafeSpawnEnemies());
    // The new run waits a frame before its first enemy, so this is the count from before it.
    return _enemyCount;
}

void SpawnerComponent::ForceSpawnEnemies(eSpawnAnimation spawnAnimation) {
    // TrySpawn passes over every location while this flag is set, so a repeated run would bring
    // nobody. The animation set below also stays for later runs.
    _hasSpawnedOnce = false;
    _spawnAnimationIndex = spawnAnimation;
    StartTask(SafeSpawnEnemies());
}

// Spawning

Task SpawnerComponent::SafeSpawnEnemies() {
    // Set before the first wait, so a second trigger in the same frame already finds CanSpawn
    // false.
    _isCurrentlySpawning = true;
    for (size_t i = 0; i < _locations.size(); ++i) {
        co_await NextFrame();
        // A destroyed location is passed over without using up an enemy. The first location for
        // which the logic has no model ends the run.
        if (_locations[i] && !TrySpawn(*_locations[i])) break;
    }
    // The run counts as done even if it ended early or brought nobody. The running flag falls
    // last, so listeners of onEnemiesSpawned can't start a normal run from their call.
    SetHasSpawnedOnce(true);
    StartTask(AnnounceEndOfRun());
    onEnemiesSpawned(*this, _enemyCount);
    _isCurrentlySpawning = false;
}

// A separate task, so the event comes a frame after onEnemiesSpawned and doesn't hold up the end
// of the run.
Task SpawnerComponent::AnnounceEndOfRun() {
    co_await NextFrame();
    EventManager::Raise(SpawnerFinishedSpawningEvent(&GetSceneObject()));
}

bool SpawnerComponent::TrySpawn(SpawnerLocationComponent& location) {
    // Another run has ended meanwhile.
    if (_hasSpawnedOnce) return true;
    CharacterModel* model = nullptr;
    SpawnCombination::ServerData serverData;
    // The server's logic is asked for data instead of a model, because its GetModelToSpawn returns
    // null. After its last enemy the data are null, the model stays null and the run ends.
    if (auto* server = dynamic_cast<ServerSpawning*>(_spawningLogic.get())) {
        serverData = server->GetCharacterDataToSpawn();
        if (serverData) model = CharacterCatalog::Instance().GetModel(serverData->CharacterId);
    } else {
        Debug::LogError("Using local DR spawning logic");
        if (_spawningLogic) model = _spawningLogic->GetModelToSpawn();
    }
    if (!model) return false;
    location.Spawn(*model, _spawnAnimationIndex, _playSpawnEffects, serverData);
    return true;
}

// Reached on the host and, through the location's RPC, on its peers, so each keeps its own count.
// The count rises first, so listeners already see the new enemy in it.
void SpawnerComponent::OnSpawned(SceneObject& enemy, SpawnerLocationComponent&) {
    ++_enemyCount;
    onSpawnEnemy(*this, enemy);
}

void SpawnerComponent::OnEnemyKilled() {
    if (--_enemyCount != 0) return;
    onEnemiesCleared();
    AllSpawnerEnemiesKilledEvent event;
    event.spawner = &GetSceneObject();
    EventManager::Raise(event);
}

// The owner decides and tells the others, so that HasSpawnedOnce gives the same answer there; a
// call on a client that doesn't own the object changes nothing.
void SpawnerComponent::SetHasSpawnedOnce(bool hasSpawned) {
    if (!NetworkOwnershipComponent::IsGameObjectLocallyOwned(GetSceneObject())) return;
    _hasSpawnedOnce = hasSpawned;
    CallOthers(*this, "SetHasSpawnedOnceRPC", hasSpawned);
}

}  // namespace game
