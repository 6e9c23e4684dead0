/*
 * Runs the alliance's hall: it switches between the three tabs, shows the shared alliance data and
 * handles donations, leaving and the question whether to apply for the race battle. Opening the
 * hall selects a tab and requests missing data; from then on, listeners added on focus redraw the
 * part whose data changed. A redraw can itself mark data as dirty when a count doesn't match the
 * list it belongs to. Donations go from the input through rounding and CheckDonation to the
 * request, and the inputs are cleared only on success.
 */
#include "features/alliance/screens/hall/AllianceHudUI.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/alliance/AllianceDonation.h"
#include "features/alliance/AllianceEscortUtil.h"
#include "features/alliance/AllianceRaceBattle.h"
#include "features/alliance/AllianceUtil.h"
#include "features/common/rewards/WelfareData.h"
#include "features/guide/OpenGuideManager.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "shell/events/CorvaneTelemetry.h"
#include "ui/framework/menus/MenuManager.h"

namespace game {

using namespace QZ;

using namespace AllianceUtil;

DESCRIBE_MEMBERS(AllianceHudUI, activityTabToggleButton, memberTabToggleButton, donateTabToggleButton, ActivityTabLabel,
                 MemberTabLabel, DonateTabLabel, activityPage, memberPage, donatePage, adminButton, notificationTip,
                 nameLabel, ownerLabel, balanceLabel, memberCountLabel, livenessLabel, noticeLabel, raceBattleButton,
                 memberScroll, memberDonateScroll, donateDegreeLabel, donateDegreeToIncLabel, donateBalanceLabel,
                 donateBalanceToIncLabel, donateGoldLimitLabel, donateHCLimitLabel, donateTodayGold, donateTodayHC,
                 donateGoldInput, donateHCInput, OnActivityTab, OnMemberTab, OnDonateTab, OnAdminButtonClick,
                 OnTechnologyButtonClick, OnAllianceListClick, OnAllianceStoreClick, OnCopySceneButtonClick,
                 OnTransportButtonClick, OnRobButtonClick, OnRaceBattleButtonClick, OnExitAllianceBtnClick,
                 OnDonateGoldValueChanged, OnDonateHCValueChanged, OnMaxGoldBtnClick, OnMaxHcBtnClick,
                 OnDonateGoldClick, OnDonateHCClick)

namespace {

constexpr int32_t kDonationDone = 901055;
constexpr int32_t kConfirmLeaving = 901059;
constexpr int32_t kNotEnoughOf = 902022;
constexpr int32_t kBattleApplied = 902026;
constexpr int32_t kConfirmBattleApply = 902031;
constexpr int32_t kOwnerCannotLeave = 902046;
constexpr int32_t kConfirmLeavingWithMonthCard = 902141;

constexpr float kScheduleCheckSeconds = 5;

// A limit of zero or less is shown as a dash instead of a number.
std::string FormatLimit(int32_t limit) {
    return limit > 0 ? ToTFS(limit) : "-";
}

/// If the amount can't be donated, shows the reason and returns false.
bool CheckDonation(const AllianceDonation& donation, int32_t amount) {
    const bool isGold = donation.currency == BalanceResourceUtil::GoldName;
    // Donate has already rounded the amount down to whole units, so this means that less than one
    // unit was typed. The warning therefore names the unit.
    if (amount < 1) {
        MenuManager::Warning(isGold ? "ID_ALLIANCE_DONATE_GOLD_RATE_LIMITED" : "ID_ALLIANCE_DONATE_HC_RATE_LIMITED",
                             donation.unit);
        return false;
    }
    if (!GetLocalPlayer()) return false;
    // Must come before the remaining allowance is read, or donations from before a due reset would
    // still count against it.
    AllianceDonation::ApplyDailyReset();
    if (amount > donation.GetRemainingToday()) {
        MenuManager::Warning(isGold ? "ID_ALLIANCE_DONATE_GOLD_LIMITED_PER_DAY"
                                    : "ID_ALLIANCE_DONATE_HC_LIMITED_PER_DAY");
        return false;
    }
    // Diamonds are left entirely to CheckDiamonds; the comparison with the owned amount below is
    // for gold.
    if (!isGold) return CheckDiamonds(amount);
    if (donation.GetOwned() >= amount) return true;
    ShowMessage(kNotEnoughOf, {{"0", BalanceResourceUtil::GetResName(donation.currency)}});
    return false;
}

}  // namespace

Task AllianceHudUI::OnAddToStack() {
    // The parameter may be something other than a table; an empty value then stands in for it and
    // the default 0 selects the activities.
    const auto tab = static_cast<eAllianceHudTab>(Dot::Integer("tab", mParam.As<Table>() ? mParam : Value(), 0));
    // Numbers outside the enum fall back to the activities as well: 2 opens the donations, but 7
    // opens the activities.
    SelectTab(tab == eAllianceHudTab::Members || tab == eAllianceHudTab::Donate ? tab : eAllianceHudTab::Activity);
    ClearTexts({donateDegreeToIncLabel, donateBalanceToIncLabel});
    donateHCInput->SetValue("0", false);
    donateGoldInput->SetValue("3000", false);
    // Without any cached members the list is requested right away, so its dirty mark is cleared
    // first.
    if (Alliance().DetailMembers->Members.empty()) {
        Alliance().ClearDirty(AllianceMembership::detailMembersDataId);
        Alliance().RequestAllianceMemberList();
    }
    if (IsJoinedAlliance()) RaceBattle().GetBattleBaseInfo();
    co_await Super::OnAddToStack();
}

void AllianceHudUI::OnFocus() {
    Super::OnFocus();
    whileFocused.Add(AllianceMembership::detailDataId, this, &AllianceHudUI::ShowDetail);
    whileFocused.Add(AllianceMembership::detailMembersDataId, this, &AllianceHudUI::ShowMembers);
    whileFocused.Add(AllianceMembership::accountDataId, this, &AllianceHudUI::ShowDonations);
    whileFocused.Add(AllianceRaceBattle::battleInfoDataId, this, &AllianceHudUI::OnBattleInfo);
}

void AllianceHudUI::OnFrame() {
    // The button is otherwise updated only when battle information arrives, so it is also checked
    // at intervals. With frames of 0.5 seconds, the tenth reaches exactly 5 and still returns; the
    // eleventh makes it 5.5, updates the button and starts again from 0.
    AddTime += GetClock().delta;
    if (AddTime <= kScheduleCheckSeconds) return;
    AddTime = 0;
    ShowRaceBattleButton();
}

void AllianceHudUI::SelectTab(eAllianceHudTab tab) {
    // Run for all three tabs, so that selecting one also resets the other two and exactly one page
    // stays active. ShowDetail later reads the active page to learn which tab is open.
    const auto show = [&](eAllianceHudTab each, Toggle& toggle, Label& caption, SceneObject& page) {
        toggle.SetValue(each == tab, false);
        caption.SetColour(each == tab ? GameColorValue::Yellow_Light_Color : GameColorValue::Gray_Color);
        page.SetActive(each == tab);
    };
    show(eAllianceHudTab::Activity, *activityTabToggleButton, *ActivityTabLabel, *activityPage);
    show(eAllianceHudTab::Members, *memberTabToggleButton, *MemberTabLabel, *memberPage);
    show(eAllianceHudTab::Donate, *donateTabToggleButton, *DonateTabLabel, *donatePage);
}

void AllianceHudUI::ShowDetail() {
    const AllianceDetail& detail = *Alliance().Detail;
    nameLabel->SetText(detail.Name);
    ownerLabel->SetText(detail.OwnerName);
    balanceLabel->SetText(ToTFS(detail.Balance));
    donateBalanceLabel->SetText(ToTFS(detail.Balance));
    memberCountLabel->SetText(Format("{0}/{1}", ToTFS(detail.MemberCount), ToTFS(detail.MaxMemberCount)));
    livenessLabel->SetText(ToTFS(detail.Liveness));
    noticeLabel->SetText(detail.Notice);
    donateGoldLimitLabel->SetText(FormatLimit(GetTodayDonateGoldLimit(detail.Level)));
    donateHCLimitLabel->SetText(FormatLimit(GetTodayDonateHCLimit(detail.Level)));

    // True for the donations too, because that tab has a member list of its own.
    const bool showsMembers = !activityPage->IsActive();
    // A count that differs from the rows, such as 31 members and 30 rows, means that the list is
    // out of date. If they agree, nothing is marked, which keeps redraws from causing further
    // requests.
    if (showsMembers && detail.MemberCount != memberScroll->GetItemCount())
        Alliance().MarkDirty(AllianceMembership::detailMembersDataId);
    ShowAdminEntry();
}

void AllianceHudUI::ShowMembers() {
    const auto& members = Alliance().DetailMembers->Members;
    memberScroll->SetMemberList(members);
    memberDonateScroll->SetMemberList(members);
    // Must precede ShowDetail, which would otherwise compare the old count with the new rows and
    // mark the list as dirty again. An empty list is not taken as a count of zero.
    if (!members.empty()) Alliance().Detail->MemberCount = static_cast<int32_t>(members.size());
    ShowDetail();
    ShowDonations();
}

void AllianceHudUI::ShowDonations() {
    donateDegreeLabel->SetText(ToTFS(Alliance().Account->DonateDegree));
    const auto player = GetLocalPlayer();
    if (!player) return;
    // Today's amounts are read just below, so a due reset has to be applied first.
    AllianceDonation::ApplyDailyReset();
    donateTodayGold->SetText(ToTFS(player->TodayDonated.Gold));
    donateTodayHC->SetText(ToTFS(player->TodayDonated.HC));
}

void AllianceHudUI::ShowAdminEntry() {
    const bool isAdministrator = IsOneOfAdmin(GetLocalUid());
    SetShown(adminButton, isAdministrator);
    ShowRedPoint();
    // Only administrators need the applications, and they are marked only if their number differs
    // from the announced count. The signed size avoids comparing signed with unsigned numbers.
    if (isAdministrator && Alliance().Detail->ApplyCount != std::ssize(Alliance().DetailApplies->DetailApplies))
        Alliance().MarkDirty(AllianceMembership::detailAppliesDataId);
}

void AllianceHudUI::ShowRedPoint() {
    notificationTip->SetActive(GetIsCanShowAdminRedPoint() || GetIsResidueGift());
}

void AllianceHudUI::ShowRaceBattleButton() {
    raceBattleButton->SetClickable(!RaceBattle().BattleConfig->GetIsAtAdjustFieldTime());
}

void AllianceHudUI::OnBattleInfo() {
    ShowRaceBattleButton();
    ShowRedPoint();
    // Three things prevent the question: an earlier one is still pending, the player has already
    // declined, or the conditions for applying aren't met.
    if (!applyQuestion.expired() || RaceBattle().BattleInfo->IsHaveCancelApply || !GetIsMeetApplyCondition()) return;
    // The question would also get in the way of a guide that is running in this view.
    if (!IsJoinedAlliance() || OpenGuideManager::Instance().IsCurrentGuideInThisView(GetName())) return;
    AskToApply();
}

void AllianceHudUI::AskToApply() {
    // The value is never read; only the pointer's lifetime matters. The callbacks own it while the
    // hall holds a weak pointer, so applyQuestion expires once the last callback has been
    // destroyed.
    const auto question = std::make_shared<bool>();
    applyQuestion = question;
    const auto onApplied = [question](bool success) {
        if (success) ShowMessage(kBattleApplied);
    };
    ShowMessage(kConfirmBattleApply, {}, [onApplied](int32_t button) {
        // Button 0 applies, and any other answer counts as declining. That is noted in the shared
        // battle information, where OnBattleInfo looks before asking again.
        if (button == 0) RaceBattle().BattleApply(onApplied);
        else RaceBattle().BattleInfo->IsHaveCancelApply = true;
    });
}

void AllianceHudUI::OnTransportButtonClick() {
    // The hall stays open if the player can't be sent there.
    if (AllianceEscortUtil::GotoTranferDart()) Close();
}

void AllianceHudUI::OnRobButtonClick() {
    if (AllianceEscortUtil::GotoRobDart()) Close();
}

void AllianceHudUI::OnRaceBattleButtonClick() {
    if (!GetIsInTransferDart("ID_ALLIANCE_RECE_BATTLE")) OpenView("AllianceRaceBattleCountDownUI");
}

void AllianceHudUI::OnExitAllianceBtnClick() {
    // An owner with other members in the list is stopped here, while an owner who is the only
    // member goes on to the confirmation.
    if (IsOwner(GetLocalUid()) && Alliance().DetailMembers->Members.size() > 1) return ShowMessage(kOwnerCannotLeave);
    const auto* gifts = GameDataLumoxManager::Instance().Find<EverydayAwardInfo>("user_prize_data");
    // Missing prize data counts as having no month card, which selects the plain confirmation.
    const bool hasMonthCard = gifts && gifts->ResidueAllianceMonthCardDay >= 1;
    AskToConfirm(hasMonthCard ? kConfirmLeavingWithMonthCard : kConfirmLeaving, {}, [] { Alliance().LeaveAlliance(); });
}

void AllianceHudUI::OnDonateGoldValueChanged() {
    Preview(AllianceDonation::OfGold(), *donateGoldInput, *donateHCInput);
}

void AllianceHudUI::OnDonateHCValueChanged() {
    Preview(AllianceDonation::OfDiamonds(), *donateHCInput, *donateGoldInput);
}

void AllianceHudUI::OnMaxGoldBtnClick() {
    FillInMost(AllianceDonation::OfGold(), *donateGoldInput);
}

void AllianceHudUI::OnMaxHcBtnClick() {
    FillInMost(AllianceDonation::OfDiamonds(), *donateHCInput);
}

void AllianceHudUI::OnDonateGoldClick() {
    Donate(AllianceDonation::OfGold(), *donateGoldInput);
}

void AllianceHudUI::OnDonateHCClick() {
    Donate(AllianceDonation::OfDiamonds(), *donateHCInput);
}

void AllianceHudUI::Preview(const AllianceDonation& donation, TextInput& input, TextInput& otherInput) {
    // Both inputs share the two preview labels, so only one of them may hold an amount at a time.
    otherInput.SetValue("", false);
    // Text that isn't a number counts as 0 and clears the preview without a warning; Donate is the
    // one that reports it.
    const int32_t amount = ParseInt32(input.GetValue()).value_or(0);
    if (amount <= 0) return ClearTexts({donateDegreeToIncLabel, donateBalanceToIncLabel});
    // The colour is stored in the input and also set on its label, so that it shows at once.
    input.activeTextColour = amount > donation.GetOwned() ? GameColorValue::Red_Color : GameColorValue::Write_Color;
    input.label->SetColour(input.activeTextColour);
    donateDegreeToIncLabel->SetText("+" + ToTFS(donation.GetPoints(amount)));
    donateBalanceToIncLabel->SetText("+" + ToTFS(donation.GetFunds(amount)));
}

void AllianceHudUI::FillInMost(const AllianceDonation& donation, TextInput& input) {
    if (!GetLocalPlayer()) return;
    // Called for its daily reset as well as for the labels, since the remaining allowance is read
    // next.
    ShowDonations();
    // The smaller amount wins: with 2000 still allowed but only 500 owned, 500 is filled in.
    // Rounding to whole units is left to Donate.
    input.SetValue(ToText(std::min(donation.GetRemainingToday(), donation.GetOwned())));
}

void AllianceHudUI::Donate(const AllianceDonation& donation, TextInput& input) {
    if (input.GetValue().empty()) return;
    const auto typed = ParseInt32(input.GetValue());
    if (!typed) return MenuManager::Warning("ID_INPUT_INVALID_NUMBER");
    // Integer division drops the incomplete unit: with a unit of 1000, 3500 becomes 3000 and 999
    // becomes 0, which CheckDonation rejects.
    const int32_t amount = *typed / donation.unit * donation.unit;
    if (!CheckDonation(donation, amount)) return;

    const bool isDiamonds = donation.currency == BalanceResourceUtil::HcName;
    // The hall may be closed before the answer arrives. The message and the telemetry don't need
    // it and come first; the inputs and labels are touched only if it still exists.
    donation.Donate(amount, [hall = Ref(this), input = Ref(&input), isDiamonds, amount](bool success) {
        if (!success) return;
        ShowMessage(kDonationDone);
        if (isDiamonds) CorvaneTelemetry::PostBuy("AllianceDonate", 1, amount);
        if (!hall) return;
        input->SetValue("", false);
        ClearTexts({hall->donateDegreeToIncLabel, hall->donateBalanceToIncLabel});
    });
}

}  // namespace game
