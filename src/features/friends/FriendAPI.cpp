/*
 * Sends the friend application and turns the server's error for too many of them into a tip.
 */
#include "features/friends/FriendAPI.h"

#include "ui/common/messages/Notices.h"

namespace game {

static bool HandleApplicationLimit(const std::string& error) {
    // False leaves other errors to PostOnce.
    if (error != "send Invite too much") return false;
    ShowTip("ID_Message_AddFrequently");
    return true;
}

void FriendAPI::Add(int64_t uid, const std::string& verifyInfo, const DataHandler& done) {
    PostOnce("/friend/add", {{"uid", uid}, {"verifyInfo", verifyInfo}}, done, HandleApplicationLimit);
}

}  // namespace game
