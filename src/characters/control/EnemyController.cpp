/*
 * Runs an enemy or other NPC: it builds the body, puts the AI graph to sleep or wakes it, picks
 * the best target and plays the boost dance. OnSpawn builds the character with the graph's state
 * machine still disabled; the end of the spawn animation or of a cinematic then wakes it through
 * SetAIAwake. While awake, a task looks for the best target at a fixed interval, and each change
 * is raised as an event and sent to the other clients. The client that owns the enemy decides; the
 * others follow its remote calls. Destroy stops the dance and restores the materials before the
 * rig returns to its pool.
 */
#include "characters/control/EnemyController.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/ControlEvents.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/data/AutoAttackSetModel.h"
#include "characters/headbars/HeadBars2D.h"
#include "characters/looks/CharacterVariant.h"
#include "characters/moves/MoveController.h"
#include "characters/moves/effects/FXHelper.h"
#include "characters/navigation/AStarPathfindingUtils.h"
#include "characters/network/NetworkOwnershipComponent.h"
#include "characters/stats/BaseStatsComponent.h"
#include "characters/stats/ConditionComponent.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/graph/StateMachine.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "realtime/Replication.h"
#include "render/particles/PSPoolManager.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/StoryEvents.h"
#include "shell/pools/ObjectManager.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

using GameUtils::GetDistSq;
using GameUtils::Square;

DESCRIBE_MEMBERS(EnemyController, fadeLength, SetBestTargetRPC, ClearBestTargetRPC)

/// The seconds between two searches for the best target.
constexpr float kThinkingInterval = 0.5f;
// Compared as a square, so a patrol point counts as too far when its squared distance exceeds 25.
constexpr float kLongestPatrolStep = 5;
constexpr const char* kDanceEffect = "fx_kg_zengyi";

// Filled by OnEnabled and emptied by OnDisabled, so disabled enemies are not listed.
static Global<std::vector<Ref<EnemyController>>> enabledEnemies;

const std::vector<Ref<EnemyController>>& EnemyManager::sEnemyControllers() {
    return *enabledEnemies;
}

void EnemyController::OnCreated() {
    // Has to come first: it sets _targetingComponent, which is used unchecked below.
    Super::OnCreated();
    // The views of an enemy go to the player who fights it, and to the host when their owner leaves the session.
    for (auto* view : GetSceneObject().GetAll<ReplicationView>())
        view->migrationSynchronization = QZ::Replication::NetworkMigrationSynchronization::Host;
    _fsm = GetSceneObject().Get<StateMachine>();
    // The graph stays off until SetAIAwake, so the enemy does not act during its spawn animation.
    if (_fsm) _fsm->SetEnabled(false);
    _conditionComponent = GetSceneObject().Get<ConditionComponent>();
    EventManager::AddListener(this, &EnemyController::OnSpawnAnimationEnded);
    EventManager::AddListener(this, &EnemyController::OnActivateBuffListener);
    _targetingComponent->OnAttackTargetDeath.Add(this, &EnemyController::OnTargetDeath);
    _targetingComponent->OnAttackTargetChanged.Add(this, &EnemyController::OnTargetChanged);
}

void EnemyController::OnEnabled() {
    enabledEnemies->push_back(this);
    // Unlike the listeners added in OnCreated, this one is tied to the enabled state, so a
    // disabled enemy is not woken by the end of a cinematic.
    EventManager::AddListener(this, &EnemyController::OnCinematicEvent);
}

void EnemyController::OnDisabled() {
    std::erase(*enabledEnemies, this);
    EventManager::RemoveListener(this, &EnemyController::OnCinematicEvent);
    Super::OnDisabled();
}

void EnemyController::OnDestroyed() {
    engine::Destroy(_deathMaterial.Get());
    SetBarHudState(eHeadBarHud::PlayerHeadBarHud, {}, false);
    Super::OnDestroyed();
}

// The character

void EnemyController::OnSpawn(CharacterModel* characterModel, ISpawnerLocation* parentSpawnerLoc,
                              int spawnAnimationIndex, bool playEffect) {
    _parentSpawnerLoc = parentSpawnerLoc;
    _characterModel = characterModel;
    // Recorded before the model is checked, so an NPC without a body has a spawn location too.
    m_SpawnLocation = GetPosition();
    if (!characterModel) return LogError(GetName() + " has no character model and stays without a body");
    Guarded("spawning an NPC", [&] { BuildCharacter(spawnAnimationIndex, playEffect); });
}

