#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "features/alliance/legion/LegionData.h"

namespace game {

/// The player's actions for another member.
class LegionMemberInfoView : public Component {
    DESCRIBE(LegionMemberInfoView, Component)
public:
    Ref<Label> nameLabel;
    Ref<Label> levelLabel;
    Ref<Button> addFriendBtn;
    Ref<Button> promoteBtn;
    Ref<Button> demoteBtn;
    Ref<Button> giveOwnerBtn;
    Ref<Button> kickOutBtn;

    Delegate<void(int64_t)> onClickAddFriend;
    Delegate<void(int64_t)> onClickTalk;
    Delegate<void(int64_t)> onClickPromote;
    Delegate<void(int64_t)> onClickDemote;
    Delegate<void(int64_t)> onClickGiveOwner;
    Delegate<void(int64_t)> onClickKickOut;
    Delegate<void(int64_t)> onClickMonthCard;

    /// If choiceUid is 0, the current member is updated.
    void SetData(const LegionData& legionData, int64_t choiceUid);

    void OnClickAddFriend();
    void OnClickTalk() { onClickTalk(_choiceUid); }
    void OnClickPromote() { onClickPromote(_choiceUid); }
    void OnClickDemote() { onClickDemote(_choiceUid); }
    void OnClickGiveOwner() { onClickGiveOwner(_choiceUid); }
    void OnClickKickOut() { onClickKickOut(_choiceUid); }
    void OnClickMonthCard() { onClickMonthCard(_choiceUid); }
    void OnClickExit() { GetSceneObject().SetActive(false); }

private:
    int64_t _choiceUid = 0;
};

/// Asks for confirmation before the player gives a member a month card.
class LegionMonthCardView : public Component {
    DESCRIBE(LegionMonthCardView, Component)
public:
    Ref<Label> levelLabel;
    Ref<Label> nameLabel;
    Delegate<void(int64_t)> onClickGiveMonthCard;
    Delegate<void(int64_t)> onClickCancelMonthCard;

    /// If choiceUid is 0, the current member is updated.
    void SetData(const LegionData& legionData, int64_t choiceUid);

    void OnClickGiveMonthCard() { onClickGiveMonthCard(_uid); }
    void OnClickCancelMonthCard() { onClickCancelMonthCard(_uid); }

private:
    int64_t _uid = 0;
};

/// Writes a mail to all members.
class LegionMailView : public Component {
    DESCRIBE(LegionMailView, Component)
public:
    Ref<Label> nameLabel;
    Ref<TextInput> inputTitle;
    Ref<TextInput> inputContent;
    Ref<Label> lessTipsLabel;
    Ref<Button> sendMailBtn;

    void SetData(const LegionData& data);

    void OnInputChanged();
    /// Closes the view. If the server refuses the mail, the view opens again.
    void OnClickSendMail();
    void OnClickClose();
    void OnEnabled() override { OnInputChanged(); }

private:
    bool IsFilledIn() const { return !inputTitle->GetValue().empty() && !inputContent->GetValue().empty(); }

    int32_t _lessMailTimes = 0;
};

}  // namespace game
