#pragma once

#include "features/chat/history/AllChatHistoryController.h"
#include "features/chat/history/ChatHistoryController.h"
#include "features/friends/FriendAPI.h"
#include "features/friends/FriendEvents.h"
#include "features/friends/data/FriendInfo.h"
#include "features/friends/data/FriendList.h"
#include "service/Manager.h"

namespace QZ::Lumox {
struct InviteData;
}

namespace game {

/// How a row of the friend screen relates to the player.
enum class eFriendRelation { Friend, Blacklisted, Other };

/// Holds the player's friend lists and chat histories, and sends the friend requests. Screens listen to the nodes'
/// paths with the GameDataLumoxManager.
class FriendManager : public QZ::Lumox::SubSystem, public QZ::Lumox::Updatable {
    MANAGER(FriendManager, QZ::Lumox::SubSystem)
public:
    /// Gets whether the request succeeded. Of a failure the player knows already.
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
    /// Only in the reply to a search; it has no node.
    static constexpr char SearchListId[] = "friendsInfo.search";

    std::unique_ptr<FriendAPI> Api;

    // The nodes at those paths; never null once the hub has made the manager.
    std::shared_ptr<FriendConfig> Config;
    std::shared_ptr<FriendInfo> Info;
    std::shared_ptr<MyFriendList> MyFriends;
    std::shared_ptr<BlackList> BlackLists;
    std::shared_ptr<RecentlyList> Recentlys;
    std::shared_ptr<TeamList> Teams;
    std::shared_ptr<RecommendList> Recommends;
    std::shared_ptr<ApplyList> Applys;

    // The manager stores every message of the chat server in these; screens only read them.
    ChatHistoryController ChatHistory;
    AllChatHistoryController AcHistory;

    /// Fetches the lists; a uid names a player who must be among the recent contacts. Calls back only on success.
    void GetInfo(int64_t uid = 0, const Done& done = {});
    void GetApplyList();
    /// Calls back with the reply, or with none. The reply changes no node.
    void Search(const std::string& text, const DataHandler& done) { Api->Search(text, done); }
    /// Sends nothing, and doesn't call back, if that player has blacklisted the local one.
    void Add(int64_t uid, const std::string& verifyInfo, const Done& done = {});
    void AddFromBlacklist(int64_t uid, const std::string& verifyInfo, const Done& done = {});
    /// Ends a friendship.
    void Delete(int64_t uid, eFriendType type, const Done& done = {}) { Api->Delete(uid, type, Fetch(done)); }
    /// Drops a recent contact who is no friend.
    void Remove(int64_t uid, eFriendType type, const Done& done = {}) { Api->Remove(uid, type, Fetch(done)); }
    void Blacklist(int64_t uid, const Done& done = {}) { Api->Blacklist(uid, Fetch(done)); }
    void RemoveBlacklist(int64_t uid, const Done& done = {}) { Api->RemoveBlacklist(uid, Fetch(done)); }
    void Agree(int64_t uid, const Done& done = {}) { Api->Agree(uid, Fetch(done)); }
    void Reject(int64_t uid, const Done& done = {}) { Api->Reject(uid, Fetch(done)); }
    void SendVigor(int64_t uid, const Done& done = {}) { Api->SendVigor(uid, Fetch(done)); }
    void ReceiveVigor(int64_t uid, const Done& done = {});
    void LaunchChat(int64_t uid, const Done& done = {}) { Api->LaunchChat(uid, Report(done)); }
    void Like(int64_t uid, const Done& done = {}) { Api->Like(uid, Report(done)); }
    void UnLike(int64_t uid, const Done& done = {}) { Api->UnLike(uid, Report(done)); }
    void GetChatHistory(int64_t uid, const ChatHistoryStore::OnLoaded& done) { ChatHistory.GetChatHistory(uid, done); }

    /// That player has blacklisted the local one.
    bool CheckBeblack(int64_t uid) const { return Info->BeBlacklists.contains(uid); }
    /// The local player has blacklisted that one.
    bool CheckBlacklist(int64_t uid) const { return BlackLists->Find(uid) != nullptr; }
    /// Goes by the list that holds this very row, not by its uid.
    eFriendRelation CheckFriendType(const FriendPtr& row) const;
    bool IsFriendListFull() const { return Info->MyFriendNum >= Config->MaxFriendNum; }
    /// Unread private messages or applications wait: the red point of the main menus.
    bool HasNews() const { return Info->IsHaveNewMessage() || Info->ApplyCount > 0; }
    /// Each list has its own row of a player; these are those of the friends, the recent contacts and the team.
    std::vector<FriendPtr> FindRows(int64_t uid) const;

    // A dirty path is requested in the first frame in which somebody listens to it. The friend list and the
    // applications have this flag; other paths throw.
    void MarkDirty(std::string_view path) { GetMeta(path).Dirty = true; }
    void ClearDirty(std::string_view path) { GetMeta(path).Dirty = false; }
    bool IsDirty(std::string_view path) { return GetMeta(path).Dirty; }

    /// Hands a reply to the nodes as a full update.
    void FetchDataHandler(const Value& result);

    void Initialize(const QZ::Lumox::Config& config) override;
    void OnLoggedIn() override;
    void Connect() override;
    void Disconnect(bool isLogout) override;
    void Async(const std::string& message, const Value& payload) override;
    void Update() override;

private:
    struct FriendDataMeta {
        std::string DataPath;
        QZ::Action<> Updater;
        bool Dirty = false;
    };

    FriendDataMeta& GetMeta(std::string_view path);
    void DataUpdateCheck();
    DataHandler Fetch(const Done& done);
    static DataHandler Report(const Done& done);

    void TakeOfflineMessages(const Value& result, int64_t lastTime);
    void OnHandleAsyncMessage(const QZ::Lumox::ChatMessages& messages);
    void OnPrivateMessage(const std::shared_ptr<QZ::Lumox::ChatMessage>& message);
    void OnRequest(const QZ::Lumox::InviteData& invite);
    void OnAccept(const QZ::Lumox::InviteData& invite);
    void OnReject(const QZ::Lumox::InviteData& invite);

    std::vector<FriendDataMeta> mDataMetas;
};

}  // namespace game
