#pragma once

#include "core/runtime/Action.h"
#include "dungeon/services/CodeAPI.h"
#include "dungeon/social/PartyData.h"
#include "service/Manager.h"

#include <memory>
#include <string>
#include <vector>

namespace game {
class DungeonModel;
}

namespace QZ::Lumox {

/// Most of the replies are the party's table.
class PartyAPI : public CodeAPI {
public:
    using CodeAPI::CodeAPI;

    void Create(const TextHandler& callback);
    void GetInfo(const TextHandler& callback);
    void AddInvitationByName(const std::string& inviteeName, const std::string& gameKey, const TextHandler& callback);
    void AddInvitationByUid(Id inviteeId, const std::string& gameKey, const TextHandler& callback);
    void AcceptInvitation(const std::string& partyId, const TextHandler& callback);
    void RejectInvitation(const std::string& partyId, const Action<bool>& callback);
    void FindInvitation(const TextHandler& callback);
    void AssignLeader(Id newLeaderId, const TextHandler& callback);
    void Kick(Id memberId, const TextHandler& callback);
    void Leave(const Action<std::string>& callback);
    void StartGame(const Table& fields, const CodeHandler& callback);
};

/// Sends the requests for parties, in which players enter dungeons together. The results are reported to the listeners.
class PartyManager : public Manager {
    MANAGER(PartyManager, Manager)
public:
    Action<std::vector<PartyInvitationData>> OnInvitationListUpdate;
    /// Null if the player is no longer in a party.
    Action<std::shared_ptr<const PartyInfoData>> OnPartyInfoUpdate;
    Action<PartyGameData> OnStartGame;
    Action<PartyInvitationData> OnInvited;
    /// The player couldn't invite somebody, join a party or remove a member. Gets the error.
    Action<std::string> OnRefused;

    void Create();
    void GetInfo();
    void AddInvitationByName(const std::string& inviteeName, const std::string& gameKey);
    void AddInvitationByUid(Id inviteeId, const std::string& gameKey);
    void AcceptInvitation(const std::string& partyId);
    /// Calls back with true if the server has accepted the rejection.
    void RejectInvitation(const std::string& partyId, const Action<bool>& callback);
    void FindInvitation();
    void AssignLeader(Id newLeaderId);
    void Kick(Id memberId);
    void Leave();
    /// Starts the game with the current character.
    void StartGame(const game::DungeonModel& dungeon, bool forceLocal);
    void StartGame(const game::DungeonModel& dungeon, bool forceLocal, const std::string& masterHostname,
                   int32_t masterPort, const std::string& privateKey);

    void Async(const std::string& message, const Value& payload) override;

private:
    void TakePartyReply(const std::string& error, const Value& party);
    /// For what the player waits for.
    void TakeReplyOrTell(const std::string& error, const Value& party);
    void RequestStart(const Table& fields);

    PartyAPI api;
};

}  // namespace QZ::Lumox
