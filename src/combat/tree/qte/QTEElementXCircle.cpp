/*
 * Gives points for each press that comes in time, none for the release, and draws the gauge as the
 * size of a circle.
 */
#include "combat/tree/qte/QTEElementXCircle.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(QTEElementXCircle, CircleObj)

void QTEElementXCircle::SetTriggerData(int32_t index) {
    const Value skill = FindSkill(index);
    if (skill.IsNone()) return;
    pointsPerInput = ReadPoints(skill, "qte_a", pointsPerInput);
    decay = ReadPoints(skill, "qte_b", decay);
}

void QTEElementXCircle::OnPress(bool isPress) {
    Super::OnPress(isPress);
    const bool counts = isPress && !IsTooLate();
    // Called before the return so that a release also switches the highlight off.
    SetHighlight(counts);
    if (!counts) return;
    PlayInstruction();
    AddQtePercentage();
}

void QTEElementXCircle::ShowGauge(float fill) {
    constexpr float kSmallest = 0.3f, kLargest = 1.85f;
    // A half-full gauge gives a scale of 1.075.
    if (CircleObj) CircleObj->SetLocalScale(Vec3(Lerp(kSmallest, kLargest, fill)));
}

}  // namespace game
