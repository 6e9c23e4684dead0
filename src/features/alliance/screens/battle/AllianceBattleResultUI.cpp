/*
 * Runs the screen of an alliance race battle from entering the field to the display of the result.
 * Opening it clears what an earlier battle left behind, sends the entry request and subscribes to
 * the battle's two data notifications. OnInfo records the entry and later starts the result
 * animation, while OnFields draws the teams and ends the battle on screen. Between them, OnFrame
 * moves through the stages: counting down to the adjustment and the start, then waiting for the
 * result with a time limit. Flags in the screen make each stage begin only once.
 */
#include "features/alliance/screens/battle/AllianceBattleResultUI.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/ui/motion/Motion.h"
#include "features/alliance/AllianceAPI.h"
#include "features/alliance/AllianceUtil.h"
#include "gamedata/Messages.h"
#include "ui/common/messages/UIBroadCastMessageController.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(AllianceBattleResultUI, CountDownTimerLabel, CountDownLabel, BattleStepLabel, MyAllianceNameLabel,
                 OtherAllianceNameLabel, ChatRedPoint, CloseBtn, BattleResultTrans, WinTexture, LoseTexture, WinFX,
                 LoseFX, TexturePlayTime, FXPlayTime, TweenType, BattleResultCellManager, OnFormationClick, OnChatClick,
                 OnRulesClick)

namespace {

constexpr int32_t kCannotLeaveNow = 902028;
constexpr int32_t kRollingEntry = 902151;
constexpr int32_t kRollingAdjustFormation = 902152;
constexpr int32_t kRollingBattleOver = 902153;
constexpr int32_t kResultIsLate = 902186;
constexpr int32_t kNoBattle = 902257;

// Counted in real time from the start of the battle. After that the player may leave even without
// a result.
constexpr double kResultTimeoutSeconds = 60;

/// Repeats the message in the scrolling bar: shows it again whenever the bar is empty.
void KeepRolling(int32_t messageId) {
    // Safe to call in every frame: a message that is still in the bar keeps the count above 0, so
    // no second one is queued.
    const auto* bar = UIBroadCastMessageController::Instance();
    if (bar && bar->MessageCount() == 0) ShowMessage(messageId);
}

std::string GetStageName() {
    const AllianceBattleConfig& schedule = *RaceBattle().BattleConfig;
    return schedule.GetIsAtQualifiersTime() ? Localizer::GetString("ID_ALLIANCE_QUALIFIERS")
                                            : schedule.GetFinalStepName();
}

}  // namespace

Task AllianceBattleResultUI::OnAddToStack() {
    AllianceRaceBattle& battle = RaceBattle();
    // OnInfo reads both values. A win left from the last battle would otherwise play its animation
    // as soon as the player has entered.
    battle.BattleInfo->BattleResult = eBattleResult::unknown;
    battle.BattleInfo->IsEnterSuccess = false;
    // Don't show the fields of an earlier battle.
    battle.BattleMembers->IsBattleOver = false;
    // OnFields ignores notifications until this flag is set again, so the old teams are not drawn
    // once more.
    battle.BattleMembers->IsHaveUpdateData = false;
    AllianceBattleMembers noFields;
    BattleResultCellManager->Render(noFields);
    BattleResultCellManager->SetMovable(false);

    // Only records that a reply has come, whether or not the entry succeeded. OnFrame needs this
    // in automatic mode.
    battle.EnterBattleField({this, [this](bool) { hasEntryReply = true; }});
    whileOpen.Add(AllianceRaceBattle::battleMembersDataId, this, &AllianceBattleResultUI::OnFields);
    whileOpen.Add(AllianceRaceBattle::battleInfoDataId, this, &AllianceBattleResultUI::OnInfo);
    GlobalMenuManager::PushCache("AllianceHudUI");
    GlobalMenuManager::PushCache("AllianceBattleResultUI");
    co_await Super::OnAddToStack();
}

