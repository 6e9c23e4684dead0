#pragma once

#include "characters/control/EnemyController.h"
#include "dungeon/services/SocketData.h"
#include "engine/base/Enum.h"
#include "realtime/replication/IOwnerCallsOnly.h"

#include <memory>

namespace game {

class CharacterModel;
class LootListModel;
class SpawnerComponent;

/// The animation with which an enemy appears.
ENUM(eSpawnAnimation, None = -1, Default = 0, Transform = 1)

/// One of the enemies that replace another one.
struct TransformData {
    Ref<CharacterModel> characterModel;
    Vec3 position{0};
    Quat rotation = Quat();
};

/// A position at which a spawner creates its enemies. A component of a child of the spawner.
class SpawnerLocationComponent : public BaseComponent,
                                 public ISpawnerLocation,
                                 public QZ::Replication::IOwnerCallsOnly {
    DESCRIBE(SpawnerLocationComponent, BaseComponent)
public:
    static constexpr std::string_view kPeerMethods = "OnSpawnRPC, OnTransformRPC";

    using ViewId = QZ::Replication::ViewId;
    /// The experience and drops that the server has given to an enemy, or null.
    using EnemyData = std::shared_ptr<QZ::Lumox::SocketData::CharacterData>;

    /// Called on every client, after an enemy was set up here.
    Delegate<void(SceneObject& enemy, SpawnerLocationComponent&)> onSpawned;
    /// Called when the AI of one of its enemies was activated for the first time.
    Delegate<void(SpawnerLocationComponent&)> onAIsStarted;

    /// Replaces its replication view.
    void Initialize();

    /// Null if the parent object has none.
    SpawnerComponent* Spawner() const { return _spawner.Get(); }
    /// The enemies that were set up here and still exist.
    const std::vector<Ref<EnemyController>>& SpawnedEnemies() const { return _spawnedEnemies; }
    std::vector<EnemyController*> GetSpawnerEnemies() const override;
    const std::vector<int32_t>& LootListIDs() const { return lootListIDs; }

    /// Puts one enemy here, for all players of a session. False on a client that doesn't host.
    bool Spawn(CharacterModel& model, eSpawnAnimation spawnAnimation, bool playEffect, const EnemyData& data);
    /// Replaces an enemy by others, who share its drops and experience. Only for the client that owns the enemy.
    void Transform(SceneObject& sourceEnemy, eSpawnAnimation transformAnimation,
                   std::vector<TransformData> transformData);

    void OnSpawnRPC(ViewId enemy, int32_t modelId, int32_t spawnAnimation, bool playEffect, const EnemyData& data);
    void OnTransformRPC(ViewId sourceEnemy, ViewId enemy, int32_t modelId, int32_t spawnAnimation,
                        const EnemyData& data);

    void OnCreated() override;
    void OnStarted() override;

private:
    SceneObject* Instantiate(const Vec3& position, const Quat& rotation) const;
    Task Replace(Ref<SceneObject> sourceEnemy, eSpawnAnimation animation, std::vector<TransformData> transformData);
    void OnTransform(const SceneObject* sourceEnemy, SceneObject* enemy, int32_t modelId, int32_t spawnAnimation,
                     const EnemyData& data);
    void OnSpawn(SceneObject* enemy, int32_t modelId, int32_t spawnAnimation, bool playEffect, const EnemyData& data);
    void OnChildAIStarted(EnemyController& enemy);
    void OnEnemyDies(EnemyController& enemy);

    std::vector<int32_t> lootListIDs;
    /// Converted to ids when the component is created.
    std::vector<Ref<LootListModel>> lootLists;

    Ref<SpawnerComponent> _spawner;
    Ref<SceneObject> _enemyTemplate;
    std::vector<Ref<EnemyController>> _spawnedEnemies;
};

}  // namespace game
