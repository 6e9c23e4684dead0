/*
 * Answers party requests for leaving, invitations, leadership, kicking and starting a game.
 * Changes to an existing party are made on a deep copy, and Reply then returns the whole party
 * both as the result and as the data under "dungeonParty".
 */
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "practice/Handler.h"

namespace practice {

namespace {

using namespace QZ;

// Requests of an existing party. DungeonFriends.cpp handles its creation and invitations.

Table Reply(const Table& party) {
    return {{"@result", party}, {"dungeonParty", party}};
}

/// Returns a copy for editing.
Table GetParty(const Table& player) {
    // If the party can't be written as JSON, editing starts from an empty table.
    return Dot::Object("", JSON::Parse(JSON::Stringify(player["dungeonParty"]).value_or("{}")));
}

const Handler leave("/party/leave", [](const Table&, const Table&) -> Table {
    // Leaving writes an empty party with the usual fields instead of removing the entry.
    return Reply({{"_id", ""}, {"leader", 0}, {"member", List()}, {"invitation", List()}});
});

const Handler findInvitation("/party/findInvitation", [](const Table&, const Table&) -> Table {
    // The invitation is fixed, and its inviter is the host that acceptInvitation puts into the
    // party.
    return {{"@result", List{Table{{"partyId", "party-2"}, {"inviter", "Mira"}, {"gameKey", ""}}}}};
});
const Handler rejectInvitation("/party/rejectInvitation", [](const Table&, const Table&) -> Table { return {}; });
const Handler acceptInvitation("/party/acceptInvitation", [](const Table& request, const Table& player) -> Table {
    const Table host{{"uid", 9005}, {"name", "Mira"}};
    const Table guest{{"uid", Dot::Find("user.uid", player)}, {"name", Dot::String("user.name", player, "")}};
    // The leader must be the uid of the host above.
    return Reply(
        {{"_id", request["partyId"]}, {"leader", 9005}, {"member", List{host, guest}}, {"invitation", List()}});
});

const Handler assignLeader("/party/assignLeader", [](const Table& request, const Table& player) -> Table {
    Table party = GetParty(player);
    party.Set("leader", request["newLeaderId"]);
    return Reply(party);
});

const Handler kick("/party/kick", [](const Table& request, const Table& player) -> Table {
    Table party = GetParty(player);
    List left;
    for (const Value& member : Dot::Array("member", party)) {
        // The defaults differ on purpose: a member without a uid counts as 0 and a missing
        // memberId as -1, so a request without an id removes nobody with a uid of 0.
        if (Dot::Long("uid", member, 0) != Dot::Long("memberId", request, -1)) left.Add(member);
    }
    party.Set("member", left);
    return Reply(party);
});

// Replies with a flag and leaves the party as it is.
const Handler startGame("/party/startGame",
                        [](const Table&, const Table&) -> Table { return {{"@result", Table{{"localGame", true}}}}; });

}  // namespace

}  // namespace practice
