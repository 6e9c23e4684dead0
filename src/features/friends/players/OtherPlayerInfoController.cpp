/*
 * SetMenuData copies the parameter into m_data and fills gaps from the friend list and other
 * player data; the button handlers then work from that copy. Chat and the friend and blacklist
 * actions lead to other menus, a confirmation or a request. Replies can arrive after the card has
 * left the stack and destroyed itself, so callbacks capture the uid or a copy of the player
 * instead of `this`. Local lists change once a request is accepted, before the related event is
 * raised.
 */
#include "features/friends/players/OtherPlayerInfoController.h"

#include "core/json/Dot.h"
#include "core/runtime/Action.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/text/SymbolText.h"
#include "engine/ui/widgets/TextWidget.h"
#include "engine/ui/widgets/UIRoot.h"
#include "features/friends/FriendEvents.h"
#include "features/friends/FriendManager.h"
#include "features/friends/SocialIntactManager.h"
#include "features/friends/data/FriendData.h"
#include "features/friends/screens/PlayerIntactUI.h"
#include "features/guide/GuideManager.h"
#include "gamedata/Messages.h"
#include "gamedata/PlayerData.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "service/Response.h"
#include "shell/events/EventManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(OtherPlayerInfoController, card, TitleLabel, SuanliLabel, AddFriendBtn, DelectFriendBtn, OnChatClick,
                 OnAddFriendClick, OnBlacklistClick, OnRemoveBlacklistClick, OnDeleteBtnClick)

// Messages
constexpr int32_t kFriendListIsFull = 901068;
constexpr int32_t kConfirmDelete = 902233;
constexpr int32_t kAlreadyFriends = 902238;
constexpr int32_t kConfirmBlacklist = 902252;
constexpr int32_t kBlacklisted = 902253;

void OtherPlayerInfoController::SetMenuData(const Value& menuData) {
    // Lists in other features don't pass a parameter, but store the id in the player's data.
    m_data.Uid = Dot::Long("uid", menuData, Dot::Long("intact.player", GetPlayerData(), 0));
    // Null for a player who isn't a friend; this decides the default of "isfriend" and where a
    // missing name comes from.
    const FriendPtr known = FriendManager::Instance().MyFriends->Find(m_data.Uid);
    m_data.Name = Dot::String("name", menuData, known ? known->Name : PlayerIntactUI::GetNameByUid(m_data.Uid));
    m_data.Fight = Dot::Integer("fight", menuData, PlayerIntactUI::GetFightByUid(m_data.Uid));
    m_data.Isfriend = Dot::Bool("isfriend", menuData, known != nullptr);
    const int32_t from = Dot::Integer("from", menuData, 0);
    // Checked before the cast, so that just 0 to 2 become an enum value. Anything else leaves
    // FromType as it was.
    if (from >= 0 && from <= int32_t(OtherPlayerInfoViewType::FROM_RANKLIST))
        m_data.FromType = OtherPlayerInfoViewType(from);

    TitleLabel->SetText(m_data.Name);
    SuanliLabel->SetText(ToText(m_data.Fight));
    // Exactly one of the two buttons is visible.
    AddFriendBtn->SetActive(!m_data.Isfriend);
    DelectFriendBtn->SetActive(m_data.Isfriend);
    // Accepts a Vec2 or a Vec3. With neither, the card stays where it is.
    const Value& tapped = Dot::Find("screenPos", menuData);
    if (const auto* point = tapped.As<Vec2>()) SetAnchor(*point);
    else if (const auto* deepPoint = tapped.As<Vec3>()) SetAnchor(Vec2(*deepPoint));
}

void OtherPlayerInfoController::SetAnchor(const Vec2& screenPos) {
    // The limits at which the card is still completely on the screen.
    constexpr float kSideways = 160;
    constexpr float kHalfHeight = 220;
    SceneObject& object = card->GetSceneObject();
    // The limits and the local position belong to the parent's space, so the tapped pixels are
    // converted to that first.
    const Vec3 point = object.GetParent()->ToLocal(UIRoot::ToWorld(screenPos));
    // A tap at (300, 100) puts the card at (160, -120): x is limited and y moves down by 220. A
    // tap at (-50, -100) puts it at (-50, 120). A height of exactly 0 counts as the lower half.
    object.SetLocalPosition(
        {std::clamp(point.x, -kSideways, kSideways), point.y + (point.y > 0 ? -kHalfHeight : kHalfHeight), 0});
}

Task OtherPlayerInfoController::OnRemoveFromStack() {
    DestroySelf();
    co_return;
}

void OtherPlayerInfoController::ExcuteGuideStep() {
    GuideManager::Instance().Excute(GetSceneObject());
}

void OtherPlayerInfoController::OnChatClick() {
    // The handlers still read m_data after Close, so they rely on this object outliving that call.
    Close();
    if (FriendManager::Instance().CheckBlacklist(m_data.Uid)) return ShowTip("ID_Message_HasInBlack");
    GlobalMenuManager& menus = *GlobalMenuManager::Instance();
    // An open friend screen is closed and opened anew, so that it starts with this player's uid.
    menus.CloseMenu("FriendHud");
    menus.CloseMenu("JQRankList");
    menus.Open("FriendHud", Table{{"uid", m_data.Uid}, {"from", int32_t(m_data.FromType)}});
}

