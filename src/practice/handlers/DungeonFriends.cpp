/*
 * Keeps the friend lists and the party of the dungeon mode. Friends are stored as names by user id
 * in separate lists, and a friend request moves an id between them by writing null into the old
 * list and the name into the new one. Party requests reply with the whole party twice, as the
 * result and as the data under "dungeonParty".
 */
#include "core/json/Dot.h"
#include "engine/base/text/Numbers.h"
#include "practice/Handler.h"

namespace practice {

namespace {

using namespace QZ;

/// The friends and the party for dungeons. Both are in the login data.
Table GetFriends(const Table& player) {
    return Dot::Object("dungeonFriends", player, {});
}
Table GetParty(const Table& player) {
    return Dot::Object("dungeonParty", player, {});
}

/// Converts a list of names by id to a list of users.
List ListUsers(const Table& names) {
    List users;
    for (const auto& [id, name] : names) {
        // Move leaves null in place of a removed user, and such entries must not be listed. An id
        // that isn't a number becomes 0.
        if (name) users.Add(Table{{"uid", ParseInt64(id).value_or(0)}, {"name", name}});
    }
    return users;
}

// Users missing from "everybody" get a name made from the id, such as "Player 42".
std::string FindName(const Table& player, const std::string& id) {
    return Dot::String(id, Dot::Object("everybody", GetFriends(player), {}), "Player " + id);
}

enum FriendList { None, Mutual, Sent, Received };
// Indexed by FriendList, so the order must match the enum.
constexpr const char* kListNames[] = {"", "mutual", "sent", "received"};

/// Moves a user from one list to another.
template <FriendList from, FriendList to>
Table Move(const Table& request, const Table& player) {
    std::string id;
    // Requests name the user in different fields. The values are joined and missing ones add
    // nothing, so a request should fill just one of them.
    for (const char* field : {"inviteeUid", "inviterUid", "friendUid"}) id += Dot::String(field, request, "");
    const std::string name = FindName(player, id);
    Table lists;
    // None stands for no list: a new request has no source, and a rejection or removal has no
    // target.
    if (from != None) lists.Set(kListNames[from], Table{{id, nullptr}});
    if (to != None) lists.Set(kListNames[to], Table{{id, name}});
    return {{"@result", Table{{"uid", ParseInt64(id).value_or(0)}, {"name", name}}}, {"dungeonFriends", lists}};
}

const Handler friends("/friends", [](const Table& request, const Table& player) -> Table {
    // Without a status the reply lists mutual friends.
    const std::string status = Dot::String("status", request, "mutual");
    return {{"@result", Table{{"friends", ListUsers(Dot::Object(status, GetFriends(player), {}))}}}};
});
const Handler requestFriend("/friends/request", Move<None, Sent>);
const Handler accept("/friends/accept", Move<Received, Mutual>);
const Handler reject("/friends/reject", Move<Received, None>);
const Handler cancel("/friends/cancel", Move<Sent, None>);
const Handler removeFriend("/friends/remove", Move<Mutual, None>);

const Handler findUidByName("/social/findUidByName", [](const Table& request, const Table& player) -> Table {
    const std::string part = Dot::String("name", request, "");
    Table found;
    for (const auto& [id, name] : Dot::Object("everybody", GetFriends(player), {})) {
        // The search is case-sensitive and matches anywhere in the name; an empty search text
        // matches everybody.
        if (name.ToText().find(part) != std::string::npos) found.Set(id, name);
    }
    return {{"@result", Table{{"users", ListUsers(found)}}}};
});

// The party

Table ReplyParty(const Table& party) {
    return {{"@result", party}, {"dungeonParty", party}};
}

const Handler getInfo("/party/getInfo", [](const Table&, const Table& player) { return ReplyParty(GetParty(player)); });
// Replies with the party that is already in the data, just like getInfo.
const Handler create("/party/create", [](const Table&, const Table& player) { return ReplyParty(GetParty(player)); });

const Handler invite("/party/addInvitation", [](const Table& request, const Table& player) -> Table {
    Table party = GetParty(player);
    List invited;
    for (const Value& earlier : Dot::Array("invitation", party)) invited.Add(earlier);
    invited.Add(Table{{"uid", request["invitee"]}, {"inviter", Dot::Find("member.0", party)}});
    Table changed;
    // A Table shares its contents when it is assigned, so the fields go into a new one. Setting
    // "invitation" on party itself would change the player's data.
    for (const auto& [name, value] : party) changed.Set(name, value);
    changed.Set("invitation", invited);
    return ReplyParty(changed);
});

}  // namespace

}  // namespace practice
