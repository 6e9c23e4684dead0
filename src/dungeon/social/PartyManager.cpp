/*
 * Sends party requests over HTTP and reports the results as events. PartyAPI only shapes the
 * requests; PartyManager picks the reply handler, and most replies end in OnPartyInfoUpdate with a
 * fresh PartyInfoData. The push messages in Async raise the same events, so listeners needn't know
 * whether a change came from their own request or from the server. No party state is stored here:
 * a listener that needs the current party must keep the last one it got.
 */
#include "dungeon/social/PartyManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/records/DungeonGroupModel.h"
#include "engine/base/Describe.h"
#include "shell/util/development/DebugSystem.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(PartyManager)

void PartyAPI::Create(const TextHandler& callback) {
    PostForText("/party/create", {}, callback);
}

void PartyAPI::GetInfo(const TextHandler& callback) {
    PostForText("/party/getInfo", {}, callback);
}

/// A player who isn't in a party has no key.
static Table WithGameKey(Table fields, const std::string& gameKey) {
    // The field is left out entirely rather than sent empty. The table was passed by value, so the
    // caller's own isn't changed.
    if (!gameKey.empty()) fields.Set("gameKey", gameKey);
    return fields;
}

void PartyAPI::AddInvitationByName(const std::string& inviteeName, const std::string& gameKey,
                                   const TextHandler& callback) {
    // Shares its address with AddInvitationByUid; the field tells them apart, "inviteeName" here
    // and "invitee" there.
    PostForText("/party/addInvitation", WithGameKey({{"inviteeName", inviteeName}}, gameKey), callback);
}

void PartyAPI::AddInvitationByUid(Id inviteeId, const std::string& gameKey, const TextHandler& callback) {
    PostForText("/party/addInvitation", WithGameKey({{"invitee", inviteeId.Value()}}, gameKey), callback);
}

void PartyAPI::AcceptInvitation(const std::string& partyId, const TextHandler& callback) {
    PostForText("/party/acceptInvitation", {{"partyId", partyId}}, callback);
}

void PartyAPI::RejectInvitation(const std::string& partyId, const Action<bool>& callback) {
    // Reduces the reply to a bool: an empty error gives true, any other text false. The text
    // itself is dropped, so the caller can't show a reason.
    PostForText("/party/rejectInvitation", {{"partyId", partyId}},
                [callback](const std::string& error, const Value&) { callback(error.empty()); });
}

void PartyAPI::FindInvitation(const TextHandler& callback) {
    PostForText("/party/findInvitation", {}, callback);
}

void PartyAPI::AssignLeader(Id newLeaderId, const TextHandler& callback) {
    PostForText("/party/assignLeader", {{"newLeaderId", newLeaderId.Value()}}, callback);
}

void PartyAPI::Kick(Id memberId, const TextHandler& callback) {
    PostForText("/party/kick", {{"memberId", memberId.Value()}}, callback);
}

void PartyAPI::Leave(const Action<std::string>& callback) {
    PostForText("/party/leave", {}, [callback](const std::string& error, const Value&) { callback(error); });
}

void PartyAPI::StartGame(const Table& fields, const CodeHandler& callback) {
    PostForCode("/party/startGame", fields, callback);
}

void PartyManager::Create() {
    // A failure is only logged by this handler. Requests whose failure the player must see use
    // TakeReplyOrTell instead, which also raises OnRefused.
    api.Create({this, &PartyManager::TakePartyReply});
}

void PartyManager::GetInfo() {
    api.GetInfo({this, &PartyManager::TakePartyReply});
}

void PartyManager::AddInvitationByName(const std::string& inviteeName, const std::string& gameKey) {
    api.AddInvitationByName(inviteeName, gameKey, {this, &PartyManager::TakeReplyOrTell});
}

void PartyManager::AddInvitationByUid(Id inviteeId, const std::string& gameKey) {
    api.AddInvitationByUid(inviteeId, gameKey, {this, &PartyManager::TakeReplyOrTell});
}

void PartyManager::AcceptInvitation(const std::string& partyId) {
    api.AcceptInvitation(partyId, {this, &PartyManager::TakeReplyOrTell});
}

void PartyManager::RejectInvitation(const std::string& partyId, const Action<bool>& callback) {
    api.RejectInvitation(partyId, callback);
}

void PartyManager::FindInvitation() {
    api.FindInvitation([this](const std::string& error, const Value& invitations) {
        // On failure the listeners aren't called and keep their previous list. A successful reply
        // without invitations does call them, with an empty list, which clears what they show.
        if (!error.empty()) return Debug::Log("The party invitations weren't fetched: {0}", error);
        std::vector<PartyInvitationData> list;
        for (const Value& invitation : Dot::Array("", invitations)) list.emplace_back(invitation);
        OnInvitationListUpdate(list);
    });
}

