#pragma once

#include "engine/ui/controls/TextInput.h"
#include "engine/ui/controls/Toggle.h"
#include "features/alliance/screens/hall/MemberLists.h"

namespace game {

struct AllianceDonation;

/// The alliance's hall, with tabs for activities, members and donations.
class AllianceHudUI : public AllianceScreen {
    DESCRIBE(AllianceHudUI, AllianceScreen)
public:
    /// The value of "tab" in the screen's parameter.
    enum class eAllianceHudTab { Activity, Members, Donate };

    Ref<Toggle> activityTabToggleButton;
    Ref<Toggle> memberTabToggleButton;
    Ref<Toggle> donateTabToggleButton;
    Ref<Label> ActivityTabLabel;
    Ref<Label> MemberTabLabel;
    Ref<Label> DonateTabLabel;
    Ref<SceneObject> activityPage;
    Ref<SceneObject> memberPage;
    Ref<SceneObject> donatePage;

    Ref<Button> adminButton;
    Ref<SceneObject> notificationTip;
    Ref<Label> nameLabel;
    Ref<Label> ownerLabel;
    Ref<Label> balanceLabel;
    Ref<Label> memberCountLabel;
    Ref<Label> livenessLabel;
    Ref<Label> noticeLabel;
    Ref<Button> raceBattleButton;
    Ref<MemberDynamicScroll> memberScroll;
    Ref<MemberDonateDynamicScroll> memberDonateScroll;

    Ref<Label> donateDegreeLabel;
    Ref<Label> donateDegreeToIncLabel;
    Ref<Label> donateBalanceLabel;
    Ref<Label> donateBalanceToIncLabel;
    Ref<Label> donateGoldLimitLabel;
    Ref<Label> donateHCLimitLabel;
    Ref<Label> donateTodayGold;
    Ref<Label> donateTodayHC;
    Ref<TextInput> donateGoldInput;
    Ref<TextInput> donateHCInput;

    void OnActivityTab() { SelectTab(eAllianceHudTab::Activity); }
    void OnMemberTab() { SelectTab(eAllianceHudTab::Members); }
    void OnDonateTab() { SelectTab(eAllianceHudTab::Donate); }

    void OnAdminButtonClick() { OpenView("AllianceAdminUI"); }
    void OnTechnologyButtonClick() { OpenView("AllianceSkillUI"); }
    void OnAllianceListClick() { OpenView("RankView", "GangRankList/GangFightRank"); }
    void OnAllianceStoreClick() { OpenView("StoreView", "alliance"); }
    void OnCopySceneButtonClick() { OpenView("AllianceCopyHudUI"); }
    void OnTransportButtonClick();
    void OnRobButtonClick();
    void OnRaceBattleButtonClick();
    void OnExitAllianceBtnClick();

    void OnDonateGoldValueChanged();
    void OnDonateHCValueChanged();
    void OnMaxGoldBtnClick();
    void OnMaxHcBtnClick();
    void OnDonateGoldClick();
    void OnDonateHCClick();

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;
    void OnFocus() override;
    void OnFrame() override;

private:
    void SelectTab(eAllianceHudTab tab);
    void ShowDetail();
    void ShowMembers();
    void ShowDonations();
    void ShowAdminEntry();
    void ShowRedPoint();
    void ShowRaceBattleButton();
    void OnBattleInfo();
    void AskToApply();

    void Preview(const AllianceDonation& donation, TextInput& input, TextInput& otherInput);
    void FillInMost(const AllianceDonation& donation, TextInput& input);
    void Donate(const AllianceDonation& donation, TextInput& input);

    /// The time in seconds since the race battle button was last updated.
    float AddTime = 0;
    /// Lives until the question whether to apply is answered, and the answer sent. When the question closes, the hall
    /// gets the focus again, which must not reopen it. If another message replaces it, the hall may ask again.
    std::weak_ptr<void> applyQuestion;
};

}  // namespace game
