#pragma once

#include "features/friends/data/FriendData.h"
#include "playerdata/typed/INodeData.h"

#include <vector>

namespace game {

/// A list of players. In the server's data, the keys are their uids. Updates keep the existing rows, so a screen that
/// holds a row sees later changes.
template <class T>
class FriendList : public INodeData {
public:
    using Row = std::shared_ptr<T>;

    std::vector<Row> List;
    /// Set by each full update. Screens reset it to find out when new data has arrived.
    bool IsHaveUpdate = false;

    /// Null if the player isn't in the list.
    Row Find(int64_t uid) const;
    void Add(Row row) { List.push_back(std::move(row)); }
    void Remove(int64_t uid);

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override;
    void CleanUp() override { List.clear(); }

protected:
    virtual void OnUdpateAfter() {}
};

class MyFriendList : public FriendList<FriendData> {
protected:
    void OnUdpateAfter() override;
};
class BlackList : public FriendList<FriendData> {};
class RecentlyList : public FriendList<FriendData> {};
class TeamList : public FriendList<FriendData> {};
class RecommendList : public FriendList<RecommendFriendData> {};
class SearchList : public FriendList<RecommendFriendData> {};
class ApplyList : public FriendList<ApplyFriendData> {};

/// The four friend lists as a single data node.
class AllFriend : public INodeData {
public:
    bool IsHaveUpdate = false;
    FriendList<FriendData> MyFriends;
    FriendList<FriendData> Blacklists;
    FriendList<FriendData> Recentlys;
    FriendList<FriendData> Teams;

    FriendPtr Find(int64_t uid) const { return MyFriends.Find(uid); }
    void Add(FriendPtr row) { MyFriends.Add(std::move(row)); }
    void Remove(int64_t uid) { MyFriends.Remove(uid); }

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override { Dispatch(obj, &INodeData::OnMerge); }
    void CleanUp() override { *this = {}; }

private:
    void Dispatch(const Value& obj, void (INodeData::*take)(const Value&));
};

}  // namespace game
