#pragma once

#include "playerdata/tree/IDataLookup.h"
#include "ui/framework/stack/UIController.h"

namespace game {

class EveryDayAwardController;
class SevendayAwardController;
class SignInController;
class UITabController;
class WeekendAwardController;

/// "WelfareHudView": a tab for each kind of gift. Opened with the name of a page, or with "firstOpen", which loads the
/// month's icons before showing the screen.
class WelfareController : public UIController, public IDataLookup {
    DESCRIBE(WelfareController, UIController)
public:
    /// Null if the screen isn't loaded.
    static WelfareController* Instance();
    /// Called by the pages after a claim.
    static void RefreshRedPoints();

    Ref<SignInController> m_SignInCtrl;
    Ref<EveryDayAwardController> m_EverydayAwardCtrl;
    Ref<SevendayAwardController> m_SevendayAwardCtrl;
    Ref<WeekendAwardController> m_WeekendAwardCtrl;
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
    /// At midnight, the server gives back the daily gifts.
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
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