Task AllianceBattleResultUI::OnRemoveFromStack() {
    RaceBattle().BattleInfo->IsHaveEnterField = false;
    co_await Super::OnRemoveFromStack();
}

// The check repeats the button's lock, so the screen also stays open when this method is reached
// another way. The server is told of leaving only if the player has entered and the entry time is
// still running; otherwise the screen just closes.
void AllianceBattleResultUI::OnCancelButtonClick() {
    if (!CloseBtn->IsClickable()) return;
    if (RaceBattle().BattleInfo->IsEnterSuccess && RaceBattle().BattleConfig->GetIsAtEnterFieldTime())
        RaceBattle().LeaveBattleField();
    CloseBattleField();
}

void AllianceBattleResultUI::OnFocus() {
    Super::OnFocus();
    Lumox::ChatManager::Instance().OnMessages.Add(this, &AllianceBattleResultUI::OnChatMessages);
}

// Removes the same pair of object and method that OnFocus has added, so new messages light the red
// point only while the screen has the focus.
void AllianceBattleResultUI::OnBlur() {
    Lumox::ChatManager::Instance().OnMessages.Remove(this, &AllianceBattleResultUI::OnChatMessages);
    Super::OnBlur();
}

void AllianceBattleResultUI::OnFrame() {
    if (!IsOpen()) return;
    // Once entered, the teams' data decides whether the battle is over. Without an entry,
    // automatic mode takes the reply alone as the end. This case is tested first in the chain
    // below because IsStartBattle stays set after the battle, and the time limit would otherwise
    // go on running.
    const bool isOver = IsEnterSuccess ? RaceBattle().BattleMembers->IsBattleOver : hasEntryReply && IsAutomatic();
    if (isOver) KeepRolling(kRollingBattleOver);
    else if (IsStartBattle) CheckResultTimeout();
    else if (IsEnterSuccess) CountDown();
}

void AllianceBattleResultUI::OnFormationClick() {
    OpenView("ZVCombatReadyUI");
}

void AllianceBattleResultUI::OnChatClick() {
    ChatRedPoint->SetActive(false);
    OpenView("ChatHudView");
}

void AllianceBattleResultUI::OnRulesClick() {
    OpenView("RuleUIView", Localizer::GetString("ID_ALLIANCE_RECE_BATTLE_RULES"));
}

void AllianceBattleResultUI::OnChatMessages(const Lumox::ChatMessages& messages) {
    if (!messages.empty()) ChatRedPoint->SetActive(true);
}

// Runs on every change of the battle's info, so the entry and the result are each guarded by a
// flag.
void AllianceBattleResultUI::OnInfo() {
    AllianceBattleInfo& info = *RaceBattle().BattleInfo;
    if (info.IsEnterSuccess && !IsEnterSuccess) {
        IsEnterSuccess = true;
        info.IsHaveEnterField = true;
        // Done once, on entry, before OnFrame begins to ask for the countdown.
        RaceBattle().BattleConfig->InitCountDownTime();
    }
    MyAllianceNameLabel->SetText(Alliance().Detail->Name);
    OtherAllianceNameLabel->SetText(info.OtherAllianceName);
    BattleStepLabel->SetText(IsEnterSuccess || IsAutomatic() ? GetStageName() : "");
    ShowCountDownGroup();

    const bool isDecided = info.BattleResult == eBattleResult::win || info.BattleResult == eBattleResult::fail;
    // An inactive screen returns before the result is marked as played, so a later notification
    // can still show it.
    if (!IsEnterSuccess || !isDecided || hasPlayedResult || !IsActiveAndEnabled()) return;
    hasPlayedResult = true;
    StartTask(PlayBattleResult(info.BattleResult == eBattleResult::win));
}

