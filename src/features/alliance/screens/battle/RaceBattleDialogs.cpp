/*
 * Handles the race battle's entry dialogs: one for applying and opening the awards, one for the
 * countdown and the way to the battle field. The schedule in RaceBattle().BattleConfig decides
 * which buttons can be clicked, and the click handlers test the conditions again before they act.
 * Applying runs from OnApplyClick through a confirmation to Apply, whose reply refreshes the
 * buttons. The countdown dialog reads its phase on focus, and OnFrame updates the label until the
 * entry phase ends.
 */
#include "features/alliance/screens/battle/RaceBattleDialogs.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/alliance/AllianceRaceBattle.h"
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

// Tells an alliance that has already applied when its first battle starts.
void ShowFirstBattleTip() {
    constexpr int32_t kSunday = 7;
    const auto* start = RaceBattle().BattleConfig->GetFirstBattleStartTime();
    // Week counts Sunday as 0, but the day names are looked up with 7 for it. So 0 becomes 7,
    // while 3 stays 3. Without a start time there is no day either, so the test of dayId below
    // also protects the use of start.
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

// Called on focus and after the reply to an application, since both can change what is allowed.
void AllianceRaceBattleUI::ShowButtons() {
    applyButton->SetClickable(RaceBattle().BattleConfig->GetIsAtDrawTime());
    giftAllocationButton->SetClickable(AllianceUtil::GetIsCanAllocationGift());
    applyRedPoint->SetActive(AllianceUtil::GetIsMeetApplyCondition());
    giftAllocationRedPoint->SetActive(AllianceUtil::GetIsResidueGift());
}

void AllianceRaceBattleUI::OnApplyClick() {
    const AllianceRaceBattle& battle = RaceBattle();
    const AllianceDetail& detail = *Alliance().Detail;
    // This comes before the tests of rights and conditions, so that ordinary members can also see
    // the start time once the alliance has applied.
    if (battle.BattleInfo->IsHaveApply) return ShowFirstBattleTip();
    if (!AllianceUtil::GetIsAdmin()) return MenuManager::Warning("ID_ALLIANCE_PERMISSION_NOT_OWNER");
    if (detail.Liveness < battle.BattleConfig->ApplyNeedLiveness) return ShowMessage(kNotActiveEnough);
    // The member count and the ranking matter only if the battle info asks for them; the liveness
    // above is required in both cases.
    if (battle.BattleInfo->IsNeedApplyCondition) {
        if (detail.MemberCount < Alliance().Config->AllianceBattleApplyNeedMemberCount)
            return ShowMessage(kTooFewMembers);
        if (!battle.BattleInfo->IsAtRankList) return ShowMessage(kNotRanked);
    }
    AskToConfirm(kConfirmApply, {}, {this, &AllianceRaceBattleUI::Apply});
}

void AllianceRaceBattleUI::Apply() {
    // The confirmation can stay open until the time for applying is over, so the time is tested
    // again.
    if (!RaceBattle().BattleConfig->GetIsAtDrawTime()) return MenuManager::Warning("ID_NOT_IN_ACTIVITY_TIME");
    // The screen may be gone when the reply arrives. The message is shown regardless, but the
    // buttons are refreshed only if the screen still exists.
    RaceBattle().BattleApply([screen = Ref(this)](bool success) {
        if (success) ShowMessage(kApplied);
        if (screen) screen->ShowButtons();
    });
}

void AllianceRaceBattleUI::OnGiftAllocationClick() {
    if (AllianceUtil::IsOwner(AllianceUtil::GetLocalUid())) OpenView("AllianceGiftAllocationUI");
    else MenuManager::Warning("ID_ALLIANCE_PERMISSION_NOT_OWNER");
}

void AllianceRaceBattleCountDownUI::OnFocus() {
    Super::OnFocus();
    // While this flag is set, OnFrame owns the label. It must be read before ShowPhase, whose text
    // is then replaced by the countdown in the next frame.
    IsAtEnterFieldTime = RaceBattle().BattleConfig->GetIsAtEnterFieldTime();
    if (IsAtEnterFieldTime) RaceBattle().BattleConfig->InitCountDownTime();
    ShowPhase();
}

void AllianceRaceBattleCountDownUI::OnFrame() {
    if (!IsAtEnterFieldTime) return;
    const auto countDown = RaceBattle().BattleConfig->GetCountDownStr();
    CountDownLabel->SetText(countDown.text);
    // The countdown itself reports the end of the entry phase. Clearing the flag makes the change
    // happen once, and ShowPhase then replaces the last countdown text and updates the button.
    if (!countDown.isAdjustFormation) return;
    IsAtEnterFieldTime = false;
    ShowPhase();
}

void AllianceRaceBattleCountDownUI::ShowPhase() {
    const AllianceBattleConfig& schedule = *RaceBattle().BattleConfig;
    // The battle field can't be opened from here while formations are being adjusted.
    StartBattleButton->SetClickable(!schedule.GetIsAtAdjustFieldTime());
    CountDownLabel->SetText(
        Localizer::GetString(schedule.GetCurBattleTime() ? "ID_ALLIANCE_BATTLE_ING" : "ID_ALLIANCE_BATTLE_OVER"));
}

void AllianceRaceBattleCountDownUI::OnStartBattleClick() {
    // Having applied is a condition only during the entry phase. At other times the screen opens
    // without this test.
    if (RaceBattle().BattleConfig->GetIsAtEnterFieldTime() && !RaceBattle().BattleInfo->IsHaveApply)
        return ShowMessage(kHasNotApplied);
    // The parameter makes IsAutomatic return false in the opened screen.
    OpenView("AllianceBattleResultUI", "manual");
}

void AllianceRaceBattleCountDownUI::OnCheerClick() {
    ShowMessage(MessageTemplateManager::NoOpenTipsId);
}

}  // namespace game
