/*
 * Runs the friends screen: tabs with lists of players, buttons for the selected row, and a private
 * chat that replaces the tabs. SetMenuData requests fresh data; when a list node changes,
 * OnListListener sorts it and DoSelectFriendAction redraws the current tab through SetFriendData.
 * The selection is kept as a uid per tab and looked up again on each use, so it survives the
 * replacement of rows. mTargetUid tells whether the chat is open, which decides what the cancel
 * button does and whose messages OnFrame counts as read.
 */
#include "features/friends/FriendHudController.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/text/SymbolText.h"
#include "features/friends/FriendManager.h"
#include "features/friends/FriendUtil.h"
#include "features/friends/duels/InvitesMessage.h"
#include "features/friends/players/OtherPlayerInfoController.h"
#include "features/friends/screens/FriendItems.h"
#include "features/friends/screens/PlayerIntactUI.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"
#include "shell/events/SocialEvents.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(FriendHudController, TabController, ChatController, DynamicScroll, RecentRedPoint,
                 NewFriendApplyRedpoint, EmptyView, Actions, LikeBtn, CloseFriendChat, OnHeadBtnClick, OnLikeBtnClick,
                 OnPkBtnClick, OnDeleteBtnClick, OnFindFriendsClick)

namespace {

constexpr int32_t DeleteMsgId = 902233;
constexpr const char* kListPaths[] = {FriendManager::MyFriendListId, FriendManager::BlacklistListId,
                                      FriendManager::RecentlyListId};

Global<Ref<FriendHudController>> openScreen;
Global<bool> isOpenByTask{Lifetime::Account};

FriendList<FriendData>* GetList(eFriendType type) {
    const auto& friends = FriendManager::Instance();
    switch (type) {
        case eFriendType::My: return friends.MyFriends.get();
        case eFriendType::Blacklist: return friends.BlackLists.get();
        case eFriendType::Recently: return friends.Recentlys.get();
        case eFriendType::Team: return friends.Teams.get();
        default: return nullptr;
    }
}

// Marking the friend list is enough for the other lists, too: its refresher calls
// FriendManager::GetInfo, which fetches them together.
void RefetchLists() {
    FriendManager::Instance().MarkDirty(FriendManager::MyFriendListId);
}

}  // namespace

bool FriendHudController::_IsOpen() {
    return bool(*openScreen);
}

bool& FriendHudController::IsOpenByTask() {
    return *isOpenByTask;
}

void FriendHudController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    auto& friends = FriendManager::Instance();
    // With these flags cleared, OnListListener skips a list until an update sets its flag again.
    friends.MyFriends->IsHaveUpdate = false;
    friends.BlackLists->IsHaveUpdate = false;
    friends.Recentlys->IsHaveUpdate = false;
    friends.Teams->IsHaveUpdate = false;

    fromType = Dot::Integer("from", param, FriendUtil::kFromPlayerIntact);
    const int64_t uid = Dot::Long("uid", param, 0);
    // The chat has to wait for the reply, because the server adds the player to the recent
    // contacts and OnTargetFetched looks for the row there. If the request fails, the callback
    // doesn't run and the tabs stay visible.
    if (uid == 0) friends.GetInfo();
    else friends.GetInfo(uid, {this, [this, uid](bool) { OnTargetFetched(uid); }});
}

void FriendHudController::OnTargetFetched(int64_t uid) {
    // Comes first because SetFriendData works on the list and the selection of the current tab.
    TabController->Open(eFriendType::Recently);
    const FriendPtr partner = FriendManager::Instance().Recentlys->Find(uid);
    if (!partner) return Debug::LogError("while SelectRecentlyFriendAction friendData=null");
    SetFriendData(partner);
    OpenFriendChat(*partner);
}

Task FriendHudController::OnAddToStack() {
    *openScreen = this;
    // The second tap of a double tap on the button that opens this screen could otherwise send a gift to a friend.
    IgnoreSecondTap();
    // Set before the tab click below, so that the callback is in place if opening the tab calls
    // it.
    TabController->SelectFriendAction = {this, &FriendHudController::DoSelectFriendAction};
    TabController->OnMyFriendTabClick();
    // A listener is also what lets FriendManager request a friend list that is marked dirty.
    // OnRemoveFromStack must unregister the same paths.
    for (const char* path : kListPaths)
        GameDataLumoxManager::Instance().RegisterListener(path, {this, &FriendHudController::OnListListener});
    ListenToEvents();
    FriendUtil::ClaimTouches(GetSceneObject());
    co_await Super::OnAddToStack();
    EventManager::Raise(JQMainMenuInitEvent{});
}

