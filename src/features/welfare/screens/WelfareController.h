#pragma once

#include "ui/framework/stack/UIController.h"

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
    /// For the pages, after a claim.
    static void RefreshRedPoints();

    Ref<EveryDayAwardController> m_EverydayAwardCtrl;
    Ref<UITabController> m_CategoryTabs;
    Ref<SceneObject> m_SigninRewardRedPoint;
    Ref<SceneObject> m_EveydayRewardRedPoint;
    Ref<SceneObject> m_SevendayRewardRedPoint;
    Ref<SceneObject> m_WeekendRewardRedPoint;
    Ref<SceneObject> m_LevelRewardRedPoint;
    Ref<SceneObject> m_FightRewardRedPoint;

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
