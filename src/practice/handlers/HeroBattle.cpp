/*
 * Runs the hero clash as a state machine in the player's notes, which hold a phase, the number of
 * turns made and the hero of each turn. A match request starts the search; after that, the timer
 * and the player's requests rebuild the choices from the notes, append one and hand them to GoOn.
 * GoOn stores that choice and announces both sides, then schedules the next timer or, after the
 * last turn, starts the battle. The lobby handlers show the wins and losses of a run and pay its
 * reward once.
 */
#include "engine/base/text/Numbers.h"
#include "gamedata/schema/Event.h"
#include "practice/Tables.h"
#include "practice/handlers/PvpData.h"
#include "practice/handlers/Rewards.h"

#include <algorithm>
#include <vector>

namespace practice::pvp {

namespace {

using namespace QZ;

// The player and the rival take turns: first each bans a hero, then each picks three. If the player's time is up, the
// server chooses. In every third match, the rival leaves after the bans, and the player wins.

constexpr int kBanTurns = 2;
// That makes 8 turns: 0 and 1 are bans, the player picks at 2, 4 and 6, and the rival at 3, 5 and
// 7.
constexpr int kTurns = kBanTurns + 6;
constexpr int kTurnSeconds = 30;
constexpr int kRivalSeconds = 2;
constexpr int kBudget = 10;
/// The cost of each hero in tables/Character.json, which depends on the grade.
constexpr int kCosts[] = {2, 1, 4, 1, 2, 0, 4, 0, 1, 2, 4, 2};
// Inside this code, heroes are numbered 0 to 11 by their place in kCosts; the replies add
// kFirstHeroStat or kFirstHeroInfo to that.
constexpr int kHeroCount = int(std::size(kCosts));

/// The heroes that were banned or picked so far, one for each turn. The player has the even turns.
using Choices = std::vector<int>;

bool IsIn(const Table& player, std::string_view phase) {
    return Dot::String("practicePvp.clash.phase", player, "") == phase;
}

Table Note(const Table& changes) {
    return {{"clash", changes}};
}

// The stored turn limits the loop, so heroes left in the notes by a longer earlier match are not
// read.
Choices ReadChoices(const Table& player) {
    Choices choices;
    for (int turn = 0; turn < ReadNote(player, "clash.turn"); ++turn)
        choices.push_back(ReadNote(player, "clash.hero" + ToText(turn)));
    return choices;
}

// Judges the hero for the side that has the next turn. A hero that either side has banned or
// picked is gone for both.
bool MayChoose(const Choices& choices, int hero) {
    if (hero < 0 || hero >= kHeroCount || std::ranges::count(choices, hero)) return false;
    int spent = kCosts[hero];
    // Bans are free, and only earlier picks of the same side count. With 6 choices made, the
    // player is next and turns 2 and 4 are added: if they cost 4 each, a third hero of cost 2 just
    // fits the budget of 10.
    for (size_t turn = kBanTurns + choices.size() % 2; turn < choices.size(); turn += 2) spent += kCosts[choices[turn]];
    return spent <= kBudget;
}

Table MakeSide(const Choices& choices, size_t side, const Value& uid, const Value& name, const Value& level) {
    List bans, picks;
    for (size_t turn = side; turn < choices.size(); turn += 2)
        (turn < kBanTurns ? bans : picks).Add(ToText(kFirstHeroStat + choices[turn]));
    return {{"uid", uid}, {"name", name}, {"level", level}, {"bandTplIds", bans}, {"selectedTplIds", picks}};
}

List Announce(const Table& player, const Choices& choices, const char* status, int seconds) {
    const Value ownId = Dot::Find("user.uid", player);
    const Rival& rival = GetRival(ReadNote(player, "clash.number"));
    const List sides{MakeSide(choices, 0, ownId, Dot::Find("user.name", player), player["level"]),
                     MakeSide(choices, 1, kFirstRivalId, rival.name, rival.level)};
    // After the last choice, nobody has the turn.
    const Value turn = choices.size() == kTurns ? Value(0) : choices.size() % 2 == 0 ? ownId : Value(kFirstRivalId);
    // The client gets a point in time, not a duration: 30 seconds from time 1000 is sent as 1030.
    const Table match{
        {"sides", sides}, {"status", status}, {"opUid", turn}, {"nextTs", Dot::Long("now", player, 0) + seconds}};
    return Tell("ZVHeroBattleLogic", "update", {{"clashOfHeroes", match}});
}

Table CountResult(const Table& player, const std::string& tally) {
    return {{"run", Table{{tally, ReadNote(player, "run." + tally) + 1}}}};
}

// Strength follows from cost: a hero of cost 4 has 1280 hp and 420 attack, one of cost 0 has 800
// and 260. Bans are skipped.
Table MakeBattle(const Table& player, const Choices& choices) {
    List teams[2];
    for (size_t turn = kBanTurns; turn < choices.size(); ++turn) {
        const int cost = kCosts[choices[turn]];
        teams[turn % 2].Add(Table{{"charid", kFirstHeroInfo + choices[turn]},
                                  {"hp", 800 + 120 * cost},
                                  {"attack", 260 + 40 * cost},
                                  {"common", 11101},
                                  {"special", 11112}});
    }
    return {{"name", "SixAgainstSix"},
            {"combatType", "HeroBattle"},
            {"own", teams[0]},
            {"opponents", teams[1]},
            {"won", Table{{"practicePvp", CountResult(player, "win")}}},
            {"lost", Table{{"practicePvp", CountResult(player, "lost")}}}};
}

/// Stores the choices, and starts the next turn or the battle.
Table GoOn(const Table& player, const Choices& choices) {
    const int turn = int(choices.size());
    Table notes{{"turn", turn}, {"phase", turn < kTurns ? "choosing" : ""}};
    // Earlier choices are in the notes already, so the latest is enough. At turn 0 there is none,
    // and back() must not be called on an empty vector.
    if (turn > 0) notes.Set("hero" + ToText(turn - 1), choices.back());
    if (turn == kTurns)
        return {{"practicePvp", Note(notes)},
                {"@async", Announce(player, choices, "battle", 0)},
                {"@battle", MakeBattle(player, choices)}};
    // One timer handler serves both sides: it ends the player's turn after 30 seconds and makes
    // the rival's choice after 2.
    return {{"practicePvp", Note(notes)},
            {"@async", Announce(player, choices, turn < kBanTurns ? "banhero" : "selecthero", kTurnSeconds)},
            {"@later", Later(turn % 2 == 0 ? kTurnSeconds : kRivalSeconds, "/clashofheroes/onTimer")}};
}

Table Choose(const Table& request, const Table& player, bool isBan) {
    Choices choices = ReadChoices(player);
    // Text that isn't a number counts as 0. Raising negative numbers to 0 before the subtraction
    // prevents an overflow, and MayChoose checks the range of the result.
    const int hero = std::max(0, ParseInt32(Dot::String("tplID", request, "")).value_or(0)) - kFirstHeroStat;
    // An even size means that it's the player's turn. A ban is accepted at turn 0, a pick at turns
    // 2, 4 and 6.
    const bool isDue = IsIn(player, "choosing") && choices.size() % 2 == 0 && isBan == (choices.size() < kBanTurns);
    if (!isDue || !MayChoose(choices, hero)) return Handler::Fail("fail");
    choices.push_back(hero);
    return GoOn(player, choices);
}

const Handler ban("/clashofheroes/heroBan",
                  [](const Table& request, const Table& player) { return Choose(request, player, true); });
const Handler pick("/clashofheroes/heroChoice",
                   [](const Table& request, const Table& player) { return Choose(request, player, false); });

// Acts on the phase it finds, so a timer that fires after quitMatch has cleared the phase changes
// nothing.
const Handler onTimer("/clashofheroes/onTimer", [](const Table&, const Table& player) -> Table {
    if (IsIn(player, "searching")) return GoOn(player, {});
    if (!IsIn(player, "choosing")) return {};
    Choices choices = ReadChoices(player);
    // Three choices are both bans and the player's first pick, so the rival is next. Matches 3, 6,
    // 9 and so on end here, with a counted win but no battle.
    if (choices.size() == kBanTurns + 1 && ReadNote(player, "clash.number") % 3 == 0) {
        Table notes = CountResult(player, "win");
        notes.Set("clash", Table{{"phase", ""}});
        return {{"practicePvp", notes}, {"@async", Announce(player, choices, "finish", 0)}};
    }
    // The rival prefers the last heroes, which the player doesn't own.
    for (int i = 0; i < kHeroCount; ++i) {
        // Tries heroes upwards for the player and downwards for the rival, who thus bans hero 11,
        // or 10 if the player has banned 11.
        const int hero = choices.size() % 2 == 0 ? i : kHeroCount - 1 - i;
        if (!MayChoose(choices, hero)) continue;
        choices.push_back(hero);
        return GoOn(player, choices);
    }
    return {};
});

// The lobby

const Handler match("/clashofheroes/match", [](const Table&, const Table& player) -> Table {
    return {{"practicePvp", Note({{"phase", "searching"}, {"number", ReadNote(player, "clash.number") + 1}})},
            {"@later", Later(3, "/clashofheroes/onTimer")}};
});

const Handler quit("/clashofheroes/quitMatch",
                   [](const Table&, const Table&) -> Table { return {{"practicePvp", Note({{"phase", ""}})}}; });

Table DescribeRun(const Table& run) {
    return {{"win", Dot::Integer("win", run, 0)},
            {"lost", Dot::Integer("lost", run, 0)},
            {"isGetReward", Dot::Bool("isGetReward", run, false)},
            {"freeHeroes", List{"10017", "10020", "10019"}},
            {"baseHeroes", List{"10016", "10018"}}};
}

/// After the reward of a run has been collected, the next visit begins a new one.
const Handler getInfo("/clashofheroes/getInfo", [](const Table&, const Table& player) -> Table {
    const Table run = Dot::Object("practicePvp.run", player);
    if (!Dot::Bool("isGetReward", run, false)) return {{"userClashOfHeroes", DescribeRun(run)}};
    // The zeros have to be stored as well as shown, or the next win would be added to the old run.
    const Table newRun{{"win", 0}, {"lost", 0}, {"isGetReward", false}};
    return {{"userClashOfHeroes", DescribeRun(newRun)}, {"practicePvp", Table{{"run", newRun}}}};
});

Table MakeReward(const Table& player, int wins) {
    const Table reward;
    const EntityTables<VQ::DataCache::Event> events("Event");
    for (const auto* row : *events->ClashOfHeroesReward()) {
        // The id of a row is the number of wins that it rewards. If no row matches, the reward
        // stays empty.
        if (row->Id() != wins) continue;
        Rewards::GiveReward(reward, player, GetString(row->ItemType1()), GetString(row->ItemId1()), row->ItemNum1());
        Rewards::GiveReward(reward, player, GetString(row->ItemType2()), GetString(row->ItemId2()), row->ItemNum2());
        Rewards::GiveReward(reward, player, GetString(row->ItemType3()), GetString(row->ItemId3()), row->ItemNum3());
        Rewards::GiveReward(reward, player, GetString(row->ItemType4()), GetString(row->ItemId4()), row->ItemNum4());
    }
    return reward;
}

const Handler getReward("/clashofheroes/getReward", [](const Table&, const Table& player) -> Table {
    if (Dot::Bool("practicePvp.run.isGetReward", player, false))
        return Handler::Refuse("The reward has been collected");
    const int wins = ReadNote(player, "run.win");
    // The flag is stored in the same reply that carries the reward, so another request is refused
    // until getInfo begins a new run.
    const Table run{{"win", wins}, {"lost", ReadNote(player, "run.lost")}, {"isGetReward", true}};
    return {{"userClashOfHeroes", DescribeRun(run)},
            {"practicePvp", Table{{"run", run}}},
            {"@async", Tell("ZVHeroBattleLogic", "reward", MakeReward(player, wins))}};
});

}  // namespace

}  // namespace practice::pvp
