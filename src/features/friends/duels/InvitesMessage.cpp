/*
 * Turns the data of an invitation into a notification and plays it according to its kind. Play
 * stores the callback and calls RealPlay, which each kind overrides. The callback lets the queue
 * go on, so every path through a RealPlay has to lead to it, at once or after the player's answer.
 * Answers go to InvitesManager, and the results reach other screens as events.
 */
#include "features/friends/duels/InvitesMessage.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Global.h"
#include "features/alliance/AllianceUtil.h"
#include "features/alliance/InvitesManager.h"
#include "features/friends/FriendEvents.h"
#include "gamedata/Messages.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "scenes/SceneLogicManager.h"
#include "service/Response.h"
#include "shell/events/EventManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

namespace {

constexpr int32_t kRejectedMsgId = 902146;

// The answer to an acceptance can carry data, which go into the cache. A failure, such as a
// challenge that can't be accepted any more, only shows a message.
void OnAccept(Lumox::Response& response) {
    response.fatal = false;
    Debug::Log("OnAccept: {0}", response.text);
    if (!response.sucessful) ShowMessage(InvitesMessage::kNoAnswerMsgId);
    else if (response.hashtable()) DataLookupsCache::Instance().CacheData(response.hashtable());
}

void OnReject(Lumox::Response& response) {
    response.fatal = false;
    Debug::Log("OnReject: {0}", response.text);
    if (!response.sucessful) ShowMessage(InvitesMessage::kNoAnswerMsgId);
}

}  // namespace

InvitesMessage::InvitesMessage(const Value& payload) {
    const Table invite = Dot::Object("intact.invite", payload);
    mInviteType = Dot::String("c", invite, "");
    mExpireTime = Dot::Long("e", invite, 0);
    mInviteId = Dot::String("_id", invite, "");
    mFromUid = Dot::Long("s_uid", invite, 0);
    mFromName = Dot::String("s_name", invite, "");
    // A missing list is only logged. The loop then has nothing to add.
    if (!invite["t_uids"]) Debug::LogError("t_uidArray==null");
    for (const Value& uid : Dot::Array("t_uids", invite)) {
        // The names are stored apart from the uids, under "t_infos", with the uid as the key: uid
        // 42 is looked up at "t_infos.42.name". Receivers without a name are left out, so
        // mToNammes can be shorter than the list of uids.
        const std::string name = Dot::String("t_infos." + uid.ToText() + ".name", invite, "");
        if (name.empty()) Debug::LogError("receiveName==null uid={0}", uid);
        else mToNammes.push_back(name);
    }
}

void InvitesMessage::Play(const Action<>& callback) {
    m_callback = callback;
    RealPlay();
}

bool InvitesMessage::IsExpire() const {
    // A deadline of 0, which is also the default for a missing one, means that the message doesn't
    // expire. At the exact time of the deadline it already counts as expired.
    return mExpireTime > 0 && mExpireTime <= Time::Now();
}

bool InvitesMessage::IsOwnChallenge() const {
    return AllianceUtil::IsLocalPlayer(mFromUid);
}

void PKInvitesMessage::RealPlay() {
    // There is nothing to ask here, but the callback must still run, or the notifications behind
    // this one would wait for an answer that can't come.
    if (IsOwnChallenge() || !SceneLogicManager::isMainlands()) return m_callback();

    // The player may answer after this message has been destroyed, so don't capture `this`.
    const ValueFunction onAnswer = [inviteId = mInviteId, done = m_callback](const std::vector<Value>& answer) {
        auto& invites = Lumox::InvitesManager::Instance();
        // The first value of the answer decides: 0 accepts, any other number rejects.
        if (answer.at(0).ToNumber() == 0) invites.Accept({inviteId}, OnAccept);
        else invites.Reject({inviteId}, OnReject);
        done();
        return Value();
    };
    // The screen gets the remaining time, not the deadline: with a deadline of 1010 at the time
    // 1000, it receives 10.
    const Table param{{"inviteId", mInviteId},
                      {"fromName", mFromName},
                      {"callBack", onAnswer},
                      {"expireTs", mExpireTime - Time::Now()}};
    GlobalMenuManager::Instance()->Open("PkReceiveRequestUI", param);
}

// Shows nothing. The challenger's waiting screen closes through its own listener for acceptances.
void PKAcceptMessage::RealPlay() {
    m_callback();
    Debug::Log("PKAcceptMessage======================");
}

// Returns a reference because RealPlay sets the flag through it.
bool& PKRejectMessage::IsPkReject() {
    static Global<bool> isRejected;
    return *isRejected;
}

void PKRejectMessage::RealPlay() {
    if (IsOwnChallenge()) {
        // The flag is set before the event is raised, so the listeners already see the rejection.
        IsPkReject() = true;
        EventManager::Raise(PkRejectEvent{});
        ShowMessage(kRejectedMsgId);
    }
    m_callback();
}

void PKCancelMessage::RealPlay() {
    m_callback();
    // The id tells listeners which challenge has been withdrawn.
    EventManager::Raise(PKCancelEvent{.InviteId = mInviteId});
    // Over the question of another challenger, "that player" would be taken for that one.
    const UIController* question = GlobalMenuManager::Instance()->GetMenu("PkReceiveRequestUI");
    if (!question || !question->IsOpen()) ShowTip("ID_PK_CANCELLED");
}

}  // namespace game
