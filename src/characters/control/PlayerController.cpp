/*
 * Builds a player's character from a pooled body, dresses it in the user's equipment and keeps it
 * registered while it is enabled. Both builds take the same path: the class name gives the model,
 * the model gives the template name, and the pooled body becomes the variant, is dressed, yields
 * the rig and is spawned. The local build starts once the controller's view is known, while other
 * players are built on request. Destroy runs the steps backwards, so that the body returns to the
 * pool before the object ends.
 */
#include "characters/control/PlayerController.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/CombatController.h"
#include "characters/control/EnemyController.h"
#include "characters/control/PlayerManager.h"
#include "characters/data/Catalogs.h"
#include "characters/looks/AvatarComponent.h"
#include "characters/looks/CharacterVariant.h"
#include "characters/looks/EconomyConstants.h"
#include "characters/looks/lookups/PlayerEquipmentDataLookup.h"
#include "characters/looks/lookups/PlayerLooks.h"
#include "characters/moves/MinerParts.h"
#include "characters/network/LevelOwnerComponent.h"
#include "characters/network/NetworkOwnershipComponent.h"
#include "characters/stats/BaseStatsComponent.h"
#include "engine/base/Describe.h"
#include "engine/stage/contacts/Collider.h"
#include "gamedata/AllianceHooks.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "realtime/GameListenerCorvane.h"
#include "realtime/Replication.h"
#include "realtime/session/Game.h"
#include "shell/hooks/SceneHooks.h"
#include "shell/pools/ObjectManager.h"
#include "shell/util/objects/ComponentUpdate.h"
#include "ui/common/heroes/BuddyAttributesManager.h"

#include <stdexcept>

