/*
 * Lets the player use, sell and recycle items, and buy gold or vigor for diamonds. Each handler
 * collects its changes in a result table, to which the Rewards functions add both what is taken
 * and what is given. When a step fails, the handler returns a refusal instead of that table, so a
 * half-finished exchange is dropped. Purchases are counted per currency in "limit_state", and the
 * count sets the next price.
 */
#include "practice/handlers/Rewards.h"

#include <vector>

namespace practice {

namespace {

using namespace QZ;
using namespace Rewards;

// Prices from tables/Resource.json and tables/features/items.json.
constexpr int kGoldPerPurchase = 1000;
constexpr int kGoldPerLevel = 10;
constexpr int kVigorPerPurchase = 60;

// Has the type, id and amount in the form that GiveReward takes: "res" goes with the name of a
// currency, "item" with an item id.
struct Prize {
    const char* type;
    const char* id;
    int amount;
};

/// The contents of an item, by item id.
const std::map<std::string, std::vector<Prize>> kContents = {
    {"1051", {{"res", "gold", 500}}},
    {"1052", {{"item", "1001", 5}, {"item", "1003", 2}}},
    {"1053", {{"item", "40012", 1}, {"res", "hc", 20}}},
    {"1054", {{"item", "1004", 1}, {"res", "gold", 10000}}},
    {"1061", {{"res", "vigor", 30}}},
    {"1062", {{"res", "vigor", 120}}},
    {"1063", {{"res", "gold", 5000}}},
};

/// Takes the items in the request from their stack in the bag. Returns the stack before that, or null if the player has
/// fewer.
Value TakeRequested(const Table& result, const Table& request, const Table& player) {
    const std::string id = request["inventoryId"].ToText();
    const Value stack = Dot::Object("inventory", player, Table())[id];
    const int amount = Dot::Integer("num", request, 0);
    const bool isInBag = Dot::String("location", stack, "") == "bag_items";
    // The checks come before TakeFromStack, so worn pieces and amounts of 0 or less never reach
    // it. Callers get the old stack because they still need its data, such as the price, after the
    // items are taken.
    return isInBag && amount > 0 && TakeFromStack(result, player, id, amount) ? stack : Value();
}

Table Use(const Table& request, const Table& player) {
    const Table result;
    const Value stack = TakeRequested(result, request, player);
    // A null stack has no economy_id, so too few items end in the same refusal as an item without
    // contents.
    const auto contents = kContents.find(Dot::String("economy_id", stack, ""));
    if (contents == kContents.end()) return Handler::Refuse("The item can't be used");
    // The 64-bit type keeps the product below from overflowing: 300000 items of 10000 gold make
    // 3000000000, too much for an int.
    const int64_t times = Dot::Integer("num", request, 0);
    for (const Prize& prize : contents->second) GiveReward(result, player, prize.type, prize.id, prize.amount * times);
    return result;
}

Table Sell(const Table& request, const Table& player) {
    const Table result;
    const Value stack = TakeRequested(result, request, player);
    if (!stack) return Handler::Refuse("There are too few of the item");
    // The price is read as a double, so fractions count before the total is passed on: 3 items at
    // 0.5 give 1.5.
    Add(result, player, "gold", Dot::Double("price", stack, 0) * Dot::Integer("num", request, 0));
    return result;
}

/// Turns pieces into the materials that their data name.
Table Recycle(const Table& request, const Table& player) {
    const Table result;
    for (const Value& id : Dot::Array("inventoryIdList", request)) {
        const Value piece = TakeRequested(result, {{"inventoryId", id}, {"num", 1}}, player);
        // One piece that is missing or has no recycling data refuses the entire request, including
        // the pieces handled before it.
        if (!Dot::Find("recycle", piece)) return Handler::Refuse("This can't be recycled");
        for (const auto& [item, count] : Dot::Object("recycle", piece))
            AddItem(result, player, std::string(item), Dot::Integer("", count, 0));
    }
    return result;
}

/// Only developers add items like this.
Table AddForTest(const Table& request, const Table& player) {
    const Table result;
    AddItem(result, player, request["economyId"].ToText(), std::clamp(Dot::Integer("num", request, 1), 1, 999));
    return result;
}

int CountPurchases(const Table& player, const std::string& currency) {
    return Dot::Integer("limit_state.buy_limit." + currency + ".current", player, 0);
}

/// Exchanges diamonds for a currency, and stores the number of today's purchases.
Table Buy(const Table& player, const std::string& currency, int amount, int cost, int purchases) {
    // Stores the new count itself, not an increase, so callers pass the old count plus the
    // purchases made now.
    const Table result{{"limit_state", Table{{"buy_limit", Table{{currency, Table{{"current", purchases}}}}}}}};
    if (!Spend(result, player, "hc", cost)) return Handler::Refuse("Not enough diamonds");
    Add(result, player, currency, amount);
    return result;
}

Table BuyGold(const Table& request, const Table& player) {
    const int made = CountPurchases(player, "gold");
    // Between 1 and 10 purchases are made at once, and one if the request has no number.
    const int last = made + std::clamp(Dot::Integer("times", request, 1), 1, 10);
    List results;
    int gold = 0;
    int cost = 0;
    // Steps go on from the purchases already made. The price rises by 10 up to 50, and every third
    // step gives double gold. With 1 made, 2 requested and level 20, steps 2 and 3 cost 20 + 30
    // diamonds and give 1200 + 2400 gold.
    for (int step = made + 1; step <= last; ++step) {
        const int price = std::min(10 * step, 50);
        const int crit = step % 3 == 0 ? 2 : 1;
        const int gain = crit * (kGoldPerPurchase + kGoldPerLevel * Dot::Integer("level", player, 1));
        results.Add(Table{{"cost", price}, {"gain", gain}, {"crit", crit}});
        gold += gain;
        cost += price;
    }
    Table reply = Buy(player, "gold", gold, cost, last);
    // A refusal has no "res", so the list of single purchases is attached just to a successful
    // reply.
    if (reply["res"]) reply.Set("buy", Table{{"gold", results}});
    return reply;
}

Table BuyVigor(const Table&, const Table& player) {
    const int step = CountPurchases(player, "vigor") + 1;
    // Unlike the price of gold, this one has no upper limit: the third purchase costs 60 diamonds,
    // the tenth 200.
    return Buy(player, "vigor", kVigorPerPurchase, 20 * step, step);
}

Table GetBuyInfo(const Table&, const Table& player) {
    return {{"limit_state", player["limit_state"]}};
}

const Handler use("/gaminventory/useItem", Use);
const Handler sell("/gaminventory/sellItem", Sell);
const Handler recycle("/recycling/equipmentRecycle", Recycle);
const Handler debugAdd("/gaminventory/debugAdd", AddForTest);
const Handler buyGold("/userres/buyGold", BuyGold);
const Handler buyVigor("/userres/buyVigor", BuyVigor);
const Handler getBuyInfo("/userres/getBuyInfo", GetBuyInfo);

}  // namespace

}  // namespace practice
