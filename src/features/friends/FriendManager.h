#pragma once

#include "features/friends/FriendAPI.h"
#include "features/friends/FriendEvents.h"
#include "features/friends/data/FriendInfo.h"
#include "features/friends/data/FriendList.h"
#include "features/friends/history/AllChatHistoryController.h"
#include "features/friends/history/ChatHistoryController.h"
#include "playerdata/typed/NodeRefresher.h"
#include "service/Manager.h"

namespace QZ::Lumox {
struct InviteData;
}

namespace game {

/// The relation between the player and a row of the friends screen.
enum class eFriendRelation { Friend, Blacklisted, Other };

/// Stores the player's friend lists and chat history, and sends the friend requests. Screens use the
/// GameDataLumoxManager to listen to the data nodes' paths.
class FriendManager : public QZ::Lumox::SubSystem, public QZ::Lumox::Updatable {
    MANAGER(FriendManager, QZ::Lumox::SubSystem)
public:
    /// The parameter is true if the request succeeded. Errors have already been shown to the player.
    using Done = QZ::Action<bool>;
    using DataHandler = FriendAPI::DataHandler;

    static constexpr char FriendConfigId[] = "friendsInfo.config";
    static constexpr char FriendInfoDataId[] = "friendsInfo.info";
    static constexpr char MyFriendListId[] = "friendsInfo.my";
    static constexpr char BlacklistListId[] = "friendsInfo.blacklist";
    static constexpr char RecentlyListId[] = "friendsInfo.recently";
    static constexpr char TeamListId[] = "friendsInfo.team";
    static constexpr char RecommendListId[] = "friendsInfo.recommend";
    static constexpr char ApplyListId[] = "friendsInfo.apply";
    /// Only used in the reply to a search. There is no data node for it.
    static constexpr char SearchListId[] = "friendsInfo.search";

    std::unique_ptr<FriendAPI> Api;

    // The data nodes at the paths above; never null after Initialize.
    std::shared_ptr<FriendConfig> Config;
    std::shared_ptr<FriendInfo> Info;
    std::shared_ptr<MyFriendList> MyFriends;
    std::shared_ptr<BlackList> BlackLists;
    std::shared_ptr<RecentlyList> Recentlys;
    std::shared_ptr<TeamList> Teams;
    std::shared_ptr<RecommendList> Recommends;
    std::shared_ptr<ApplyList> Applys;

    // All messages from the chat server are stored here by this class. Screens only read them.
    ChatHistoryController ChatHistory;
    AllChatHistoryController AcHistory;

    /// Fetches the lists. If there is a uid, the server adds that player to the recent contacts. The callback only runs
    /// after a success.
    void GetInfo(int64_t uid = 0, const Done& done = {});
    void GetApplyList();
    /// Passes the reply to the callback, or null if the request failed. The reply isn't stored in the data nodes.
    void Search(const std::string& text, const DataHandler& done) { Api->Search(text, done); }
    /// If the other player has blacklisted the local player, sends nothing and doesn't call `done`.
    void Add(int64_t uid, const std::string& verifyInfo, const Done& done = {});
    void AddFromBlacklist(int64_t uid, const std::string& verifyInfo, const Done& done = {});
    /// Removes a friend.
    void Delete(int64_t uid, eFriendType type, const Done& done = {}) { Api->Delete(uid, type, Fetch(done)); }
    /// Removes a recent contact who isn't a friend.
    void Remove(int64_t uid, eFriendType type, const Done& done = {}) { Api->Remove(uid, type, Fetch(done)); }
    void Blacklist(int64_t uid, const Done& done = {}) { Api->Blacklist(uid, Fetch(done)); }
    void RemoveBlacklist(int64_t uid, const Done& done = {}) { Api->RemoveBlacklist(uid, Fetch(done)); }
    void Agree(int64_t uid, const Done& done = {}) { Api->Agree(uid, Fetch(done)); }
    void Reject(int64_t uid, const Done& done = {}) { Api->Reject(uid, Fetch(done)); }
    void SendVigor(int64_t uid, const Done& done = {}) { Api->SendVigor(uid, Fetch(done)); }
    void ReceiveVigor(int64_t uid, const Done& done = {});
    void LaunchChat(int64_t uid, const Done& done = {}) { Api->LaunchChat(uid, Report(done)); }
    // These return false if an equal request still waits: nothing is sent then.
    bool Like(int64_t uid, const Done& done = {}) { return Api->Like(uid, Report(done)); }
    bool UnLike(int64_t uid, const Done& done = {}) { return Api->UnLike(uid, Report(done)); }
    void GetChatHistory(int64_t uid, const ChatHistoryStore::OnLoaded& done) { ChatHistory.GetChatHistory(uid, done); }

    /// True if the other player has blacklisted the local player.
    bool CheckBeblack(int64_t uid) const { return Info->BeBlacklists.contains(uid); }
    /// True if the local player has blacklisted the other one.
    bool CheckBlacklist(int64_t uid) const { return BlackLists->Find(uid) != nullptr; }
    /// Depends on the list that contains this object. Other rows with the same uid are ignored.
    eFriendRelation CheckFriendType(const FriendPtr& row) const;
    bool IsFriendListFull() const { return Info->MyFriendNum >= Config->MaxFriendNum; }
    /// True if there are unread private messages or new applications, for the red points of the main menus.
    bool HasNews() const { return Info->IsHaveNewMessage() || Info->ApplyCount > 0; }
    /// A player can have a row in several lists. Returns those in the friends, the recent contacts and the team.
    std::vector<FriendPtr> FindRows(int64_t uid) const;

    // Data that is marked dirty is requested as soon as its path has a listener. This works for the friend list and the
    // applications; other paths throw.
    void MarkDirty(std::string_view path) { mDataMetas.MarkDirty(path); }
    void ClearDirty(std::string_view path) { mDataMetas.ClearDirty(path); }
    bool IsDirty(std::string_view path) { return mDataMetas.IsDirty(path); }
    void MarkAllDirty() { mDataMetas.MarkAllDirty(); }
    void ClearAllDirty() { mDataMetas.ClearAllDirty(); }

    // Pass a reply to the data nodes, as a full or as a partial update.
    void FetchDataHandler(const Value& result);
    void MergeDataHandler(const Value& result);
    /// Takes a new version of the limits.
    static void OnConfigUpdated(const std::string& name, const Value& payload);

    void Initialize(const QZ::Lumox::Config& config) override;
    void OnLoggedIn() override;
    void Connect() override;
    void Disconnect(bool isLogout) override;
    void Async(const std::string& message, const Value& payload) override;
    void Update() override;

private:
    DataHandler Fetch(const Done& done);
    static DataHandler Report(const Done& done);

    void TakeOfflineMessages(const Value& result, int64_t lastTime);
    void OnHandleAsyncMessage(const QZ::Lumox::ChatMessages& messages);
    void OnPrivateMessage(const std::shared_ptr<QZ::Lumox::ChatMessage>& message);
    void OnRequest(const QZ::Lumox::InviteData& invite);
    void OnAccept(const QZ::Lumox::InviteData& invite);
    void OnReject(const QZ::Lumox::InviteData& invite);

    NodeRefresher mDataMetas;
};

}  // namespace game
