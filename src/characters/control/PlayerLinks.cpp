// Implements the callbacks with which lower folders, such as sound and screens, ask about the player.

#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/CombatController.h"
#include "characters/control/EnemyController.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "service/Hooks.h"
#include "shell/hooks/PlayerHooks.h"

namespace game {

namespace {

// Null stands both for an object that can't target and for one without a target at present.
SceneObject* GetAttackTarget(SceneObject& player) {
    const auto* targeting = player.Get<CharacterTargetingComponent>();
    return targeting ? targeting->AttackTarget() : nullptr;
}

bool IsAttacked(SceneObject& player) {
    const auto* combat = player.Get<CombatController>();
    return combat && combat->EnemiesAttackingMe() > 0;
}

void SetNavigation(bool enabled) {
    if (enabled) PlayerController::LocalPlayerEnableNavigation();
    else PlayerController::LocalPlayerDisableNavigation();
}

// Constructing this static object registers the callback under its name, and the hooks are filled
// in when the hub starts. Until then they don't lead to the player code.
const QZ::Lumox::HubStart link("PlayerLinks", [](const QZ::Lumox::Config&) {
    PlayerHooks& hooks = GetPlayerHooks();
    hooks.getLocalPlayer = PlayerManager::LocalPlayerGameObject;
    hooks.getAttackTarget = GetAttackTarget;
    // Asks only whether an EnemyController is present. It doesn't compare teams, unlike IsEnemyOf,
    // so the answer is the same whoever asks.
    hooks.isEnemy = [](SceneObject& character) { return character.Get<EnemyController>() != nullptr; };
    hooks.isAttacked = IsAttacked;
    // The hook takes no player, as it applies to the local one.
    hooks.setNavigation = SetNavigation;
});

}  // namespace

}  // namespace game
