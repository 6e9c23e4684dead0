/*
 * Connects client requests with running battles. Begin turns a handler's "@battle" order into a
 * line-up, opens a fight and seats the player and, in a duel, the rival at the same fight. Answer
 * passes combat requests on to the battle and returns its new messages, with those for the rival
 * under "@players". End removes the seat and settles the outcome and the rewards. The seats, found
 * by user id, are the state between requests; a player has one at most, so a new battle replaces
 * the old one.
 */
#include "practice/Battles.h"

#include "core/json/Dot.h"
#include "core/json/JsonParts.h"
#include "practice/Handler.h"
#include "practice/PlayStates.h"
#include "practice/handlers/Rewards.h"

#include <algorithm>

namespace practice {

using namespace QZ;

static Table Message(const char* component, const char* name, const Value& payload) {
    return {{"component", component}, {"message", name}, {"payload", payload}};
}

static Table WithMessages(const List& payloads) {
    List messages;
    for (const Value& payload : payloads) messages.Add(Message("CombatManager", "set", payload));
    return {{"@async", messages}};
}

// Empties the outboxes of both teams, so the rival needn't ask for the effects of this player's
// step. The other outbox only has messages if that team has been introduced.
Table Battles::Report(const Seat& seat) {
    Battle& battle = seat.fight->battle;
    Table report = WithMessages(battle.TakeMessages(seat.team));
    const List others = battle.TakeMessages(1 - seat.team);
    if (!others.Empty()) report.Set("@players", Table{{seat.rival, WithMessages(others)}});
    return report;
}

Table Battles::ReportStep(Seat& seat) {
    constexpr int kTurnSeconds = 30;
    Table report = Report(seat);
    // Lets onTimer tell whether the rival has moved since. If this is step 7 and the rival makes
    // step 8, steps is 8 but this seat's lastStep is still 7, and its timer does nothing.
    seat.lastStep = ++seat.fight->steps;
    if (!seat.rival.empty() && !seat.fight->battle.IsOver())
        report.Set("@later", Table{{"seconds", kTurnSeconds}, {"path", "/combat/onTimer"}});
    return report;
}

static Table WithMessage(const Table& message) {
    return {{"@async", List{message}}};
}

static std::string GetTeamName(const Table& player, std::string_view combatType) {
    if (combatType == "ArenaBattle") return "arena";
    if (combatType == "ChallengeCampaign") return "zv_challenge_camp";
    return Dot::String("userTeam.current_team", player, "");
}

/// Returns the character ids of the player's formation, in the order of the positions.
static List GetCharacters(const Table& player, const std::string& team) {
    List characters;
    for (const Value& place : Dot::Array("userTeam." + team + ".formation_info", player)) {
        // Empty places and heroes without a character id are left out, so the list can be shorter
        // than the formation.
        const std::string hero = Dot::String("hero_id", place, "");
        const int character = hero.empty() ? 0 : Dot::Integer("heroStats." + hero + ".character_id", player, 0);
        if (character != 0) characters.Add(character);
    }
    return characters;
}

/// Returns a team with these characters, but with the strengths of the file's fighters. If there are more characters,
/// the strengths are used again from the first. If there are fewer, they share the health and the attack of the missing
/// fighters, so that a small team can win, too. Without characters, the file's fighters fight themselves.
static List SendIn(const List& characters, const List& fighters) {
    if (fighters.Empty() || characters.Empty()) return fighters;
    const int size = int(characters.Size());
    List team;
    for (int place = 0; place < size; ++place) {
        Table member = Dot::Object("", Dot::DeepCopy(fighters[place % fighters.Size()], Table()));
        member.Set("charid", characters[place]);
        team.Add(member);
    }
    for (const char* strength : {"hp", "attack"}) {
        // If two characters replace fighters with 100, 200, 300 and 400 hp, 700 are missing, each
        // gets 350 more, and the team has 450 and 550. With at least as many characters as
        // fighters, nothing is missing.
        int missing = 0;
        for (size_t place = size; place < fighters.Size(); ++place)
            missing += Dot::Integer(strength, fighters[place], 0);
        for (const Value& entry : team) {
            Table member = Dot::Object("", entry);
            member.Set(strength, Dot::Integer(strength, member, 0) + missing / size);
        }
    }
    return team;
}

static std::string GetUid(const Table& player) {
    return Dot::Find("user.uid", player).ToText();
}

// Both players get team index 0, since the battle's messages show each viewer's own team as 0.
static Table MakeTransition(const Table& settings) {
    const Table combat{{"combatId", settings["id"]},
                       {"combatType", settings["combatType"]},
                       {"combatScene", settings["combatScene"]},
                       {"myTeamIndex", 0}};
    return Message("SceneManager", "combatTransition", Table{{"combat", combat}});
}

/// Lets the rival in a duel enter the battle, too.
static void Invite(const Table& begun, const Table& lineUp, const Table& rival) {
    Table part = EnterCombat(rival, {}, Dot::Integer("id", lineUp, 0));
    const std::string path = "@players." + GetUid(rival);
    List messages(Dot::Array(path + ".@async", begun, List()).Items());
    messages.Add(MakeTransition(lineUp));
    part.Set("@async", messages);
    Rewards::Put(begun, path, part);
}

// End compares these balances with the rewards to find out how much the battle has earned.
static Table ReadBalances(const Table& player) {
    Table balances;
    for (const auto& [currency, balance] : Dot::Object("res", player, Table()))
        balances.Set(currency, Dot::Double("v", balance, 0));
    return balances;
}

Table Battles::Begin(const Table& result, const ApiRequest& request, const Table& player, const Table& players) {
    const Value& order = result["@battle"];
    const std::string name = Dot::String("name", order, "");
    const Value file = Read(name);
    if (!file) return Handler::Refuse("The practice server has no answers/combat/battles/" + name + ".json");
    // Lays the order over the file, so that a handler can replace single settings.
    Table lineUp = Dot::Object("", Dot::DeepCopy(order, file));
    const std::string rivalUid = Dot::String("rival", order, "");
    const Table rival = Dot::Object(rivalUid, players, Table());
    // Read before "own" is replaced below, as both sides of a duel take their strengths from this
    // list.
    const List fighters = Dot::Array("own", lineUp);
    const auto sendIn = [&](const Table& owner) {
        return SendIn(GetCharacters(owner, GetTeamName(owner, Dot::String("combatType", lineUp, ""))), fighters);
    };
    if (!Dot::Find("own", order)) lineUp.Set("own", sendIn(player));
    if (!rivalUid.empty()) lineUp.Set("opponents", sendIn(rival));

    const auto fight = Open(lineUp);
    // If a handler defines its own rewards, it also gives them to the player.
    fight->paysReward = !Dot::Find("won.combat.rewards", order);
    seats[GetUid(player)] = {fight, 0, rivalUid, ReadBalances(player)};
    if (!rivalUid.empty()) seats[rivalUid] = {fight, 1, GetUid(player)};

    Table begun = EnterCombat(player, request.data, Dot::Integer("id", lineUp, 0));
    List messages;
    for (const auto& [key, value] : result) {
        if (key != "@battle") begun.Set(key, value);
    }
    for (const Value& message : Dot::Array("@async", result)) messages.Add(message);
    messages.Add(MakeTransition(lineUp));
    begun.Set("@async", messages);
    // Has to follow the copying, because it adds to what the result already holds for the rival
    // under "@players".
    if (!rivalUid.empty()) Invite(begun, lineUp, rival);
    return begun;
}

std::optional<Table> Battles::Answer(const ApiRequest& request, const Table& player) {
    const std::string& path = request.path;
    const auto field = [&](const char* name) { return Dot::Integer(name, request.data, 0); };
    const int id = field(path == "/combat/setSkill" ? "combatId" : "combat_id");
    const std::string uid = GetUid(player);
    if (path == "/combat/registerCombatant") {
        // A battle that Begin has opened stays; otherwise the file with this id starts one.
        if (!IsRunning(uid, id)) OpenById(uid, id);
        return Table();
    }
    const bool isRunning = IsRunning(uid, id);
    if (path == "/combat/exit") return isRunning ? End(player) : LeaveCombat(player, false);
    if (path == "/combat/lastEventPlayed")
        return isRunning && seats.at(uid).fight->battle.IsOver() ? End(player) : Table();

    if (path == "/combat/onTimer") {
        const auto found = seats.find(uid);
        if (found == seats.end()) return Table();
        Seat& seat = found->second;
        // Ignores a timer from before the rival's last step, and battles without a rival, which
        // wait for the player without a limit.
        if (seat.rival.empty() || seat.fight->steps != seat.lastStep) return Table();
        // Moves for whoever's turn it is. That can be the rival, as the timer belongs to the
        // player who made the last step.
        seat.fight->battle.ChooseForPlayer();
        return ReportStep(seat);
    }

    const bool isReady = path == "/combat/clientCombatReady", isChoice = path == "/combat/setSkill";
    if (!isReady && !isChoice && path != "/combat/resume") return std::nullopt;
    if (!isRunning) return Table{{"@error", "combatOver"}, {"fatal", false}, {"retry", false}};
    Seat& seat = seats.at(uid);
    // When a scene is resumed, there is no combat stage yet. The client will report when that is ready.
    if (path == "/combat/resume" && request.data.Contains("logid"))
        return WithMessage(MakeTransition(seat.fight->settings));
    if (isChoice) seat.fight->battle.Choose(seat.team, field("actor"), field("action"), field("target"));
    else seat.fight->battle.Introduce(seat.team);
    return ReportStep(seat);
}

Value Battles::Read(const std::string& name) const {
    // A name with a slash isn't looked up, so that a name stands for a file directly in the
    // folder.
    return name.find('/') == name.npos ? JsonParts::Read(folder / "battles" / (name + ".json")) : Value();
}

std::shared_ptr<Battles::Fight> Battles::Open(const Table& settings) const {
    const Table skills = Dot::Object("", JsonParts::Read(folder / "skills.json"));
    // The fight keeps the settings too, because End needs the rewards in them.
    return std::make_shared<Fight>(settings, Battle(settings, skills));
}

void Battles::OpenById(const std::string& uid, int id) {
    std::error_code missing;
    for (const auto& entry : std::filesystem::directory_iterator(folder / "battles", missing)) {
        const Value file = Read(entry.path().stem());
        // The default -1 keeps a file without an id from matching the 0 that stands for a missing
        // id in a request.
        if (Dot::Integer("id", file, -1) != id) continue;
        seats[uid] = {Open(Dot::Object("", file))};
        return;
    }
}

// Stays true after the last blow until End has removed the seat, so that the outcome can still be
// settled.
bool Battles::IsRunning(const std::string& uid, int id) const {
    const auto seat = seats.find(uid);
    return seat != seats.end() && Dot::Integer("id", seat->second.fight->settings, 0) == id;
}

Table Battles::End(const Table& player) {
    // The caller must have checked IsRunning, as there is nothing to extract without a seat. Since
    // the seat is gone afterwards, a repeated exit finds no battle and gives no second reward. The
    // rival's seat keeps the shared fight alive.
    const Seat seat = std::move(seats.extract(GetUid(player)).mapped());
    const auto& [settings, battle, paysReward, steps] = *seat.fight;
    // Otherwise the rival in a duel would wait forever.
    if (!battle.IsOver()) seat.fight->battle.Surrender(seat.team);
    // Comes after the surrender, so that the rival's messages include the end. The player's own
    // part isn't used; the outcome takes its place.
    const Table report = Report(seat);

    const bool isWon = battle.IsWon(seat.team);
    Table outcome = LeaveCombat(player, isWon);
    outcome.Set("combatId", settings["id"]);
    outcome.Set("combatType", settings["combatType"]);
    outcome.Set("isCombatWon", isWon);
    const Value extras = Dot::Object(isWon ? "won" : "lost", settings, Table());
    outcome = Dot::Object("", Dot::DeepCopy(extras, outcome));
    // The handler has added its rewards to the balances at the beginning. The player may have gained more since then.
    for (const auto& [currency, balance] : Dot::Object("res", extras, Table())) {
        // A balance of 100 at the beginning and 150 in the rewards is a gain of 50. If the player
        // has 120 by now, the result is 170.
        const double gain = Dot::Double("v", balance, 0) - Dot::Double(currency, seat.balances, 0);
        const std::string path = "res." + currency + ".v";
        Rewards::Put(outcome, path, Dot::Double(path, player, 0) + gain);
    }
    if (isWon && paysReward) {
        Rewards::GiveBattleRewards(outcome, player);
    } else if (outcome.Contains("inventory")) {
        // Reached after a defeat or if the handler defines the rewards, as neither goes through
        // GiveBattleRewards.
        outcome.Remove("inventory");
        Rewards::GiveBattleItems(outcome, player);
    }
    // The client lets players provoke those whom they have beaten in a duel.
    if (!seat.rival.empty()) Rewards::Put(outcome, "intact.loser_list." + seat.rival, isWon);
    // The messages of the extras don't belong in the payload; they follow the transition as
    // messages of their own.
    outcome.Remove("@async");
    List messages{Message("SceneManager", "campaignTransition", outcome)};
    for (const Value& message : Dot::Array("@async", extras)) messages.Add(message);
    if (const Value& level = Dot::Find("level", extras))
        messages.Add(Message("LevelRewardsManager", "level-up", Rewards::MakeLevelUp(level)));
    return {{"@async", messages}, {"@players", report["@players"]}};
}

}  // namespace practice