void EnemyController::BuildCharacter(int spawnAnimationIndex, bool playEffect) {
    const std::string templateName = _characterModel->ResourcePrefabNameMain();
    CharacterVariant& variant = AdoptVariant(ObjectManager::GetNext(templateName, GetPosition()), templateName);
    // Creates the character that AdoptRig takes from the variant; without one AdoptRig throws.
    variant.InstantiateCharacter();
    _renderer = AdoptRig(variant, templateName).GetBelow<Renderer>();
    if (_characterModel->resourceDirectory == eResourceDirectory::Enemies) PrepareDeathMaterial();
    SpawnCharacter("Player", spawnAnimationIndex, playEffect);
    // Loads the model's graph, but does not enable the state machine; that is left to SetAIAwake.
    RunGraph(true);
    // Reset directly, with neither an event nor a remote call.
    _bestTarget = nullptr;
    _characterComponent->UseAdvancedLocomotionAnimation = _characterModel->team == eTeamId::Interactable;
}

void EnemyController::PrepareDeathMaterial() {
    if (!_renderer || _renderer->sharedMaterials.empty()) return;
    const Ref<Material> shared = _renderer->sharedMaterials.front();
    // A shader that already ends in "-Alpha" needs no variant, and the suffix would otherwise be
    // added twice.
    if (!shared || shared->shaderName.ends_with("-Alpha")) return;
    _originalMaterial = shared;
    // The copy is only prepared here; the renderer keeps the shared material, which other
    // characters may use as well. A shader "Toon" becomes "Toon-Alpha" on the copy alone.
    _deathMaterial = &shared->Copy(shared->GetName() + " (Death)");
    _deathMaterial->shaderName += "-Alpha";
    _deathMaterial->keywords = {"DEATH_ON"};
}

void EnemyController::CleanupMaterials() {
    // The rig goes back to a pool, so it must not keep a reference to the death material that is
    // destroyed next.
    if (_renderer && _originalMaterial && !_renderer->sharedMaterials.empty())
        _renderer->sharedMaterials.front() = _originalMaterial;
    engine::Destroy(_deathMaterial.Get());
    _deathMaterial = nullptr;
}

void EnemyController::Destroy() {
    danceTask.Stop();
    // A stopped dance does not reach its own clean-up, so its effect is ended here, while the rig
    // and its FXHelper are still attached.
    PlayDanceFX(false);
    CleanupMaterials();
    RecycleCharacter();
    engine::Destroy(&GetSceneObject());
    // Listeners are told last, after the rig has been given back, so they should not count on a
    // body.
    onDestroy(*this);
}

void EnemyController::SetRole(std::string role) {
    _role = std::move(role);
    auto* box = GetSceneObject().Get<BoxCollider>();
    if (_role != "w_boss" || !box) return;
    // The box stands on the object's origin: with a heightOffset of 1 it is 6 high and centred at
    // 3, so it reaches from 0 to 6. In depth it reaches from -1.875 to -0.125.
    box->size = {4, 5 + (Model() ? Model()->heightOffset : 0), 1.75f};
    box->centre = {0, box->size.y / 2, -1};
}

const std::string& EnemyController::Name() {
    // The name is kept from the first call on, so a later renaming of the object does not show
    // here.
    if (_cachedName.empty()) _cachedName = GetName();
    return _cachedName;
}

void EnemyController::SetNpcName(const std::string& sceneName) {
    // The names mark a line break with "/n", which is turned into a real one for the head bar.
    const std::string name = Replace(SceneTemplateManager::GetNPCName(sceneName, _role, GetName()), "/n", "\n");
    SetBarHudState(eHeadBarHud::PlayerHeadBarHud, Table{{"Name", name}, {"Role", _role}}, true);
}

SceneObject* EnemyController::Body() const {
    // The search has to find hidden objects too, since AppearBody looks up the body that
    // DisAppearBody has switched off.
    const auto* animator = GetSceneObject().GetBelow<Animator>(Search::All);
    return animator ? &animator->GetSceneObject() : nullptr;
}

bool EnemyController::IsBodyActive() const {
    return Body() && Body()->IsActive();
}

void EnemyController::AppearBody() {
    if (SceneObject* body = Body()) body->SetActive(true);
    RunGraph(true);
}

void EnemyController::DisAppearBody() {
    if (SceneObject* body = Body()) body->SetActive(false);
    // The graph is unloaded along with the hidden body; AppearBody starts it again from the
    // beginning.
    RunGraph(false);
}

