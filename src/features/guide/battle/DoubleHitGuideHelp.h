#pragma once

#include "engine/stage/Collider.h"
#include "features/guide/steps/ScreenSteps.h"

namespace game {

/// Teaches how to swap partners for a double hit; the controls that would distract are off meanwhile.
class DoubleHitGuideHelp : public Component {
    DESCRIBE(DoubleHitGuideHelp, Component)
public:
    std::vector<Ref<BoxCollider>> mColliders;

    static bool Running();
    /// Of the running lesson, else 0.
    static int32_t JumpToGuideId();
    /// Calls back with whether the player may cancel; during the lesson the player is asked first.
    static void ProcessCancelClick(const Delegate<void(bool)>& callback);

    /// The row's parameter is "hits,guide id". With fewer than one hit, the swap itself ends the lesson.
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
