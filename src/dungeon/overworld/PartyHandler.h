#pragma once

#include "core/runtime/Action.h"
#include "service/Id.h"

#include <memory>
#include <string>
#include <vector>

namespace QZ::Lumox {
struct PartyInfoData;
struct PartyInvitationData;
struct PartyInviteeData;
struct PartyMemberData;
}  // namespace QZ::Lumox

namespace game {

/// The player's party, as the server has told last. In the overworld the player is asked about invitations; elsewhere
/// they are refused.
class PartyHandler : public Tracked {
public:
    using Id = QZ::Lumox::Id;
    using Members = std::vector<QZ::Lumox::PartyMemberData>;
    using Invitees = std::vector<QZ::Lumox::PartyInviteeData>;

    /// Made at its first use; from then on it asks for the party after each login.
    static PartyHandler& Instance();

    /// After every update, with the leader. All are empty if there is no party.
    QZ::Action<Id, const Members&, const Invitees&> PartyInfoUpdatedEvent;
    QZ::Action<Id> KickMemberEvent;

    /// The party was heard of since the login.
    bool IsConnected() const;

    // Without a party these are empty, the null id and 0.
    static const Members& PartyMembers();
    static const Invitees& PartyInvitees();
    static Id PartyLeader();
    static bool IsInParty();
    int32_t PartySize() const;
    std::string PartyName() const;
    /// The position among the members, or -1.
    int32_t FindPlaceInParty(Id playerId) const;

    void CreateParty();
    void SendInvitation(const std::string& playerName);
    void SendInvitation(Id playerId);
    void AcceptInvitation(const QZ::Lumox::PartyInvitationData& invitation);
    void RefuseInvitation(const QZ::Lumox::PartyInvitationData& invitation);
    void KickMember(Id playerId);
    /// A leader hands the party over first.
    void LeaveParty();
    void UpdatePartyInfo();
};

}  // namespace game
