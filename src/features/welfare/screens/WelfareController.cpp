/*
 * Hosts the welfare pages, passes new data on to them and keeps the red points of the tabs
 * current. SetMenuData either selects a tab or notes a first opening, which OnAddToStack then uses
 * up, so the menu data must be set before. On a first opening the screen is hidden until the icons
 * of this month's sign-in rewards have been requested and answered. Changed prize data arrives in
 * OnLookupUpdate, while pages report their own claims through RefreshRedPoints.
 */
#include "features/welfare/screens/WelfareController.h"

#include "content/bundles/TextureManager.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/ui/motion/Tween.h"
#include "features/common/GameItemUtil.h"
#include "features/welfare/SevendayAwardController.h"
#include "features/welfare/ThresholdRewardPages.h"
#include "features/welfare/WeekendAwardController.h"
#include "features/welfare/WelfareManager.h"
#include "features/welfare/WelfareTemplateManager.h"
#include "features/welfare/screens/EveryDayAwardController.h"
#include "features/welfare/screens/SignInController.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "ui/common/controls/UITabController.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(WelfareController, m_SignInCtrl, m_EverydayAwardCtrl, m_SevendayAwardCtrl, m_WeekendAwardCtrl,
                 m_CategoryTabs, m_SigninRewardRedPoint, m_EveydayRewardRedPoint, m_SevendayRewardRedPoint,
                 m_WeekendRewardRedPoint, m_LevelRewardRedPoint, m_FightRewardRedPoint)

static Global<Ref<WelfareController>> instance;

// Null until a screen has been created, so callers must check the result.
WelfareController* WelfareController::Instance() {
    return instance->Get();
}

void WelfareController::OnCreated() {
    Super::OnCreated();
    *instance = this;
    // Changes below this data id are reported to OnLookupUpdate.
    DataLookupsCache::Instance().AddLookup(WelfareManager::UserPrizeDataId, *this);
}

void WelfareController::OnDestroyed() {
    // PreloadIcons requests each icon in the list once for this owner, so one release per entry is
    // enough.
    for (const std::string& icon : preloadedIcons) VQ::TextureManager::RemoveReference(icon, this);
    Super::OnDestroyed();
}

void WelfareController::SetMenuData(const Value& param) {
    const auto* path = param.As<std::string>();
    if (!path || path->empty()) return;
    // "firstOpen" is a mode and not the path of a tab, so it must not reach SelectPage.
    m_First = *path == "firstOpen";
    if (m_First) return;
    if (!m_CategoryTabs->SelectPage(*path)) Debug::LogWarning("UIWelfareController: path {0} not found", *path);
}

Task WelfareController::OnAddToStack() {
    // Clears the mark, so adding the screen again without "firstOpen" skips the preload.
    if (std::exchange(m_First, false)) {
        ShowBlocker(false);
        Show(false);
        co_await PreloadIcons();
    }
    ShowBlocker(true);
    co_await Super::OnAddToStack();
}

void WelfareController::ShowBlocker(bool isShowing) {
    // There may be no blocker for this panel, and then nothing is switched.
    if (SceneObject* blocker = UIStack::Instance()->GetPanelBlocker(*this)) blocker->SetActive(isShowing);
}

Task WelfareController::PreloadIcons() {
    const auto onLoaded = [this](const std::string& name, Texture*, bool success) {
        Debug::Log("PreLoadTextureCallback: preload {0} result = {1}", name, success);
        --iconsToLoad;
    };
    for (const ShowItemData& reward : WelfareTemplateManager::Instance().GetTemplate(Time::LocalMonth())) {
        const std::string icon = GameItemUtil::GetIconNameLvl(reward.id, reward.type).icon;
        // Rewards can share an icon. If 30 rewards use 12 different icons, 12 requests are sent.
        if (icon.empty() || std::ranges::find(preloadedIcons, icon) != preloadedIcons.end()) continue;
        preloadedIcons.push_back(icon);
        // Goes up with each request and down with each callback, even for a failed load, so a
        // missing icon doesn't keep the wait below from ending.
        ++iconsToLoad;
        VQ::TextureManager::GetTexture2DAsync(icon, onLoaded, this);
    }
    while (iconsToLoad > 0) co_await NextFrame();
}

Task WelfareController::OnRemoveFromStack() {
    DestroySelf();
    co_return;
}

void WelfareController::StartBootFlash() {
    RestartTweensBelow(GetSceneObject());
}

void WelfareController::OnFocus() {
    Super::OnFocus();
    // Sorts the gifts only if the charged amount has changed, for example after a return from the
    // top-up.
    m_EverydayAwardCtrl->RefreshState();
    UpdateRedPoint();
}

void WelfareController::OnLookupUpdate(const std::string&, const Value&) {
    // Show can open today's sign-in again, so the red points are worked out after it.
    m_SignInCtrl->Show();
    m_EverydayAwardCtrl->Sort();
    m_SevendayAwardCtrl->Show();
    m_WeekendAwardCtrl->UpdateButtons();
    UpdateRedPoint();
}

void WelfareController::RefreshRedPoints() {
    // Answers can arrive when there is no screen, and then there are no red points to update.
    if (WelfareController* screen = Instance()) screen->UpdateRedPoint();
}

// Works out all the red points anew, so callers needn't know which reward has changed.
void WelfareController::UpdateRedPoint() {
    m_SigninRewardRedPoint->SetActive(WelfareManager::Instance().GetIsHaveSigninAward());
    m_EveydayRewardRedPoint->SetActive(WelfareManager::Instance().GetIsHaveEverydayAward());
    m_SevendayRewardRedPoint->SetActive(SevendayAwardController::GetReceiveable());
    m_WeekendRewardRedPoint->SetActive(WeekendAwardController::GetReceiveable());
    m_LevelRewardRedPoint->SetActive(LevelRewardLogic::HasRewardCanGet());
    m_FightRewardRedPoint->SetActive(FightRewardLogic::HasRewardCanGet());
}

}  // namespace game