void AllianceBattleResultUI::OnFields() {
    AllianceBattleMembers& fields = *RaceBattle().BattleMembers;
    if (!fields.IsHaveUpdateData) return;
    // Does not return here: an empty result only adds the message, and the next check decides
    // whether there are teams to draw.
    if (fields.IsResultEmpty) ShowMessage(kNoBattle);
    if (fields.FieldDic.empty()) return;
    BattleResultCellManager->Render(fields);
    if (!fields.IsBattleOver) return;
    // Lifts the lock that BeginAdjustFormation has set.
    CloseBtn->SetClickable(true);
    BattleResultCellManager->SetMovable(false);
    ShowCountDownGroup();
}

void AllianceBattleResultUI::ShowCountDownGroup() {
    CountDownTimerLabel->GetSceneObject().GetParent()->SetActive(IsEnterSuccess &&
                                                                 !RaceBattle().BattleMembers->IsBattleOver);
}

// Called in each frame between the entry and the start of the battle. The label names the coming
// stage: the start of the battle while the formation is being adjusted, the adjustment before
// that.
void AllianceBattleResultUI::CountDown() {
    const auto countDown = RaceBattle().BattleConfig->GetCountDownStr();
    const bool isAdjusting = countDown.isAdjustFormation;
    CountDownTimerLabel->SetText(countDown.text);
    CountDownLabel->SetText(
        Localizer::GetString(isAdjusting ? "ID_ALLIANCE_START_BATTLE" : "ID_ALLIANCE_START_ADJUST_FORMATION"));
    KeepRolling(isAdjusting ? kRollingAdjustFormation : kRollingEntry);
    if (isAdjusting && !IsHaveStartAdjustFormation) BeginAdjustFormation();
    if (!countDown.isStartBattle) return;
    // From the next frame on, OnFrame checks the time limit instead of counting down. A start at
    // real time 100 gives the deadline 160.
    IsStartBattle = true;
    BattleResultCellManager->SetMovable(false);
    resultDeadline = GetClock().RealTime() + kResultTimeoutSeconds;
}

void AllianceBattleResultUI::BeginAdjustFormation() {
    IsHaveStartAdjustFormation = true;
    BattleResultCellManager->SetMovable(AllianceUtil::IsOwner(AllianceUtil::GetLocalUid()));
    // Has to come before the lock, since it tells the player about it only if the button could
    // still be used.
    if (CloseBtn->IsClickable()) ShowMessage(kCannotLeaveNow);
    CloseBtn->SetClickable(false);
}

void AllianceBattleResultUI::CheckResultTimeout() {
    if (!resultDeadline || GetClock().RealTime() < *resultDeadline) return;
    // Clearing the deadline makes the question appear only once. The close button is released as
    // well, so a player who declines can still leave later.
    resultDeadline.reset();
    CloseBtn->SetClickable(true);
    AskToConfirm(kResultIsLate, {}, CloseBattleField);
}

Task AllianceBattleResultUI::PlayBattleResult(bool isWin) {
    const Ref<SceneObject> picture = isWin ? WinTexture : LoseTexture;
    BattleResultTrans->SetActive(true);
    picture->SetActive(true);
    picture->SetLocalScale({0.01f, 0.01f, 1});
    // The growth is not awaited. The effect starts 0.16 seconds into it, and everything is hidden
    // after 0.16 + FXPlayTime, so with FXPlayTime at 2 the picture is gone after 2.16 seconds even
    // if TexturePlayTime is longer.
    ScaleTo(*picture, Vec3(1), {.seconds = TexturePlayTime, .ease = TweenType});
    co_await Seconds(0.16f);
    (isWin ? WinFX : LoseFX)->SetActive(true);
    co_await Seconds(FXPlayTime);
    HideBattleResult();
}

// Hides the parts of both outcomes, so it needs no knowledge of which one was shown. Parts that
// are not set are skipped.
void AllianceBattleResultUI::HideBattleResult() {
    for (const auto& part : {BattleResultTrans, WinTexture, LoseTexture, WinFX, LoseFX}) {
        if (part) part->SetActive(false);
    }
}

}  // namespace game