void PartyManager::AssignLeader(Id newLeaderId) {
    // A failure is only logged, without OnRefused, unlike in Kick.
    api.AssignLeader(newLeaderId, {this, &PartyManager::TakePartyReply});
}

void PartyManager::Kick(Id memberId) {
    api.Kick(memberId, {this, &PartyManager::TakeReplyOrTell});
}

void PartyManager::Leave() {
    // Ends in one of three ways: success reports null at once; an error followed by a good GetInfo
    // reports the party as the server sees it; an error in both reports null after logging each.
    api.Leave([this](const std::string& error) {
        if (error.empty()) return OnPartyInfoUpdate(nullptr);
        // The player may still be in the party, or the server may have handled the request despite the error.
        Debug::Log("Leaving the party failed: {0}; asking for its state", error);
        api.GetInfo([this](const std::string& infoError, const Value& party) {
            TakePartyReply(infoError, party);
            // The party no longer exists, and the player could never leave it.
            if (!infoError.empty()) OnPartyInfoUpdate(nullptr);
        });
    });
}

/// Logs a warning and returns an empty table if no character is being played.
static Table GetStartFields(const game::DungeonModel& dungeon, bool forceLocal) {
    // The empty table is the signal for "don't start", which StartGame and RequestStart check. A
    // real set of fields is never empty, since it holds four entries.
    const auto* character = game::CharacterManager::Instance().CurrentCharacter();
    if (!character) {
        Debug::LogWarning("Party: no character is played; {0} isn't started", dungeon.GetName());
        return {};
    }
    // A dungeon without a group is sent with group id 0.
    return {{"characterId", character->Id},
            {"forceLocal", forceLocal},
            {"dungeonGroupId", dungeon.group ? dungeon.group->id : 0},
            {"dungeonId", dungeon.id}};
}

void PartyManager::StartGame(const game::DungeonModel& dungeon, bool forceLocal) {
    RequestStart(GetStartFields(dungeon, forceLocal));
}

void PartyManager::StartGame(const game::DungeonModel& dungeon, bool forceLocal, const std::string& masterHostname,
                             int32_t masterPort, const std::string& privateKey) {
    Table fields = GetStartFields(dungeon, forceLocal);
    // Must come before the fields are set. They would make the table non-empty, so RequestStart's
    // own check would pass and a request without a character would go out.
    if (fields.Empty()) return;
    fields.Set("masterHostname", masterHostname);
    fields.Set("masterPort", masterPort);
    fields.Set("privateKey", privateKey);
    RequestStart(fields);
}

void PartyManager::RequestStart(const Table& fields) {
    // Catches the empty table from the shorter StartGame, which passes it on unchecked.
    if (fields.Empty()) return;
    // The reply itself starts only local games. With "localGame" true, OnStartGame gets a default
    // PartyGameData, which has no address; with false or no such field, nothing is raised until
    // Async receives "startGame". A failed code is only logged.
    api.StartGame(fields, [this](eResponseCode code, const Value& result) {
        if (code != eResponseCode::Success) {
            return game::DebugSystem::Log("Start game failed." + ToText(code), "Party");
        }
        // For any other game the server sends "startGame" with its address.
        if (Dot::Bool("localGame", result, false)) OnStartGame(PartyGameData());
    });
}

// Messages with other names are ignored.
void PartyManager::Async(const std::string& message, const Value& payload) {
    if (message == "invitation") {
        OnInvited(PartyInvitationData(payload));
    } else if (message == "partyInfo") {
        OnPartyInfoUpdate(std::make_shared<PartyInfoData>(payload));
    } else if (message == "startGame") {
        game::DebugSystem::Log("Received start game", "Party");
        // The payload may also describe a local game; PartyGameData then leaves the address empty,
        // so listeners should check LocalGame first.
        OnStartGame(PartyGameData(payload));
    }
}

void PartyManager::TakePartyReply(const std::string& error, const Value& party) {
    if (!error.empty()) return Debug::Log("A party request failed: {0}", error);
    // Each reply makes a new object, shared as const. A listener can hold on to it, and later
    // updates won't change it.
    OnPartyInfoUpdate(std::make_shared<PartyInfoData>(party));
}

void PartyManager::TakeReplyOrTell(const std::string& error, const Value& party) {
    // Handles both outcomes: on success it raises OnPartyInfoUpdate, on failure it only logs, and
    // OnRefused follows below. So just one of the two events is raised per reply.
    TakePartyReply(error, party);
    // Otherwise the player would wait for nothing.
    if (!error.empty()) OnRefused(error);
}

}  // namespace QZ::Lumox
