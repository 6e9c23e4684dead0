/*
 * Implements what the stats of different kinds of targets share: the check for life, the sort
 * value and the death notice.
 */
#include "characters/stats/BaseStatsComponent.h"

#include "engine/base/Describe.h"
#include "realtime/Replication.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/EventManager.h"

namespace game {

DESCRIBE_MEMBERS(BaseStatsComponent, LocalOnly)

bool BaseStatsComponent::IsLiving(const Ref<SceneObject>& object) {
    const auto* stats = object ? object->Get<BaseStatsComponent>() : nullptr;
    return stats && stats->IsAlive();
}

ReplicationView* BaseStatsComponent::GetReplicationView() const {
    return ReplicationView::Observing(*this);
}

// With view number 7, a counted object gets 7 and an uncounted one -7; without a view it is 0.
int64_t BaseStatsComponent::TargetSortValue() const {
    const ReplicationView* view = GetReplicationView();
    const int64_t number = view ? view->viewId.n : 0;
    return IsCountedAsTarget() ? number : -number;
}

// The global event is raised before the object's own onDeath.
void BaseStatsComponent::FireOnDeathEvent(SceneObject* killer, bool isForcedKill) {
    EventManager::Raise(OnDeathEvent(killer, &GetSceneObject()));
    onDeath(&GetSceneObject(), killer, isForcedKill);
}

}  // namespace game