void EnemyController::DoAppearingWay() {
    if (auto* pools = PSPoolManager::Instance()) pools->PlayAt("fx_RewardChest", GetSceneObject().GetLocalPosition());
    AppearBody();
}

// Sleeping and waking

void EnemyController::RunGraph(bool run) {
    // Restarting with null leaves the state machine without a graph. That happens when run is
    // false, and also when there is no model.
    if (_fsm) _fsm->Restart(run && Model() ? Model()->AITrigger() : nullptr);
}

void EnemyController::SetAIAwake(bool isAwake) {
    // Repeated calls with the same state change nothing, so the graph is not restarted and no
    // second search task is started.
    const bool changes = _fsm && _fsm->IsEnabled() != isAwake;
    if (changes && isAwake) {
        _fsm->SetEnabled(true);
        RunGraph(true);
        // Raised after the restart, so that the fresh graph learns of a target that was kept while
        // it slept.
        RaiseTargetChanged(BestTarget(), nullptr);
        bestTargetTask = StartTask(WatchForBestTarget());
    } else if (changes) {
        // Raised while the state machine is still enabled, so the graph can react to losing its
        // target. _bestTarget itself is kept for the next waking.
        RaiseTargetChanged(nullptr, BestTarget());
        _fsm->SetEnabled(false);
        bestTargetTask.Stop();
    }
    // Raised on each waking call, even if the AI was awake already or there is no state machine.
    if (isAwake) onAiStarted(*this);
}

void EnemyController::OnSpawnAnimationEnded(const SpawnEndedEvent& event) {
    // The event is raised for all characters, hence the check that it concerns this one.
    if (event.instigator == &GetSceneObject() && GetSceneObject().IsActiveInTree()) SetAIAwake(true);
}

void EnemyController::OnCinematicEvent(const CinematicEvent& event) {
    // Cinematics that allow normal behaviour are ignored. For the others, the ending wakes the AI
    // and any other event type puts it to sleep.
    if (!event.switches.AllowNormalNPCBehaviour) SetAIAwake(event.type == CinematicEvent::eType::ending);
}

// Functions for the AI graph

bool EnemyController::IsLocallyOwned() const {
    return NetworkOwnershipComponent::IsGameObjectLocallyOwned(GetSceneObject());
}

bool EnemyController::CanThink() const {
    // An enemy without a ConditionComponent counts as free to act; the same holds in CanMove and
    // CanFireAbilityOn.
    return IsLocallyOwned() && (!_conditionComponent || _conditionComponent->CanUseCombat());
}

bool EnemyController::CanMove() const {
    return !_conditionComponent || _conditionComponent->CanMove();
}

bool EnemyController::CanFireAbilityOn(IAbility& ability, SceneObject* target, const std::optional<Vec3>& position) {
    // One ability at a time: while another is waiting, each new one is refused, even if it is
    // ready.
    if (!ability.IsReadyToCast(target, position) || _isAbilityWaiting) return false;
    if (!_characterComponent->IsIdle() && !_characterComponent->IsAttacking()) return false;
    return !_conditionComponent || _conditionComponent->CanUseAbilities();
}

SceneObject* EnemyController::AttackTarget() const {
    return _targetingComponent->AttackTarget();
}

void EnemyController::SetAttackTarget(SceneObject* target) {
    // Like the movement and state setters below, this silently does nothing on a client that does
    // not own the enemy, so callers need not check.
    if (IsLocallyOwned()) _targetingComponent->SetAttackTarget(target);
}

void EnemyController::MoveToPosition(const Vec3& position) {
    if (IsLocallyOwned()) _targetingComponent->SetMovementTargetNoRPC(position, true);
}

void EnemyController::Stop() {
    if (IsLocallyOwned()) _targetingComponent->SetMovementTargetNoRPC(std::nullopt, true);
}

void EnemyController::SetCharacterState(eCampaignCharacterState state) {
    if (IsLocallyOwned()) _characterComponent->ChangeState(state);
}

float EnemyController::GetAttackRange() const {
    return Model() && Model()->autoAttack ? Model()->autoAttack->range : 0;
}

