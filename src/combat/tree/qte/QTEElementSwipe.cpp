/*
 * Turns drags into points for the swipe challenge. OnDrag sums the movement along the wanted
 * direction, and OnPress judges that sum on release and clears it for the next swipe. The effect
 * plays during the drag, before any points are given.
 */
#include "combat/tree/qte/QTEElementSwipe.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "engine/ui/motion/Tween.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(QTEElementSwipe, SwipeSprite, SwipeMotion, SwipeMotionFinished)

constexpr float kValidDistance = 100;

/// The figure points to the right by itself.
static float GetAngle(eSwipeDirection direction) {
    // Positive angles turn counterclockwise, so 90 makes the figure point up. RIGHT needs no turn
    // and takes the default.
    switch (direction) {
        case eSwipeDirection::LEFT: return 180;
        case eSwipeDirection::UP: return 90;
        case eSwipeDirection::DOWN: return -90;
        default: return 0;
    }
}

void QTEElementSwipe::SetTriggerData(int32_t index) {
    const Value skill = FindSkill(index);
    if (skill.IsNone()) return;
    const std::string wanted = Dot::String("qte_a", skill, "");
    const auto parsed = ParseEnum<eSwipeDirection>(ToUpper(wanted));
    // A missing or unknown direction leaves the current one in place, and the rest of the settings
    // are still read.
    if (parsed) direction = *parsed;
    else Debug::LogError(wanted.empty() ? "qte_a is null!!" : "qte_a is no direction");
    if (TriggerObj) TriggerObj->SetLocalAngles({0, 0, GetAngle(direction)});
    pointsPerInput = ReadPoints(skill, "qte_b", pointsPerInput);
    decay = ReadPoints(skill, "qte_c", decay);
}

void QTEElementSwipe::OnEnabled() {
    Super::OnEnabled();
    // Hides a motion that may still be visible from an earlier showing.
    SwipeMotionFinished();
}

void QTEElementSwipe::ShowGauge(float fill) {
    if (SwipeSprite) SwipeSprite->SetFillAmount(fill);
}

void QTEElementSwipe::OnPress(bool isPress) {
    Super::OnPress(isPress);
    if (!isPress) {
        SetHighlight(false);
        // Only the distance at release counts: 140 units forward and 50 back leave 90, which gives
        // no points although the effect has played.
        if (distance > kValidDistance) AddQtePercentage();
    }
    distance = 0;
    hasShownMotion = false;
}

void QTEElementSwipe::OnDrag(Vec2 delta) {
    if (IsTooLate()) {
        distance = 0;
        return;
    }
    // Movement against the wanted direction is subtracted. For LEFT, a delta.x of -30 adds 30, and
    // the y part is ignored.
    switch (direction) {
        case eSwipeDirection::LEFT: distance -= delta.x; break;
        case eSwipeDirection::RIGHT: distance += delta.x; break;
        case eSwipeDirection::UP: distance += delta.y; break;
        case eSwipeDirection::DOWN: distance -= delta.y; break;
    }
    // The flag limits the effect to one play per swipe, however far the finger goes on.
    if (!hasShownMotion && distance >= kValidDistance) PlayValidFX();
}

void QTEElementSwipe::PlayValidFX() {
    hasShownMotion = true;
    if (SwipeMotion) {
        SwipeMotion->SetActive(true);
        RestartTweens(*SwipeMotion);
    }
    PlayInstruction();
    SetHighlight(true);
}

void QTEElementSwipe::SwipeMotionFinished() {
    if (SwipeMotion) SwipeMotion->SetActive(false);
}

}  // namespace game
