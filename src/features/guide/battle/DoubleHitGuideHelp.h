#pragma once

#include "engine/stage/contacts/Collider.h"
#include "features/guide/steps/ScreenSteps.h"

namespace game {

/// Teaches how to swap partners for a double hit. Controls that would distract are disabled meanwhile.
class DoubleHitGuideHelp : public Component {
    DESCRIBE(DoubleHitGuideHelp, Component)
public:
    std::vector<Ref<BoxCollider>> mColliders;

    static bool Running();
    /// The guide id from the running lesson's parameter; 0 without a lesson.
    static int32_t JumpToGuideId();
    /// Calls back with true if the player may cancel. During the lesson, the player has to confirm first.
    static void ProcessCancelClick(const Delegate<void(bool)>& callback);

    /// The row's parameter is "hits,guide id". If hits is below 1, the lesson ends with the swap itself.
    void Begin(const GuideStepData& row, const Delegate<void()>& onFinish);
    void Finish();

private:
    void SwepPartnerGuideOver(const SwepPartnerGuideOverEvent&);
    void SwitchColliders(bool isOn) const;

    int32_t mNeedHit = 1;
    int32_t jumpToGuideId = 0;
    Delegate<void()> finishStep;
};

}  // namespace game
