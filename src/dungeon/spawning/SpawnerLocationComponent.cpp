/*
 * Brings enemies into the world at a location and keeps the list of those still alive. For each
 * one it creates a replicated object, sends the view id to the peers and then runs the same
 * OnSpawn that the RPC runs there, so handlers, abilities and rewards are set up alike on all
 * sides. A death goes the other way: RemoveDead destroys the enemy after a delay, its onDestroy
 * reaches OnEnemyDies, and the spawner lowers its count. Transform replaces one enemy by several
 * and divides its rewards among them.
 */
#include "dungeon/spawning/SpawnerLocationComponent.h"

#include "characters/control/CharacterComponent.h"
#include "characters/data/Catalogs.h"
#include "characters/moves/animation/CampaignMoveController.h"
#include "characters/stats/BaseStatsComponent.h"
#include "content/assets/Assets.h"
#include "core/runtime/Debug.h"
#include "dungeon/abilities/AbilityComponent.h"
#include "dungeon/items/LootListModel.h"
#include "dungeon/items/ModelIds.h"
#include "dungeon/objects/RewardsComponent.h"
#include "dungeon/spawning/SpawnerComponent.h"
#include "engine/base/Describe.h"
#include "realtime/Replication.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/EventManager.h"
#include "shell/pools/ObjectManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(SpawnerLocationComponent, lootListIDs, lootLists, OnSpawnRPC, OnTransformRPC)

/// Enemies stand on the ground after their first step; from below it they would fall.
constexpr Vec3 kAboveGround{0, 0.5f, 0};
/// The seconds between two enemies that replace another one.
constexpr float kTransformInterval = 0.1f;
/// The seconds until a killed enemy disappears.
constexpr float kSecondsUntilGone = 2;

void SpawnerLocationComponent::OnCreated() {
    // The marker for level authors.
    if (!GetSceneObject().GetChildren().empty()) GetSceneObject().GetChildren().front()->SetActive(false);
    _enemyTemplate = QZ::Assets::Load<SceneObject>("EnemyCharacter");
    // The direct parent is the one place searched, so a location has to be an immediate child of
    // its spawner for its dead to be counted.
    if (const SceneObject* parent = GetSceneObject().GetParent()) _spawner = parent->Get<SpawnerComponent>();
    ReplicationView::Observe(*this);
    TakeIds(lootLists, lootListIDs, "loot list", GetName());
}

void SpawnerLocationComponent::Initialize() {
    ReplicationView::Renew(*this);
}

void SpawnerLocationComponent::OnStarted() {
    if (_enemyTemplate) ObjectManager::Pool(*_enemyTemplate);
}

// These are the enemies of the whole spawner, not just those of this location; without a spawner
// the list is empty.
std::vector<EnemyController*> SpawnerLocationComponent::GetSpawnerEnemies() const {
    return _spawner ? _spawner->GetSpawnedEnemies() : std::vector<EnemyController*>();
}

SceneObject* SpawnerLocationComponent::Instantiate(const Vec3& position, const Quat& rotation) const {
    return Replication::Instantiate(_enemyTemplate.Get(), position, rotation);
}

static QZ::Replication::RpcArgument ToArgument(const SpawnerLocationComponent::EnemyData& data) {
    using QZ::Replication::RpcArgument;
    // Data may be missing, as in a group chosen on the client; the peers then get an empty
    // argument.
    return data ? RpcArgument(*data) : RpcArgument();
}

bool SpawnerLocationComponent::Spawn(CharacterModel& model, eSpawnAnimation spawnAnimation, bool playEffect,
                                     const EnemyData& data) {
    if (!Replication::IsHost()) return false;
    const SceneObject& place = GetSceneObject();
    SceneObject* enemy = Instantiate(place.GetPosition() + kAboveGround, place.GetRotation());
    // The object has to exist before this call, because its view id is how the peers find their
    // copy of it.
    CallOthers(*this, "OnSpawnRPC", Replication::GetViewId(enemy), model.GetId(), spawnAnimation, playEffect,
               ToArgument(data));
    OnSpawn(enemy, model.GetId(), static_cast<int32_t>(spawnAnimation), playEffect, data);
    return true;
}

