#pragma once

#include "engine/base/Value.h"
#include "service/Id.h"

#include <cstdint>
#include <string>
#include <vector>

namespace QZ::Lumox {

struct PartyMemberData {
    PartyMemberData() = default;
    explicit PartyMemberData(const Value& data);

    Id UserId;
    std::string Name;

    std::string ToString() const;
    /// Ignores the names, which may change.
    friend bool operator==(const PartyMemberData& a, const PartyMemberData& b) { return a.UserId == b.UserId; }
};

/// A player who was invited to the party and hasn't answered yet.
struct PartyInviteeData {
    explicit PartyInviteeData(const Value& data);

    Id InviteeUserId;
    PartyMemberData Inviter;

    std::string ToString() const;
};

struct PartyInfoData {
    explicit PartyInfoData(const Value& data);

    std::string PartyId;
    Id LeaderUserId;
    std::vector<PartyMemberData> Members;
    std::vector<PartyInviteeData> Invitations;

    int32_t MemberCount() const { return static_cast<int32_t>(Members.size()); }
};

/// An invitation to the local player.
struct PartyInvitationData {
    explicit PartyInvitationData(const Value& data);

    std::string PartyId;
    std::string Inviter;
    std::string GameKey;

    bool operator==(const PartyInvitationData&) const = default;
};

/// How to join the party's game.
struct PartyGameData {
    /// A game that runs on this device.
    PartyGameData() = default;
    PartyGameData(std::string hostname, int32_t port, std::string key)
        : LocalGame(false), MasterServerHostname(std::move(hostname)), MasterServerPort(port), Key(std::move(key)) {}
    explicit PartyGameData(const Value& payload);

    bool LocalGame = true;
    // Empty for a local game.
    std::string MasterServerHostname;
    int32_t MasterServerPort = 0;
    std::string Key;
};

}  // namespace QZ::Lumox

template <>
struct std::hash<QZ::Lumox::PartyMemberData> {
    size_t operator()(const QZ::Lumox::PartyMemberData& member) const {
        return std::hash<QZ::Lumox::Id>()(member.UserId);
    }
};
template <>
struct std::hash<QZ::Lumox::PartyInvitationData> {
    size_t operator()(const QZ::Lumox::PartyInvitationData& invitation) const {
        return std::hash<std::string>()(invitation.PartyId + ":" + invitation.Inviter + ":" + invitation.GameKey);
    }
};
