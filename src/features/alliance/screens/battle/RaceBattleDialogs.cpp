#include "features/alliance/screens/battle/RaceBattleDialogs.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/alliance/AllianceUtil.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/constants/GameStringValue.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/framework/menus/MenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(RaceBattleDialog, OnForwardSelectionClick, OnFinalsClick, OnRulesClick)
DESCRIBE_MEMBERS(AllianceRaceBattleUI, applyButton, giftAllocationButton, applyRedPoint, giftAllocationRedPoint,
                 OnApplyClick, OnGiftAllocationClick)
DESCRIBE_MEMBERS(AllianceRaceBattleCountDownUI, CountDownLabel, StartBattleButton, OnStartBattleClick, OnCheerClick)

namespace {

constexpr int32_t kNotActiveEnough = 901064;
constexpr int32_t kApplied = 902026;
constexpr int32_t kConfirmApply = 902031;
constexpr int32_t kFirstBattleTip = 902032;
constexpr int32_t kTooFewMembers = 902196;
constexpr int32_t kNotRanked = 902197;
constexpr int32_t kHasNotApplied = 902231;

void ShowFirstBattleTip() {
    constexpr int32_t kSunday = 7;
    const auto* start = Alliance().BattleConfig->GetFirstBattleStartTime();
    const auto* dayId = start ? GameStringValue::CharacterDic.Find(start->Week == 0 ? kSunday : start->Week) : nullptr;
    if (!dayId) return Debug::LogWarning("allianceBattle week<0");
    ShowMessage(kFirstBattleTip, {{"0", Localizer::GetString(*dayId)}, {"1", start->Hour}, {"2", start->Minute}});
}

}  // namespace

void RaceBattleDialog::OnRulesClick() {
    OpenView("RuleUIView", Localizer::GetString("ID_ALLIANCE_RECE_BATTLE_RULES"));
}

void AllianceRaceBattleUI::OnFocus() {
    Super::OnFocus();
    ShowButtons();
}

void AllianceRaceBattleUI::ShowButtons() {
    applyButton->SetClickable(Alliance().BattleConfig->GetIsAtDrawTime());
    giftAllocationButton->SetClickable(AllianceUtil::GetIsCanAllocationGift());
    applyRedPoint->SetActive(AllianceUtil::GetIsMeetApplyCondition());
    giftAllocationRedPoint->SetActive(AllianceUtil::GetIsResidueGift());
}

void AllianceRaceBattleUI::OnApplyClick() {
    const AllianceManager& alliance = Alliance();
    if (alliance.BattleInfo->IsHaveApply) return ShowFirstBattleTip();
    if (!AllianceUtil::GetIsAdmin()) return MenuManager::Warning("ID_ALLIANCE_PERMISSION_NOT_OWNER");
    if (alliance.Detail->Liveness < alliance.BattleConfig->ApplyNeedLiveness) return ShowMessage(kNotActiveEnough);
    if (alliance.BattleInfo->IsNeedApplyCondition) {
        if (alliance.Detail->MemberCount < alliance.Config->AllianceBattleApplyNeedMemberCount)
            return ShowMessage(kTooFewMembers);
        if (!alliance.BattleInfo->IsAtRankList) return ShowMessage(kNotRanked);
    }
    AskToConfirm(kConfirmApply, {}, {this, &AllianceRaceBattleUI::Apply});
}

void AllianceRaceBattleUI::Apply() {
    if (!Alliance().BattleConfig->GetIsAtDrawTime()) return MenuManager::Warning("ID_NOT_IN_ACTIVITY_TIME");
    Alliance().BattleInfo->IsHaveApply = true;
    Alliance().BattleApply([screen = Ref(this)](bool success) {
        if (success) ShowMessage(kApplied);
        else Alliance().BattleInfo->IsHaveApply = false;
        if (screen) screen->ShowButtons();
    });
}

void AllianceRaceBattleUI::OnGiftAllocationClick() {
    if (AllianceUtil::IsOwner(AllianceUtil::GetLocalUid())) OpenView("AllianceGiftAllocationUI");
    else MenuManager::Warning("ID_ALLIANCE_PERMISSION_NOT_OWNER");
}

void AllianceRaceBattleCountDownUI::OnFocus() {
    Super::OnFocus();
    IsAtEnterFieldTime = Alliance().BattleConfig->GetIsAtEnterFieldTime();
    if (IsAtEnterFieldTime) Alliance().BattleConfig->InitCountDownTime();
    ShowPhase();
}

void AllianceRaceBattleCountDownUI::OnFrame() {
    if (!IsAtEnterFieldTime) return;
    const auto countDown = Alliance().BattleConfig->GetCountDownStr();
    CountDownLabel->SetText(countDown.text);
    if (!countDown.isAdjustFormation) return;
    IsAtEnterFieldTime = false;
    ShowPhase();
}

void AllianceRaceBattleCountDownUI::ShowPhase() {
    const AllianceBattleConfig& schedule = *Alliance().BattleConfig;
    StartBattleButton->SetClickable(!schedule.GetIsAtAdjustFieldTime());
    CountDownLabel->SetText(
        Localizer::GetString(schedule.GetCurBattleTime() ? "ID_ALLIANCE_BATTLE_ING" : "ID_ALLIANCE_BATTLE_OVER"));
}

void AllianceRaceBattleCountDownUI::OnStartBattleClick() {
    if (Alliance().BattleConfig->GetIsAtEnterFieldTime() && !Alliance().BattleInfo->IsHaveApply)
        return ShowMessage(kHasNotApplied);
    OpenView("AllianceBattleResultUI", "manual");
}

void AllianceRaceBattleCountDownUI::OnCheerClick() {
    ShowMessage(MessageTemplateManager::NoOpenTipsId);
}

}  // namespace game
