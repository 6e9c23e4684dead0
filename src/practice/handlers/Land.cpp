#include "core/json/Dot.h"
#include "practice/Handler.h"

namespace practice {

using namespace QZ;

namespace {

constexpr int kBoxGold = 1000;
constexpr int kRevivePrice = 20;

const Handler openBox("/scenes/scene/openBox", [](const Table& request, const Table& player) -> Table {
    Table npcs;
    npcs.Set(Dot::String("boxId", request, ""), Value());
    const int gold = Dot::Integer("res.gold.v", player, 0) + kBoxGold;
    return {{"res", Table{{"gold", Table{{"v", gold}}}}}, {"campaigns", Table{{"npc_list", npcs}}}};
});

const Handler revive("/worldBoss/revive", [](const Table&, const Table& player) -> Table {
    const int diamonds = Dot::Integer("res.hc.v", player, 0) - kRevivePrice;
    if (diamonds < 0) return Handler::Refuse("Not enough diamonds");
    return {{"res", Table{{"hc", Table{{"v", diamonds}}}}}, {"world_boss", Table{{"rt", 0}}}};
});

}  // namespace

}  // namespace practice
