/*
 * Connects the friend data nodes with the server. Most replies go through FetchDataHandler to the
 * GameDataLumoxManager, which holds the nodes registered in Initialize. Invitations and server
 * messages often just mark a list dirty, and Update lets the refresher request it again. Chat
 * messages, whether live or from the reply to GetInfo, are stored in the histories and set the
 * time of the last message, from which GetInfo derives what to ask for. Connect and Disconnect
 * must add and remove the same listeners.
 */
#include "features/friends/FriendManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/device/Settings.h"
#include "engine/ui/text/SymbolText.h"
#include "features/alliance/AllianceUtil.h"
#include "features/alliance/InvitesManager.h"
#include "gamedata/Messages.h"
#include "platform/chat/ChatManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"
#include "shell/events/EventManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(FriendManager)

namespace {

constexpr char kFriendCatalog[] = "friend_operate";
constexpr int32_t kAcceptedMsgId = 902242;
constexpr int32_t kRejectedMsgId = 902243;
/// Offline messages are only requested if they are at least this much newer than the last received message.
constexpr int64_t kHistoryGapSeconds = 2;

/// The player who has answered a friend application.
struct Answerer {
    // The uid is read from OrgnizationId, and the name is looked up in Infos below that uid: for
    // 42, the path is "42.name". Text that isn't a number gives the uid 0, which the handlers log.
    explicit Answerer(const Lumox::InviteData& invite)
        : uid(ParseInt64(invite.OrgnizationId.ToText()).value_or(0)),
          name(SymbolText::Escape(Dot::String(ToText(uid) + ".name", invite.Infos, ""))) {}

    // Must stay above the name: members are initialised in the order of their declaration, and the
    // name's initialiser uses the uid.
    int64_t uid;
    std::string name;
};

}  // namespace

void FriendManager::Initialize(const Lumox::Config&) {
    Api = std::make_unique<FriendAPI>();
    auto& tree = GameDataLumoxManager::Instance();
    Config = tree.Register<FriendConfig>(FriendConfigId);
    Info = tree.Register<FriendInfo>(FriendInfoDataId);
    MyFriends = tree.Register<MyFriendList>(MyFriendListId);
    BlackLists = tree.Register<BlackList>(BlacklistListId);
    Recentlys = tree.Register<RecentlyList>(RecentlyListId);
    Teams = tree.Register<TeamList>(TeamListId);
    Recommends = tree.Register<RecommendList>(RecommendListId);
    Applys = tree.Register<ApplyList>(ApplyListId);
    // The refresh calls GetInfo without a uid, so it renews the lists without asking for a new
    // recent contact.
    mDataMetas = NodeRefresher({{MyFriendListId, [this] { GetInfo(); }}, {ApplyListId, [this] { GetApplyList(); }}});
}

void FriendManager::OnLoggedIn() {
    // The login data only shows whether there is friend data. It is dropped here and fetched by
    // GetInfo, which also asks for the offline messages. If it is missing, nothing is requested.
    if (!Lumox::LoginManager::Instance().LoginData().Remove("friendsInfo"))
        return Debug::LogWarning("FriendManager.OnLoggedIn: friend not found in LoginData");
    GetInfo();
}

void FriendManager::Connect() {
    SubSystem::Connect();
    Lumox::ChatManager::Instance().OnMessages.Add(this, &FriendManager::OnHandleAsyncMessage);
    auto* invites = Lumox::Hub::Instance().GetManager<Lumox::InvitesManager>();
    // Without an InvitesManager, chat messages still arrive, but applications and their answers
    // don't.
    if (!invites) return;
    invites->OnAcceptListener.Add(this, &FriendManager::OnAccept);
    invites->OnRejectListener.Add(this, &FriendManager::OnReject);
    invites->OnRequestListener.Add(this, &FriendManager::OnRequest);
}

void FriendManager::Disconnect(bool) {
    State = Lumox::SubSystemState::Disconnected;
    // The histories are unloaded on every disconnect, as the parameter isn't looked at.
    ChatHistory.Unload();
    AcHistory.Unload();
    Lumox::ChatManager::Instance().OnMessages.Remove(this, &FriendManager::OnHandleAsyncMessage);
    auto* invites = Lumox::Hub::Instance().GetManager<Lumox::InvitesManager>();
    if (!invites) return;
    invites->OnAcceptListener.Remove(this, &FriendManager::OnAccept);
    invites->OnRejectListener.Remove(this, &FriendManager::OnReject);
    invites->OnRequestListener.Remove(this, &FriendManager::OnRequest);
}

