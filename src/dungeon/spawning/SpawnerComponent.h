#pragma once

#include "dungeon/spawning/SpawnerLocationComponent.h"

#include <memory>

namespace game {

class CharacterModel;
class ISpawningLogic;
struct LevelStartEvent;

ENUM(eSpawnTriggerType, Automatic = 0, Manual)
ENUM(eSpawnerType, MonsterSet = 0, Character, Boss)

/// Puts one enemy at each of its locations, which are components on its child objects. An automatic spawner does it
/// when a player comes near, a manual one when a level script says so, and both only once.
///
/// Only the host of a real-time session spawns; the other clients are informed of each enemy through its location.
class SpawnerComponent : public BaseComponent, public QZ::Replication::IOwnerCallsOnly {
    DESCRIBE(SpawnerComponent, BaseComponent)
public:
    static constexpr std::string_view kPeerMethods = "SetHasSpawnedOnceRPC";

    SpawnerComponent();
    ~SpawnerComponent() override;

    eSpawnTriggerType spawnTriggerType = eSpawnTriggerType::Automatic;
    /// The distance of a player at which it spawns, in world units.
    float spawnRadius = 0;

    /// Called on every client, after each enemy was set up.
    Delegate<void(SpawnerComponent&, SceneObject& enemy)> onSpawnEnemy;
    /// Called at the end of a run, with the number of living enemies.
    Delegate<void(SpawnerComponent&, int enemiesSpawned)> onEnemiesSpawned;
    /// The last living enemy is dead.
    Delegate<void()> onEnemiesCleared;

    /// Replaces the replication views of the spawner and its locations.
    virtual void Initialize();

    eSpawnerType SpawnerType() const { return _spawnerType; }
    void SetSpawnerType(eSpawnerType type) { _spawnerType = type; }
    /// For a spawner of the type Character: the characters to spawn, in this order.
    const std::vector<int32_t>& CharactersSpawnedIDs() const { return _locationsCharacterModelIDs; }
    void SetCharactersSpawnedIDs(std::vector<int32_t> ids) { _locationsCharacterModelIDs = std::move(ids); }
    int MinCount() const { return _minCount; }
    int MaxCount() const { return _maxCount; }
    int MinSingleDR() const { return _minimumSingleDifficultyRating; }
    int MaxSingleDR() const { return _maximumSingleDifficultyRating; }
    /// The value of the spawner's difficulty rating; without a name, that of the last rating. 0 if there is none.
    int GetDR() const;

    /// May be null.
    ISpawningLogic* SpawningLogic() const { return _spawningLogic.get(); }
    void SetSpawningLogic(std::unique_ptr<ISpawningLogic> logic);

    /// The trigger of manual spawners. Returns the number of living enemies, which is still 0 when a run begins: the
    /// enemies come in the next frames.
    int SpawnEnemies();
    /// Spawns again, regardless of the trigger and of enemies that are still alive.
    void ForceSpawnEnemies(eSpawnAnimation spawnAnimation);
    bool CanSpawn() const { return !_isCurrentlySpawning && !_hasSpawnedOnce && _enemyCount == 0; }
    bool HasSpawnedOnce() const { return _hasSpawnedOnce; }

    /// Sorted by their objects' names.
    const std::vector<Ref<SpawnerLocationComponent>>& GetLocations() const { return _locations; }
    /// The living enemies of all locations.
    std::vector<EnemyController*> GetSpawnedEnemies() const;

    /// Called by a location when one of its enemies was destroyed.
    void OnEnemyKilled();

    void SetHasSpawnedOnceRPC(bool hasSpawned) { _hasSpawnedOnce = hasSpawned; }

    void OnCreated() override;
    void OnEnabled() override;
    /// Ends the run, if there is one.
    void OnDisabled() override;

private:
    void InitializeLogic();
    void SetHasSpawnedOnce(bool hasSpawned);

    void CheckEnemies();
    void CheckForEnemyAggro();
    bool IsPlayerClose() const;
    Task SafeSpawnEnemies();
    Task AnnounceEndOfRun();
    /// False if there are no more enemies to spawn.
    bool TrySpawn(SpawnerLocationComponent& location);

    void OnLevelStart(const LevelStartEvent& event);
    void OnSpawned(SceneObject& enemy, SpawnerLocationComponent& location);

    // Set by the level
    eSpawnerType _spawnerType = eSpawnerType::MonsterSet;
    std::vector<int32_t> _locationsCharacterModelIDs;
    /// Converted to ids when the component is created.
    std::vector<Ref<CharacterModel>> _locationsCharacterModels;
    eSpawnAnimation _spawnAnimationIndex = eSpawnAnimation::None;
    bool _playSpawnEffects = false;
    std::string _difficultyRatingName;
    int _minCount = 1;
    int _maxCount = 1;
    int _minimumSingleDifficultyRating = 1;
    int _maximumSingleDifficultyRating = 100;

    std::vector<Ref<SpawnerLocationComponent>> _locations;
    std::unique_ptr<ISpawningLogic> _spawningLogic;
    bool _isLevelStarted = false;
    bool _areEnemiesAggroed = false;
    bool _isCurrentlySpawning = false;
    bool _hasSpawnedOnce = false;
    /// The number of enemies that exist.
    int _enemyCount = 0;
};

}  // namespace game