void FriendHudController::ListenToEvents() {
    EventManager::AddListener<FriendDelectEvent>({this, [this](auto&) { DoSelectFriendAction(); }});
    // In the recent contacts, a new message may move another row to the top, so the tab is drawn
    // again.
    EventManager::AddListener<FriendMessageEvent>({this, [this](auto&) { DoSelectFriendAction(); }});
    EventManager::AddListener<FriendAddToBlacklistEvent>(
        {this, [this](auto& event) {
             // Removed locally first, so that the redraw no longer shows the player; the refetch
             // then brings the server's version of the lists.
             FriendManager::Instance().MyFriends->Remove(event.TargetUid);
             FriendManager::Instance().Recentlys->Remove(event.TargetUid);
             DoSelectFriendAction();
             RefetchLists();
         }});
    // If the flag stayed set, a later cancel could open the task screen although the player has
    // left for another mine.
    const auto makeWayForVisit = [this](auto&) {
        IsOpenByTask() = false;
        Close();
    };
    EventManager::AddListener<OnGotoOtherMineEvent>({this, makeWayForVisit});
}

Task FriendHudController::OnRemoveFromStack() {
    for (const char* path : kListPaths)
        GameDataLumoxManager::Instance().UnRegisterListener(path, {this, &FriendHudController::OnListListener});
    *openScreen = nullptr;
    DestroySelf();
    co_return;
}

void FriendHudController::OnCancelButtonClick() {
    // An open chat takes the first cancel; the screen itself only closes on a cancel without a
    // chat. CloseFriendChat may still close the screen if it was opened from elsewhere.
    if (mTargetUid != 0) return CloseFriendChat();
    Super::OnCancelButtonClick();
    if (std::exchange(IsOpenByTask(), false)) GlobalMenuManager::Instance()->Open("JQTaskUI");
}

void FriendHudController::OnFrame() {
    FriendInfo& info = *FriendManager::Instance().Info;
    // Messages in the open chat are read immediately.
    info.RemoveUnreadMessageId(mTargetUid);
    RecentRedPoint->SetActive(info.IsHaveNewMessage());
    NewFriendApplyRedpoint->SetActive(info.ApplyCount > 0);
}

// The list

FriendList<FriendData>* FriendHudController::GetCurrentList() const {
    switch (TabController->Type()) {
        case eFriendTabType::MyFriend: return GetList(eFriendType::My);
        case eFriendTabType::RecentlyContact: return GetList(eFriendType::Recently);
        case eFriendTabType::BlackList: return GetList(eFriendType::Blacklist);
        default: return nullptr;
    }
}

void FriendHudController::OnListListener(const std::string& path, INodeData& node) {
    auto* list = dynamic_cast<FriendList<FriendData>*>(&node);
    if (!list || !list->IsHaveUpdate) return;
    // Stable, so that rows which FriendComparer considers equal don't swap places on each update.
    std::ranges::stable_sort(list->List, FriendComparer());
    if (path == FriendManager::BlacklistListId) {
        // Players on the blacklist must not keep the red point for unread messages alive.
        for (const FriendPtr& row : list->List) FriendManager::Instance().Info->RemoveUnreadMessageId(row->Uid);
    }
    DoSelectFriendAction();
}

void FriendHudController::MoveToFirst(eFriendType type, int64_t uid) {
    auto* list = GetList(type);
    if (!list) return;
    auto& rows = list->List;
    const auto row = std::ranges::find(rows, uid, &FriendData::Uid);
    // Rotating the range that ends with the row moves it to the front and keeps the order of the
    // others. With the uids 5, 7, 9, 4 and a search for 9, the range 5, 7, 9 becomes 9, 5, 7, and
    // 4 stays last.
    if (row != rows.end()) std::rotate(rows.begin(), row, row + 1);
    else if (type == eFriendType::Recently)
        Debug::LogWarning("while moveToFirst cannot find recently targetuid={0}", uid);
}

void FriendHudController::MoveToFirstAtRecently() {
    const int64_t uid = FriendManager::Instance().Info->NewestSendId;
    if (uid != 0) MoveToFirst(eFriendType::Recently, uid);
}

// Draws the current tab again and repairs its selection. Does nothing on pages without a list.
void FriendHudController::DoSelectFriendAction() {
    const auto* list = GetCurrentList();
    if (!list) return;
    // Has to run before the first row is read below, so that the fallback selection is the newest
    // contact.
    if (TabController->Type() == eFriendTabType::RecentlyContact) MoveToFirstAtRecently();
    TabController->UpdateTitle();
    const FriendPtr selected = CurrentSelectData();
    // The condition is "selected or empty". A uid that is still listed stays selected, a vanished
    // one is replaced by the first row, and an empty list gives null, which clears the selection.
    SetFriendData(selected || list->List.empty() ? selected : list->List.front());
}