void SpawnerLocationComponent::OnSpawnRPC(ViewId enemy, int32_t modelId, int32_t spawnAnimation, bool playEffect,
                                          const EnemyData& data) {
    OnSpawn(Replication::GetObjectFromViewId(enemy), modelId, spawnAnimation, playEffect, data);
}

/// Lets a killed enemy fall, and destroys it a little later. The enemy runs this itself, since its spawner may be off.
static Task RemoveDead(EnemyController& enemy) {
    enemy.SetAIAwake(false);
    // An enemy without a target no longer counts as aggroed, although the spawner still lists it
    // until it is destroyed.
    enemy.SetAttackTarget(nullptr);
    enemy.SetCharacterState(eCampaignCharacterState::Idle);
    if (auto* moves = enemy.Character()->MoveController()) moves->SetDesiredState(CombatantMoveState::kDeath);
    co_await Seconds(kSecondsUntilGone);
    // This sets off onDestroy, and with it the spawner's count. Until then the dead enemy keeps
    // the spawner from being cleared.
    enemy.Destroy();
}

void SpawnerLocationComponent::OnSpawn(SceneObject* enemy, int32_t modelId, int32_t spawnAnimation, bool playEffect,
                                       const EnemyData& data) {
    // An RPC looks the object up by its view id, so a failed lookup ends here with an error,
    // before anything is listed or counted.
    if (!enemy) return Debug::LogError("EnemySpawnLogic::Trying to initialize null spawned enemy");
    enemy->SetActive(true);
    auto* controller = enemy->Get<EnemyController>();
    if (!controller) {
        Debug::LogError("EnemySpawnLogic::Update can't obtain EnemyController component from spawned enemy object");
        return;
    }
    // Both handlers are added before the controller's OnSpawn, so an AI that starts during that
    // call is heard too.
    controller->onAiStarted.Add(this, &SpawnerLocationComponent::OnChildAIStarted);
    controller->onDestroy.Add(this, &SpawnerLocationComponent::OnEnemyDies);
    CharacterModel* model = CharacterCatalog::Instance().GetModel(modelId);
    controller->OnSpawn(model, this, spawnAnimation, playEffect);
    // The model is looked up by id and may be null; abilities and the model's rewards are then
    // left out, but the enemy is still listed and announced.
    if (auto* abilities = enemy->Get<AbilityComponent>(); abilities && model) {
        abilities->Initialize(*model);
        abilities->LoadAndCreateAbilities();
    }
    // The handler belongs to the controller and starts the task on it, so the removal doesn't
    // depend on this location being active.
    if (auto* stats = enemy->Get<BaseStatsComponent>())
        stats->onDeath.Add({controller, [controller](auto&&...) { controller->StartTask(RemoveDead(*controller)); }});
    if (auto* rewards = enemy->Get<RewardsComponent>()) {
        if (model) rewards->Initialize(*model);
        if (data) rewards->SetServerData(data.get());
    }
    // Listed before onSpawned is called, so a listener that asks the spawner for its enemies
    // already finds this one.
    _spawnedEnemies.emplace_back(controller);
    onSpawned(*enemy, *this);
    // With an animation, its end wakes the enemy.
    if (spawnAnimation < 0) {
        SpawnEndedEvent event;
        event.instigator = enemy;
        EventManager::Raise(event);
    }
}

void SpawnerLocationComponent::OnChildAIStarted(EnemyController& enemy) {
    // Removes itself, so onAIsStarted is called at most once for each spawn, even if the enemy's
    // AI starts again later.
    enemy.onAiStarted.Remove(this, &SpawnerLocationComponent::OnChildAIStarted);
    onAIsStarted(*this);
}