bool EnemyController::GetBestRangedPosition(const Vec3& targetLocation, Vec3& bestTarget) const {
    using namespace AStarPathfindingUtils;
    // Stays the answer if no point qualifies; the caller learns of that from the false result.
    bestTarget = GetPosition();
    float farthest = 0;
    const float range = GetAttackRange();
    for (const Vec3& point : GetRandomPointsOnNavmesh(targetLocation, 4, range, range / 2)) {
        const float distance = GetDistSq(point, targetLocation);
        // Keeps the farthest point that has a clear view of the target. With squared distances 4,
        // 9 and 6, all visible, the second wins, and the third is dropped before the sight test is
        // made.
        if (distance <= farthest || !IsVisible(targetLocation, point, GetSimulator())) continue;
        farthest = distance;
        bestTarget = point;
    }
    return farthest > 0;
}

Vec3 EnemyController::GetBestPatrolPosition(const Vec3& targetLocation) const {
    using namespace AStarPathfindingUtils;
    const float range = GetAttackRange();
    const auto points = GetRandomPointsOnNavmesh(targetLocation, 1, range * 4, range * 2);
    // There is a single try: if the point is missing, too far from the enemy or out of the
    // target's sight, the enemy stays where it is until it is asked again.
    if (points.empty() || GetDistSq(points[0], GetPosition()) > Square(kLongestPatrolStep)) return GetPosition();
    return IsVisible(targetLocation, points[0], GetSimulator()) ? points[0] : GetPosition();
}

Vec3 EnemyController::GetBestEscapePosition() const {
    Vec3 position = GetPosition();
    for (const auto& player : PlayerManager::sPlayerControllers())
        position += GetPosition() - player->GetSceneObject().GetPosition();
    return position;
}

// The best target

Task EnemyController::WatchForBestTarget() {
    co_await EndOfFrame();
    while (true) {
        // Asked anew in each round, so the search pauses while the enemy is stunned or owned
        // elsewhere and resumes by itself. The loop has no end of its own; SetAIAwake stops the
        // task.
        if (CanThink()) UpdateBestTarget();
        co_await Seconds(kThinkingInterval);
    }
}

void EnemyController::UpdateBestTarget() {
    // The order of choice is the nearest living player in the detection area, then the current
    // target while it lives, even outside the area, and last the target of an ally.
    SceneObject* candidate = GetNearestTargetWithinDetectionArea();
    if (!candidate && BaseStatsComponent::IsLiving(_bestTarget)) candidate = BestTarget();
    if (!candidate) candidate = FindTargetOfAllies();
    // Only a real change is passed on, which spares the other clients a remote call in every
    // round.
    if (candidate != BestTarget()) SetBestTarget(candidate);
}

SceneObject* EnemyController::GetNearestTargetWithinDetectionArea() const {
    if (!Model()) return nullptr;
    SceneObject* nearest = nullptr;
    float leastDistance = Square(Model()->detectionArea);
    for (const auto& player : PlayerManager::sPlayerControllers()) {
        if (!BaseStatsComponent::IsLiving(&player->GetSceneObject())) continue;
        const float distance = GetDistSq(player->GetSceneObject().GetPosition(), GetPosition());
        // The first player may stand exactly on the edge: with a detection area of 6, a squared
        // distance of 36 still counts. After that a player must be strictly nearer, so on a tie
        // the earlier one stays.
        if (nearest ? distance >= leastDistance : distance > leastDistance) continue;
        nearest = &player->GetSceneObject();
        leastDistance = distance;
    }
    return nearest;
}

SceneObject* EnemyController::FindTargetOfAllies() const {
    if (!_parentSpawnerLoc) return nullptr;
    SceneObject* target = nullptr;
    for (const EnemyController* ally : _parentSpawnerLoc->GetSpawnerEnemies()) {
        // If several allies are attacking, the last one in the spawner's list decides.
        if (ally != this && ally->AttackTarget()) target = ally->AttackTarget();
    }
    return target;
}

void EnemyController::SetBestTarget(SceneObject* target) {
    if (!IsLocallyOwned()) return;
    // Applied here first, as the remote call reaches only the others.
    SetBestTargetFromRPC(target);
    if (target) CallOthers(*this, "SetBestTargetRPC", Replication::GetViewId(target));
    else CallOthers(*this, "ClearBestTargetRPC");
}

void EnemyController::SetBestTargetRPC(ViewId viewId) {
    // The owner keeps its own choice, even if a call from another client arrives.
    if (!IsLocallyOwned()) SetBestTargetFromRPC(Replication::GetObjectFromViewId(viewId));
}

void EnemyController::ClearBestTargetRPC() {
    if (!IsLocallyOwned()) SetBestTargetFromRPC(nullptr);
}

