#include "practice/handlers/PvpData.h"

#include <algorithm>

namespace practice::pvp {

namespace {

using namespace QZ;

constexpr int kBoxGold = 2000;
constexpr int kMatchesForBox = 3;
constexpr int kWeek = 7 * 24 * 3600;

struct Standing {
    std::string stage;
    /// Null for the highest rank.
    Value next;
};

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

const Handler getInfo("/ladder/getInfo", [](const Table&, const Table& player) -> Table {
    const int point = ReadNote(player, "ladder.point");
    const auto [stage, next] = FindStage(player, point);
    const Table info{{"currentStage", stage},
                     {"nextStage", Dot::String("name", next, "")},
                     {"point", point},
                     {"nextStageNeedPoint", Dot::Integer("point", next, point) - point},
                     {"rank", std::max(1, 151 - point / 10)},
                     {"winNum", ReadNote(player, "ladder.wins")},
                     {"failNum", ReadNote(player, "ladder.losses")},
                     {"fightNum", ReadNote(player, "ladder.today")},
                     {"endTs", (Dot::Long("now", player, 0) / kWeek + 2) * kWeek},
                     {"hasReceiveEverydayAward", Dot::Bool("practicePvp.ladder.hasBox", player, false)},
                     {"everydayAward", List{Value(Item("res", "gold", kBoxGold))}}};
    return {{"ladder", Table{{"info", info}}}};
});

const Handler takeBox("/ladder/receiveEveryAward", [](const Table&, const Table& player) -> Table {
    if (Dot::Bool("practicePvp.ladder.hasBox", player, false) || ReadNote(player, "ladder.today") < kMatchesForBox)
        return Handler::Refuse("The box can't be opened now");
    return {{"res", Table{{"gold", Gain(player, "gold", kBoxGold)}}}, {"practicePvp", Note({{"hasBox", true}})}};
});

// A match: searching, deploying, battle

const Handler startMatch("/ladder/startMatch", [](const Table&, const Table&) -> Table {
    return {{"practicePvp", Note({{"phase", "searching"}})}, {"@later", Later(4, "/ladder/onMatch")}};
});

const Handler cancelMatch("/ladder/cancelMatch", [](const Table&, const Table& player) -> Table {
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

const Handler prepare("/ladder/prepare", [](const Table&, const Table&) -> Table {
    return {{"@async", Tell("LadderManager", "prepare_suc", {})}, {"@later", Later(4, "/ladder/onBattle")}};
});

Table MakeOutcome(const Table& player, int change, const std::string& tally) {
    const int point = std::max(0, ReadNote(player, "ladder.point") + change);
    return {{"ladder", Table{{"stage", FindStage(player, point).stage}, {"point", point}, {"changePoint", change}}},
            {"practicePvp", Note({{"point", point}, {tally, ReadNote(player, "ladder." + tally) + 1}})}};
}

const Handler onBattle("/ladder/onBattle", [](const Table&, const Table& player) -> Table {
    if (!IsIn(player, "deploying")) return {};
    const Table battle{{"name", "SixAgainstSix"},
                       {"combatType", "LadderBattle"},
                       {"won", MakeOutcome(player, 24, "wins")},
                       {"lost", MakeOutcome(player, -16, "losses")}};
    return {{"practicePvp", Note({{"phase", ""}, {"today", ReadNote(player, "ladder.today") + 1}})},
            {"@battle", battle}};
});

}  // namespace

}  // namespace practice::pvp
