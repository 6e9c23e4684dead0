/*
 * These handlers play the nation choice and the territory war for one player, each answering with
 * the changes to that player's data, mostly under "nation". Select gives the player a nation, a
 * rank and three teams, which the later requests read back. A war action needs a fixed order:
 * EnterField notes the territory and the side in "practiceNation", StartAction marks the march and
 * asks for a delayed request, and EndMarch uses the notes to settle the result. News beside the
 * direct answer goes under "@async".
 */
#include "practice/handlers/AllianceData.h"

#include <algorithm>

// The player has no nation at first. The smallest nation, Egypt, makes the player its king.
namespace practice::alliance {

namespace {

using namespace QZ;

// StartAction puts a team in the war, Select creates one dead team, and Revive makes a team
// available again.
constexpr int kAvailable = 0, kInTheWar = 1, kDead = 2;
// The price works both ways: Select credits it as a gift, and Revive charges it.
constexpr int kMarchSeconds = 20, kPrice = 100, kFullHealth = 5000;

Table Nation(const Table& nodes) {
    return {{"nation", nodes}};
}

// "until" is a point in time in seconds, not a duration. Available teams have 0.
Table MakeTeam(const std::string& name, int state, int until) {
    return {{"n", name}, {"s", state}, {"rTs", until}};
}

// The result belongs under "account", where both callers put it. Only the team with this name gets
// a new state.
Table ChangeTeam(const Table& player, const std::string& name, int state, int until) {
    return {{"team", With(player, "nation.account.team", {{name, MakeTeam(name, state, until)}})}};
}

Table MakeDetail(const Table& player, const std::string& nation) {
    Table king{{"uid", 3001}, {"name", "Aldric"},         {"level", 48},
               {"atrr", 3},   {"portrait", "Icon_Toran"}, {"model", "P002-Variant"}};
    // The player is king only here, and Select grants the rank "king" by the same test. Change
    // both together, or the king shown and the player's rank disagree.
    if (nation == "egypt") {
        king.Set("uid", Dot::Find("user.uid", player));
        king.Set("name", Dot::Find("user.name", player));
        king.Set("level", Dot::Find("level", player));
    }
    return {{"nation", nation},
            {"notice", "Hold the centre at any cost!"},
            {"changeTermEndTs", GetNow(player) + 200'000},
            {"king", king}};
}

Table GetInfo(const Table&, const Table& player) {
    Table list;
    for (const auto& [name, people] : {std::pair{"persian", 412}, {"roman", 398}, {"egypt", 371}})
        list.Set(name, Table{{"name", name}, {"peopleNum", people}});
    // A player without a nation gets an empty name, so the field is there before the first choice.
    return Nation(
        {{"list", list},
         {"detail", With(player, "nation.detail", {})},
         {"account", With(player, "nation.account", {{"nation", Dot::String("nation.account.nation", player, "")}})}});
}

Table Select(const Table& request, const Table& player) {
    const std::string nation = Dot::String("name", request, "egypt");
    // One team starts dead for 600 seconds, so that there is a team to revive from the beginning.
    const Table teams{{"nation1", MakeTeam("nation1", kAvailable, 0)},
                      {"nation2", MakeTeam("nation2", kDead, GetNow(player) + 600)},
                      {"nation3", MakeTeam("nation3", kAvailable, 0)}};
    // ClaimReward pays this amount from its own constant, so the two must stay equal.
    const List rewards{Value(Table{{"t", "res"}, {"n", "gold"}, {"q", 5000}})};
    const Table account{{"nation", nation},
                        {"rank", nation == "egypt" ? "king" : "knight"},
                        {"haveReceiveRanksReward", false},
                        {"rankRewards", rewards},
                        {"team", teams}};
    Table result = Nation({{"detail", MakeDetail(player, nation)}, {"account", account}});
    // The gift is only for a request that names no nation and so falls back to "egypt". Asking for
    // "egypt" by name gives the same kingship without it.
    if (!request["name"]) result.Set("@async", Announce({{"res", Gain(player, {{"hc", kPrice}})}}));
    return result;
}

Table ListMembers(const Table& request, const Table& player) {
    const std::string rank = request["rank"].ToText();
    Table members;
    // The level follows from the donation: 640 gives 30 + 640 / 150 = 34 in whole numbers. An
    // offline time of 0 means that the member is online, while 5 hours away gives the time 18000
    // seconds before now.
    const auto add = [&](int uid, const Value& name, const char* portrait, int donated, int hoursAway) {
        members.Set(ToText(uid), Table{{"uid", uid},
                                       {"name", name},
                                       {"level", 30 + donated / 150},
                                       {"portrait", portrait},
                                       {"rank", rank},
                                       {"weekDonate", donated},
                                       {"offlineTime", hoursAway ? GetNow(player) - 3600 * hoursAway : 0}});
    };
    // The player is listed under their own rank only. Aldric appears among the kings just when the
    // player isn't king, so there is one king at most.
    if (rank == Dot::String("nation.account.rank", player, ""))
        add(1, Dot::Find("user.name", player), "Icon_Mira", 120, 0);
    else if (rank == "king") add(3001, "Aldric", "Icon_Toran", 2450, 0);
    // The two top ranks have no further members, while other ranks show the same two.
    if (rank != "king" && rank != "marshal") {
        add(3002, "Corin", "Icon_Odo", 640, 5);
        add(3003, "Elowen", "Icon_Wren", 410, 0);
    }
    return Nation({{"members", members}});
}

Table ClaimReward(const Table&, const Table& player) {
    // The flag set below makes a second claim fail, so the gold is paid once for each time Select
    // resets it.
    if (Dot::Bool("nation.account.haveReceiveRanksReward", player, false))
        return Handler::Refuse("You have had this reward");
    Table result = Nation({{"account", Table{{"haveReceiveRanksReward", true}}}});
    result.Set("@async", Announce({{"res", Gain(player, {{"gold", 5000}})}}));
    return result;
}

// The fighter is keyed by the text of its uid, so that several can stand on one path. "start" is
// the time in seconds when it set out.
Table MakeFighter(const Value& uid, int start, int state) {
    return {{uid.ToText(), Table{{"uid", uid}, {"m", "P002-Variant"}, {"st", start}, {"s", state}}}};
}

// The territories of the war map are kept in "practiceNation". The client gets them when it asks, and after a march.

Value GetTerritory(const Table& player, int index) {
    // The value can be null, and EnterField refuses the request then.
    return Dot::Array("practiceNation.territory", player)[index];
}

std::string GetOwnNation(const Table& player) {
    return Dot::String("nation.account.nation", player, "");
}

Table EnterField(const Table& request, const Table& player) {
    // A negative index becomes 0, and so does a missing one.
    const int now = GetNow(player), index = std::max(Dot::Integer("nodeId", request, 0), 0);
    const Value territory = GetTerritory(player, index);
    if (!territory) return Handler::Refuse("There is no such territory");
    // These fighters set out six seconds ago, so they are already on their way when the player
    // enters.
    const Table attack{{"u", MakeFighter(3002, now - 6, 0)}, {"m", MakeFighter(3003, now - 6, 1)}};
    const Table defend{{"d", MakeFighter(3004, now - 6, 0)}};
    Table result =
        Nation({{"battle", Table{{"t_info", Table{{"h", Dot::Integer("h", territory, 0)}, {"mh", kFullHealth}}},
                                 {"path", Table{{"attack", attack}, {"defend", defend}}}}}});
    // A player in their own nation's territory defends it, and anywhere else attacks.
    const bool isOwn = Dot::String("o", territory, "") == GetOwnNation(player);
    // Clearing the march here means that one still pending from an earlier field ends without
    // effect, unless a new one begins first.
    result.Set("practiceNation", Table{{"index", index}, {"side", isOwn ? "defend" : "attack"}, {"isMarching", false}});
    return result;
}

Table StartAction(const Table& request, const Table& player) {
    const int now = GetNow(player);
    // Paths are keyed by their first letter, as in EnterField, so a path beginning with "u" joins
    // the fighter under "u".
    const Table side{{request["path"].ToText().substr(0, 1), MakeFighter(Dot::Find("user.uid", player), now, 0)}};
    const Table battle{{"path", Table{{Dot::String("practiceNation.side", player, "attack"), side}}}};
    Table result = Nation({{"battle", battle},
                           {"account", ChangeTeam(player, request["team"].ToText(), kInTheWar, now + kMarchSeconds)}});
    result.Set("practiceNation", Table{{"isMarching", true}});
    // The delay equals the time given to the team above, so both run out together. EndMarch
    // answers this path.
    result.Set("@later", Table{{"seconds", kMarchSeconds}, {"path", "/nationswar/onMarchEnd"}});
    return result;
}

/// Damages the territory. The attackers' nation gets it when it has no health left.
List DamageTerritory(const Table& player, int index, int health) {
    // The copies keep the player's stored territories unchanged while the new list is built.
    List territories;
    for (const Value& territory : Dot::Array("practiceNation.territory", player))
        territories.Add(Dot::DeepCopy(territory, Table()));
    // This table shares its content with the entry in the list, so the changes below appear in the
    // returned territories.
    Table damaged = Dot::Object("", territories[index]);
    // A conquered territory starts again at full health for its new owner. From 5000, the first
    // march leaves 2500, and the second leaves 0, which is stored as 5000 with the new owner.
    damaged.Set("h", health > 0 ? health : kFullHealth);
    if (health <= 0) damaged.Set("o", GetOwnNation(player));
    return territories;
}

/// The team has reached the end of the path. Attackers damage the territory, and get an adventure there.
Table EndMarch(const Table&, const Table& player) {
    constexpr int kDamage = 2500;
    // A march that was cancelled or has already ended changes nothing.
    if (!Dot::Bool("practiceNation.isMarching", player, false)) return {};
    const int index = Dot::Integer("practiceNation.index", player, 0);
    const bool isAttack = Dot::String("practiceNation.side", player, "") == "attack";
    // The health comes from the battle that EnterField opened, not from the territory list.
    int health = Dot::Integer("nation.battle.t_info.h", player, 0);
    List territories = Dot::Array("practiceNation.territory", player);
    // After a conquest the battle stays at 0 until the player enters again, so further marches
    // don't hit the territory that now belongs to the player's nation.
    if (isAttack && health > 0) {
        health = std::max(health - kDamage, 0);
        territories = DamageTerritory(player, index, health);
    }
    const Table notes{{"isMarching", false}, {"territory", territories}};
    // After a conquest the battle reports health 0, while the territory list already has the
    // restored 5000.
    const Table payload = Nation({{"battleEvtId", isAttack ? 1 : 0},
                                  {"battle", Table{{"t_info", Table{{"h", health}}}}},
                                  {"territory", territories}});
    const Table over{{"component", "NationManager"}, {"message", "myOver"}, {"payload", payload}};
    // The notes are changed directly, and the client learns the outcome from the message, since it
    // didn't make this request itself.
    return {{"practiceNation", notes}, {"@async", List{Value(over)}}};
}

Table GetTeams(const Table&, const Table& player) {
    return Nation({{"account", With(player, "nation.account", {})}});
}

Table RankScores(const Table&, const Table&) {
    List scores;
    for (const auto& [name, score] : {std::pair{"persian", 860}, {"roman", 1240}, {"egypt", 530}})
        scores.Add(Table{{"n", name}, {"s", score}});
    return Nation({{"scoreRank", scores}});
}

Table Revive(const Table& request, const Table& player) {
    // The check comes first because Gain is then called with a negative amount to take the price.
    if (!CanPay(player, "hc", kPrice)) return Handler::Refuse("Not enough diamonds");
    Table result = Nation({{"account", ChangeTeam(player, request["team"].ToText(), kAvailable, 0)}});
    result.Set("@async", Announce({{"res", Gain(player, {{"hc", -kPrice}})}}));
    return result;
}

// The path of EndMarch is also written out in StartAction, and both must change together.
const Handler handlers[] = {
    {"/nations/getInfo", GetInfo},
    {"/nations/select", Select},
    {"/nations/member/list", ListMembers},
    {"/nations/receiveRankReward", ClaimReward},
    {"/nationswar/getTerritoryInfo",
     [](auto&, auto& player) { return Nation({{"territory", Dot::Array("practiceNation.territory", player)}}); }},
    {"/nationswar/enterField", EnterField},
    {"/nationswar/startAction", StartAction},
    {"/nationswar/getTeamInfo", GetTeams},
    {"/nationswar/scoreRank", RankScores},
    {"/nationswar/revive", Revive},
    {"/nationswar/onMarchEnd", EndMarch},
};

}  // namespace

}  // namespace practice::alliance
