#pragma once

#include "core/Names.h"
#include "ui/framework/stack/UIController.h"

namespace game {

struct OnActivityPageEvent;

/// "ActivityView": the tabs of the activities. It only keeps their red points up to date; the pages do the rest.
class ActivityController : public UIController {
    DESCRIBE(ActivityController, UIController)
public:
    Ref<SceneObject> TimeLimitRedPoint;
    Ref<SceneObject> GrowPlanRedPoint;
    Ref<SceneObject> NormalRedPoint;
    /// A 3D decoration, which would show through the screens above.
    Ref<SceneObject> m_Cube;

    void UpdateLimitActivityRedPoint();
    void UpdateGrowPlanRedPoint();
    void UpdateNormalActivityRedPoint();

    bool ShowUIBlocker() const override { return true; }
    void ExcuteGuideStep() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;
    void OnBlur() override;
    void OnCreated() override;

private:
    void OnActivityPageEventFunc(const OnActivityPageEvent& evt);
};

}  // namespace game
