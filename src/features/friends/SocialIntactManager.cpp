/*
 * Sends likes, provocations and duel challenges to the server, and answers questions about them
 * from the cached player data. Challenges first pass a limit per time window, kept in m_pkCount
 * and m_pkTimer, which Update has to advance. A separate task reports a challenge that nobody
 * answers: an accepted duel stops it through the listener added in Initialize, while a rejection
 * sets a flag that the task reads at its end. OnLoggedIn resets the window and stops the task, so
 * neither carries over into the next session.
 */
#include "features/friends/SocialIntactManager.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/ui/text/SymbolText.h"
#include "features/alliance/InvitesManager.h"
#include "features/friends/FriendManager.h"
#include "features/friends/duels/InvitesMessage.h"
#include "gamedata/Messages.h"
#include "platform/chat/ChatManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "service/Hub.h"
#include "service/PaidAPI.h"
#include "shell/settings/UserData.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/messages/UIBroadCastMessageController.h"

namespace QZ::Lumox {

using game::DataLookupsCache;

DESCRIBE_MEMBERS(SocialIntactManager)

namespace {

constexpr int32_t kTooManyChallengesMsgId = 902160;
constexpr float kChallengeSeconds = 11;
constexpr char kLikeList[] = "intact.like_list.";
constexpr char kProvokeList[] = "intact.provoke_list.";
constexpr char kLoserList[] = "intact.loser_list.";

void Post(std::string_view path, const Table& fields, const SocialIntactManager::Callback& callback) {
    EndPoint& endPoint = Hub::Instance().ApiEndPoint();
    auto request = endPoint.Post(path);
    request->AddData(fields);
    endPoint.Service(std::move(request), callback);
}

/// Sends a challenge, or withdraws it. The server uses the same request for both.
void PostChallenge(int64_t uid, const SocialIntactManager::Callback& callback) {
    if (!game::FriendManager::Instance().CheckBeblack(uid))
        return Post("/social/requestPVP", {{"targetUid", uid}}, callback);
    // Don't reveal that the other player has blacklisted this one. The challenge just isn't answered.
    Response silence;
    // Here the callback runs before PostChallenge returns, not later as with a real reply. Callers
    // must have their state ready before the call.
    silence.sucessful = true;
    callback(silence);
}

// An entry has three states: true, false or missing. A missing one returns false whichever value
// is expected, so IsLike and IsUnLike are both false for a player who was never rated.
bool HasEntry(const char* list, int64_t uid, bool expected) {
    bool value = false;
    return DataLookupsCache::Instance().SearchDataByID(list + ToText(uid), value) && value == expected;
}

}  // namespace

void SocialIntactManager::Initialize(const Config&) {
    game::UserData::Instance().savePkRequest = {
        this, [this](bool isReceive) {
            SaveReceivePkRequest(isReceive, [isReceive](Response& response) {
                if (response.dropped || response.sucessful) return;
                // Returns before the old value is restored, because a fatal error ends the
                // session's normal handling.
                if (response.fatal) return Hub::Instance().FatalError(response.localizedError());
                game::ShowTip(response.localizedError());
                // The player's data already contains the new value, so restore the old one.
                game::DataLookupsCache::Instance().CacheData(game::UserData::SettingPath, !isReceive);
            });
        }};
    auto* invites = Hub::Instance().GetManager<InvitesManager>();
    // Without an InvitesManager the hook above still works, but no acceptance will stop the
    // timeout.
    if (!invites) return;
    invites->OnAcceptListener.Add(this, [this](const InviteData& invite) {
        // Acceptances of other kinds of invites also arrive here and must leave a running
        // challenge alone.
        if (game::InvitesMessage::IsDuel(invite.Catalog)) StopChallengeTimeout();
    });
}

void SocialIntactManager::OnLoggedIn() {
    m_pkTimer = 0;
    m_pkCount = 0;
    StopChallengeTimeout();
}

void SocialIntactManager::Update() {
    // The timer stands still while nothing has been sent, so the window starts with the first
    // challenge and later ones don't extend it. When it ends, the whole count is cleared at once.
    if (m_pkCount == 0) return;
    m_pkTimer += Time::deltaTime();
    if (m_pkTimer <= m_pkInvervalTime) return;
    m_pkTimer = 0;
    m_pkCount = 0;
}

void SocialIntactManager::Async(const std::string& message, const Value& payload) {
    static constexpr std::pair<std::string_view, const char*> kAnnouncements[] = {
        {"like", "ID_SOCIAL_LIKE_MESSAGE"},
        {"unlike", "ID_SOCIAL_UNLIKE_MESSAGE"},
        {"provoke", "ID_SOCIAL_PROVOKE_MESSAGE"}};
    for (const auto& [kind, textId] : kAnnouncements) {
        if (kind != message) continue;
        // For "like" the path is "rolling_message.like.from.user_name". If it is missing, the text
        // is built with an empty name.
        const std::string name = Dot::String("rolling_message." + message + ".from.user_name", payload, "");
        const std::string text = Localizer::Format(textId, SymbolText::Escape(name));
        // The bar may not exist at the moment, but the chat gets the text either way.
        if (auto* bar = game::UIBroadCastMessageController::Instance()) bar->PutOneMessage(text);
        ChatManager::Instance().HandleSystemMessage(text);
    }
}

// Requests

void SocialIntactManager::Like(int64_t uid, const Callback& callback) {
    Post("/social/like", {{"targetUid", uid}}, callback);
}

void SocialIntactManager::UnLike(int64_t uid, const Callback& callback) {
    Post("/social/unlike", {{"targetUid", uid}}, callback);
}

void SocialIntactManager::Provoke(int64_t uid, const Callback& callback) {
    Post("/social/provoke", {{"targetUid", uid}}, callback);
}

void SocialIntactManager::SaveReceivePkRequest(bool isReceive, const Callback& callback) {
    Post("/social/saveReceivePkRequest", {{"isReceive", isReceive}}, callback);
}

bool SocialIntactManager::InvitePVP(int64_t uid, const Callback& callback) {
    // Tested before anything is begun, so a refused challenge leaves no pending entry behind.
    if (m_pkCount >= m_pkCountPerTimes) {
        game::ShowMessage(kTooManyChallengesMsgId);
        return false;
    }
    // Sending the request twice would withdraw the challenge.
    const auto challenge = Payment::Begin("challenge", {{"targetUid", uid}});
    // Null while a challenge to the same player is still waiting. As the count goes up only after
    // this, a double tap uses up one challenge and not two.
    if (!challenge) return false;
    ++m_pkCount;
    PostChallenge(uid, [challenge, callback](Response& response) {
        // Ended before the callback runs, so that the callback can already challenge the same
        // player again.
        challenge->End();
        callback(response);
    });
    return true;
}

void SocialIntactManager::CancelPVP(int64_t uid, const Callback& callback) {
    // Skips the limit and the pending check of InvitePVP, so a challenge can be withdrawn even
    // when no further one may be sent.
    PostChallenge(uid, callback);
}

void SocialIntactManager::StartChallengeTimeout() {
    // Cleared first, since a rejection left over from an earlier challenge would silence this one.
    game::PKRejectMessage::IsPkReject() = false;
    // Without this, the task of an earlier challenge would go on and report too soon for the new
    // one.
    challengeTimeout.Stop();
    challengeTimeout = StartTask(AwaitChallengeTimeout());
}

Task SocialIntactManager::AwaitChallengeTimeout() {
    co_await Seconds(kChallengeSeconds);
    // The player may have logged out in the meantime.
    const bool isPlaying = Hub::Instance().State() == HubState::Connected;
    // The flag is read after the wait, so a rejection at any time during the 11 seconds suppresses
    // the message.
    if (isPlaying && !game::PKRejectMessage::IsPkReject()) game::ShowMessage(game::InvitesMessage::kNoAnswerMsgId);
}

// The player's likes, provocations and duels

bool SocialIntactManager::IsLike(int64_t uid) {
    return HasEntry(kLikeList, uid, true);
}

bool SocialIntactManager::IsUnLike(int64_t uid) {
    return HasEntry(kLikeList, uid, false);
}

bool SocialIntactManager::IsProvoke(int64_t uid) {
    // The mere presence of an entry counts, whatever its value. NoteProvoke stores false, so a
    // comparison with true as in IsLike would miss it.
    return bool(Dot::Find(kProvokeList + ToText(uid), game::GetPlayerData()));
}

bool SocialIntactManager::IsMyLoser(int64_t uid) {
    return HasEntry(kLoserList, uid, true);
}

bool SocialIntactManager::IsMyWiner(int64_t uid) {
    // False in the list of losers means that the other player won. Without an entry, neither this
    // nor IsMyLoser is true.
    return HasEntry(kLoserList, uid, false);
}

void SocialIntactManager::NoteLike(int64_t uid, bool isLiked) {
    // Changes the local data without a request, so IsLike is true right after a like, and IsUnLike
    // after isLiked was false.
    DataLookupsCache::Instance().CacheData(kLikeList + ToText(uid), isLiked);
}

void SocialIntactManager::NoteProvoke(int64_t uid) {
    DataLookupsCache::Instance().CacheData(kProvokeList + ToText(uid), false);
}

}  // namespace QZ::Lumox
