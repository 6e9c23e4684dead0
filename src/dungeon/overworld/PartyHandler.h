#pragma once

#include "dungeon/social/PartyManager.h"

namespace game {

/// The player's party, according to the server's last update. In the overworld the player is asked about invitations;
/// elsewhere they are refused.
class PartyHandler : public Tracked {
public:
    using Id = QZ::Lumox::Id;
    using Members = std::vector<QZ::Lumox::PartyMemberData>;
    using Invitees = std::vector<QZ::Lumox::PartyInviteeData>;

    /// Created by the first call. From then on it requests the party after each login.
    static PartyHandler& Instance();
    static void Initialize() { Instance(); }
    PartyHandler();

    /// Raised after every update, with the leader's id. Without a party, the id is null and both lists are empty.
    QZ::Action<Id, const Members&, const Invitees&> PartyInfoUpdatedEvent;
    QZ::Action<Id> KickMemberEvent;

    /// True if the server has sent the party's state since the login.
    bool IsConnected() const;

    // Without a party these are empty, the null id and 0.
    static const Members& PartyMembers();
    static const Invitees& PartyInvitees();
    static Id PartyLeader();
    static bool IsInParty() { return !PartyMembers().empty(); }
    /// The player was invited into the party, and hasn't answered yet.
    static bool IsInvited(Id playerId);
    int32_t PartySize() const { return static_cast<int32_t>(PartyMembers().size()); }
    std::string PartyName() const;
    /// The position among the members, or -1.
    int32_t FindPlaceInParty(Id playerId) const;

    void CreateParty();
    void SendInvitation(const std::string& playerName);
    void SendInvitation(Id playerId);
    /// Leaves the present party and closes all screens. Does nothing outside the overworld, or while the screens are
    /// locked.
    void AcceptInvitation(const QZ::Lumox::PartyInvitationData& invitation);
    void RefuseInvitation(const QZ::Lumox::PartyInvitationData& invitation);
    void KickMember(Id playerId);
    /// A leader passes the leadership on first.
    void LeaveParty();
    void UpdatePartyInfo();

private:
    void OnInvited(const QZ::Lumox::PartyInvitationData& invitation);
    void OnPartyInfoUpdate(const std::shared_ptr<const QZ::Lumox::PartyInfoData>& info);

    Ref<QZ::Lumox::PartyManager> _partyManager;
};

}  // namespace game
