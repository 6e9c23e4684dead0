/*
 * Announces the next function that the player will unlock by level, and opens a view with its
 * details on a click. OnStarted copies and sorts the templates once; after that, the label and the
 * click both look up the entry for curLevel through GetCurShowFunc. The level is read again
 * whenever the component is enabled or a level change is reported. The second controller fills the
 * details view from the template passed to it.
 */
#include "features/levels/FuncActivedController.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/TextWidget.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/progress/FuncActivedTemplateManager.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"
#include "platform/rewards/LevelRewardsManager.h"
#include "platform/rewards/LevelRewardsStatus.h"
#include "service/Hub.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(FuncActivedController, mainTran, funcNameLabel, levelLabel, tweenTran, funcActivedAnchors_LObj,
                 funcActivedAnchors_RObj, tweenTranDuration, OnStateChange)
DESCRIBE_MEMBERS(FuncActivedHudController, titleLabel, dialogueLabel, describeLabel)

constexpr int32_t kFourthPartnerFunction = 10046;
constexpr int32_t kFourthPartnerIsOpen = 902184;

void FuncActivedController::OnEnabled() {
    Lumox::LevelRewardsManager::Instance().OnLevelChange.Add(this, &FuncActivedController::OnLevelChange);
    // The player may have reached a new level in a battle, while the HUD was hidden.
    curLevel = BalanceResourceUtil::GetUserLevel();
    // The list is still empty when the component is enabled before OnStarted, which fills it and
    // refreshes by itself.
    if (!funcTemplateList.empty()) Refresh();
}

void FuncActivedController::OnDisabled() {
    // The hub is checked before the manager is reached, so disabling without a hub leaves the
    // listener list alone.
    if (!Lumox::Hub::Exists()) return;
    Lumox::LevelRewardsManager::Instance().OnLevelChange.Remove(this, &FuncActivedController::OnLevelChange);
}

void FuncActivedController::OnStarted() {
    for (const auto& function : FuncActivedTemplateManager::Instance().FuncActivedDataDic().GetAll())
        funcTemplateList.push_back(*function);
    // The lookup in GetCurShowFunc is a binary search by level, so the comparer has to put lower
    // levels first.
    std::ranges::sort(funcTemplateList,
                      [](const auto& x, const auto& y) { return FuncActivedTemplateComparer::Compare(x, y) < 0; });
    Refresh();
}

// Finds the first function above the given level. With functions at 5, 10 and 20, level 9 gives
// the one at 10, level 10 the one at 20, and level 20 gives null. The pointer refers to an element
// of funcTemplateList and is valid only while that list is unchanged.
const FuncActivedTemplate* FuncActivedController::GetCurShowFunc(int32_t level) const {
    const auto next = std::ranges::upper_bound(funcTemplateList, level, {}, &FuncActivedTemplate::level);
    return next == funcTemplateList.end() ? nullptr : &*next;
}

void FuncActivedController::Refresh() {
    const FuncActivedTemplate* next = GetCurShowFunc(curLevel);
    // Past the last function there is nothing left to announce.
    if (!next) return mainTran->SetActive(false);
    funcNameLabel->SetText(next->name);
    levelLabel->SetText(Localizer::Format("ID_FUNC_ACTIVED_LEVEL", next->level));
}

void FuncActivedController::OnLevelChange(const Lumox::LevelRewardsStatus& status) {
    // The reward status may be updated later than the player's level.
    curLevel = std::max(status.Level, BalanceResourceUtil::GetUserLevel());
    Refresh();
    const auto fourthPartner = FuncTemplateManager::Instance().GetFunc(kFourthPartnerFunction);
    // Tests for equality, so the message doesn't come back at each higher level.
    if (fourthPartner && fourthPartner->NeedLevel() == curLevel) ShowMessage(kFourthPartnerIsOpen);
}

void FuncActivedController::OnClick() {
    if (const auto* next = GetCurShowFunc(curLevel))
        GlobalMenuManager::Instance()->Open("FuncActivedUI", Value::Of(*next));
}

void FuncActivedController::OnStateChange() {
    state = !state;
    const Ref<SceneObject>& start = state ? funcActivedAnchors_RObj : funcActivedAnchors_LObj;
    const Vec3 offset = GetSceneObject().GetLocalPosition() - start->GetLocalPosition();
    // The panel moves only if it rests at the start anchor. The squared distance is compared, so
    // the tolerance is 0.00001 units, enough for rounding errors.
    if (glm::dot(offset, offset) >= 1e-10f) return;
    tweenTran->from = start;
    tweenTran->to = state ? funcActivedAnchors_LObj : funcActivedAnchors_RObj;
    tweenTran->duration = tweenTranDuration;
    // Rewinds the tween, which may still be at the end of its previous run.
    tweenTran->ResetToBeginning();
    tweenTran->PlayForward();
}

void FuncActivedHudController::SetMenuData(const Value& param) {
    const auto* function = param.As<FuncActivedTemplate>();
    // A parameter of another type leaves the labels as they are.
    if (!function) return;
    titleLabel->SetText(function->name);
    dialogueLabel->SetText(function->dialogue);
    describeLabel->SetText(function->describe);
}

}  // namespace game
