#pragma once

#include "ui/common/controls/UITabController.h"

namespace game {

/// A tab bar whose pages may be locked by a UIConditionTabAdapt on them.
class UIConditionTabController : public UITabController {
    DESCRIBE(UIConditionTabController, UITabController)
public:
    /// Locked tabs stay in the bar, and a press tells why they are locked. Otherwise InitGameViewObjs hides the parents
    /// of their buttons.
    bool IsUNConditionShow = true;
    /// Locked tabs that stay are grey.
    bool IsTabConditionGray = false;

    void InitGameViewObjs() override;
    void OnTabPressed(SceneObject* tabObj) override;
    /// Tints the buttons anew; for screens that regain the focus.
    void UpdateTabState();

    void OnStarted() override;

private:
    void HideLockedTabs();
};

}  // namespace game
