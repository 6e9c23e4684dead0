/*
 * Builds the party records from the tables the server sends. Nested lists go through ReadRecords,
 * and missing texts and numbers fall back to empty or 0 instead of failing.
 */
#include "dungeon/social/PartyData.h"

#include "core/json/Dot.h"

namespace QZ::Lumox {

namespace {

template <class T>
std::vector<T> ReadRecords(std::string_view name, const Value& data) {
    std::vector<T> records;
    for (const Value& entry : Dot::Array(name, data)) {
        // Entries that aren't tables are skipped, so the result can be shorter than the array, and
        // MemberCount counts only what was read.
        if (entry.As<Table>()) records.emplace_back(entry);
    }
    return records;
}

}  // namespace

PartyMemberData::PartyMemberData(const Value& data)
    : UserId(Dot::Find("uid", data)), Name(Dot::String("name", data, "")) {}

std::string PartyMemberData::ToString() const {
    return Name + " (" + UserId.ToString() + ")";
}

PartyInviteeData::PartyInviteeData(const Value& data)
    : InviteeUserId(Dot::Find("uid", data)), Inviter(Dot::Find("inviter", data)) {}

std::string PartyInviteeData::ToString() const {
    return InviteeUserId.ToString() + ", invited by " + Inviter.ToString();
}

PartyInfoData::PartyInfoData(const Value& data)
    : PartyId(Dot::String("_id", data, "")),
      LeaderUserId(Dot::Find("leader", data)),
      Members(ReadRecords<PartyMemberData>("member", data)),
      Invitations(ReadRecords<PartyInviteeData>("invitation", data)) {}

PartyInvitationData::PartyInvitationData(const Value& data)
    : PartyId(Dot::String("partyId", data, "")),
      Inviter(Dot::String("inviter", data, "")),
      GameKey(Dot::String("gameKey", data, "")) {}

PartyGameData::PartyGameData(const Value& payload) : LocalGame(Dot::Bool("localGame", payload, false)) {
    // A missing "localGame" reads as false, unlike the member's default of true. A local game
    // returns here and keeps the empty address and port 0.
    if (LocalGame) return;
    MasterServerHostname = Dot::String("masterHostname", payload, "");
    MasterServerPort = Dot::Integer("masterPort", payload, 0);
    Key = Dot::String("privateKey", payload, "");
}

}  // namespace QZ::Lumox
