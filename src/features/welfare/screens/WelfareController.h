#pragma once

#include "features/tasks/RewardStageData.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

class EveryDayAwardController;
class UITabController;

/// The view "WelfareHudView", with a tab for each kind of gift. It is opened with the name of a page, or with
/// "firstOpen" to wait for the month's icons before it shows.
class WelfareController : public UIController {
    DESCRIBE(WelfareController, UIController)
public:
    /// Null while there is no such screen.
    static WelfareController* Instance();
    static void SetReceiveBtnState(Button& button, Label& label, eReceiveState state);
    /// For the pages, after a claim.
    static void RefreshRedPoints();

    Ref<EveryDayAwardController> m_EverydayAwardCtrl;
    Ref<UITabController> m_CategoryTabs;
    Ref<SceneObject> m_SigninRewardRedPoint;
    Ref<SceneObject> m_EveydayRewardRedPoint;
    Ref<SceneObject> m_SevendayRewardRedPoint;
    Ref<SceneObject> m_WeekendRewardRedPoint;

    void UpdateRedPoint();

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    void StartBootFlash() override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;
    void OnCreated() override;
    void OnDestroyed() override;

private:
    Task PreloadIcons();
    void ShowBlocker(bool isShowing);

    bool m_First = false;
    std::vector<std::string> preloadedIcons;
    int iconsToLoad = 0;
};

}  // namespace game