FriendPtr FriendHudController::CurrentSelectData() const {
    const auto selected = selection.find(TabController->Type());
    // GetCurrentList() isn't null here: SetFriendData only adds an entry for a tab after it has
    // checked that the tab has a list.
    return selected == selection.end() ? nullptr : GetCurrentList()->Find(selected->second);
}

// The row must be an object from the current list, or null. Rows are compared by pointer, so a row
// from another list with the same uid would mark nothing as selected.
void FriendHudController::SetFriendData(const FriendPtr& row) {
    const auto* list = GetCurrentList();
    if (!list) return;
    const eFriendTabType tab = TabController->Type();
    selection[tab] = row ? row->Uid : 0;
    for (size_t index = 0; index < list->List.size(); ++index) {
        list->List[index]->IsSelect = list->List[index] == row;
        // Alternates by position: true for the rows 0, 2 and 4, false for 1 and 3. Sorting and
        // moving change the positions, so it is set again for the whole list.
        list->List[index]->BorderChange = index % 2 == 0;
    }
    DynamicScroll->SetDataItems(list->List);
    EmptyView->SetActive(!row && tab == eFriendTabType::MyFriend);
    Actions->SetActive(row && tab != eFriendTabType::BlackList);
    LikeBtn->SetClickable(row && row->LikeState == eLikeState::None);
}

// The private chat

void FriendHudController::OpenFriendChat(const FriendData& partner) {
    // From now on, OnFrame removes this player's unread mark and the cancel button closes the
    // chat.
    mTargetUid = partner.Uid;
    TabController->GetSceneObject().SetActive(false);
    ChatController->SetActive(true);
    ChatController->Get<IPrivateChat>()->Show(partner.Uid, partner.Name);
}

void FriendHudController::CloseFriendChat() {
    // Resets the target in the same step and also clears a message that has arrived since the last
    // frame.
    FriendManager::Instance().Info->RemoveUnreadMessageId(std::exchange(mTargetUid, 0));
    // A chat opened from the chat screen or the ranking returns there and closes this screen;
    // otherwise the tabs come back.
    if (fromType == FriendUtil::kFromChat || fromType == FriendUtil::kFromRankList) {
        GlobalMenuManager::Instance()->Open(fromType == FriendUtil::kFromChat ? "ChatHudView" : "JQRankList");
        return Close();
    }
    ChatController->SetActive(false);
    TabController->GetSceneObject().SetActive(true);
    DoSelectFriendAction();
}

// Actions on the selection

void FriendHudController::OnHeadBtnClick() {
    if (const FriendPtr row = CurrentSelectData()) FriendUtil::OpenPlayerInfoPanel(*row);
}

void FriendHudController::OnLikeBtnClick() {
    if (const FriendPtr row = CurrentSelectData()) FriendUtil::Like(row);
}

void FriendHudController::OnPkBtnClick() {
    const FriendPtr row = CurrentSelectData();
    if (!row) return;
    // Captures a copy of the name instead of the screen or the row, because the reply may arrive
    // after the screen has been destroyed.
    const auto onReply = [name = row->Name](Lumox::Response& response) {
        if (PlayerIntactUI::CheckChallengeReply(response)) GlobalMenuManager::Instance()->Open("PkSendRequestUI", name);
    };
    // Also if the player has left the friends in the meantime: the challenge is on its way.
    OtherPlayerInfoController::PK(row->Uid, onReply);
}

void FriendHudController::OnDeleteBtnClick() {
    const FriendPtr row = CurrentSelectData();
    const eFriendTabType tab = TabController->Type();
    if (!row || tab == eFriendTabType::BlackList) return;
    const auto refetch = [](bool) { RefetchLists(); };
    // A recent contact who isn't a friend is removed without a question, and by a different
    // request from the one that ends a friendship.
    if (tab == eFriendTabType::RecentlyContact && !row->IsFriend)
        return FriendManager::Instance().Remove(row->Uid, row->Type, refetch);
    // Uses the row from the time of the click, since the selection may change while the question
    // is open.
    AskToConfirm(DeleteMsgId, {{"0", SymbolText::Escape(row->Name)}},
                 [row, refetch] { FriendManager::Instance().Delete(row->Uid, row->Type, refetch); });
}

void FriendHudController::OnRemoveBlacklistClick() {
    const FriendPtr row = CurrentSelectData();
    if (!row) return;
    const ValueFunction onRemoved = [](const std::vector<Value>&) {
        RefetchLists();
        return Value();
    };
    GlobalMenuManager::Instance()->Open("FriendBlacklistRemoveUI", Table{{"uid", row->Uid}, {"callback", onRemoved}});
}

void FriendHudController::OnFindFriendsClick() {
    // The toggle and the page are set separately; without both steps, the marked tab and the
    // visible page could differ.
    GetSceneObject().FindName("SearchTab")->Get<Toggle>()->SetValue(true, false);
    TabController->OnSearchFriendClick();
}

}  // namespace game
