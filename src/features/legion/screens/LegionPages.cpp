/*
 * Fills the pages of the legion's main screen with members, donations and messages, and leads from
 * the activity page to the escort activity. Each SetData writes the given data into labels,
 * sprites and rows, so it can be called again at any update. Lists are first brought to the right
 * length from a template and then filled by index. Most clicks leave through delegates that the
 * owner of the page sets; the rank, shop and escort clicks are dealt with here.
 */
#include "features/legion/screens/LegionPages.h"

#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/alliance/AllianceScreen.h"
#include "features/common/ActivityUtil.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/util/ZVUIUtil.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(LegionMemberItem, nameLabel, level, duty, contribute, state, OnClickRow)
DESCRIBE_MEMBERS(LegionPageMember, legionIconSpt, legionNameLabel, legionLevelLabel, expLabel, peopleNumLabel,
                 bossNameLabel, renameBtn, logInput, logWriteSaveBtn, managerBtn, mailBtn, leaveLegionBtn,
                 memberLeaveLegionBtn, scrollView, memberItemTemplate, listMemberItem, OnClickManager, OnClickMail,
                 OnClickLeaveLegion, OnClickSaveNotice, OnClickRank, OnClickShop)
DESCRIBE_MEMBERS(LegionPageDonate, legionIconSpt, nameLabel, levelLabel, lessDonateTips, progressLabel, currentMaxLabel,
                 growMaxLabel, expProgress, OnClickGoldDonate, OnClickDiamondDonate, OnClickZZDonate)
DESCRIBE_MEMBERS(LegionMessageItem, titleDayLabel, contentLabel)
DESCRIBE_MEMBERS(LegionPageMessage, itemTemplate, listMessageItem)
DESCRIBE_MEMBERS(LegionPageActivity, OnGotoEscortClick)

static constexpr int32_t kEscortActivity = 9005;
static constexpr int32_t kActivityClosed = 902057;

// An offlineTime of 0 means online. Otherwise whole days count: 23 hours give 0 days and the text
// for today, 30 hours give 1 and 167 hours give 6, shown as a number, and from 168 hours, or 7
// days, the text for a long absence is used.
static std::string GetStateText(const LegionMemberData& member) {
    if (member.offlineTime == 0) return Localizer::GetString("ID_LEGION_ONLINE");
    const int32_t days = member.offlineHour / 24;
    if (days < 1) return Localizer::GetString("ID_LEGION_OFFLINE_TODAY");
    return days < 7 ? Localizer::Format("ID_LEGION_OFFLINE_DAYS", days)
                    : Localizer::GetString("ID_LEGION_OFFLINE_LONG");
}

void LegionMemberItem::SetData(const LegionMemberData& member) {
    uid = member.uid;
    nameLabel->SetText(member.memberName);
    level->SetText(member.level);
    duty->SetText(member.dutyTypeStr.empty() ? "" : Localizer::GetString(member.dutyTypeStr));
    contribute->SetText(member.donate);
    state->SetText(GetStateText(member));
}

void LegionPageMember::SetData(const LegionData& data) {
    if (!data.legionIconSptName.empty()) legionIconSpt->SetSpriteName(data.legionIconSptName);
    legionNameLabel->SetText(data.legionName);
    legionLevelLabel->SetText(data.legionLevel);
    expLabel->SetText(Format("{0}/{1}", data.currentExp, data.growupExp));
    peopleNumLabel->SetText(Format("{0}/{1}", data.currentPeopleNum, data.maxPeopleNum));
    bossNameLabel->SetText(data.ownerName);
    // Other updates must not replace what the player has typed and not saved yet.
    if (data.notice != shownNotice && !logInput->IsSelected()) {
        // Changes only together with the input. If an update comes while the input is selected,
        // both stay behind, so a later SetData still finds the difference and shows the new
        // notice.
        shownNotice = data.notice;
        logInput->SetValue(shownNotice);
    }

    ZVUIUtil::SetNumTemplate(*memberItemTemplate, listMemberItem, std::ssize(data.listMember), 0);
    for (size_t i = 0; i < data.listMember.size(); ++i) {
        listMemberItem[i]->SetData(*data.listMember[i]);
        // Set at each pass, since SetNumTemplate may have added rows that don't have it yet. The
        // page's own delegate must be set before SetData.
        listMemberItem[i]->onClickMemberItem = onClickMemberItem;
    }
    if (data.userMemberData) ShowButtons(data.userMemberData->dutyType);
    scrollView->RestrictWithinBounds(true);
}

