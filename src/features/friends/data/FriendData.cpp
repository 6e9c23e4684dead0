/*
 * Fills the friend rows from the server's entries and defines the order in which the friends
 * screen sorts them. The Read methods of the derived rows run the base one first and then take
 * their own keys, so a key that all kinds of rows share belongs in the base.
 */
#include "features/friends/data/FriendData.h"

#include "content/texts/Formats.h"
#include "features/alliance/data/Reading.h"

namespace game {

void BaseFriendData::Read(const Value& entry) {
    ReadField(entry, "uid", Uid);
    Type = QZ::Dot::Enum("type", entry, Type);
    ReadField(entry, "name", Name);
    ReadField(entry, "level", Level);
    ReadField(entry, "portrait", Head);
    ReadField(entry, "battleRating", Fight);
    ReadField(entry, "allianceName", AlliName);
    ReadField(entry, "offlineTime", OfflineTime);
    ReadField(entry, "isFriend", IsFriend);
}

void FriendData::Read(const Value& entry) {
    BaseFriendData::Read(entry);
    ReadField(entry, "isHaveSendVigor", IsHaveSendVigor);
    ReadField(entry, "isCanReceiveVigor", IsCanReceiveVigor);
    LikeState = QZ::Dot::Enum("likeState", entry, LikeState);
    ReadField(entry, "likeNum", LikeNum);
    // A new read clears the selection, while IsUnread and BorderChange keep their values.
    IsSelect = false;
}

void RecommendFriendData::Read(const Value& entry) {
    BaseFriendData::Read(entry);
    ReadField(entry, "desc", Desc);
}

void ApplyFriendData::Read(const Value& entry) {
    BaseFriendData::Read(entry);
    ReadField(entry, "verifyInfo", VerifyInfo);
}

// A negative result puts x first. OfflineTime is a point in time, so the larger one wins: a player
// who left at 200 comes before one who left at 100. Two online players both have 0 and go on to
// the names.
int FriendComparer::Compare(const FriendData& x, const FriendData& y) {
    if (x.IsCanReceiveVigor != y.IsCanReceiveVigor) return x.IsCanReceiveVigor ? -1 : 1;
    if (x.IsOnline() != y.IsOnline()) return x.IsOnline() ? -1 : 1;
    if (x.OfflineTime != y.OfflineTime) return x.OfflineTime > y.OfflineTime ? -1 : 1;
    return QZ::Localizer::Compare(x.Name, y.Name);
}

}  // namespace game
