/*
 * Keeps a map from user id to portrait id and builds picture addresses from it. Connect enters the
 * player's own portrait from the login data and, if that data names a usable portrait server,
 * creates its endpoint and fetches the friends' portraits. Friend and ad hoc requests both run
 * through Request, which applies a separate cooldown to each kind and stores the results.
 * Disconnect raises the session number, which makes waiting requests give up, and empties the map.
 * A separate endless task renews the timestamp for addresses without a portrait id.
 */
#include "dungeon/social/SocialManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "platform/push/PushManager.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(SocialManager)

void SocialAPI::FindUidByName(const std::string& name, const CodeHandler& callback) {
    PostForCode("/social/findUidByName", {{"name", name}}, callback);
}

void SocialAPI::GetAdHocPortraitInfo(const std::vector<Id>& uidList, const CodeHandler& callback) {
    std::string ids;
    // Joins the ids with commas and no trailing one: 5 and 7 become "5,7".
    for (const Id id : uidList) ids += (ids.empty() ? "" : ",") + id.ToString();
    GetForCode("/social/getAdHocPortraitInfo", {{"uidList", ids}}, callback);
}

void SocialAPI::GetFriendsPortraitInfo(const CodeHandler& callback) {
    GetForCode("/social/getFriendsPortraitInfo", {}, callback);
}

void SocialAPI::UploadPortrait(int32_t characterId, const std::string& portraitInBase64, const CodeHandler& callback) {
    // SocialManager::UploadPortrait checks for the endpoint first, so this is reached only by
    // calling the API directly.
    if (!socialEndPoint) throw std::logic_error("there is no server for portraits");
    Ask(*socialEndPoint, socialEndPoint->Post("/social/uploadPortrait"),
        {{"characterId", characterId}, {"portrait", portraitInBase64}}, callback);
}

void SocialManager::Initialize(const Config&) {
    // Due at once, so the task's first connected pass renews the timestamp. Each call starts
    // another endless task, so call this once.
    timestampRenewal = DateTime::Now();
    StartTask(KeepTimestampFresh());
}

void SocialManager::Connect() {
    State = SubSystemState::Connected;
    const Table& data = LoginManager::Instance().LoginData();
    // Comes before the address checks, so IsPlayerPortraitSet also works without a portrait
    // server.
    if (const std::string portrait = Dot::String("portraitId", data, ""); !portrait.empty()) {
        SetPortrait(LoginManager::Instance().LocalUserId().Value(), portrait, PortraitPriority::High);
    }

    const std::string address = Dot::String("social.endpoint", data, "");
    // The subsystem stays Connected without a server, but GetPlayerImageUrl then returns "" and
    // uploads are refused.
    if (address.empty()) return;
    if (!EndPoint::IsKnownScheme(address)) {
        return Debug::LogWarning("{0}: the portrait server's address {1} can't be used; there are no portraits",
                                 GetName(), address);
    }
    Hub& hub = Hub::Instance();
    socialEndPoint = EndPoint::Create(address, {.Key = hub.Config().ApiKey});
    socialEndPoint->AddData("stoken", hub.ApiEndPoint().GetData("stoken"));
    api.SetSocialEndpoint(socialEndPoint.get());
    imageBaseUrl = Dot::String("social.imageBase", data, "");

    // Must precede the first request: Request waits for these times and adds the cooldowns to
    // them.
    friends.allowedFrom = adHoc.allowedFrom = DateTime::Now();
    RenewTimestamp();
    GetFriendsPortraitInfo();
    // Only the disconnect is watched at first. OnPushDisconnected adds the connect handler, so the
    // friends are fetched again only after a lost connection.
    PushManager::Instance().OnDisconnected.Add(this, &SocialManager::OnPushDisconnected);
}

void SocialManager::Disconnect(bool) {
    State = SubSystemState::Disconnected;
    // Requests that are still waiting compare this number with the one they began with, and end
    // with Unknown.
    ++session;
    isPulling = false;
    PushManager& push = PushManager::Instance();
    push.OnDisconnected.Remove(this, &SocialManager::OnPushDisconnected);
    push.OnConnected.Remove(this, &SocialManager::OnPushConnected);
    // The API must let go of the endpoint before the next line destroys it.
    api.SetSocialEndpoint(nullptr);
    socialEndPoint.reset();
    imageBaseUrl.clear();
    portraits.clear();
}

void SocialManager::OnPushDisconnected() {
    auto& onConnected = PushManager::Instance().OnConnected;
    // Removing first keeps a single subscription: after three disconnects, a reconnect still
    // fetches the friends once. It stays in place for later reconnects until Disconnect.
    onConnected.Remove(this, &SocialManager::OnPushConnected);
    onConnected.Add(this, &SocialManager::OnPushConnected);
}

void SocialManager::SetPortrait(int64_t uid, const std::optional<std::string>& portraitId, PortraitPriority) {
    if (uid >= 0 && portraitId) portraits[uid] = *portraitId;
}

bool SocialManager::IsPlayerPortraitSet() const {
    return portraits.contains(LoginManager::Instance().LocalUserId().Value());
}