void LegionPageMember::ShowButtons(eAllianceMemberRole role) {
    // Relies on the enum being in order of rank, so that a higher role passes both comparisons.
    const bool isAdmin = role >= eAllianceMemberRole::Admin;
    const bool isLeader = role >= eAllianceMemberRole::ExtraOwner;
    SetShown(leaveLegionBtn, isAdmin);
    SetShown(mailBtn, isAdmin);
    SetShown(managerBtn, isAdmin);
    // The counterpart of leaveLegionBtn: one of the two is shown for each role.
    SetShown(memberLeaveLegionBtn, !isAdmin);
    SetShown(logWriteSaveBtn, isLeader);
    // Others would only be refused.
    renameBtn->SetActive(isLeader);
    // Admins see the button, but it is enabled for the owner alone.
    ZVUIUtil::SetGreyButtonEnable(*mailBtn, role == eAllianceMemberRole::Owner);
    // Switches the collider and not the input, so the notice stays visible to those who may not
    // edit it.
    logInput->GetSceneObject().GetOrAdd<BoxCollider>().SetEnabled(isLeader);
}

void LegionPageMember::OnClickRank() {
    ShowNotice("ID_LEGION_NOT_OPEN_YET");
}

void LegionPageMember::OnClickShop() {
    OpenView("ZVStoreUI", "alliance");
}

void LegionPageDonate::SetData(const LegionData& data) {
    // The donations left depend on the player's own entry, so without it the whole page stays as
    // it was.
    if (!data.userMemberData) return;
    if (!data.legionIconSptName.empty()) legionIconSpt->SetSpriteName(data.legionIconSptName);
    nameLabel->SetText(data.legionName);
    levelLabel->SetText(data.legionLevel);
    // Keeps the number of donations left between 0 and kDonationsPerDay, even if the count is
    // negative or above the limit.
    const int32_t made = std::clamp(data.userMemberData->todayDonateTimes, 0, LegionData::kDonationsPerDay);
    lessDonateTips->SetText(Localizer::Format("ID_LEGION_DONATIONS_LEFT", LegionData::kDonationsPerDay - made));
    currentMaxLabel->SetText(Localizer::Format("ID_LEGION_MEMBER_CAP", data.maxPeopleNum));
    growMaxLabel->SetText(Localizer::Format("ID_LEGION_MEMBER_CAP", data.growupMaxPeopleNum));
    progressLabel->SetText(Format("{0}/{1}", data.currentExp, data.growupExp));
    // 50 of 200 points fill a quarter of the bar. If no further points are needed, growupExp is 0
    // and the bar is full, which also avoids dividing by zero.
    expProgress->SetValue(data.growupExp > 0 ? Clamp01(float(data.currentExp) / float(data.growupExp)) : 1);
}

void LegionMessageItem::SetData(const MessageItemData& data) {
    titleDayLabel->SetText(Format("{0}.{1}.{2}", data.year, data.month, data.day));
    std::string lines;
    for (const MessageCellData& cell : data.listCell) lines += cell.content + "\n";
    // Removes the line break after the last entry. The check is needed because a day may have no
    // entries, and pop_back on an empty string is undefined.
    if (!lines.empty()) lines.pop_back();
    contentLabel->SetText(lines);
}

void LegionPageMessage::SetMessageData(const std::vector<MessageItemData>& listData) {
    ZVUIUtil::SetNumTemplate(*itemTemplate, listMessageItem, std::ssize(listData), 0);
    for (size_t i = 0; i < listData.size(); ++i) listMessageItem[i]->SetData(listData[i]);
}

void LegionPageActivity::OnGotoEscortClick() {
    if (!ActivityUtil::IsTimeOk(kEscortActivity)) return ShowMessage(kActivityClosed);
    const auto activity = EventTemplateManager::Instance().GetSpecialActivity(kEscortActivity);
    // The activity may be missing from the templates even when its time is right; the click then
    // does nothing.
    if (!activity) return;
    // The open screens are left only if Navigate returns true, so the player isn't taken away from
    // here for nothing.
    if (ActivityUtil::Navigate(activity->nav_type, activity->nav_parameter, kEscortActivity))
        UIStack::Instance()->ExitStack(false);
}

}  // namespace game
