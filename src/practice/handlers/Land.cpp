#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "practice/Handler.h"

#include <algorithm>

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
    const int gold = Dot::Integer("res.gold.v", player, 0) + kBoxGold;
    return {{"res", Table{{"gold", Table{{"v", gold}}}}}, {"campaigns", Table{{"npc_list", npcs}}}};
});

/// A single player can't beat the boss: the player causes some damage, and then loses.
const Handler fightBoss("/worldboss/startChallenge", [](const Table&, const Table& player) -> Table {
    const int64_t left = std::max<int64_t>(Dot::Long("world_boss.blood.l", player, 0) - kBossDamage, 0);
    const Table boss{{"blood", Table{{"l", left}}}, {"rt", Time::Now() + kReviveSeconds}};
    const Table lost{{"world_boss", boss}};
    return {{"@battle", Table{{"name", "Defeat"}, {"combatType", "BossBattle"}, {"lost", lost}}}};
});

const Handler revive("/worldBoss/revive", [](const Table&, const Table& player) -> Table {
    const int diamonds = Dot::Integer("res.hc.v", player, 0) - kRevivePrice;
    if (diamonds < 0) return Handler::Refuse("Not enough diamonds");
    return {{"res", Table{{"hc", Table{{"v", diamonds}}}}}, {"world_boss", Table{{"rt", 0}}}};
});

}  // namespace

}  // namespace practice
