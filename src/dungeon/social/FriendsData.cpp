/*
 * Reads users from JSON and edits the three friend lists. Each edit of a single list picks it
 * through Find and does nothing for an invalid type.
 */
#include "dungeon/social/FriendsData.h"

#include "core/json/Dot.h"

namespace QZ::Lumox {

FriendInfoData::FriendInfoData(const Value& data)
    : PlayerId(Dot::Find("uid", data)), Name(Dot::String("name", data, "")) {}

FriendInvitationData::FriendInvitationData(const Value& data)
    : inviterID(Dot::Find("uid", data)), inviterName(Dot::String("name", data, "")) {}

void FriendsListData::SetData(std::shared_ptr<FriendMap> friends, eFriendsListType type) {
    // Swaps the pointer, so copies of this struct made earlier keep the old map. The new one
    // mustn't be null, since the other methods dereference it.
    if (auto* list = Find(type)) *list = std::move(friends);
}

void FriendsListData::AddData(const FriendInfoData& record, eFriendsListType type) {
    // Replaces a record with the same id completely, including its online state.
    if (auto* list = Find(type)) (**list)[record.PlayerId] = record;
}

void FriendsListData::RemoveData(const FriendInfoData& record, eFriendsListType type) {
    if (auto* list = Find(type)) (*list)->erase(record.PlayerId);
}

void FriendsListData::Clear() {
    // Empties the maps in place, which also empties them for copies that share them.
    MutualFriends->clear();
    SentFriends->clear();
    ReceivedFriends->clear();
}

std::shared_ptr<FriendMap>* FriendsListData::Find(eFriendsListType type) {
    switch (type) {
        case eFriendsListType::Mutual: return &MutualFriends;
        case eFriendsListType::Sent: return &SentFriends;
        case eFriendsListType::Received: return &ReceivedFriends;
    }
    return nullptr;
}

}  // namespace QZ::Lumox
