/*
 * Answers the requests of the alliance screens: finding, founding and joining an alliance,
 * managing its members, and paying for its growth. The functions keep no state of their own; they
 * read the player's table and return the changed nodes below "alliance", mostly through Reply or
 * ChangeDetail. Join builds the whole membership for founding, applying and quick joining alike.
 * What a player pays or earns travels apart from that, as an announcement under "@async". The
 * table at the end binds the functions to their paths.
 */
#include "engine/base/text/Text.h"
#include "practice/handlers/AllianceData.h"
#include "practice/handlers/Bag.h"

namespace practice::alliance {

namespace {

using namespace QZ;

// The roles rise with the rank. Join and Transfer give kOwner, and ChangeRole gives the other
// three.
constexpr int kMember = 1, kAdmin = 2, kExtraOwner = 3, kOwner = 4;
// Values of account.state: Join writes the first, Leave the second.
constexpr int kJoined = 2, kLeft = 3;
/// The id of an alliance that a player founds is that much above the player's.
constexpr int kFoundedIds = 100;
/// The lowest level that the listed alliances accept.
constexpr int kLimitLevel = 15;
// At this level, an alliance holds 15 + 5 * 6 = 45 members.
constexpr int kTopLevel = 6;

// An alliance as Join needs it, either from kListed or put together by Create. The texts are plain
// pointers, so whoever fills them must keep them alive until Join returns.
struct Listed {
    int aid;
    const char* name;
    const char* owner;
    int level;
    int members;
    /// If false, applications are accepted immediately.
    bool isReview;
};

// The ids stay below kFoundedIds, so an alliance founded by a player with a positive uid can't
// share one. JoinQuickly takes the first entry without an application, so that entry should be one
// without a review.
constexpr Listed kListed[] = {{31, "Ironleaf", "Bram", 4, 28, false},
                              {32, "Nightowls", "Vesna", 3, 30, true},
                              {33, "Saltwind", "Oren", 2, 11, true},
                              {34, "Emberfall", "Ilsa", 1, 4, false}};

// Level 1 allows 20 members and level 4 allows 35. A listed alliance should not have more members
// than this gives for its level; Nightowls is exactly full with 30 at level 3.
int GetMemberCap(int level) {
    return 15 + 5 * level;
}

Table Reply(const Table& nodes) {
    return {{"alliance", nodes}};
}

// Answers with a node as the player's table holds it, by asking With for a copy without changes.
Table Echo(const Table& player, const std::string& node) {
    return Reply({{node, With(player, "alliance." + node, {})}});
}

Table ChangeDetail(const Table& changes) {
    return Reply({{"detail", changes}});
}

// A field that is missing or isn't set yet counts as 0, which the sums in Donate and the sendMail
// handler rely on.
int GetDetail(const Table& player, const std::string& field) {
    return Dot::Integer("alliance.detail." + field, player, 0);
}

// The uid is returned as text because the tables of members use it as their key.
std::string GetOwnUid(const Table& player) {
    return Dot::String("user.uid", player, "");
}

// The uid is compared as text, so it may come in as a number or as a string. The player's own row
// shows the real battle rating, and other rows get a fixed 9000. The joinTime set here is what
// GetLogs later reports.
Table MakeMember(const Table& player, const Value& uid, const Value& name, int role, const Value& level) {
    const bool isPlayer = uid.ToText() == GetOwnUid(player);
    const int rating = isPlayer ? Dot::Integer("buildings.port.battleRating", player, 0) : 9000;
    return {{"uid", uid}, {"name", name},           {"role", role},           {"level", level},
            {"race", 1},  {"battleRating", rating}, {"portrait", "Icon_Pip"}, {"joinTime", GetNow(player)}};
}

Table ListAlliances(const Table& request, const Table&) {
    const std::string search = ToLower(Dot::String("search", request, ""));
    List rows;
    for (const Listed& each : kListed) {
        // Both sides are in lower case, so "WIND" finds Saltwind. An empty search text is found in
        // each name and so lists all of them.
        if (ToLower(each.name).find(search) == std::string::npos) continue;
        rows.Add(Table{{"aid", each.aid},
                       {"name", each.name},
                       {"owner", each.owner},
                       {"level", each.level},
                       {"memberCount", each.members},
                       {"maxMemberCount", GetMemberCap(each.level)},
                       {"limitLevel", kLimitLevel},
                       {"isReview", each.isReview},
                       {"exp", 1000 * each.level},
                       {"iconID", each.level}});
    }
    return Reply({{"list", rows}});
}

/// If alliance.owner is null, the player becomes the owner.
Table Join(const Table& player, const Listed& alliance, const Value& iconId) {
    const Value& uid = Dot::Find("user.uid", player);
    const Value& name = Dot::Find("user.name", player);
    // A listed owner gets an invented uid: 1031 for alliance 31.
    const Value ownerUid = alliance.owner ? Value(1000 + alliance.aid) : uid;
    const Value ownerName = alliance.owner ? Value(alliance.owner) : name;
    Table members{{uid.ToText(), MakeMember(player, uid, name, kMember, player["level"])}};
    // This must come after the player's own row. For a founder, both uids are the same, so this
    // replaces the row made with kMember by one with kOwner, and memberCount becomes 1; otherwise
    // there are two rows.
    members.Set(ownerUid.ToText(), MakeMember(player, ownerUid, ownerName, kOwner, player["level"]));
    const Table detail{{"aid", alliance.aid},
                       {"name", alliance.name},
                       {"level", alliance.level},
                       {"technologyLevel", 2},
                       {"createUid", ownerUid},
                       {"ownerUid", ownerUid},
                       {"ownerName", ownerName},
                       {"notice", "Welcome!"},
                       {"balance", 500},
                       {"liveness", 0},
                       {"applyCount", 0},
                       {"memberCount", members.Size()},
                       {"maxMemberCount", GetMemberCap(alliance.level)},
                       {"iconID", iconId}};
    const Table account{{"state", kJoined}, {"aid", alliance.aid}, {"joinTime", GetNow(player)}};
    // Joining sets the pending applications to null, since the player now has an alliance.
    return Reply({{"account", account}, {"accountApplies", Value()}, {"detail", detail}, {"detailMembers", members}});
}

// Founds an alliance by passing Join a description without an owner. The payment is checked before
// anything is built, and the price is announced as a negative gain.
Table Create(const Table& request, const Table& player) {
    const int price = Dot::Integer("alliance.config.createCost.0.quantity", player, 0);
    if (!CanPay(player, "hc", price)) return Handler::Refuse("Not enough diamonds");
    const std::string name = request["name"].ToText();
    // The player with uid 7 founds alliance 107.
    const int aid = kFoundedIds + Dot::Integer("user.uid", player, 0);
    // The description borrows the text of name, which lives until the end of this function and so
    // outlasts the call.
    Table result = Join(player, {aid, name.c_str(), nullptr, 2, 1, true}, request["iconID"]);
    result.Set("@async", Announce({{"res", Gain(player, {{"hc", -price}})}}));
    return result;
}

// Has three outcomes: an unknown id is refused, an alliance without a review is joined at once,
// and for the others an application is stored under the alliance's id. Id 33 therefore waits, and
// id 34 is joined immediately.
Table Apply(const Table& request, const Table& player) {
    const auto* alliance = std::ranges::find(kListed, Dot::Integer("aid", request, 0), &Listed::aid);
    if (alliance == std::end(kListed)) return Handler::Refuse("There is no such alliance");
    if (!alliance->isReview) return Join(player, *alliance, alliance->level);
    const Table application{{"aid", alliance->aid}, {"applyTime", GetNow(player)}};
    // The application is added through With, so that those to other alliances stay in the node.
    return Reply({{"accountApplies", With(player, "alliance.accountApplies", {{ToText(alliance->aid), application}})}});
}

Table JoinQuickly(const Table&, const Table& player) {
    if (Dot::Integer("level", player, 1) < kLimitLevel) return Handler::Refuse("Your level is too low");
    return Join(player, kListed[0], kListed[0].level);
}

Table CancelApplication(const Table& request, const Table& player) {
    // An entry is withdrawn by setting it to null under its id, and the other applications are
    // sent along unchanged.
    return Reply({{"accountApplies", With(player, "alliance.accountApplies", {{request["aid"].ToText(), Value()}})}});
}

Table Leave(const Table&, const Table& player) {
    const Table account{{"state", kLeft}, {"aid", 0}, {"leaveTime", GetNow(player)}};
    // The null values clear the members and the applications of the alliance that was left.
    return Reply({{"account", account}, {"detailMembers", Value()}, {"detailApplies", Value()}});
}

Table Accept(const Table& request, const Table& player) {
    const std::string uid = request["uid"].ToText();
    // The name and level of the new member come from the stored application, as the request is
    // read for the uid alone. If there is no application, there is nothing to make a member from.
    const Table applicant = Dot::Object("alliance.detailApplies." + uid, player);
    if (applicant.Empty()) return Handler::Refuse("The application was withdrawn");
    const Table applications = With(player, "alliance.detailApplies", {{uid, Value()}});
    const Table members =
        With(player, "alliance.detailMembers",
             {{uid, MakeMember(player, request["uid"], applicant["name"], kMember, applicant["level"])}});
    // The accepted application is still in its table as a null entry, so it has to be subtracted:
    // of three applications, two are left. The new member is a real entry and needs no correction.
    const Table detail{{"applyCount", applications.Size() - 1}, {"memberCount", members.Size()}};
    return Reply({{"detail", detail}, {"detailApplies", applications}, {"detailMembers", members}});
}

// Rejects one application, or all of them if the request has isTotal set. Rejected entries stay in
// the table as null so that the answer names them, which is why the rest is counted separately
// instead of taking the table's size.
Table Reject(const Table& request, const Table& player) {
    Table applications;
    int left = 0;
    for (const auto& [uid, application] : With(player, "alliance.detailApplies", {})) {
        const bool stays = !Dot::Bool("isTotal", request, false) && uid != request["uid"].ToText();
        applications.Set(uid, stays ? application : Value());
        // A kept application adds 1. Rejecting one of three gives 2, and rejecting all gives 0.
        left += stays;
    }
    return Reply({{"detail", Table{{"applyCount", left}}}, {"detailApplies", applications}});
}

// Returns a copy of one member's row with another role; the caller has to put it back into the
// table of members.
Table WithRole(const Table& player, const std::string& uid, int role) {
    return With(player, "alliance.detailMembers." + uid, {{"role", role}});
}

// Serves both promotion and demotion, because the request names the resulting rank and not a
// direction. A rank that isn't recognised becomes kMember.
Table ChangeRole(const Table& request, const Table& player) {
    const std::string uid = request["uid"].ToText();
    const std::string rank = request["rank"].ToText();
    const int role = rank == "vice_owner" ? kExtraOwner : rank == "admin" ? kAdmin : kMember;
    return Reply({{"detailMembers", With(player, "alliance.detailMembers", {{uid, WithRole(player, uid, role)}})}});
}

Table Transfer(const Table& request, const Table& player) {
    const std::string uid = request["uid"].ToText();
    const Table owner = WithRole(player, uid, kOwner);
    // Both rows change in the same answer, so that the alliance isn't seen with two owners or
    // none. The former owner becomes an ordinary member.
    const Table changes{{uid, owner}, {GetOwnUid(player), WithRole(player, GetOwnUid(player), kMember)}};
    // The name comes from the member's row, as the request is read for the uid only. The detail
    // repeats what the rows say, so both must change together.
    const Table detail{{"ownerUid", request["uid"]}, {"ownerName", owner["name"]}};
    return Reply({{"detail", detail}, {"detailMembers", With(player, "alliance.detailMembers", changes)}});
}

Table RemoveMember(const Table& request, const Table& player) {
    const Table members = With(player, "alliance.detailMembers", {{request["uid"].ToText(), Value()}});
    // The removed member is still in the table as a null entry and is subtracted from the count.
    Table result = Reply({{"detail", Table{{"memberCount", members.Size() - 1}}}, {"detailMembers", members}});
    const Table payload{{"member", Table{{"uid", request["uid"]}}}};
    // The dismissal is also sent as a message to a named component, written out here in full,
    // while the payments in the other functions go through Announce.
    result.Set("@async",
               List{Value(Table{{"component", "AlliancesManager"}, {"message", "kick"}, {"payload", payload}})});
    return result;
}

// Turns gold and diamonds into points, and books these in several places: on the member's row, on
// the account, in the alliance's funds and experience, and as alliance coins for the player.
Table Donate(const Table& request, const Table& player) {
    // The legion screens send the name of one of three fixed donations instead of the amounts.
    const std::string type = request["type"].ToText();
    // A named donation overrides the amount of its own currency; the other amount is still read
    // from the request and is 0 if absent.
    const int gold = type == "gold" ? 10000 : Dot::Integer("gold", request, 0);
    const int hc = type == "hc" ? 20 : type == "luxury" ? 100 : Dot::Integer("hc", request, 0);
    // Both currencies are checked before anything is booked, so a donation is made in full or not
    // at all.
    if (!CanPay(player, "gold", gold) || !CanPay(player, "hc", hc)) return Handler::Refuse("You can't afford that");

    // The integer division drops the rest: 10000 gold gives 33 points, and less than 300 gold
    // gives none. A diamond is worth one point.
    const int points = gold / 300 + hc;
    const std::string own = "alliance.detailMembers." + GetOwnUid(player);
    // Adds to the value stored on the player's own row, starting from 0 for a field that isn't
    // there yet.
    const auto plus = [&](const std::string& field, int amount) {
        return Dot::Integer(own + "." + field, player, 0) + amount;
    };
    // This replaces the whole node in the row, so it has to list all three counters, even those
    // that stay the same.
    const Table today{{"gold", plus("todayDonated.gold", gold)},
                      {"hc", plus("todayDonated.hc", hc)},
                      {"times", plus("todayDonated.times", 1)}};
    const Table member = With(player, own,
                              {{"donateDegree", plus("donateDegree", points)},
                               {"todayDonateDegree", plus("todayDonateDegree", points)},
                               {"todayDonated", today},
                               {"today", GetNow(player)},
                               {"donateTime", GetNow(player)}});
    // The account repeats the member's new total, so it is read from the finished row. A donation
    // of 33 points adds 99 to the balance and 33 to the experience.
    Table result = Reply({{"account", Table{{"donateDegree", member["donateDegree"]}}},
                          {"detail", Table{{"balance", GetDetail(player, "balance") + 3 * points},
                                           {"exp", GetDetail(player, "exp") + points}}},
                          {"detailMembers", With(player, "alliance.detailMembers", {{GetOwnUid(player), member}})}});
    result.Set("@async", Announce({{"res", Gain(player, {{"gold", -gold}, {"hc", -hc}, {"alliance-gold", points}})}}));
    return result;
}

Table LevelUp(const Table&, const Table& player) {
    // The client knows no price for a level.
    const int level = GetDetail(player, "level") + 1;
    if (level > kTopLevel) return Handler::Refuse("The alliance has reached the highest level");
    // The member cap follows from the level and must be sent with it: reaching level 6 raises the
    // cap from 40 to 45.
    return ChangeDetail({{"level", level}, {"maxMemberCount", GetMemberCap(level)}});
}

Table RaiseTechnology(const Table&, const Table& player) {
    const int from = GetDetail(player, "technologyLevel");
    // The price grows with the square of the current level: 800 from level 2, 1800 from level 3. A
    // new alliance starts at level 2 with a balance of 500, so donations have to come first.
    // Spending the balance down to exactly 0 is allowed.
    const int balance = GetDetail(player, "balance") - 200 * from * from;
    if (balance < 0) return Handler::Refuse("The alliance's funds aren't enough");
    return ChangeDetail({{"technologyLevel", from + 1}, {"balance", balance}});
}

// Rebuilds the whole list of skills, with the chosen one raised by a level. The price is found on
// the way, in the same loop.
Table LearnSkill(const Table& request, const Table& player) {
    List skills;
    int price = 0;
    for (const Value& skill : Dot::Array("alliance.skill", player)) {
        const bool isLearned = Dot::Find("skillName", skill) == request["skillName"];
        const int level = Dot::Integer("level", skill, 0) + isLearned;
        // The price depends on the new level: level 1 costs the minimum of 50, and level 2 costs
        // 80. As it is at least 50, a price of 0 after the loop means that no skill matched.
        if (isLearned) price = std::max(50, 40 * level);
        skills.Add(Table{{"skillName", Dot::Find("skillName", skill)}, {"level", level}});
    }
    if (price == 0) return Handler::Refuse("There is no such skill");
    if (!CanPay(player, "alliance-gold", price)) return Handler::Refuse("Not enough alliance coins");
    Table result = Reply({{"skill", skills}});
    result.Set("@async", Announce({{"res", Gain(player, {{"alliance-gold", -price}})}}));
    return result;
}

Table Rename(const Table& request, const Table& player) {
    const int price = Dot::Integer("alliance.config.renameCost.0.quantity", player, 0);
    if (!CanPay(player, "hc", price)) return Handler::Refuse("Not enough diamonds");
    // The name and the icon are replaced together for a single price, so the request has to
    // contain both.
    Table result = ChangeDetail({{"name", request["name"]}, {"iconID", request["iconID"]}});
    result.Set("@async", Announce({{"res", Gain(player, {{"hc", -price}})}}));
    return result;
}

Table GiveMonthCard(const Table&, const Table& player) {
    const Table result;
    // TakeItem records the removal of the card in the result, which is all that the answer
    // contains.
    if (!TakeItem(result, player, "6310", 1)) return Handler::Refuse("You have no month card");
    return result;
}

// There is no stored log. The entries are derived from the current members and their joinTime, so
// somebody who leaves also disappears from the log.
Table GetLogs(const Table& request, const Table& player) {
    Table entries;
    for (const auto& [uid, member] : With(player, "alliance.detailMembers", {})) {
        const int time = Dot::Integer("joinTime", member, 0);
        // The limit itself is excluded, so a client that sends the time of its latest entry
        // doesn't get that entry again.
        if (time <= Dot::Double("lastTime", request, 0)) continue;
        const bool isFounder = Dot::Integer("uid", member, 0) == GetDetail(player, "createUid");
        entries.Set(uid, Table{{"uid", uid},
                               {"name", Dot::Find("name", member)},
                               {"time", time},
                               {"type", isFounder ? "create" : "join"}});
    }
    return Reply({{"messages", entries}});
}

// Binds each path to its function. The short lambdas at the end return stored nodes, except for
// sendMail, which just counts the mail.
const Handler handlers[] = {
    {"/alliances/list", ListAlliances},
    {"/alliances/create", Create},
    {"/alliances/apply", Apply},
    {"/alliances/apply/cancel", CancelApplication},
    {"/alliances/apply/accept", Accept},
    {"/alliances/apply/reject", Reject},
    {"/alliances/leave", Leave},
    {"/alliances/member/appoint", ChangeRole},
    {"/alliances/member/degrade", ChangeRole},
    {"/alliances/member/transfer", Transfer},
    {"/alliances/member/remove", RemoveMember},
    {"/alliances/detail/donate", Donate},
    {"/alliances/levelup", LevelUp},
    {"/alliances/techLevelUp", RaiseTechnology},
    {"/alliances/learnSkill", LearnSkill},
    {"/alliances/rename", Rename},
    {"/alliances/giveMonthCard", GiveMonthCard},
    {"/alliances/getAllianceLogs", GetLogs},
    {"/alliances/autoJoin", JoinQuickly},
    {"/alliances/account", [](auto&, auto& player) { return Echo(player, "account"); }},
    {"/alliances/detail", [](auto&, auto& player) { return Echo(player, "detail"); }},
    {"/alliances/detail/member/list", [](auto&, auto& player) { return Echo(player, "detailMembers"); }},
    {"/alliances/apply/list", [](auto&, auto& player) { return Echo(player, "detailApplies"); }},
    {"/alliances/battle/getAwardInfo", [](auto&, auto& player) { return Echo(player, "battleAwardInfo"); }},
    {"/alliances/sendMail",
     [](auto&, auto& player) { return ChangeDetail({{"mailTimes", GetDetail(player, "mailTimes") + 1}}); }},
};

}  // namespace

}  // namespace practice::alliance
