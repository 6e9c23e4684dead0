/*
 * Decides whether an effect may be cast on an object, by comparing the teams of both sides.
 */
#include "characters/effects/EffectTargetType.h"

#include "characters/stats/BaseStatsComponent.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(EffectTargetType, teamGroup)

bool EffectTargetType::IsValidTarget(const SceneObject* owner, const SceneObject* other) const {
    if (!other) return false;
    const auto* theirs = other->Get<BaseStatsComponent>();
    if (!theirs) return true;
    const auto* ours = owner ? owner->Get<BaseStatsComponent>() : nullptr;
    const bool isEnemy = TeamEnumExtensions::IsEnemy(ours ? ours->Team() : eTeamId::Enemy, theirs->Team());
    // The groups are bits: the default 3 accepts allies (1) and enemies (2), while 2 accepts
    // enemies only.
    return int(teamGroup) & int(isEnemy ? eTeamGroup::Enemy : eTeamGroup::Ally);
}

}  // namespace game
