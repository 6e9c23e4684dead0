/*
 * Fills the leaderboards with computed players and alliances, so the same rank gives the same row
 * on every request. Ranks start at 0 here. The personal boards put the player's real data into the
 * row of their own rank, which is a fixed number or follows from the player's state, and most show
 * that row at the top as well.
 */
#include "engine/base/text/Format.h"
#include "practice/handlers/PvpData.h"

#include <algorithm>

namespace practice::pvp {

namespace {

using namespace QZ;

constexpr int kPlaces = 60;
constexpr int kFightPerPlace = 187;

/// The same made-up players are on all leaderboards, so each row has the values for all of them.
Table MakePlayer(int rank) {
    static constexpr const char* kHouses[] = {"Vale", "Thorn", "Marsh", "Flint", "Ashby", "Crane", "Holt"};
    // All values fall with the rank through this one number: rank 0 has a lead of 100, rank 59 has
    // 41. The lower limit of 1 keeps them positive for a player far below the listed places. The
    // rank must not be negative, because it also selects the house name.
    const int lead = std::max(1, 100 - rank);
    const Rival& rival = GetRival(rank);
    return {{"u", kFirstRivalId + rank},
            {"un", std::string(rival.name) + " " + kHouses[rank % 7]},
            {"r", rank},
            {"l", 15 + lead / 3},
            {"t_id", kFirstHeroStat + rival.hero},
            {"f", lead * kFightPerPlace},
            {"xp", lead * 1320},
            {"p", 510 + lead * 10},
            {"s", lead >= 89   ? "zuanshi"
                  : lead >= 39 ? "baijin"
                               : "huangjin"},
            {"d", lead * 9400},
            {"dp", lead / 42.3},
            {"ly", lead / 3},
            {"pt", Format("{0:00}:{1:00}", 3 + rank / 4, rank * 17 % 60)}};
}

int GetFight(const Table& player) {
    return Dot::Integer("buildings.port.battleRating", player, 0);
}

// Starts from the made-up row of that rank, so whatever isn't replaced below still fits the place.
Table MakeOwn(const Table& player, int rank) {
    Table own = MakePlayer(rank);
    own.Set("f", GetFight(player));
    own.Set("u", Dot::Find("user.uid", player));
    own.Set("un", Dot::Find("user.name", player));
    own.Set("l", player["level"]);
    own.Set("t_id", Dot::Find("heroStats.101.template_id", player));
    return own;
}

Table ListPlayers(const char* board, const Table& player, int ownRank, bool hasOwnFirst) {
    List rows;
    if (hasOwnFirst) rows.Add(MakeOwn(player, ownRank));
    // From rank 60 on, the player isn't among the places and appears just in the row added above.
    for (int rank = 0; rank < kPlaces; ++rank) rows.Add(rank == ownRank ? MakeOwn(player, rank) : MakePlayer(rank));
    return {{"rank", Table{{"personal", Table{{board, rows}}}}}};
}

Table ListAlliances(const char* board, int scale, bool hasOwnFirst) {
    static constexpr const char* kNames[] = {"Red Sails",   "Iron Oath", "Night Watch",  "Dawn Guard",
                                             "Grey Wolves", "Salt Road", "Last Lantern", "Deep Diggers"};
    List rows;
    // The home alliance's row on top has nothing but its rank, 2, which is the third place when
    // counted from 0.
    if (hasOwnFirst) rows.Add(Table{{"r", 2}});
    for (int rank = 0; rank < std::ssize(kNames); ++rank) {
        // The lead falls from 12 to 5 over the eight names. With a scale of 340, the first
        // alliance gets 4080 and the last 1700.
        const int lead = 12 - rank;
        rows.Add(Table{{"r", rank},
                       {"an", kNames[rank]},
                       {"on", GetRival(rank).name},
                       {"l", lead / 2},
                       {"pm", lead * 3},
                       {"a", lead * scale},
                       {"f", lead * scale}});
    }
    return {{"rank", Table{{"gang", Table{{board, rows}}}}}};
}

const Handler fight("/rank/personal/fight", [](const Table&, const Table& player) {
    // Inverts the formula in MakePlayer, so the player stands among rows of similar strength: a
    // rating of 16830 is 90 * 187, which gives rank 10, and the made-up player there has the same
    // value.
    return ListPlayers("fight", player, std::max(0, 100 - GetFight(player) / kFightPerPlace), true);
});
const Handler level("/rank/personal/level",
                    [](const Table&, const Table& player) { return ListPlayers("level", player, 54, true); });
const Handler boss("/rank/personal/worldBoss",
                   [](const Table&, const Table& player) { return ListPlayers("worldBoss", player, 17, true); });
// The rank -1 matches no place, so this board has made-up players only. It must go with false, as
// MakeOwn can't take a negative rank.
const Handler layer("/rank/personal/layer",
                    [](const Table&, const Table& player) { return ListPlayers("layer", player, -1, false); });
const Handler arena("/rank/personal/arena", [](const Table&, const Table& player) {
    return ListPlayers("arena", player, Dot::Integer("arena.info.rank", player, 0), true);
});
const Handler ladder("/rank/personal/ladder", [](const Table&, const Table& player) {
    // The same formula as for the ladder's own rank, but one lower because places start at 0 here:
    // 240 points give 126.
    return ListPlayers("ladder", player, std::max(0, 150 - ReadNote(player, "ladder.point") / 10), true);
});

const Handler gangActive("/rank/gang/active",
                         [](const Table&, const Table&) { return ListAlliances("active", 340, true); });
const Handler gangFight("/rank/gang/fight",
                        [](const Table&, const Table&) { return ListAlliances("fight", 41200, false); });
const Handler gangFive("/rank/gang/five",
                       [](const Table&, const Table&) { return ListAlliances("five", 7300, false); });

}  // namespace

}  // namespace practice::pvp
