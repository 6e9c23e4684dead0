/*
 * Casts the enemy's selected ability on the target, trying on entry and then once per frame until
 * the cast begins or can't happen any more.
 */
#include "dungeon/actions/CastSelectedAbility.h"

#include "characters/control/EnemyController.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(CastSelectedAbility)

void CastSelectedAbility::OnEnter() {
    CORVANE_AIAction::OnEnter();
    OnUpdate();
}

void CastSelectedAbility::OnUpdate() {
    EnemyController* enemy = GetEnemy();
    SceneObject* target = GetTarget();
    auto* ability = enemy ? dynamic_cast<Ability*>(enemy->SelectedAbility.Get()) : nullptr;
    if (!ability || !target) return Finish();
    const Vec3 place = target->GetPosition();
    if (!ability->IsReadyToCast(target, place)) return Finish();
    // Being unable to fire is treated as temporary, so the action stays active; an ability that
    // isn't ready ends it above.
    if (!enemy->CanFireAbilityOn(*ability, target, place)) return;
    enemy->CastAbility(ability->Index(), target, place);
    Finish();
}

}  // namespace game
