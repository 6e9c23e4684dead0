#pragma once

#include "features/alliance/AllianceScreen.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

/// The possible actions for another member, shown next to the finger. The parameter is a table with "member" and "pos".
class AllianceMemberPopupUI : public AllianceScreen {
    DESCRIBE(AllianceMemberPopupUI, AllianceScreen)
public:
    /// The popup's box, whose pivot must be its centre.
    Ref<Widget> frame;
    Ref<DynamicUISprite> portraitSprite;
    Ref<Label> vipLevelLabel;
    Ref<Label> levelLabel;
    Ref<Label> nameLabel;
    Ref<Button> friendRequestButton;
    /// The minimum distance to the screen's edges, in design units.
    float Margin = 0;

    void OnFriendRequestButtonClick() { Close(); }
    void OnTeamInviateButtonClick();
    void OnStartChatButtonClick();

    Task OnAddToStack() override;
    void OnLateFrame() override;

protected:
    bool IsKeptWhenClosed() const override { return true; }

    std::shared_ptr<AllianceMember> Member;

private:
    Vec2 touchPixels{0};
};

/// The same popup for the owner, who can also change roles and remove members.
class AllianceMemberAdminPopupUI : public AllianceMemberPopupUI {
    DESCRIBE(AllianceMemberAdminPopupUI, AllianceMemberPopupUI)
public:
    Ref<SceneObject> ChangeRoleViewTrans;
    Ref<Button> ExtraOwnerBtn;
    Ref<Button> AdminBtn;
    Ref<Button> MemberBtn;

    void OnChangeRoleButtonClick();
    void OnExtraOwnerBtnClick();
    void OnAdminBtnClick() { SetRole(eAllianceMemberRole::Admin); }
    void OnMemberBtnClick() { SetRole(eAllianceMemberRole::Member); }
    void OnSetOwnerButtonClick();
    void OnRemoveButtonClick();

    void OnBlur() override;

private:
    void SetRole(eAllianceMemberRole role);
    void ConfirmTransfer();
};

/// Asks for confirmation before giving a month card to another member, who is the parameter.
class AllianceMonthCardUI : public AllianceScreen {
    DESCRIBE(AllianceMonthCardUI, AllianceScreen)
public:
    static constexpr int32_t MonthCardId = 6310;

    Ref<DynamicUISprite> PortraitSprite;
    Ref<Label> VipLevelLabel;
    Ref<Label> LevelLabel;
    Ref<Label> NameLabel;

    void OnSureBtnClick();
    void OnCancelBtnClick() { Close(); }

    Task OnAddToStack() override;

private:
    std::shared_ptr<AllianceMember> mMemberData;
};

}  // namespace game
