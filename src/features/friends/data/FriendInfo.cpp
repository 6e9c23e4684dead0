/*
 * Copies the server's limits and counters into the player's data, and keeps the time of the newest
 * private message in the device's settings. That time is stored as text under a key that contains
 * the user id, so accounts on the same device don't share it. OnMerge runs the same code as
 * OnUpdate, so both methods have to cope with data that lack some of the keys.
 */
#include "features/friends/data/FriendInfo.h"

#include "engine/device/Settings.h"
#include "features/alliance/data/Reading.h"
#include "service/login/LoginManager.h"

namespace game {

void FriendConfig::OnUpdate(const Value& obj) {
    ReadField(obj, "maxFriendNum", MaxFriendNum);
    ReadField(obj, "maxBlacklistNum", MaxBlacklistNum);
    ReadField(obj, "maxRecentlyNum", MaxRecentlyNum);
    ReadField(obj, "maxTeamNum", MaxTeamNum);
    ReadField(obj, "maxVigorSendNum", MaxVigorSendNum);
    ReadField(obj, "maxVigorReceiveNum", MaxVigorReceiveNum);
    ReadField(obj, "getVigorValue", GetVigorValue);
    ReadField(obj, "sendVigorValue", SendVigorValue);
    ReadField(obj, "rejectTimeInterval", RejectTimeInterval);
}

static std::string GetLastMessageKey() {
    return QZ::Lumox::LoginManager::Instance().LocalUserId().ToString() + ".LastMessageTs";
}

// Gives 0 if nothing is stored or if the text isn't a number.
int64_t FriendInfo::LastMessageTs() {
    // The limit prevents an overflow in calculations with this value.
    const int64_t stored = ParseInt64(GetSettings().GetText(GetLastMessageKey())).value_or(0);
    return std::min(stored, std::numeric_limits<int64_t>::max() / 2);
}

void FriendInfo::SetLastMessageTs(int64_t ts) {
    GetSettings().SetText(GetLastMessageKey(), ToText(ts));
}

void FriendInfo::OnUpdate(const Value& obj) {
    ReadField(obj, "haveVigorSendNum", HaveVigorSendNum);
    ReadField(obj, "haveVigorReceiveNum", HaveVigorReceiveNum);
    ReadField(obj, "applyCount", ApplyCount);
    ReadField(obj, "friendCount", MyFriendNum);
    ReadField(obj, "backlistNum", BlacklistNum);
    // The set is replaced as a whole: data without this list keep the old set, while an empty list
    // empties it.
    const List* blackedUids = QZ::Dot::Find("blackedUids", obj).As<List>();
    if (!blackedUids) return;
    BeBlacklists.clear();
    for (const Value& uid : *blackedUids) BeBlacklists.insert(QZ::Lumox::Id(uid).Value());
}

}  // namespace game