namespace game {

DESCRIBE_MEMBERS(PlayerController, rangedAttackRange, meleeAttackRange, _isLocalPlayer, _pixie, _characterClass,
                 OnViewIdAllocated, CancelPreparingToCastRPC, OnReviveRPC, OnDeathFinished)

namespace {

// Both builds call this before they take a body from the pool, so an unknown class leaves no
// borrowed body behind.
CharacterModel& FindModel(const std::string& characterClass) {
    CharacterModel* model = CharacterCatalog::Instance().GetModel(characterClass);
    if (!model) throw std::runtime_error("There is no character model " + characterClass);
    return *model;
}

// Scores a pooled body by the parts that it shares with the wanted ones, matching both name and
// asset. If it wears Head "a" and Armor "b" and the table wants Head "a" and Armor "c", the score
// is 1. A body that has no dressed character yet scores 0 and can still be chosen.
size_t CountWorn(const SceneObject& body, const Table& partitions) {
    const auto* variant = body.Get<CharacterVariant>();
    const SceneObject* character = variant ? variant->CharacterInstance() : nullptr;
    const auto* avatar = character ? character->Get<AvatarComponent>() : nullptr;
    if (!avatar) return 0;
    return std::ranges::count_if(avatar->Partitions(), [&](const auto& worn) {
        const Value* wanted = partitions.Find(worn->Name);
        return wanted && wanted->ToText() == worn->AssetName;
    });
}

}  // namespace

// The delegate is created at the first call and shared by all controllers, so listeners can
// subscribe before a player exists.
Delegate<void(const Table&)>& PlayerController::onCollisionOpen() {
    static Global<Delegate<void(const Table&)>> callback;
    return *callback;
}

Delegate<void(const std::string&)>& PlayerController::onCollisionExit() {
    static Global<Delegate<void(const std::string&)>> callback;
    return *callback;
}

void PlayerController::OnCreated() {
    Super::OnCreated();
    _combatController = GetSceneObject().Get<CombatController>();
    _targetingComponent->OnMovementTargetChangeRequest.Add(this, &PlayerController::UpdateMovementReticle);
    _targetingComponent->OnAttackTargetChanged.Add(this, &PlayerController::UpdateAttackReticle);
    _targetingComponent->OnAttackTargetDeath.Add(this, &PlayerController::OnAttackTargetDeath);
    _characterComponent->UseAdvancedLocomotionAnimation = true;
    // A local game calls the handler directly. It passes the view that the handler compares with,
    // so the call gets through even if that view is null.
    if (Replication::IsLocalGame()) OnViewIdAllocated(ReplicationView::Observing(*this));
}

// The level owner is assigned here only if the character is already built, as when a player is
// enabled again. Otherwise BuildLocalCharacter assigns it near its end.
void PlayerController::OnEnabled() {
    GameListenerCorvane::Instance().PlayerLeftEvent.Add(this, &PlayerController::OnPlayerLeft);
    PlayerManager::RegisterPlayerController(*this);
    if (IsLocal()) ListenToInput(true);
    // The local player isn't known before the registration above.
    if (_isLocalPlayer && Model()) LevelOwnerComponent::AssignLevelOwner(GetSceneObject());
    ComponentUpdateManager::StartUpdate(*this, {this, &PlayerController::SlowUpdate}, 10);
}

void PlayerController::OnFrame() {
    UpdateInputHandler();
    reticles.Update(_targetingComponent->MovementTarget().has_value());
    // The avatar may become ready some frames after the build, so this is tried on each frame
    // until it succeeds once.
    if (_shouldSetHideColor && _avatar && _avatar->Ready()) {
        _avatar->KeepHideColor();
        _shouldSetHideColor = false;
    }
}

void PlayerController::OnDisabled() {
    // This isn't limited to the local player as in OnEnabled, so input ends whatever the
    // registration says.
    ListenToInput(false);
    GameListenerCorvane::Instance().PlayerLeftEvent.Remove(this, &PlayerController::OnPlayerLeft);
    PlayerManager::UnregisterPlayerController(*this);
    Super::OnDisabled();
    StopTasks();
}

void PlayerController::OnDestroyed() {
    // This reads the field rather than calling MinerMoveController, so no search starts during
    // destruction. After Destroy the field is null and the miner isn't told twice.
    if (_minerMoveController) _minerMoveController->OnMinerDestroy();
    Super::OnDestroyed();
}

void PlayerController::Destroy() {
    // The miner's component may be part of the rig, which the pool can lend to another character in this frame.
    if (auto* miner = MinerMoveController()) miner->OnMinerDestroy();
    // Without this, OnDestroyed could notify a component that by then belongs to another
    // character.
    _minerMoveController = nullptr;
    // The body must leave before the object is destroyed, or it would be lost to the pool.
    RecycleCharacter();
    engine::Destroy(&GetSceneObject());
}

bool PlayerController::IsDead() const {
    const auto* stats = GetSceneObject().Get<BaseStatsComponent>();
    // A character without stats counts as alive.
    return stats && !stats->IsAlive();
}

bool PlayerController::IsLocal() const {
    return PlayerManager::IsLocalPlayer(&GetSceneObject());
}

QZ::Lumox::Player* PlayerController::ReplicationPlayer() const {
    // Only the id is stored, so the player is looked up anew at each call and no pointer to a
    // session player is kept.
    return replicationPlayerId ? Replication::GetPlayer(*replicationPlayerId) : nullptr;
}

// The component is searched for until it is found and then remembered. A call before the rig
// exists therefore returns null without spoiling later calls. The local player is never searched.
IMinerMoveController* PlayerController::MinerMoveController() {
    if (!_minerMoveController && !_isLocalPlayer)
        _minerMoveController = GetSceneObject().GetBelow<IMinerMoveController>(Search::All);
    return _minerMoveController.Get();
}

void PlayerController::SetPlayerUid(int64_t value) {
    _playerUid = value;
    if (_isLocalPlayer) return;
    // UserId is handed over here together with the miner's id, so a value set later wouldn't reach
    // the equipment or the miner.
    if (auto* equipment = GetSceneObject().GetBelow<IMinerEquipment>(Search::All)) equipment->ShowMiner(UserId, value);
    if (auto* miner = MinerMoveController()) miner->SetMiner(UserId, value);
}

// Building the character

void PlayerController::OnViewIdAllocated(ReplicationView* view) {
    // The view may belong to another object, so it is compared with the one that observes this
    // controller.
    if (!_isLocalPlayer || view != ReplicationView::Observing(*this)) return;
    // A view whose viewId.p is 7 gives "Player7"; without a view the name is just "Player".
    GetSceneObject().SetName(view ? "Player" + ToText(view->viewId.p) : "Player");
    if (const auto* player = view ? view->instantiatorPlayer() : nullptr) {
        replicationPlayerId = player->PlayerId;
        _initialPlayerIndex = Replication::IsLocalGame() ? 0 : player->Index;
    }
    // Called again on each change of the owner, which gives the view a new id.
    if (!Model()) BuildLocalCharacter();
}

void PlayerController::BuildLocalCharacter() {
    SceneObject& object = GetSceneObject();
    const int64_t userid = PlayerLooks::GetLocalUserId();
    const std::string characterClass = BuddyAttributesManager::GetModelClass(userid);
    // This returns before a model is set, so the next change of the view id tries the build again.
    if (characterClass.empty()) return LogError("OnViewIdAllocated: classname not found for uid = " + ToText(userid));

    _characterModel = &FindModel(characterClass);
    const std::string templateName = _characterModel->PrefabNameFromGenderMain(Gender());
    CharacterVariant& variant = AdoptVariant(ObjectManager::GetNext(templateName, object.GetPosition()), templateName);
    variant.SyncLoad = true;
    variant.InstantiateCharacter(GetPartitionsData(userid));
    SceneObject& rig = AdoptRig(variant, templateName);
    SpawnCharacter("Enemy", -1, false);
    rig.SetActive(false);

    // Slimmer than other characters, so that taps beside the player reach the ground.
    if (auto* box = object.Get<BoxCollider>()) {
        box->size = {0.5f, 0.5f + _characterModel->heightOffset, 0.5f};
        // Half the height as the centre makes the box stand on the object's origin. A heightOffset
        // of 1.5 gives a height of 2 and a centre at 1.
        box->centre = {0, box->size.y / 2, 0};
    }
    // The markers belong to the player of this client alone. In a local game the index is 0.
    if (_initialPlayerIndex == Replication::LocalPlayerIndex()) reticles.Create(object, GetSceneHooks().isCampaign());
    // OnEnabled skips this while there is no model, so it has to follow the build.
    LevelOwnerComponent::AssignLevelOwner(object);
    _avatar = rig.Get<AvatarComponent>();
    _shouldSetHideColor = !PlayerLooks::IsSlowDevice();
}

void PlayerController::CreateOtherPlayer(const std::string& characterClass, int64_t userid) {
    // An exception from any step, such as an unknown class in FindModel, ends this one build and
    // doesn't reach the caller.
    Guarded("building another player's character", [&] { BuildOtherCharacter(characterClass, userid); });
}

void PlayerController::BuildOtherCharacter(const std::string& characterClass, int64_t userid) {
    _characterModel = &FindModel(characterClass);
    _characterModel->PreloadWithGenderMain(Gender());
    const std::string templateName = _characterModel->PrefabNameFromGenderMain(Gender());
    Table partitions = GetPartitionsData(userid);
    // The lambda sees the table by reference. The body is chosen before the loop below adds the
    // variant's own parts, so only what the user really wears counts in the score.
    const auto choose = [&](const std::vector<SceneObject*>& bodies) { return ChooseBody(bodies, partitions); };

    SceneObject* body = ObjectManager::GetNext(templateName, GetSceneObject().GetPosition(), Quat(1, 0, 0, 0), choose);
    CharacterVariant& variant = AdoptVariant(body, templateName);
    // A body from the pool would keep its last user's parts, such as a miner's hat.
    for (const PartitionInfo& partition : variant.Partitions) {
        // Equipped slots keep their asset and the rest get the variant's own. If the variant lists
        // Head and Armor and the user wears only Armor, Head is added from the variant.
        if (!partitions.Contains(partition.Name)) partitions.Set(partition.Name, partition.AssetName);
    }
    // Both builds set this flag, since a pooled variant may still hold the value from its last
    // use.
    variant.SyncLoad = false;
    variant.InstantiateCharacter(partitions);
    AdoptRig(variant, templateName);
    SpawnCharacter("Enemy", -1, false);
}

SceneObject* PlayerController::ChooseBody(const std::vector<SceneObject*>& candidates, const Table& partitions) {
    // The first of several equal scores wins: scores of 1, 3 and 3 choose the second body, and if
    // all are 0 the first one is taken.
    const auto best =
        std::ranges::max_element(candidates, {}, [&](auto* body) { return CountWorn(*body, partitions); });
    return best == candidates.end() ? nullptr : *best;
}

// Turns the user's equipment into a table from slot to partition asset. Missing equipment data or
// an unknown race model gives an empty table rather than an error. Single items are skipped if
// they are empty, lie in a slot that isn't listed as valid or have no partition.
Table PlayerController::GetPartitionsData(int64_t userid) {
    Table partitions;
    Table equipped;
    const std::string path = PlayerLooks::GetScenePath(GetSceneHooks().getMultyPlayerSceneType(), userid, "equip");
    if (!DataLookupsCache::Instance().SearchDataByID(path, equipped)) return partitions;
    const std::string raceModel = PlayerEquipmentDataLookup::GetModeAtributeName(ToText(userid));
    if (raceModel.empty()) return partitions;

    for (const auto& [letter, item] : equipped) {
        if (item.IsNone()) continue;
        const std::string slot = EconomyConstants::AbToEquipmentType(letter);
        const std::string itemId = item.ToText();
        if (itemId.empty() || std::ranges::count(PlayerEquipmentDataLookup::VALID_EQUIPMENT_SLOTS, slot) == 0) continue;
        const std::string partition = EconemyTemplateManager::GetPartitionName(raceModel, itemId);
        // The slot name becomes the key. CountWorn and the filling of missing parts look it up by
        // partition name, so the two sets of names have to agree.
        if (!partition.empty()) partitions.Set(slot, partition);
    }
    return partitions;
}

// Queries and small operations

bool PlayerController::IsTargetInCombatRange(const SceneObject& target) const {
    return _combatController && _combatController->IsInCombatRange(target);
}

bool PlayerController::IsPlayerInDart() const {
    return GetAllianceHooks().isEscorting();
}

bool PlayerController::IsFunctionNPC(const std::string& npc_id, const std::string& scene_name) {
    const auto npc = SceneTemplateManager::GetMainLandsNPCData(scene_name, npc_id);
    // One id of 1 or more is enough: function ids of 0, 0 and 0 with a dialogue id of 12 give
    // true. An NPC that the scene doesn't know gives false.
    return npc && std::max({npc->func_id_1, npc->func_id_2, npc->func_id_3, npc->dialogue_id}) >= 1;
}

Task PlayerController::FindTarget() {
    const auto isInRange = [this](const Ref<EnemyController>& enemy) {
        return _combatController->IsInRange(enemy->GetSceneObject());
    };
    while (true) {
        // Only the host picks targets, and a character that is busy is left alone until a later
        // round.
        if (Replication::IsHost() && _characterComponent->IsIdle()) {
            // The list is fetched anew in each round and not kept across the wait, during which
            // enemies may come and go. The first match in list order is taken, which need not be
            // the nearest.
            const auto& enemies = EnemyManager::sEnemyControllers();
            const auto found = std::ranges::find_if(enemies, isInRange);
            if (found != enemies.end()) _targetingComponent->SetAttackTarget(&(*found)->GetSceneObject());
        }
        co_await Seconds(1);
    }
}

void PlayerController::CancelPreparingToCast(int32_t index) {
    // Only the owner of the object tells the others, so copies of the character on other clients
    // send nothing.
    if (NetworkOwnershipComponent::IsGameObjectLocallyOwned(GetSceneObject()))
        CallOthers(*this, "CancelPreparingToCastRPC", index);
}

void PlayerController::OnPlayerLeft(QZ::Lumox::Game&, QZ::Lumox::Player& player) {
    // The departure of a player who doesn't own the level changes nothing.
    if (LevelOwnerComponent::IsLevelOwner(&player)) LevelOwnerComponent::AssignLevelOwner(GetSceneObject());
}

}  // namespace game
