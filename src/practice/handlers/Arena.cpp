/*
 * Answers the arena's requests: showing rivals and the battle log, drawing new rivals, fighting,
 * and paying for more fights or a shorter wait. Handlers read the player's data and return just
 * the changes. The offer itself isn't stored, since the rank and a round number are enough to
 * build it again, and a rival's uid leads back to its number. A fight's two outcomes are prepared
 * before it starts, and the new rank and any record award wait in the winning one.
 */
#include "practice/handlers/PvpData.h"
#include "practice/handlers/Rewards.h"

#include <algorithm>

namespace practice::pvp {

namespace {

using namespace QZ;

constexpr int kCooldownPrice = 10;
constexpr int kPrizeGold = 800, kConsolationGold = 100;

int ReadInfo(const Table& player, const std::string& key) {
    return Dot::Integer("arena.info." + key, player, 0);
}

/// Returns three rivals that rank just above the player, or below if the player is at the top.
List MakeOffer(int rank, int round) {
    List offer;
    for (int i = 0; i < 3; ++i) {
        // Three rivals per round, wrapping at the end of the table, so consecutive rounds continue
        // where the last one stopped.
        const int number = (round * 3 + i) % int(std::size(kRivals));
        const int step = std::max(1, rank / 8);
        // The gaps grow with the rank: 40 gives a step of 5 and the places 25, 30 and 35. Ranks 3
        // to 7 use a step of 1, so even rank 3 stays within 0, 1 and 2. Below 3 the player's own
        // place is skipped: rank 1 gives 0, 2 and 3.
        const int place = rank >= 3 ? rank - (3 - i) * step : i + (i >= rank);
        const Rival& rival = GetRival(number);
        offer.Add(Table{{"uid", kFirstRivalId + number},
                        {"name", rival.name},
                        {"rank", place},
                        {"level", rival.level},
                        {"charId", kFirstHeroInfo + rival.hero},
                        {"allianceName", i == 1 ? "" : "Night Watch"}});
    }
    return offer;
}

const Handler getInfo("/arena/getInfo", [](const Table&, const Table& player) -> Table {
    List log;
    // The keys can be dropped because each entry written by the challenge handler holds its own
    // id.
    for (const auto& [id, entry] : Dot::Object("practicePvp.arenaLog", player)) log.Add(entry);
    const List offer = MakeOffer(ReadInfo(player, "rank"), ReadNote(player, "offer"));
    return {
        {"arena", Table{{"info", Dot::Object("arena.info", player)}, {"challengeList", offer}, {"battleLog", log}}}};
});

const Handler refresh("/arena/refreshChallenge", [](const Table&, const Table& player) -> Table {
    const int round = ReadNote(player, "offer") + 1;
    return {{"arena", Table{{"challengeList", MakeOffer(ReadInfo(player, "rank"), round)}}},
            {"practicePvp", Table{{"offer", round}}}};
});

/// Reports and rewards a new best rank. Ranks are counted from 0, but the places that the player reads from 1.
void ReportBestRank(const Table& result, const Table& player, int rank) {
    // A smaller rank is better. Without a stored record, the rank before this fight counts as the
    // best. Going from 12 to 9 awards 300 gold and 3 diamonds, and the screen gets 10 as the
    // current rank and 13 as the earlier record.
    const int best = Dot::Integer("practicePvp.bestRank", player, ReadInfo(player, "rank"));
    if (rank >= best) return;
    const List award{Item("res", "gold", 100 * (best - rank)), Item("res", "hc", best - rank)};
    Rewards::Put(result, "practicePvp.bestRank", rank);
    const Table record{{"currentRank", rank + 1}, {"highestRecord", best + 1}, {"rankAward", award}};
    Rewards::Tell(result, "ArenaManager", "highestChange", {{"arena", Table{{"highestInfo", record}}}});
    Rewards::GiveRewards(result, player, award);
}

const Handler challenge("/arena/startChallenge", [](const Table& request, const Table& player) -> Table {
    const Rival& rival = GetRival(size_t(Dot::Long("uid", request, 0) - kFirstRivalId));
    const int oldRank = ReadInfo(player, "rank");
    // Winning against a lower-placed rival keeps the old rank, and so does a request without a
    // rank.
    const int newRank = std::clamp(Dot::Integer("rank", request, oldRank), 0, oldRank);
    const std::string id = ToText(Dot::Object("practicePvp.arenaLog", player).Size() + 1);
    const auto conclude = [&](bool isWon) {
        const Table entry{{"id", id},
                          {"type", "challenge"},
                          {"opponentName", rival.name},
                          {"opponentLevel", rival.level},
                          {"opponentCharID", kFirstHeroInfo + rival.hero},
                          {"rankChange", isWon ? oldRank - newRank : 0},
                          {"isWon", isWon},
                          {"occurTime", player["now"]}};
        const int gold = isWon ? kPrizeGold : kConsolationGold;
        const List cards{Item("res", "gold", gold), Item("gaminventory", "1001", 3), Item("res", "hc", 10)};
        const Table outcome{{"arena", Table{{"info", Table{{"reward", cards}}}}},
                            {"practicePvp", Table{{"arenaLog", Table{{id, entry}}}}}};
        Rewards::Add(outcome, player, "gold", gold);
        return outcome;
    };
    // Both outcomes can use the same log id, since a fight ends in one of them.
    const Table won = conclude(true), lost = conclude(false);
    Rewards::Put(won, "arena.info.rank", newRank);
    ReportBestRank(won, player, newRank);
    Table result = Rewards::StartBattle("ArenaBattle", won, lost);
    // Set on the reply itself and not in an outcome, so the attempt counts even if the fight is
    // lost.
    result.Set("arena", Table{{"info", Table{{"usedTimes", ReadInfo(player, "usedTimes") + 1}}}});
    return result;
});

Table Buy(const Table& player, int price, const Table& info) {
    if (Dot::Integer("res.hc.v", player, 0) < price) return Handler::Refuse("Not enough diamonds");
    return {{"arena", Table{{"info", info}}}, {"res", Table{{"hc", Gain(player, "hc", -price)}}}};
}

const Handler buyTimes("/arena/buyChallengeTimes", [](const Table&, const Table& player) -> Table {
    // Each purchase makes the next one dearer by 20: paying 20 stores 40 as the new cost.
    const int price = ReadInfo(player, "buyCost.quantity");
    return Buy(player, price,
               {{"buyTimes", ReadInfo(player, "buyTimes") + 1}, {"buyCost", Item("res", "hc", price + 20)}});
});

const Handler skipCooldown("/arena/refreshCooldown", [](const Table&, const Table& player) -> Table {
    if (ReadInfo(player, "nextChallengeTime") <= Dot::Long("now", player, 0))
        return Handler::Refuse("You can fight at once. There is nothing to skip.");
    return Buy(player, kCooldownPrice, {{"nextChallengeTime", 0}});
});

}  // namespace

}  // namespace practice::pvp