std::string SocialManager::GetPlayerImageUrl(Id uid) const {
    if (!socialEndPoint) return "";
    // Nothing is put between base and id, so any separator must be part of "social.imageBase".
    // User 42 with portrait "7" gives the base plus "42/7.png"; without a portrait, "42.png?t="
    // and the timestamp. A new portrait id changes the address by itself, so it needs no
    // timestamp.
    const std::string address = imageBaseUrl + uid.ToString();
    const auto portrait = portraits.find(uid.Value());
    if (portrait == portraits.end()) return address + ".png?t=" + uniqueTimestamp;
    return address + "/" + portrait->second + ".png";
}

void SocialManager::FindUidByName(const std::string& name,
                                  const Action<eResponseCode, std::vector<FriendInfoData>>& callback) {
    // The callback runs on failure too, so check the code before reading an empty list as "no such
    // user".
    api.FindUidByName(name, [callback](eResponseCode code, const Value& result) {
        std::vector<FriendInfoData> users;
        for (const Value& user : Dot::Array("users", result)) {
            if (user.As<Table>()) users.emplace_back(user);
        }
        callback(code, users);
    });
}

void SocialManager::GetFriendsPortraitInfo(const CodeCallback& callback) {
    const Ask ask = [this](const SocialAPI::CodeHandler& done) { api.GetFriendsPortraitInfo(done); };
    StartTask(Request(&SocialManager::friends, ask, callback));
}

void SocialManager::GetAdHocPortraitInfo(const std::vector<Id>& uidList, const CodeCallback& callback) {
    // Copies the ids, since the call may run seconds later, when the caller's vector is gone.
    const Ask ask = [this, uidList](const SocialAPI::CodeHandler& done) { api.GetAdHocPortraitInfo(uidList, done); };
    StartTask(Request(&SocialManager::adHoc, ask, callback));
}

// The member pointer selects friends or adHoc, and with it the cooldown. The parameters are taken
// by value because the task outlives the caller's locals.
Task SocialManager::Request(Pull SocialManager::* pull, Ask ask, CodeCallback callback) {
    const int begunIn = session;
    if (isPulling) co_await NextFrame();
    while (session == begunIn && DateTime::Now() < (this->*pull).allowedFrom) co_await Seconds(1);
    if (session != begunIn) {
        callback(eResponseCode::Unknown);
        co_return;
    }
    isPulling = true;
    ask([this, pull, callback](eResponseCode code, const Value& result) {
        // Based on the previous time, so that a request after a long pause doesn't delay the next one.
        DateTime& allowedFrom = (this->*pull).allowedFrom;
        // With a 3-second cooldown, 12:00:00 becomes 12:00:03 however late the answer comes. This
        // happens on failure too, so failed requests also use up their turn.
        allowedFrom = allowedFrom + TimeSpan::FromSeconds((this->*pull).cooldownSeconds);
        isPulling = false;
        if (code == eResponseCode::Success) StorePortraits(result);
        callback(code);
    });
}

void SocialManager::StorePortraits(const Value& result) {
    for (const Value& entry : Dot::Array("portraitInfo", result)) {
        const Value& portrait = Dot::Find("p", entry);
        // A missing "u" reads as -1, which SetPortrait ignores. An entry without "p" leaves the
        // user's earlier portrait in place.
        if (portrait) SetPortrait(Dot::Long("u", entry, -1), portrait.ToText(), PortraitPriority::Mid);
    }
}

void SocialManager::UploadPortrait(int32_t characterId, const std::string& portraitInBase64,
                                   const CodeCallback& callback) {
    // Reports Unknown at once; without the endpoint check the API would throw.
    if (characterId < 0 || !socialEndPoint) return callback(eResponseCode::Unknown);
    api.UploadPortrait(characterId, portraitInBase64, [this, callback](eResponseCode code, const Value& result) {
        const Value& portrait = Dot::Find("portraitId", result);
        if (code == eResponseCode::Success && portrait) {
            // Stored before the callback runs, so the callback already gets the new address from
            // GetPlayerImageUrl.
            SetPortrait(LoginManager::Instance().LocalUserId().Value(), portrait.ToText(), PortraitPriority::High);
        }
        callback(code);
    });
}

Task SocialManager::KeepTimestampFresh() {
    while (true) {
        if (State != SubSystemState::Connected) {
            co_await Seconds(60);
            continue;
        }
        if (DateTime::Now() >= timestampRenewal) {
            RenewTimestamp();
            // Counts from the due time, not from now: due at 10:00 and noticed at 10:04, the next
            // is 11:00, so delays don't add up.
            timestampRenewal = timestampRenewal + TimeSpan::FromHours(1);
        }
        co_await Seconds(300);
    }
}

void SocialManager::RenewTimestamp() {
    const DateTime now = DateTime::UtcNow();
    // Year 2031, month 7, day 4, hour 9 gives "31", "2031", "77", "44", "99", joined to
    // "312031774499". The text stays the same within a UTC hour, so addresses do too.
    uniqueTimestamp =
        Debug::Format("{0}{1}{2}{2}{3}{3}{4}{4}", now.Year() % 100, now.Year(), now.Month(), now.Day(), now.Hour());
}

}  // namespace QZ::Lumox
