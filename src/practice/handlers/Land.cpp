/*
 * Handles treasure boxes and the world boss. Opening a box and reviving take effect with the
 * reply, while a boss fight puts its changes, the boss's blood, the ranking and the time of
 * revival, under the "lost" outcome of the battle.
 */
#include "core/runtime/Time.h"
#include "practice/handlers/Rewards.h"

#include <algorithm>
#include <vector>

namespace practice {

using namespace QZ;

namespace {

constexpr int kBoxGold = 1000;
constexpr int kRevivePrice = 20;
constexpr int kReviveSeconds = 300;
constexpr int64_t kBossDamage = 120'000;

const Handler openBox("/scenes/scene/openBox", [](const Table& request, const Table& player) -> Table {
    Table npcs;
    npcs.Set(Dot::String("boxId", request, ""), Value());
    // The reply holds the new total, not the gain: a player with 500 gold gets 1500.
    const int gold = Dot::Integer("res.gold.v", player, 0) + kBoxGold;
    return {{"res", Table{{"gold", Table{{"v", gold}}}}}, {"campaigns", Table{{"npc_list", npcs}}}};
});

/// Returns the ranking after the player has caused this damage.
Table RankDamage(const Table& player, int64_t damage) {
    const Value& ranking = Dot::Find("world_boss.rankdata", player);
    const Value& name = Dot::Find("user.name", player);
    const int64_t total = Dot::Long("d", ranking, 0) + damage;
    // The player's new row comes first and the old one is left out below, so the name appears
    // once. As the sort is stable, the player is also placed ahead of others with equal damage.
    std::vector<Value> rows{Table{{"n", name}, {"d", total}}};
    for (const Value& row : Dot::Array("ranks", ranking)) {
        if (Dot::Find("n", row) != name) rows.push_back(row);
    }
    std::ranges::stable_sort(rows, std::greater(), [](const Value& row) { return Dot::Long("d", row, 0); });
    List ranks;
    int ownRank = 0;
    for (const Value& row : rows) {
        // Ranks start at 1, since the size is read before the row is added.
        ranks.Add(Table{{"r", ranks.Size() + 1}, {"n", Dot::Find("n", row)}, {"d", Dot::Find("d", row)}});
        if (Dot::Find("n", row) == name) ownRank = int(ranks.Size());
    }
    return {{"r", ownRank}, {"d", total}, {"ranks", ranks}};
}

/// A single player can't beat the boss: the player causes some damage, and then loses.
const Handler fightBoss("/worldboss/startChallenge", [](const Table&, const Table& player) -> Table {
    constexpr int kBossActivity = 9003;
    // The boss can't drop below 0, and just the blood it really loses counts as damage: with 50000
    // left, the player is credited with 50000 and not 120000.
    const int64_t before = Dot::Long("world_boss.blood.l", player, 0),
                  left = std::max<int64_t>(before - kBossDamage, 0);
    const Table boss{{"blood", Table{{"l", left}}},
                     {"rt", Time::Now() + kReviveSeconds},
                     {"rankdata", RankDamage(player, before - left)}};
    const Table lost{{"world_boss", boss}};
    Rewards::GiveActivityPoints(lost, player, kBossActivity);
    Rewards::Put(lost, "special_activity." + ToText(kBossActivity) + ".c_times", 1);
    return {{"@battle", Table{{"name", "Defeat"}, {"combatType", "BossBattle"}, {"lost", lost}}}};
});

const Handler revive("/worldBoss/revive", [](const Table&, const Table& player) -> Table {
    const int diamonds = Dot::Integer("res.hc.v", player, 0) - kRevivePrice;
    // Exactly 20 diamonds are enough, and leave 0.
    if (diamonds < 0) return Handler::Refuse("Not enough diamonds");
    return {{"res", Table{{"hc", Table{{"v", diamonds}}}}}, {"world_boss", Table{{"rt", 0}}}};
});

}  // namespace

}  // namespace practice
