/*
 * Watches the hero in a walking view, starts encounters with enemies that come into range, and
 * reports movement. While IsWalking holds, each late update first forgets met enemies that are
 * gone or out of range, then offers at most one new enemy to OnEnemyInRange. If none is accepted,
 * a heartbeat restacks the HUDs and reports the position.
 */
#include "scenes/flow/WalkingViewAction.h"

#include "characters/cameras/GlobalCameraData.h"
#include "characters/control/EnemyController.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/data/CharacterModel.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "playerdata/tree/SessionGap.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneManager.h"
#include "scenes/SceneScreens.h"
#include "scenes/players/PlayerMoveSyncManager.h"
#include "scenes/streaming/HudLoadManager.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(WalkingViewAction)

constexpr double kHeartbeatInterval = 2;

static bool IsWalking() {
    // After a log-out, the scene lives on until the login screen is there.
    return !IsBetweenSessions() && SceneLogic::SceneState() == eSceneState::SceneLoop &&
           PlayerManager::LocalPlayerController();
}

void WalkingViewAction::InitializeCamera() {
    GlobalCameraData::LoadCameraData(GlobalCameraData::CAMPAIGN_VIEW_CAMERA);
}

// IsWalking ensures that there is a local player, whose object is dereferenced next.
void WalkingViewAction::AttackEnemyImediatly(EnemyController& enemy, eBattleType battletype) {
    if (!IsWalking()) return;
    const SceneObject& player = *PlayerManager::LocalPlayerGameObject();
    SceneScreens::ShowLoading();
    GetLogicFor(battletype).RequestCombatTransition(battletype, player.GetPosition(), player.GetRotation(), {&enemy});
}

static bool IsInCombatRange(const EnemyController& enemy) {
    return PlayerManager::LocalPlayerController()->IsTargetInCombatRange(enemy.GetSceneObject());
}

// Returns the first match in the list's order, which needn't be the nearest. Enemies without a
// model are passed over until they have one.
EnemyController* WalkingViewAction::FindNewEnemyInRange() const {
    for (const Ref<EnemyController>& enemy : EnemyManager::sEnemyControllers()) {
        if (!enemy || !enemy->Model() || enemy->Model()->isNPC) continue;
        if (std::ranges::find(met, enemy) != met.end()) continue;
        if (IsInCombatRange(*enemy) && GetLogic().IsValidEnemy(enemy.Get())) return enemy.Get();
    }
    return nullptr;
}

void WalkingViewAction::OnLateUpdate() {
    if (!IsWalking()) return;
    // After a refusal the hero still stands in range: asking again at once would never let the player walk away.
    std::erase_if(met, [](const Ref<EnemyController>& enemy) { return !enemy || !IsInCombatRange(*enemy); });
    EnemyController* enemy = FindNewEnemyInRange();
    // Only an accepted enemy is remembered. One that OnEnemyInRange turns down is offered again on
    // the next frame, and the heartbeat goes on meanwhile.
    if (enemy && OnEnemyInRange(*enemy)) {
        met.emplace_back(enemy);
    } else {
        if (GetClock().RealTime() < _nextHeartbeat) return;
        _nextHeartbeat = GetClock().RealTime() + kHeartbeatInterval;
        // A journey or a battle that never began has closed the HUD together with all screens.
        HudLoadManager::RestackShownHuds();
        ReportMovement();
    }
    PlayerMoveSyncManager::Instance().OnLateUpdate();
}

void WalkingViewAction::ReportMovement() {
    const SceneObject& player = *PlayerManager::LocalPlayerGameObject();
    // The stored position changes only with a report, so small steps add up: from 0, a move to 0.6
    // stays silent, and going on to 1.2 is reported.
    if (glm::distance(player.GetPosition(), _PlayerPos) <= 1) return;
    _PlayerPos = player.GetPosition();
    SceneManager::Instance().UpdatePlayerMovement(GetLogic().SceneId(), _PlayerPos, player.GetAngles().y);
}

}  // namespace game