void FriendManager::Update() {
    mDataMetas.Update();
    ChatHistory.ThreadUpdate();
    AcHistory.ThreadUpdate();
}

eFriendRelation FriendManager::CheckFriendType(const FriendPtr& row) const {
    if (std::ranges::count(MyFriends->List, row) > 0) return eFriendRelation::Friend;
    if (std::ranges::count(BlackLists->List, row) > 0) return eFriendRelation::Blacklisted;
    return eFriendRelation::Other;
}

std::vector<FriendPtr> FriendManager::FindRows(int64_t uid) const {
    std::vector<FriendPtr> rows{MyFriends->Find(uid), Recentlys->Find(uid), Teams->Find(uid)};
    // Find gives null for a list without the player, so zero to three rows remain. GetInfo relies
    // on an empty result for unknown senders.
    std::erase(rows, nullptr);
    return rows;
}

// Requests

void FriendManager::FetchDataHandler(const Value& result) {
    // Null means that the request failed; the nodes then keep their data.
    if (result) GameDataLumoxManager::Instance().ProcessIncomingData(result, false);
}

void FriendManager::MergeDataHandler(const Value& result) {
    if (result) GameDataLumoxManager::Instance().ProcessIncomingData(result, true);
}

void FriendManager::OnConfigUpdated(const std::string&, const Value& payload) {
    Instance().Config->OnUpdate(payload);
}

// Stores the reply before it calls `done`, so the callback already sees the new lists. It also
// runs after a failure, with false.
FriendManager::DataHandler FriendManager::Fetch(const Done& done) {
    return [this, done](const Value& result) {
        FetchDataHandler(result);
        done(bool(result));
    };
}

// For replies that aren't stored: a caller that needs changed data must update it in `done`.
FriendManager::DataHandler FriendManager::Report(const Done& done) {
    return [done](const Value& result) { done(bool(result)); };
}

void FriendManager::GetInfo(int64_t uid, const Done& done) {
    // The flag is set when the request is sent, not when the reply arrives, so that a second call
    // in between doesn't fetch the same messages again.
    const bool isReqHistory = !std::exchange(Info->IsHaveReqHistory, true);
    const int64_t lastTime = FriendInfo::LastMessageTs() + kHistoryGapSeconds;
    Api->GetInfo(uid, lastTime, isReqHistory, [=, this](const Value& result) {
        if (!result) {
            // Request the offline messages again the next time.
            if (isReqHistory) Info->IsHaveReqHistory = false;
            return;
        }
        // Whoever has written since the request may be missing in the reply's lists.
        const bool hasNewerMessages = FriendInfo::LastMessageTs() + kHistoryGapSeconds != lastTime;
        // Must run after the comparison above, because it changes the last message time itself.
        // Example: with a last message at 1000, lastTime is 1002. If a live message with the time
        // 1005 arrives during the request, 1007 differs from 1002 and the unread marks are kept.
        if (isReqHistory) TakeOfflineMessages(result, lastTime);
        // The messages have been handled above and don't belong in the data nodes.
        Dot::Object("friendsInfo", result).Remove("history");
        // Has to come before the cleanup below, which looks for the senders in the new lists.
        FetchDataHandler(result);
        // Without a row, the player can't open the chat, so its red point would never go away.
        if (!hasNewerMessages)
            std::erase_if(Info->UnreadMessageUIds, [this](int64_t sender) { return FindRows(sender).empty(); });
        done(true);
    });
}

void FriendManager::TakeOfflineMessages(const Value& result, int64_t lastTime) {
    const List* history = Dot::Find("friendsInfo.history", result).As<List>();
    if (!history) return Debug::LogError("isReqHistory && history array == null");
    for (const Value& entry : *history) {
        const auto message = Lumox::ChatMessage::Parse(entry);
        if (!message) continue;
        // Compares with the fixed limit of the request, not with the last message time that this
        // loop changes, so the entries may come in any order. For a limit of 1002, a message from
        // 1002 is skipped and one from 1003 is taken.
        if (message->ts <= lastTime) {
            Debug::LogError("newest offline msg ts<=lasttime lasttime={0},msg.ts={1}", lastTime, message->ts);
            continue;
        }
        FriendInfo::SetLastMessageTs(message->ts);
        Info->AddUnreadMessageId(message->GetTargetId());
        ChatHistory.SaveData(message);
    }
}

void FriendManager::GetApplyList() {
    Api->GetApplyList(Fetch({}));
}