void EnemyController::SetBestTargetFromRPC(SceneObject* target) {
    const Ref<SceneObject> next = target;
    // Listeners run before _bestTarget changes, so BestTarget() still gives them the previous
    // target. The new one is held in a Ref until they are done.
    RaiseTargetChanged(target, BestTarget());
    _bestTarget = next;
}

void EnemyController::RaiseTargetChanged(SceneObject* newTarget, SceneObject* previousTarget) const {
    EventManager::Raise(
        TargetChangedEvent{.owner = &GetSceneObject(), .newTarget = newTarget, .previousTarget = previousTarget});
}

void EnemyController::OnTargetDeath(SceneObject*, bool) {
    // Read before the attack target is cleared in the next line, as it could not be compared with
    // _bestTarget afterwards.
    const Ref<SceneObject> dead = AttackTarget();
    _targetingComponent->SetAttackTarget(nullptr);
    RaiseTargetChanged(nullptr, BestTarget());
    // A best target other than the dead character is kept.
    if (dead == _bestTarget) SetBestTarget(nullptr);
}

void EnemyController::OnTargetChanged(SceneObject* newAttackTarget) {
    if (newAttackTarget) return;
    // The event makes the AI graph take up its best target again.
    if (CanThink()) RaiseTargetChanged(BestTarget(), BestTarget());
    else SetBestTarget(nullptr);
}

// Dancing

void EnemyController::SetNpcAction() {
    // From now on boost events make this NPC dance; without this call OnActivateBuffListener
    // ignores them.
    movementValid = true;
    DataLookupsCache::Instance().SearchDataByID("player.currentBuff.expireTime", movementExpireTime);
    if (QZ::Time::Now() < movementExpireTime) StartDancing();
}

void EnemyController::OnActivateBuffListener(const ActivateBuffEvent& event) {
    if (!movementValid) return;
    movementExpireTime = event.EndTS;
    StartDancing();
}

void EnemyController::StartDancing() {
    // Keeps two dances from driving the same animator when a boost is extended. The effect plays
    // on, since PlayDanceFX ignores the second start.
    danceTask.Stop();
    danceTask = StartTask(Dance());
}

Task EnemyController::Dance() {
    constexpr float kBlend = 0.2f;
    const Ref<MoveController> mc = GetSceneObject().GetBelow<MoveController>(Search::All);
    if (!mc) co_return;
    const auto rest = [&] {
        mc->TransitionTo(CombatantMoveState::kIdle);
        mc->CrossFade(MoveController::m_idle_hash, kBlend, 0, 0);
    };
    while (!mc->IsInitialized()) co_await NextFrame();

    PlayDanceFX(true);
    // The time is checked only between rounds, so a dance that began just before the boost expired
    // is played to its end, followed by the pause.
    while (movementExpireTime >= QZ::Time::Now()) {
        mc->TransitionTo(CombatantMoveState::kVictoryDance);
        mc->CrossFade("Base Layer.LobbyIdle.Lobby_dance" + ToText(GetRandom().Range(2, 5)), kBlend, 0, 0);
        // Until then the animator reports the state before the dance.
        co_await NextFrame();
        co_await NextFrame();
        while (mc->GetCurrentStateInfo().normalizedTime < 1) co_await NextFrame();
        rest();
        co_await Seconds(float(GetRandom().Range(1, 4)));
    }
    // After a full round the character is idle already; this covers a loop that never ran and a
    // state that changed during the pause.
    if (mc->CurrentState() != CombatantMoveState::kIdle) rest();
    PlayDanceFX(false);
    QZ::Debug::Log("has expire so stop dance");
}

void EnemyController::PlayDanceFX(bool isPlay) {
    // Calls that change nothing return here, so Destroy can switch the effect off without knowing
    // whether it was on.
    if (std::exchange(isActiveDanceFX, isPlay) == isPlay) return;
    auto* effects = GetSceneObject().GetBelow<MoveEditor::FXHelper>(Search::All);
    if (!effects) return;
    if (!isPlay) return effects->StopParticle(kDanceEffect, false);

    MoveEditor::ParticleEventProperties particle;
    particle._eventName = particle.ParticleName = particle.FlippedParticleName = kDanceEffect;
    // The effect has to last through the changes between dancing and idling, so it is ended by
    // PlayDanceFX(false) and not by the animation.
    particle._stopOnOverride = false;
    particle._stopOnExit = false;
    particle._offset = {0, 0.26f, -0.07f};
    particle._angles = {-16.3f, 0, 0};
    effects->PlayParticle(particle, true);
}

}  // namespace game
