#include "practice/handlers/PvpData.h"
#include "practice/handlers/Rewards.h"

namespace practice::pvp {

namespace {

using namespace QZ;

// A challenge is an invitation in the data of the challenged player. If that player accepts it, the battle begins.

constexpr int kAnswerSeconds = 10;

/// The client only tells the player about the first two.
enum ChallengeResult { Busy, Unwanted, Sent };

std::string GetUid(const Table& player) {
    return Dot::Find("user.uid", player).ToText();
}

bool IsFighting(const Table& player) {
    return Dot::String("playstate.state", player, "") == "Combat";
}

/// The part of an answer that tells a player about an invitation.
Table Notify(const char* message, const Value& invitation) {
    return {{"@async", Tell("InvitesManager", message, {{"intact", Table{{"invite", invitation}}}})}};
}

Table ForgetInvitation() {
    return {{"invitation", Value()}};
}

/// The player's open invitation; null if there is none.
Value GetInvitation(const Table& player, int64_t now) {
    const Value& invitation = Dot::Find("practicePvp.invitation", player);
    return Dot::Long("e", invitation, 0) >= now ? invitation : Value();
}

Table MakeInvitation(const Table& player, const Table& target, int64_t now) {
    const Value& uid = Dot::Find("user.uid", target);
    const Table infos{{uid.ToText(), Table{{"name", Dot::Find("user.name", target)}}}};
    return {{"_id", "duel_" + GetUid(player) + "_" + ToText(now)},
            {"t", "inv"},
            {"c", "social_pvp"},
            {"s_uid", Dot::Find("user.uid", player)},
            {"s_name", Dot::Find("user.name", player)},
            {"t_uids", List{uid}},
            {"t_infos", infos},
            {"ts", now},
            {"e", now + kAnswerSeconds}};
}

const Handler challenge("/social/requestPVP", [](const Table& request, const Table& player, const Table& players) {
    const std::string uid = request["targetUid"].ToText();
    const Table* target = players[uid].As<Table>();
    // Most other players only exist as practice data. They never answer.
    if (!target) return Table{{"errCode", Sent}};
    if (IsFighting(*target)) return Table{{"errCode", Busy}};
    if (!Dot::Bool("SettingTag.receivePkRequest", *target, true)) return Table{{"errCode", Unwanted}};

    const int64_t now = Dot::Long("now", player, 0);
    const Value open = GetInvitation(*target, now);
    if (open && Dot::String("s_uid", open, "") != GetUid(player)) return Table{{"errCode", Busy}};
    // The client sends the same request to withdraw a challenge.
    const Table invitation = open ? Dot::Object("", open) : MakeInvitation(player, *target, now);
    Table part = Notify(open ? "remove" : "inv", invitation);
    part.Set("practicePvp", open ? ForgetInvitation() : Table{{"invitation", invitation}});
    return Table{{"errCode", Sent}, {"@players", Table{{uid, part}}}};
});

/// The invitation that the player has answered; null if it is no longer open.
Value FindAnswered(const Table& request, const Table& player) {
    const Value invitation = GetInvitation(player, Dot::Long("now", player, 0));
    return Dot::String("invite_id[0]", request, "") == Dot::String("_id", invitation, "") ? invitation : Value();
}

const Handler accept("/invites/accept", [](const Table& request, const Table& player, const Table& players) {
    const Value invitation = FindAnswered(request, player);
    const std::string challenger = Dot::String("s_uid", invitation, "");
    if (!invitation || IsFighting(Dot::Object(challenger, players))) return Handler::Refuse("The challenge is over");
    // A friendly duel has no rewards.
    const Table won{{"combat", Table{{"rewards", List{Rewards::MakeBattleFigures(0)}}}}};
    const Table battle{{"name", "SixAgainstSix"}, {"combatType", "PVPBattle"}, {"rival", challenger}, {"won", won}};
    return Table{{"practicePvp", ForgetInvitation()},
                 {"@players", Table{{challenger, Notify("accept", invitation)}}},
                 {"@battle", battle}};
});

const Handler reject("/invites/reject", [](const Table& request, const Table& player) {
    const Value invitation = FindAnswered(request, player);
    if (!invitation) return Table();
    return Table{{"practicePvp", ForgetInvitation()},
                 {"@players", Table{{Dot::String("s_uid", invitation, ""), Notify("reject", invitation)}}}};
});

const Handler saveWish("/social/saveReceivePkRequest", [](const Table& request, const Table&) -> Table {
    return {{"SettingTag", Table{{"receivePkRequest", request["isReceive"]}}}};
});

}  // namespace

}  // namespace practice::pvp