void FriendManager::Add(int64_t uid, const std::string& verifyInfo, const Done& done) {
    if (!CheckBeblack(uid)) Api->Add(uid, verifyInfo, Fetch(done));
}

void FriendManager::AddFromBlacklist(int64_t uid, const std::string& verifyInfo, const Done& done) {
    Api->AddFromBlacklist(uid, verifyInfo, Fetch(done));
}

void FriendManager::ReceiveVigor(int64_t uid, const Done& done) {
    Api->ReceiveVigor(uid, [this, done](const Value& result) {
        FetchDataHandler(result);
        // Fetch would only fill the data nodes; this reply must also reach the DataLookupsCache
        // before `done` runs.
        if (result) DataLookupsCache::Instance().CacheData(result);
        done(bool(result));
    });
}

// Messages from the server

void FriendManager::Async(const std::string& message, const Value& payload) {
    // These messages carry no data that is used here; the friend list is simply requested again.
    if (message == "delete" || message == "sendMsg") return MarkDirty(MyFriendListId);
    if (message != "blacklist" && message != "removeBlacklist") return;

    const int64_t uid = Dot::Long("friend.invite.s_uid", payload, 0);
    // Also catches a payload without the uid, for which the default 0 is returned.
    if (uid <= 0) return Debug::LogError("blacklist s_uid<=0");
    if (message == "removeBlacklist") {
        Info->BeBlacklists.erase(uid);
        return;
    }
    // From now on, Add sends nothing to this player, until "removeBlacklist" erases the uid.
    Info->BeBlacklists.insert(uid);
    MarkDirty(MyFriendListId);
}

void FriendManager::OnHandleAsyncMessage(const Lumox::ChatMessages& messages) {
    for (const auto& message : messages) {
        const auto channel = ChatRule::STR2CHANNEL(message->channelType);
        if (channel == ChatRule::CHAT_CHANNEL::CHAT_CHANNEL_PRIVATE) OnPrivateMessage(message);
        else AcHistory.SaveData(message, channel);
    }
}

void FriendManager::OnPrivateMessage(const std::shared_ptr<Lumox::ChatMessage>& message) {
    FriendInfo::SetLastMessageTs(message->ts);
    // The newest sender and the history must be set before the event is raised: the friends screen
    // reacts to it by moving this player to the top.
    Info->NewestSendId = message->GetTargetId();
    ChatHistory.SaveData(message);
    // Only messages addressed to the local player count as unread.
    if (AllianceUtil::IsLocalPlayer(message->privateUid)) Info->AddUnreadMessageId(message->GetTargetId());
    EventManager::Raise(FriendMessageEvent{.FromUid = message->uid});
}

void FriendManager::OnRequest(const Lumox::InviteData& invite) {
    if (invite.Catalog != kFriendCatalog) return;
    if (MyFriends->Find(invite.SenderUid)) return Debug::LogError("already is my friend uid={0}", invite.SenderUid);
    if (AllianceUtil::IsLocalPlayer(invite.SenderUid)) return;
    // Counted at once, so that the red point doesn't wait for the refetched list. The limit
    // prevents an overflow of the signed counter, which would be undefined behaviour.
    if (Info->ApplyCount < std::numeric_limits<int32_t>::max()) ++Info->ApplyCount;
    EventManager::Raise(FriendApplyEvent{});
    MarkDirty(ApplyListId);
}

void FriendManager::OnAccept(const Lumox::InviteData& invite) {
    if (invite.Catalog != kFriendCatalog) return;
    const Answerer other(invite);
    if (other.uid <= 0) Debug::LogError("friend agree uid=null");
    if (other.name.empty()) Debug::LogError("friend agree name=null");
    // No message if the local player is the one who has accepted. The friend list is requested
    // again in either case, even if the uid or the name is missing.
    if (!AllianceUtil::IsLocalPlayer(other.uid)) ShowMessage(kAcceptedMsgId, {{"0", other.name}});
    MarkDirty(MyFriendListId);
}

void FriendManager::OnReject(const Lumox::InviteData& invite) {
    if (invite.Catalog != kFriendCatalog) return;
    const Answerer other(invite);
    if (other.uid <= 0) Debug::LogError("friend reject uid<=0");
    if (other.name.empty()) Debug::LogError("friend reject name=null");
    if (AllianceUtil::IsLocalPlayer(other.uid)) return;
    // A later rejection by the same player overwrites the time. The friend list isn't marked
    // dirty, since a rejection adds nobody to it.
    Info->RejectTargets[other.uid] = Time::Now();
    ShowMessage(kRejectedMsgId, {{"0", other.name}});
}

}  // namespace game
