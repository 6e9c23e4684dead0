/*
 * Switches the friends screen between the contact lists and the search content, so that one
 * replaces the other. Tab clicks and Open end in ShowList, which updates the views and the title
 * before it calls SelectFriendAction. The search and application clicks go through LeaveList
 * instead, which resets the current tab and doesn't call the action.
 */
#include "features/friends/screens/FriendTabController.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/friends/FriendManager.h"
#include "features/friends/screens/ShowFriendSearchContent.h"

namespace game {

DESCRIBE_MEMBERS(FriendTabController, TitleLabel, ListTabs, ListView, SearchContent, OnMyFriendTabClick,
                 OnRecentlyContactTabClick, OnBlacklistTabClick, OnSearchFriendClick, OnFriendRequireClick)

void FriendTabController::Open(eFriendType list) {
    // Compares by name, because a cast between the two enums would pick the wrong tab. Other
    // values change nothing.
    if (list == eFriendType::My) OnMyFriendTabClick();
    else if (list == eFriendType::Blacklist) OnBlacklistTabClick();
    else if (list == eFriendType::Recently) OnRecentlyContactTabClick();
}

void FriendTabController::ShowList(eFriendTabType tab) {
    if (tab == type) return;
    type = tab;
    // None is 0 and has no toggle, so MyFriend (1) is at index 0 and BlackList (3) at index 2.
    // Setting the toggle matters when Open was called from code, without a tap on the tab.
    ListTabs.at(static_cast<size_t>(tab) - 1)->SetValue(true, false);
    SearchContent->OnLeaveContent();
    ListView->SetActive(true);
    UpdateTitle();
    SelectFriendAction();
}

void FriendTabController::LeaveList() {
    // Without the reset, ShowList would take a return to the same list for a repeated click and
    // leave it hidden.
    type = eFriendTabType::None;
    ListView->SetActive(false);
}

void FriendTabController::OnSearchFriendClick() {
    LeaveList();
    SearchContent->OnFriendSearchContent();
}

void FriendTabController::OnFriendRequireClick() {
    LeaveList();
    SearchContent->OnFriendRequireContent();
}

void FriendTabController::UpdateTitle() {
    const auto& friends = FriendManager::Instance();
    const auto show = [&](const char* textId, const FriendList<FriendData>& list, int32_t limit,
                          std::string more = {}) {
        // With 12 players and a limit of 50, the text receives "12/50", directly followed by the
        // extra part if there is one.
        TitleLabel->SetText(
            QZ::Localizer::Format(textId, Format("{0}/{1}{2}", int32_t(list.List.size()), limit, more)));
    };
    switch (type) {
        case eFriendTabType::MyFriend: {
            const auto online = int32_t(std::ranges::count_if(friends.MyFriends->List, &FriendData::IsOnline));
            return show("ID_Friend_FriendCount", *friends.MyFriends, friends.Config->MaxFriendNum,
                        QZ::Localizer::Format("ID_Friend_OnlineCount", online));
        }
        case eFriendTabType::RecentlyContact:
            return show("ID_Friend_RecentContactsCount", *friends.Recentlys, friends.Config->MaxRecentlyNum);
        case eFriendTabType::BlackList:
            return show("ID_Friend_BlackListCount", *friends.BlackLists, friends.Config->MaxBlacklistNum);
        // The search and application pages have no count, so the title keeps its last text.
        case eFriendTabType::None: return;
    }
}

}  // namespace game
