/*
 * Opens the player card and the application dialog, and carries out likes and vigor gifts. Likes
 * and gifts change the row before the request leaves through FriendManager, and the callback then
 * confirms the change or takes it back. One player can have rows in several lists, so the
 * callbacks look the rows up again by uid through EditRows. The gift counters in FriendManager's
 * Info can also be changed by the reply itself, which is why each gift remembers the count from
 * before its request.
 */
#include "features/friends/FriendUtil.h"

#include "combat/camera/MyFollowCamera.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/events/EventListener.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/text/SymbolText.h"
#include "features/alliance/AllianceUtil.h"
#include "features/friends/FriendManager.h"
#include "features/friends/SocialIntactManager.h"
#include "gamedata/Messages.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "scenes/SceneLogicManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game::FriendUtil {

namespace {

constexpr int32_t kListFullMsgId = 901068;
constexpr int32_t GetVigorMsgId = 902234;
constexpr int32_t SendVigorSuccessMsgId = 902235;
constexpr int32_t kAlreadyFriendMsgId = 902238;
constexpr int32_t kLikedMsgId = 902255;

/// Changes all rows of a player and updates the lists.
template <class Edit>
void EditRows(int64_t uid, const Edit& edit) {
    for (const FriendPtr& row : FriendManager::Instance().FindRows(uid)) edit(*row);
    // These three lists are marked whichever of them holds the player, because the rows found
    // above don't tell where they came from.
    for (const char* path : {FriendManager::MyFriendListId, FriendManager::RecentlyListId, FriendManager::TeamListId})
        GameDataLumoxManager::Instance().SetDirty(path);
}

/// Increments the counter, unless the reply has already updated it.
void CountGift(int32_t& counter, int32_t countBefore) {
    // With countBefore 3, a counter still at 3 becomes 4, but one that the reply has already moved
    // to 4 stays there. At the int32_t maximum it stays as well, since adding one would overflow.
    if (counter == countBefore && counter < std::numeric_limits<int32_t>::max()) ++counter;
}

}  // namespace

// Takes "isfriend" from a lookup in MyFriends, while ShowOtherPlayerInfo relies on the IsFriend
// flag of the data it gets.
void OpenPlayerInfoPanel(const BaseFriendData& player) {
    const Table param{{"uid", player.Uid},
                      {"icon", Format("{0}_Main", player.Head)},
                      {"name", player.Name},
                      {"level", player.Level},
                      {"fight", player.Fight},
                      {"a_name", player.AlliName},
                      {"isfriend", FriendManager::Instance().MyFriends->Find(player.Uid) != nullptr}};
    GlobalMenuManager::Instance()->Open("OtherPlayerInfoView", param);
}

void ShowOtherPlayerInfo(const BaseFriendData& player, int32_t from) {
    // A uid of zero or less is refused too. In all these cases nothing opens and no message is
    // shown.
    if (player.Uid <= 0 || AllianceUtil::IsLocalPlayer(player.Uid) || !SceneLogicManager::isMainlands()) return;
    const Table param{{"uid", player.Uid},
                      {"name", player.Name},
                      {"fight", player.Fight},
                      {"isfriend", player.IsFriend},
                      {"screenPos", Value::Of(UIEvents::LastPosition())},
                      {"from", from}};
    GlobalMenuManager::Instance()->Open("OtherPlayerInfoView", param);
}

bool CheckRoomForFriend() {
    if (!FriendManager::Instance().IsFriendListFull()) return true;
    ShowMessage(kListFullMsgId);
    return false;
}

void BeginApplication(const BaseFriendData& player) {
    // Checked before the room in the list, so a player with a full list who picks a friend is told
    // about the friendship, not about the list.
    if (player.IsFriend) return ShowMessage(kAlreadyFriendMsgId);
    if (!CheckRoomForFriend()) return;
    const Table param{{"uid", player.Uid}, {"addWay", static_cast<int32_t>(eFriendAddWay::Commend)}};
    GlobalMenuManager::Instance()->Open("FriendApplyUI", param);
}

void Like(const FriendPtr& row) {
    // Since the mark is set before the request leaves, this also stops a second tap while the
    // first like is still waiting.
    if (row->LikeState != eLikeState::None) return;
    const int64_t uid = row->Uid;
    // Holds the uid by value because the reply callback keeps a copy of this lambda and runs after
    // Like has returned.
    const auto mark = [uid](eLikeState state, int32_t count) {
        EditRows(uid, [&](FriendData& same) {
            same.LikeState = state;
            same.LikeNum = count;
        });
    };
    // Capped so that adding one can't overflow: a LikeNum of 2147483647 gives 2147483646 here, and
    // the row then shows 2147483647 again.
    const int32_t countBefore = std::min(row->LikeNum, std::numeric_limits<int32_t>::max() - 1);
    mark(eLikeState::Like, countBefore + 1);
    FriendManager::Instance().Like(uid, [=](bool succeeded) {
        if (!succeeded) return mark(eLikeState::None, countBefore);
        ShowMessage(kLikedMsgId);
        // Noted only after success, so a refused like leaves no entry for
        // SocialIntactManager::IsLike to find.
        QZ::Lumox::SocialIntactManager::NoteLike(uid, true);
    });
}

void SendVigor(const FriendPtr& row) {
    auto& friends = FriendManager::Instance();
    row->IsHaveSendVigor = true;
    // countBefore is read before the request is sent. Read inside the callback, it could already
    // include this gift, and CountGift would then add it twice.
    friends.SendVigor(row->Uid, [&friends, row, countBefore = friends.Info->HaveVigorSendNum](bool succeeded) {
        EditRows(row->Uid, [&](FriendData& same) { same.IsHaveSendVigor = succeeded; });
        if (!succeeded) return;
        CountGift(friends.Info->HaveVigorSendNum, countBefore);
        ShowMessage(SendVigorSuccessMsgId,
                    {{"0", SymbolText::Escape(row->Name)}, {"1", friends.Config->SendVigorValue}});
    });
}

void ReceiveVigor(const FriendPtr& row) {
    auto& friends = FriendManager::Instance();
    row->IsCanReceiveVigor = false;
    friends.ReceiveVigor(row->Uid, [&friends, row, countBefore = friends.Info->HaveVigorReceiveNum](bool succeeded) {
        // The flag is the reverse of the result: a received gift can't be taken again, while a
        // failed attempt makes it available once more.
        EditRows(row->Uid, [&](FriendData& same) { same.IsCanReceiveVigor = !succeeded; });
        if (!succeeded) return;
        CountGift(friends.Info->HaveVigorReceiveNum, countBefore);
        ShowMessage(GetVigorMsgId, {{"0", SymbolText::Escape(row->Name)}, {"1", friends.Config->GetVigorValue}});
    });
}

void ShowMessageAbout(int32_t id, const std::string& name) {
    // Escapes the name itself, so callers pass it as it is.
    ShowMessage(id, {{"0", SymbolText::Escape(name)}});
}

void ClaimTouches(SceneObject& screen) {
    // Covers the colliders that exist at the time of the call. Controls created later get no
    // handlers, so build the screen first.
    for (BoxCollider* collider : screen.GetAllBelow<BoxCollider>(Search::All)) {
        EventListener& listener = EventListener::Get(collider->GetSceneObject());
        listener.onDrag.Add([](SceneObject&, Vec2) { MyFollowCamera::delTouchDownInView()(); });
        listener.onPress.Add([](SceneObject&, bool isPressed) {
            if (isPressed) MyFollowCamera::delTouchDownInView()();
        });
    }
}

}  // namespace game::FriendUtil
