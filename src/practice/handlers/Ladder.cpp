/*
 * Keeps the player's ladder points, season and daily box, and plays matches against made-up
 * rivals. A match moves through the phases "searching" and "deploying" by timers, and each timer
 * handler first checks the phase, so one that comes too late does nothing. onBattle prepares the
 * changes for a win and for a loss in advance and attaches both to the battle. A new season is
 * noticed when the player opens the ladder: getInfo then resets the points and sends the reward
 * for the old rank.
 */
#include "gamedata/schema/Event.h"
#include "practice/Tables.h"
#include "practice/handlers/PvpData.h"
#include "practice/handlers/Rewards.h"

#include <algorithm>

namespace practice::pvp {

namespace {

using namespace QZ;

constexpr int kBoxGold = 2000;
constexpr int kMatchesForBox = 3;
constexpr int kSeason = 14 * 24 * 3600;

struct Standing {
    std::string stage;
    /// Null for the highest rank.
    Value next;
};

// Relies on stages sorted by rising points: the first one above the player's points is next, and
// the one before it is current. With stages at 0, 100 and 200, 150 points give the second, with
// the third as next.
Standing FindStage(const Table& player, int point) {
    Standing standing;
    for (const Value& stage : Dot::Array("ladder.configs.stages", player)) {
        if (Dot::Integer("point", stage, 0) > point) return {standing.stage, stage};
        standing.stage = Dot::String("name", stage, "");
    }
    return standing;
}

Table Note(const Table& changes) {
    return {{"ladder", changes}};
}

bool IsIn(const Table& player, std::string_view phase) {
    return Dot::String("practicePvp.ladder.phase", player, "") == phase;
}

int GetRank(int point) {
    // Every 10 points gain one place: 0 points are rank 151, 240 are rank 127, and from 1500 on
    // the rank stays 1.
    return std::max(1, 151 - point / 10);
}

Table MakeSeasonReward(const Table& player, int rank) {
    const Table reward;
    const EntityTables<VQ::DataCache::Event> events("Event");
    for (const auto* row : *events->LadderSeasonAward()) {
        // A negative MaxRank means that the row has no lower end, so it covers all ranks from
        // MinRank on.
        if (rank < row->MinRank() || (row->MaxRank() >= 0 && rank > row->MaxRank())) continue;
        Rewards::GiveReward(reward, player, "res", "gold", row->Gold());
        Rewards::GiveReward(reward, player, "res", "hc", row->Diamond());
        Rewards::GiveReward(reward, player, "res", "ladder-gold", row->LadderGold());
    }
    return reward;
}

const Handler getInfo("/ladder/getInfo", [](const Table&, const Table& player) -> Table {
    const int64_t now = Dot::Long("now", player, 0);
    // Seasons are counted in blocks of 1209600 seconds. At time 3000000 the season is 2, and it
    // ends at 3 * 1209600 = 3628800.
    const int season = int(now / kSeason), lastSeason = ReadNote(player, "ladder.season");
    // A stored season of 0 means that there was none before, so a new player gets no season
    // reward.
    const bool hasEnded = lastSeason != 0 && lastSeason != season;
    Table notes{{"season", season}};
    if (hasEnded) notes = {{"season", season}, {"point", 0}, {"wins", 0}, {"losses", 0}};
    // Prefers the values that are about to be stored, so after a season's end the reply shows the
    // zeros and not the old points.
    const auto read = [&](const std::string& name) {
        return Dot::Integer(name, notes, ReadNote(player, "ladder." + name));
    };
    const int point = read("point");
    const auto [stage, next] = FindStage(player, point);
    const Table info{{"currentStage", stage},
                     {"nextStage", Dot::String("name", next, "")},
                     {"point", point},
                     {"nextStageNeedPoint", Dot::Integer("point", next, point) - point},
                     {"rank", GetRank(point)},
                     {"winNum", read("wins")},
                     {"failNum", read("losses")},
                     {"fightNum", read("today")},
                     {"endTs", (now / kSeason + 1) * kSeason},
                     {"hasReceiveEverydayAward", Dot::Bool("practicePvp.ladder.hasBox", player, false)},
                     {"everydayAward", List{Value(Item("res", "gold", kBoxGold))}}};
    const Table result{{"ladder", Table{{"info", info}}}, {"practicePvp", Note(notes)}};
    // The player's state still has the old points here, although the notes in the result already
    // reset them.
    const int lastRank = GetRank(ReadNote(player, "ladder.point"));
    if (hasEnded) Rewards::Tell(result, "PushManager", "sync", MakeSeasonReward(player, lastRank));
    return result;
});

const Handler takeBox("/ladder/receiveEveryAward", [](const Table&, const Table& player) -> Table {
    // "hasBox" means that the box was already taken. It also needs 3 matches today, whether won or
    // lost.
    if (Dot::Bool("practicePvp.ladder.hasBox", player, false) || ReadNote(player, "ladder.today") < kMatchesForBox)
        return Handler::Refuse("The box can't be opened now");
    return {{"res", Table{{"gold", Gain(player, "gold", kBoxGold)}}}, {"practicePvp", Note({{"hasBox", true}})}};
});

// A match: searching, deploying, battle

const Handler startMatch("/ladder/startMatch", [](const Table&, const Table&) -> Table {
    return {{"practicePvp", Note({{"phase", "searching"}})}, {"@later", Later(4, "/ladder/onMatch")}};
});

const Handler cancelMatch("/ladder/cancelMatch", [](const Table&, const Table& player) -> Table {
    // A search can be cancelled only until a rival is found. The timer of startMatch still fires,
    // but finds the phase cleared.
    if (!IsIn(player, "searching")) return {};
    return {{"practicePvp", Note({{"phase", ""}})}};
});

const Handler onMatch("/ladder/onMatch", [](const Table&, const Table& player) -> Table {
    if (!IsIn(player, "searching")) return {};
    const Table rival{{"playerName", GetRival(ReadNote(player, "ladder.today")).name},
                      {"point", ReadNote(player, "ladder.point") + 32}};
    // The durations of the client's phases if the player never confirms: face-off, deployment and countdown.
    return {{"practicePvp", Note({{"phase", "deploying"}})},
            {"@async", Tell("LadderManager", "match_suc", {{"ladder", Table{{"match_result", rival}}}})},
            {"@later", Later(3 + 21 + 3, "/ladder/onBattle")}};
});

// Shortens the wait of 27 seconds that onMatch has set to 4. If both timers fire, the second finds
// the phase cleared by onBattle, so the battle starts once.
const Handler prepare("/ladder/prepare", [](const Table&, const Table&) -> Table {
    return {{"@async", Tell("LadderManager", "prepare_suc", {})}, {"@later", Later(4, "/ladder/onBattle")}};
});

Table MakeOutcome(const Table& player, int change, const std::string& tally) {
    constexpr int kLadderActivity = 9010;
    // Points don't fall below 0: a loss at 10 points leaves 0, while "changePoint" still says -16.
    const int point = std::max(0, ReadNote(player, "ladder.point") + change);
    const Table outcome{
        {"ladder", Table{{"stage", FindStage(player, point).stage}, {"point", point}, {"changePoint", change}}},
        {"practicePvp", Note({{"point", point}, {tally, ReadNote(player, "ladder." + tally) + 1}})}};
    Rewards::GiveActivityPoints(outcome, player, kLadderActivity);
    return outcome;
}

const Handler onBattle("/ladder/onBattle", [](const Table&, const Table& player) -> Table {
    if (!IsIn(player, "deploying")) return {};
    // Two wins make up for three losses, as 2 * 24 = 3 * 16.
    const Table battle{{"name", "SixAgainstSix"},
                       {"combatType", "LadderBattle"},
                       {"won", MakeOutcome(player, 24, "wins")},
                       {"lost", MakeOutcome(player, -16, "losses")}};
    // The match counts for today when the battle starts, so this doesn't depend on the outcome.
    return {{"practicePvp", Note({{"phase", ""}, {"today", ReadNote(player, "ladder.today") + 1}})},
            {"@battle", battle}};
});

}  // namespace

}  // namespace practice::pvp
