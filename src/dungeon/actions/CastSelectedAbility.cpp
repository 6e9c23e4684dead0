#include "dungeon/actions/CastSelectedAbility.h"

#include "characters/control/EnemyController.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(CastSelectedAbility)

void CastSelectedAbility::OnEnter() {
    CORVANE_AIAction::OnEnter();
    Finish();
    EnemyController* enemy = GetEnemy();
    SceneObject* target = GetTarget();
    auto* ability = enemy ? dynamic_cast<Ability*>(enemy->SelectedAbility.Get()) : nullptr;
    if (!ability || !target || !enemy->CanFireAbilityOn(*ability, target, target->GetPosition())) return;
    enemy->CastAbility(ability->Index(), target, target->GetPosition());
}

}  // namespace game
