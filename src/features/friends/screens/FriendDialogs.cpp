/*
 * Contains the dialog for a friend application and the one for taking a player off the blacklist.
 * The second either removes the player directly or opens the first with FromBlack, handing on uid
 * and callback. Both ways end in FinishRemoval, which updates the local blacklist and informs the
 * caller. The dialogs close without waiting for the reply, so the reply handlers hold a copy of
 * the parameter.
 */
#include "features/friends/screens/FriendDialogs.h"

#include "content/texts/Localizer.h"
#include "content/texts/ProfanityFilter.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/TextInput.h"
#include "features/friends/FriendManager.h"
#include "gamedata/Messages.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "service/login/LoginManager.h"
#include "service/login/User.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(FriendApplyController, VerifyLabel, OnSureBtnClick, OnCancelButtonClick)
DESCRIBE_MEMBERS(FriendBlacklistRemoveController, OnAddClick, OnRemoveClick)

namespace {

constexpr int32_t kAppliedMsgId = 902248;
constexpr int32_t kOffBlacklistMsgId = 902254;

void AnnounceApplication(bool succeeded) {
    if (succeeded) ShowMessage(kAppliedMsgId);
}

/// Expects the parameter of either dialog.
void FinishRemoval(const Value& param) {
    auto& friends = FriendManager::Instance();
    friends.BlackLists->Remove(Dot::Long("uid", param, 0));
    // Taken from the list's size instead of counting down, so it stays right even if the player
    // was no longer in the list.
    friends.Info->BlacklistNum = static_cast<int32_t>(friends.BlackLists->List.size());
    ShowMessage(kOffBlacklistMsgId);
    // The callback is optional, and runs after the list and count are up to date.
    if (const auto* callback = Dot::Find("callback", param).As<ValueFunction>()) (*callback)({});
}

}  // namespace

void FriendApplyController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    mAddWay = Dot::Enum("addWay", param, eFriendAddWay::Normal);
    mUid = Dot::Long("uid", param, 0);
    const auto& user = Lumox::LoginManager::Instance().LocalUser();
    // Just a suggestion: OnSureBtnClick reads the field again, with the player's changes.
    VerifyLabel->SetValue(Localizer::Format("ID_ApplyFriend_Greet", user ? user->Name : ""));
}

Task FriendApplyController::OnRemoveFromStack() {
    DestroySelf();
    co_return;
}

void FriendApplyController::OnSureBtnClick() {
    const std::string greeting = VerifyLabel->GetValue();
    // Returns before Close, so the text can be corrected. A recent rejection, in contrast, closes
    // the dialog without sending.
    if (!ProfanityFilter::Test(greeting)) return ShowAlert("ID_NAME_ILLEGEL");
    if (CheckRejection()) Send(greeting);
    Close();
}

/// If the other player's last rejection is too recent, shows the remaining time and returns false.
bool FriendApplyController::CheckRejection() const {
    const auto& friends = FriendManager::Instance();
    const auto rejection = friends.Info->RejectTargets.find(mUid);
    if (rejection == friends.Info->RejectTargets.end()) return true;
    const int64_t elapsed = Time::Now() - rejection->second;
    // The interval is in minutes, the times in seconds. With 5 minutes and 130 seconds elapsed,
    // 300 - 130 = 170 remain, shown as 2 and 50. At exactly 0 the application is still refused.
    // The cast comes first, so the product is computed in 64 bits.
    const int64_t remaining = int64_t(friends.Config->RejectTimeInterval) * 60 - elapsed;
    if (remaining < 0) return true;
    Debug::Log("have reject timespan={0}", elapsed);
    ShowTip(Localizer::Format("ID_Message_RetryCountdown", remaining / 60, remaining % 60));
    return false;
}

void FriendApplyController::Send(const std::string& greeting) const {
    auto& friends = FriendManager::Instance();
    if (mAddWay == eFriendAddWay::FromBlack) {
        // One request covers both the application and the removal, so a failure leaves the local
        // blacklist unchanged.
        return friends.AddFromBlacklist(mUid, greeting, [param = mParam](bool succeeded) {
            AnnounceApplication(succeeded);
            if (succeeded) FinishRemoval(param);
        });
    }
    friends.Add(mUid, greeting, AnnounceApplication);
    if (mAddWay != eFriendAddWay::Commend) return;
    // Also without a success: a player who has blocked this one would stay recommended for ever.
    friends.Recommends->Remove(mUid);
    GameDataLumoxManager::Instance().SetDirty(FriendManager::RecommendListId);
}

void FriendBlacklistRemoveController::OnAddClick() {
    // The callback must be handed on, because FinishRemoval looks for it in the parameter of the
    // dialog that sends the request.
    const Table param{{"uid", Dot::Find("uid", mParam)},
                      {"addWay", static_cast<int32_t>(eFriendAddWay::FromBlack)},
                      {"callback", Dot::Find("callback", mParam)}};
    GlobalMenuManager::Instance()->Open("FriendApplyUI", param);
    Close();
}

void FriendBlacklistRemoveController::OnRemoveClick() {
    // Removes the player without applying for friendship.
    FriendManager::Instance().RemoveBlacklist(Dot::Long("uid", mParam, 0), [param = mParam](bool succeeded) {
        if (succeeded) FinishRemoval(param);
    });
    Close();
}

Task FriendBlacklistRemoveController::OnRemoveFromStack() {
    DestroySelf();
    co_return;
}

}  // namespace game
