/*
 * Applies the server's data to the lists of players, either as a full update or as a merge.
 * AllFriend splits its node by key and passes the parts to the matching lists, which read their
 * rows with the uid as the key. A full update also sets IsHaveUpdate and calls the OnUdpateAfter
 * hook; a merge does neither.
 */
#include "features/friends/data/FriendList.h"

#include "features/alliance/data/Reading.h"
#include "features/friends/FriendManager.h"

namespace game {

template <class T>
static void ReadRows(SharedRows<T>& rows, const Value& entries, RowUpdate update) {
    // Read isn't virtual, so it must be called on T. Through a BaseFriendData, the keys of the
    // derived rows would be skipped.
    ReadKeyedRows(rows, entries, update, &BaseFriendData::Uid, [](T& row, const Value& entry) { row.Read(entry); });
}

template <class T>
std::shared_ptr<T> FriendList<T>::Find(int64_t uid) const {
    return FindRow(List, &BaseFriendData::Uid, uid);
}

template <class T>
void FriendList<T>::Remove(int64_t uid) {
    RemoveRows(List, &BaseFriendData::Uid, uid);
}

template <class T>
void FriendList<T>::OnUpdate(const Value& obj) {
    IsHaveUpdate = true;
    ReadRows(List, obj, RowUpdate::Replace);
    OnUdpateAfter();
}

template <class T>
void FriendList<T>::OnMerge(const Value& obj) {
    ReadRows(List, obj, RowUpdate::Merge);
}

// The templates are defined in this .cpp, so a list with another row type needs its own line here
// to link.
template class FriendList<FriendData>;
template class FriendList<RecommendFriendData>;
template class FriendList<ApplyFriendData>;

void MyFriendList::OnUdpateAfter() {
    FriendManager::Instance().Info->MyFriendNum = static_cast<int32_t>(List.size());
}

void AllFriend::OnUpdate(const Value& obj) {
    IsHaveUpdate = true;
    Dispatch(obj, &INodeData::OnUpdate);
}

void AllFriend::Dispatch(const Value& obj, void (INodeData::*take)(const Value&)) {
    const std::pair<const char*, INodeData*> lists[] = {
        {"my", &MyFriends}, {"blacklist", &Blacklists}, {"recently", &Recentlys}, {"team", &Teams}};
    for (const auto& [key, list] : lists) {
        // An absent key leaves its list alone: data with only "my" don't touch the other three.
        if (const Value& entries = QZ::Dot::Find(key, obj)) (list->*take)(entries);
    }
}

}  // namespace game
