/*
 * Puts locks on a tab bar. The condition sits on a tab's page, and IsUNConditionShow decides
 * whether a locked tab is hidden or stays and is checked at each press. The base class does the
 * switching once a press is let through.
 */
#include "ui/common/controls/UIConditionTabController.h"

#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "ui/common/controls/UIConditionTabAdapt.h"

namespace game {

DESCRIBE_MEMBERS(UIConditionTabController, IsUNConditionShow, IsTabConditionGray)

static UIConditionTabAdapt* GetCondition(const TabLibEntry* entry) {
    // Null for a tab without a page or a page without a condition; the callers treat both as
    // unlocked.
    return entry && entry->GameViewObj ? entry->GameViewObj->Get<UIConditionTabAdapt>() : nullptr;
}

void UIConditionTabController::OnStarted() {
    HideLockedTabs();
    UpdateTabState();
    Super::OnStarted();
}

void UIConditionTabController::InitGameViewObjs() {
    HideLockedTabs();
    UpdateTabState();
    Super::InitGameViewObjs();
}

void UIConditionTabController::HideLockedTabs() {
    if (IsUNConditionShow) return;
    for (const TabLibEntry& entry : TabLibPrefabs) {
        auto* condition = GetCondition(&entry);
        if (condition && !condition->IsConditionOk()) entry.TabObj->GetParent()->SetActive(false);
    }
}

void UIConditionTabController::UpdateTabState() {
    if (!IsUNConditionShow || !IsTabConditionGray) return;
    for (const TabLibEntry& entry : TabLibPrefabs) {
        // Open tabs are tinted too, which gives a tab unlocked since the last call its normal
        // colours back.
        if (auto* condition = GetCondition(&entry)) TintLocked(*entry.TabObj, !condition->IsConditionOk());
    }
}

void UIConditionTabController::OnTabPressed(SceneObject* tabObj) {
    if (IsUNConditionShow) {
        // The open tab needs no second check; this return also skips PressEventList, which the
        // base class would run.
        if (IsShown(tabObj)) return;
        auto* condition = GetCondition(FindEntry(tabObj));
        if (condition && !condition->ShowConditionMessage()) return;
    }
    Super::OnTabPressed(tabObj);
}

}  // namespace game
