#include "core/json/Dot.h"
#include "practice/Handler.h"

#include <algorithm>
#include <vector>

namespace practice {

namespace {

using namespace QZ;

// Prices from tables/Resource.json and tables/features/items.json.
constexpr int kGoldPerPurchase = 1000;
constexpr int kGoldPerLevel = 10;
constexpr int kVigorPerPurchase = 60;
constexpr int kSalePricePerQuality = 10;

struct Prize {
    const char* id;
    int amount;
    /// Empty if the prize is a currency.
    const char* name = "";
    const char* system = "Generic";
    int quality = 1;
};

/// The contents of an item, by item id.
const std::map<std::string, std::vector<Prize>> kContents = {
    {"1051", {{"gold", 500}}},
    {"1052", {{"1001", 5, "Iron"}, {"1003", 2, "Silver Ore", "Generic", 2}}},
    {"1053", {{"40012", 1, "Ruby", "Gem", 3}, {"hc", 20}}},
    {"1054", {{"1004", 1, "Star Metal", "Generic", 4}, {"gold", 10000}}},
    {"1061", {{"vigor", 30}}},
    {"1062", {{"vigor", 120}}},
    {"1063", {{"gold", 5000}}},
};

Table Gain(const Table& player, const std::string& currency, int64_t amount) {
    return {{"v", Dot::Integer("res." + currency + ".v", player, 0) + amount}};
}

/// Returns the stack in the request if it has at least this amount.
Value FindStack(const Table& request, const Table& player) {
    const Value stack = Dot::Object("inventory", player)[request["inventoryId"].ToText()];
    const int amount = Dot::Integer("num", request, 0);
    return amount > 0 && amount <= Dot::Integer("num", stack, 0) ? stack : Value();
}

Table TakeFrom(const Value& stack, int amount) {
    const std::string id = Dot::String("inventory_id", stack, "");
    const int left = Dot::Integer("num", stack, 0) - amount;
    return {{id, left > 0 ? Value(Table{{"inventory_id", id}, {"num", left}}) : Value()}};
}

void AddTo(Table& inventory, const Table& player, const Prize& prize, int times) {
    std::string id = prize.id;
    int64_t count = int64_t(prize.amount) * times;
    for (const auto& [key, stack] : Dot::Object("inventory", player)) {
        if (Dot::String("economy_id", stack, "") != prize.id) continue;
        id = key;
        count += Dot::Integer("num", stack, 0);
        break;
    }
    inventory.Set(id, Table{{"inventory_id", id},
                            {"economy_id", prize.id},
                            {"name", prize.name},
                            {"system", prize.system},
                            {"qualityLevel", prize.quality},
                            {"location", "bag_items"},
                            {"num", count},
                            {"sellable", true},
                            {"price", kSalePricePerQuality * prize.quality}});
}

Table Use(const Table& request, const Table& player) {
    const Value stack = FindStack(request, player);
    const auto contents = kContents.find(Dot::String("economy_id", stack, ""));
    if (contents == kContents.end()) return Handler::Refuse("The item can't be used");

    const int amount = Dot::Integer("num", request, 0);
    Table inventory = TakeFrom(stack, amount);
    Table res;
    for (const Prize& prize : contents->second) {
        if (*prize.name) AddTo(inventory, player, prize, amount);
        else res.Set(prize.id, Gain(player, prize.id, int64_t(prize.amount) * amount));
    }
    return {{"inventory", inventory}, {"res", res}};
}

Table Sell(const Table& request, const Table& player) {
    const Value stack = FindStack(request, player);
    if (!stack) return Handler::Refuse("There are too few of the item");
    const int amount = Dot::Integer("num", request, 0);
    const int64_t gold = int64_t(amount) * Dot::Integer("price", stack, 0);
    return {{"inventory", TakeFrom(stack, amount)}, {"res", Table{{"gold", Gain(player, "gold", gold)}}}};
}

int CountPurchases(const Table& player, const std::string& currency) {
    return Dot::Integer("limit_state.buy_limit." + currency + ".current", player, 0);
}

/// Exchanges diamonds for a currency, and stores the number of today's purchases.
Table Buy(const Table& player, const std::string& currency, int amount, int cost, int purchases) {
    if (cost > Dot::Integer("res.hc.v", player, 0)) return Handler::Refuse("Not enough diamonds");
    return {{"res", Table{{currency, Gain(player, currency, amount)}, {"hc", Gain(player, "hc", -cost)}}},
            {"limit_state", Table{{"buy_limit", Table{{currency, Table{{"current", purchases}}}}}}}};
}

Table BuyGold(const Table& request, const Table& player) {
    const int made = CountPurchases(player, "gold");
    const int last = made + std::clamp(Dot::Integer("times", request, 1), 1, 10);
    List results;
    int gold = 0;
    int cost = 0;
    for (int step = made + 1; step <= last; ++step) {
        const int price = std::min(10 * step, 50);
        const int crit = step % 3 == 0 ? 2 : 1;
        const int gain = crit * (kGoldPerPurchase + kGoldPerLevel * Dot::Integer("level", player, 1));
        results.Add(Table{{"cost", price}, {"gain", gain}, {"crit", crit}});
        gold += gain;
        cost += price;
    }
    Table reply = Buy(player, "gold", gold, cost, last);
    if (reply["res"]) reply.Set("buy", Table{{"gold", results}});
    return reply;
}

Table BuyVigor(const Table&, const Table& player) {
    const int step = CountPurchases(player, "vigor") + 1;
    return Buy(player, "vigor", kVigorPerPurchase, 20 * step, step);
}

Table GetBuyInfo(const Table&, const Table& player) {
    return {{"limit_state", player["limit_state"]}};
}

const Handler use("/gaminventory/useItem", Use);
const Handler sell("/gaminventory/sellItem", Sell);
const Handler buyGold("/userres/buyGold", BuyGold);
const Handler buyVigor("/userres/buyVigor", BuyVigor);
const Handler getBuyInfo("/userres/getBuyInfo", GetBuyInfo);

}  // namespace

}  // namespace practice
