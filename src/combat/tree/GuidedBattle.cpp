/*
 * Holds the parts of the guided battle that don't depend on the driver: the shared current battle,
 * and helpers built on the virtual methods.
 */
#include "combat/tree/GuidedBattle.h"

#include "characters/moves/effects/FXHelper.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"

namespace game {

Ref<GuidedBattle>& GuidedBattle::Current() {
    static Global<Ref<GuidedBattle>> battle;
    return *battle;
}

Vec3 GuidedBattle::Fighter::GetHeadPosition() const {
    const auto* effects = body->GetBelow<MoveEditor::FXHelper>();
    // A body without the effects helper gives its own position instead of the head's.
    return (effects ? effects->HeadNubTransform() : *body).GetPosition();
}

void GuidedBattle::HoldTurn() {
    constexpr int32_t kLessonSeconds = 120;
    SetWaitingEndTime(0);
    RestartCountdown(kLessonSeconds);
    ClearSkillGuide();
}

std::optional<GuidedBattle::Fighter> GuidedBattle::FindFighter(Place place) const {
    for (const Fighter& fighter : GetFighters()) {
        if (fighter.place == place) return fighter;
    }
    // An empty result means that nobody in GetFighters has this place.
    return std::nullopt;
}

}  // namespace game
