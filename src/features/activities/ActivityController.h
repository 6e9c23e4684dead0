#pragma once

#include "core/Names.h"
#include "ui/framework/stack/UIController.h"

namespace game {

struct OnActivityPageEvent;

/// "ActivityView": the tabs of the activities. This class only updates their red points; each page is a component of
/// its own.
class ActivityController : public UIController {
    DESCRIBE(ActivityController, UIController)
public:
    Ref<SceneObject> TimeLimitRedPoint;
    Ref<SceneObject> GrowPlanRedPoint;
    Ref<SceneObject> NormalRedPoint;
    /// A 3D decoration, which would show through the screens above this one.
    Ref<SceneObject> m_Cube;

    void UpdateLimitActivityRedPoint();
    void UpdateGrowPlanRedPoint();
    void UpdateNormalActivityRedPoint();

    bool ShowUIBlocker() const override { return true; }
    Task OnRemoveFromStack() override;
    void OnFocus() override;
    void OnBlur() override;
    void OnCreated() override;

private:
    void OnActivityPageEventFunc(const OnActivityPageEvent& evt);
};

}  // namespace game