void SpawnerLocationComponent::OnEnemyDies(EnemyController& enemy) {
    // Finds nothing if the enemy was transformed before, since OnTransform has taken it off the
    // list. The spawner is told in either case, because it still counts that enemy.
    std::erase(_spawnedEnemies, &enemy);
    if (_spawner) _spawner->OnEnemyKilled();
}

void SpawnerLocationComponent::Transform(SceneObject& sourceEnemy, eSpawnAnimation transformAnimation,
                                         std::vector<TransformData> transformData) {
    // The task runs up to its first wait at once, so the first replacement exists when this
    // returns.
    StartTask(Replace(&sourceEnemy, transformAnimation, std::move(transformData)));
}

/// Removes the enemy's rewards and divides them. Without data from the server, all shares are null.
static std::vector<SpawnerLocationComponent::EnemyData> TakeRewards(const SceneObject& enemy, size_t count) {
    std::vector<SpawnerLocationComponent::EnemyData> shares(count);
    auto* rewards = enemy.Get<RewardsComponent>();
    // With no replacements the enemy keeps its rewards, and nothing is divided by zero.
    if (!rewards || !rewards->PredeterminedCharacterData || count == 0) return shares;
    const auto parts = rewards->PredeterminedCharacterData->SplitNWays(static_cast<int>(count));
    for (size_t i = 0; i < count; ++i) shares[i] = std::make_shared<QZ::Lumox::SocketData::CharacterData>(parts[i]);
    // The source must not give what its replacements now carry; 10 XP split three ways leave it 0
    // and give them 3 each.
    rewards->SetServerData(nullptr);
    return shares;
}

// Takes the source as a Ref and the list by value, because the task outlives the call that started
// it.
Task SpawnerLocationComponent::Replace(Ref<SceneObject> sourceEnemy, eSpawnAnimation animation,
                                       std::vector<TransformData> transformData) {
    // Entries without a model go first, so the rewards are divided among those that really appear:
    // of four entries with one empty, each gets a third.
    std::erase_if(transformData, [](const TransformData& next) { return !next.characterModel; });
    std::vector<EnemyData> shares = TakeRewards(*sourceEnemy, transformData.size());
    // Read before the first wait, since the source may be destroyed between two replacements. The
    // peers still get its id then, and OnTransform accepts a null source.
    const ViewId sourceId = Replication::GetViewId(sourceEnemy.Get());
    for (size_t i = 0; i < transformData.size(); ++i) {
        const TransformData& next = transformData[i];
        const EnemyData& share = shares[i];
        SceneObject* enemy = Instantiate(next.position, next.rotation);
        const int32_t modelId = next.characterModel->GetId();
        CallOthers(*this, "OnTransformRPC", sourceId, Replication::GetViewId(enemy), modelId, animation,
                   ToArgument(share));
        OnTransform(sourceEnemy.Get(), enemy, modelId, static_cast<int32_t>(animation), share);
        // Three replacements appear after 0, 0.1 and 0.2 seconds.
        co_await Seconds(kTransformInterval);
    }
}

void SpawnerLocationComponent::OnTransformRPC(ViewId sourceEnemy, ViewId enemy, int32_t modelId, int32_t spawnAnimation,
                                              const EnemyData& data) {
    OnTransform(Replication::GetObjectFromViewId(sourceEnemy), Replication::GetObjectFromViewId(enemy), modelId,
                spawnAnimation, data);
}

void SpawnerLocationComponent::OnTransform(const SceneObject* sourceEnemy, SceneObject* enemy, int32_t modelId,
                                           int32_t spawnAnimation, const EnemyData& data) {
    // The spawner counts it until it is destroyed, but it isn't one of the living enemies any more.
    if (sourceEnemy) std::erase(_spawnedEnemies, sourceEnemy->Get<EnemyController>());
    // Replacements are set up and counted like any spawned enemy, but without the spawn effect.
    OnSpawn(enemy, modelId, spawnAnimation, false, data);
}

}  // namespace game