static void ApplyUnlessFriend(int64_t uid, const Value& searchResult) {
    if (!searchResult.As<Table>()) return Debug::LogError("Search result=null");
    // For uid 42 this reads "friendsInfo.search.42.isFriend". A missing entry counts as not being
    // friends, and the application dialog opens.
    if (Dot::Bool(Format("friendsInfo.search.{0}.isFriend", uid), searchResult, false))
        return ShowMessage(kAlreadyFriends);
    GlobalMenuManager::Instance()->Open("FriendApplyUI",
                                        Table{{"uid", uid}, {"addWay", int32_t(eFriendAddWay::Normal)}});
}

void OtherPlayerInfoController::OnAddFriendClick() {
    FriendManager& friends = FriendManager::Instance();
    const int64_t uid = m_data.Uid;
    const bool isBlacklisted = friends.CheckBlacklist(uid);
    // The limit doesn't matter for a blacklisted player, who gets the removal dialog instead. When
    // the list is full, the card stays open.
    if (!isBlacklisted && friends.IsFriendListFull()) return ShowMessage(kFriendListIsFull);
    Close();
    // A known friend is answered from the local list. Otherwise a search by "#" and uid asks for
    // the current state, in case the local list is out of date.
    if (isBlacklisted) OnRemoveBlacklistClick();
    else if (friends.MyFriends->Find(uid)) ShowMessage(kAlreadyFriends);
    else friends.Search("#" + ToText(uid), [uid](const Value& result) { ApplyUnlessFriend(uid, result); });
}

// Updates just the local list, so call it after the change has been accepted.
static void ForgetFriend(int64_t uid) {
    FriendManager::Instance().MyFriends->Remove(uid);
    FriendManager::Instance().MarkDirty(FriendManager::MyFriendListId);
}

void OtherPlayerInfoController::OnRemoveBlacklistClick() {
    // Travels inside the menu parameter and may pass through a second dialog before it runs. The
    // dialogs look for exactly a ValueFunction, so the type must stay, including the returned
    // Value.
    const ValueFunction onDone = [uid = m_data.Uid](const std::vector<Value>&) {
        ForgetFriend(uid);
        ShowTip("ID_Message_DelectedFriend");
        return Value();
    };
    GlobalMenuManager::Instance()->Open("FriendBlacklistRemoveUI", Table{{"uid", m_data.Uid}, {"callback", onDone}});
}

static void AddToBlacklist(const JQOtherPlyerData& player) {
    FriendManager::Instance().Blacklist(player.Uid, [player](bool isAccepted) {
        if (!isAccepted) return;
        FriendManager& friends = FriendManager::Instance();
        // The reply may already contain the updated blacklist.
        if (!friends.CheckBlacklist(player.Uid)) {
            const auto row = std::make_shared<FriendData>();
            row->Uid = player.Uid;
            row->Name = player.Name;
            friends.BlackLists->Add(row);
            // Counted together with the added row. If the reply has already brought the player,
            // counting again would make OnBlacklistClick reach the limit one entry too early.
            ++friends.Info->BlacklistNum;
            GameDataLumoxManager::Instance().SetDirty(FriendManager::BlacklistListId);
        }
        // Raised in both cases, when the blacklist already contains the player.
        EventManager::Raise(FriendAddToBlacklistEvent{.TargetUid = player.Uid});
        ShowMessage(kBlacklisted, {{"0", SymbolText::Escape(player.Name)}});
    });
}

void OtherPlayerInfoController::OnBlacklistClick() {
    const FriendManager& friends = FriendManager::Instance();
    const bool isBlacklisted = friends.CheckBlacklist(m_data.Uid);
    // With a maximum of 50, the 50th player is still accepted and the 51st is refused, with the
    // card left open.
    if (!isBlacklisted && friends.Info->BlacklistNum >= friends.Config->MaxBlacklistNum)
        return ShowTip("ID_Message_BLLimit");
    Close();
    if (isBlacklisted) return ShowTip("ID_Message_InBlackList");
    // The copy keeps uid and name available until the player confirms and the reply arrives.
    AskToConfirm(kConfirmBlacklist, {}, [player = m_data] { AddToBlacklist(player); });
}

static void DeleteFriend(int64_t uid) {
    FriendManager::Instance().Delete(uid, eFriendType{}, [uid](bool isAccepted) {
        if (!isAccepted) return;
        // Comes before the event, so that listeners find the list without this player.
        ForgetFriend(uid);
        EventManager::Raise(FriendDelectEvent{});
    });
}

void OtherPlayerInfoController::OnDeleteBtnClick() {
    Close();
    // Tells the state from when the card was opened, not the current one.
    if (!m_data.Isfriend) return;
    AskToConfirm(kConfirmDelete, {{"0", SymbolText::Escape(m_data.Name)}}, [uid = m_data.Uid] { DeleteFriend(uid); });
}

void OtherPlayerInfoController::PK(int64_t uid, const Action<Lumox::Response&>& OnInvitePK) {
    // If the check fails, OnInvitePK is not called, so a caller must not wait for it.
    if (PlayerIntactUI::CheckChallenge(uid)) Lumox::SocialIntactManager::Instance().InvitePVP(uid, OnInvitePK);
}

}  // namespace game
