/*
 * Declares the pages of the legion's main screen and the rows in their lists. The pages don't know
 * the screen or the legion events: data comes in through SetData or SetMessageData, and most
 * clicks go out through public delegates. Whoever owns a page must set these before the player can
 * click. A click changes nothing on the page by itself; the labels follow when the owner passes in
 * new data.
 */
#pragma once

#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/alliance/legion/LegionData.h"

namespace game {

// One member in the list. A click on the row reports the uid from the last SetData, so a row that
// is reused for another member reports the new one.
class LegionMemberItem : public Component {
    DESCRIBE(LegionMemberItem, Component)
public:
    int64_t uid = 0;
    Ref<Label> nameLabel;
    Ref<Label> level;
    Ref<Label> duty;
    Ref<Label> contribute;
    Ref<Label> state;
    // Copied from the page's delegate of the same name whenever the page fills its rows.
    Delegate<void(int64_t)> onClickMemberItem;

    void SetData(const LegionMemberData& member);
    void OnClickRow() { onClickMemberItem(uid); }
};

/// The legion's data, notice and members, and the buttons that the player's role permits.
class LegionPageMember : public Component {
    DESCRIBE(LegionPageMember, Component)
public:
    Ref<Sprite> legionIconSpt;
    Ref<Label> legionNameLabel;
    Ref<Label> legionLevelLabel;
    Ref<Label> expLabel;
    Ref<Label> peopleNumLabel;
    Ref<Label> bossNameLabel;
    Ref<SceneObject> renameBtn;
    Ref<TextInput> logInput;
    Ref<Button> logWriteSaveBtn;
    Ref<Button> managerBtn;
    Ref<Button> mailBtn;
    Ref<Button> leaveLegionBtn;
    Ref<Button> memberLeaveLegionBtn;
    Ref<ScrollView> scrollView;
    Ref<LegionMemberItem> memberItemTemplate;
    // Rows are matched to members by position, not by uid, so a row may show another member after
    // an update.
    std::vector<Ref<LegionMemberItem>> listMemberItem;

    Delegate<void()> onClickShowMail;
    Delegate<void()> onClickManager;
    Delegate<void()> onClickLeaveLegion;
    Delegate<void(const std::string&)> onClickSaveNotice;
    // Reaches the rows only in SetData; a delegate that is set later takes effect at the next
    // update.
    Delegate<void(int64_t)> onClickMemberItem;

    void SetData(const LegionData& data);

    void OnClickManager() { onClickManager(); }
    void OnClickMail() { onClickShowMail(); }
    void OnClickLeaveLegion() { onClickLeaveLegion(); }
    // Sends the text as it is at the click. shownNotice stays the same until the legion's data
    // brings the new notice.
    void OnClickSaveNotice() { onClickSaveNotice(logInput->GetValue()); }
    void OnClickRank();
    void OnClickShop();

private:
    void ShowButtons(eAllianceMemberRole role);

    /// As last written into the input.
    std::string shownNotice;
};

// Shows the legion's progress and how many donations the player has left today. It doesn't count
// clicks itself: the numbers change with the next SetData.
class LegionPageDonate : public Component {
    DESCRIBE(LegionPageDonate, Component)
public:
    Ref<Sprite> legionIconSpt;
    Ref<Label> nameLabel;
    Ref<Label> levelLabel;
    Ref<Label> lessDonateTips;
    Ref<Label> progressLabel;
    Ref<Label> currentMaxLabel;
    Ref<Label> growMaxLabel;
    Ref<ProgressBar> expProgress;

    Delegate<void()> onClickGoldDonate;
    Delegate<void()> onClickDiamondDonate;
    Delegate<void()> onClickZZDonate;

    // Does nothing if the data lacks the player's own entry.
    void SetData(const LegionData& data);

    void OnClickGoldDonate() { onClickGoldDonate(); }
    void OnClickDiamondDonate() { onClickDiamondDonate(); }
    void OnClickZZDonate() { onClickZZDonate(); }
};

/// The log entries of one day.
class LegionMessageItem : public Component {
    DESCRIBE(LegionMessageItem, Component)
public:
    Ref<Label> titleDayLabel;
    Ref<Label> contentLabel;

    void SetData(const MessageItemData& data);
};

// The legion's log, with one row for each day. It can be filled apart from the other pages, since
// it takes only the message list.
class LegionPageMessage : public Component {
    DESCRIBE(LegionPageMessage, Component)
public:
    Ref<LegionMessageItem> itemTemplate;
    std::vector<Ref<LegionMessageItem>> listMessageItem;

    void SetMessageData(const std::vector<MessageItemData>& listData);
};

// Needs no data from its owner: the click looks up the activity's time and target itself.
class LegionPageActivity : public Component {
    DESCRIBE(LegionPageActivity, Component)
public:
    void OnGotoEscortClick();
};

}  // namespace game
