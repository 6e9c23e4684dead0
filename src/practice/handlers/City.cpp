/*
 * Answers the requests of the city's buildings: collecting resources, upgrading, trading at the
 * market, and refreshing or raiding the port. The handlers combine the player's own values with a
 * row of "buildingTables", which holds costs, rates and limits and is found by the building's id.
 * They work out the new values in locals first, so a refusal returns before a reply with changes
 * exists. Replies carry new totals, not differences, nested under the same names as in the player
 * data.
 */
#include "core/json/Dot.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Numbers.h"
#include "practice/Handler.h"

#include <algorithm>

namespace practice {

using namespace QZ;

namespace {

// Wraps a total in the "v" field from which Owned reads it.
Table Amount(int64_t value) {
    return {{"v", value}};
}

int64_t Owned(const Table& player, const std::string& resource) {
    return Dot::Long("res." + resource + ".v", player, 0);
}

/// Empty if the table doesn't have this row.
Table FindRow(const Table& player, const std::string& table, int id) {
    // A missing table gives an empty list, so it ends like a missing row.
    for (const Value& row : Dot::Array("buildingTables." + table, player, List())) {
        if (Dot::Integer("id", row, 0) == id) return *row.As<Table>();
    }
    return {};
}

// The farm, mine and residence share this; the resource name also selects the rate field, as in
// "food_per_second".
Table Collect(const Table& player, const std::string& type, const std::string& resource) {
    const Table building = Dot::Object("buildings." + type, player, Table());
    const Table row = FindRow(player, type, Dot::Integer("id", building, 0));
    const int64_t now = Dot::Long("now", player, 0);
    // Rate times the time since the last collection. With a rate of 2 and 100 seconds this is 200;
    // a row capacity of 150 then limits the amount to 150.
    const int64_t made =
        Dot::Long(resource + "_per_second", row, 0) * (now - Dot::Long("last_collect_time", building, 0));
    const int64_t amount = std::min(made, Dot::Long("capacity", row, 0));
    // Storing now as the collection time makes the next call count from here, so the same seconds
    // aren't paid twice.
    return {{"res", Table{{resource, Amount(Owned(player, resource) + amount)}}},
            {"buildings", Table{{type, Table{{"capacity", 0}, {"last_collect_time", now}}}}}};
}

const Handler collectFood("/buildings/collectFood",
                          [](const Table&, const Table& player) { return Collect(player, "farm", "food"); });
const Handler collectOre("/buildings/collectOre",
                         [](const Table&, const Table& player) { return Collect(player, "mine", "ore"); });
const Handler collectGold("/buildings/collectGold",
                          [](const Table&, const Table& player) { return Collect(player, "residence", "gold"); });

// The row of the current id holds the cost of leaving that level. The next level is the row with
// the id one higher, so ids within a building type must be consecutive.
const Handler upgrade("/buildings/upgrade", [](const Table& request, const Table& player) -> Table {
    const std::string type = Dot::String("buildingType", request, "");
    const int id = Dot::Integer("buildings." + type + ".id", player, 0);
    const Table row = FindRow(player, "buildings", id);
    // FindRow returns an empty table when there is no next row.
    if (FindRow(player, "buildings", id + 1).Size() == 0)
        return Handler::Refuse("This building is at its highest level");
    const int64_t food = Owned(player, "food") - Dot::Long("food_cost", row, 0);
    const int64_t ore = Owned(player, "ore") - Dot::Long("ore_cost", row, 0);
    if (food < 0 || ore < 0) return Handler::Refuse("Not enough food or ore");
    // The new level comes from the current row, not from the building: a row with current_level 4
    // gives level 5.
    return {{"res", Table{{"food", Amount(food)}, {"ore", Amount(ore)}}},
            {"buildings", Table{{type, Table{{"id", id + 1}, {"level", Dot::Integer("current_level", row, 0) + 1}}}}}};
});

/// The direction is 1 for buying and -1 for selling.
Table Trade(const Table& request, const Table& player, int direction) {
    // Going through text accepts both numbers and numeric strings. A field that can't be parsed
    // counts as 0.
    const auto field = [&](const char* name) { return ParseInt32(request[name].ToText()).value_or(0); };
    // Resources move with the direction and gold against it. Buying 100 food for 10 gold gives
    // +100 and -10; selling the same gives -100 and +10. The cast comes before the multiplication
    // to keep it in 64 bits.
    const int64_t food = Owned(player, "food") + direction * int64_t(field("foodNum"));
    const int64_t ore = Owned(player, "ore") + direction * int64_t(field("oreNum"));
    const int64_t gold = Owned(player, "gold") - direction * int64_t(field("goldCalNum"));
    if (food < 0 || ore < 0 || gold < 0) return Handler::Refuse("You can't afford this trade");
    // The tax number raises the traded total in both directions.
    const int64_t traded = Dot::Long("buildings.market.currentTrade", player, 0) + field("taxNum");
    return {{"res", Table{{"food", Amount(food)}, {"ore", Amount(ore)}, {"gold", Amount(gold)}}},
            {"buildings", Table{{"market", Table{{"currentTrade", traded}}}}}};
}

const Handler sell("/buildings/resToGold",
                   [](const Table& request, const Table& player) { return Trade(request, player, -1); });
const Handler buy("/buildings/goldToRes",
                  [](const Table& request, const Table& player) { return Trade(request, player, 1); });

const Handler refreshPort("/buildings/refreshPortPlayerList", [](const Table&, const Table& player) -> Table {
    const Table row = FindRow(player, "port", Dot::Integer("buildings.port.id", player, 0));
    // This counts the current request too, so a limit of 3 allows the third refresh and refuses
    // the fourth.
    const int refreshes = Dot::Integer("buildings.port.refreshCount", player, 0) + 1;
    const int64_t gold = Owned(player, "gold") - Dot::Long("refresh_cost", row, 0);
    if (refreshes > Dot::Integer("refresh_count", row, 0)) return Handler::Refuse("No more changes today");
    if (gold < 0) return Handler::Refuse("Not enough gold");
    const List before = Dot::Array("buildings.port.challengers", player, List());
    List after;
    // Moves the first challenger to the end: a, b, c becomes b, c, a, because the last index 3 % 3
    // is 0. With an empty list the loop doesn't run, so there is no division by zero.
    for (size_t i = 1; i <= before.Size(); ++i) after.Add(before[i % before.Size()]);
    return {{"res", Table{{"gold", Amount(gold)}}},
            {"buildings",
             Table{{"port", Table{{"refreshCount", refreshes}, {"challengers", after}, {"challenge_list", after}}}}}};
});

// Counts the raid when it starts, and names the battle in the same reply.
const Handler plunder("/buildings/startChallenge", [](const Table&, const Table& player) -> Table {
    const Table row = FindRow(player, "port", Dot::Integer("buildings.port.id", player, 0));
    const int plunders = Dot::Integer("buildings.port.actionCount", player, 0) + 1;
    if (plunders > Dot::Integer("action_count", row, 0)) return Handler::Refuse("No more raids today");
    return {{"buildings", Table{{"port", Table{{"actionCount", plunders}}}}},
            {"@battle", Table{{"name", "ShortWin"}, {"combatType", "CityRobBattle"}}}};
});

}  // namespace

}  // namespace practice
