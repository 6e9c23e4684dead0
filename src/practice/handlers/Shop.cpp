/*
 * Runs the stores, the VIP gifts and the lottery. A store's offer is built by Restock, travels to
 * the client in the result, and is looked up again in the player's data when something is bought,
 * so the price is never taken from the request. Purchases and draws follow one order: work out the
 * price, let Spend take it or refuse, and only then add the rewards to the same result. Stores and
 * lottery draw on one fixed list of goods, which they step through by counters instead of chance,
 * so the outcome can be repeated.
 */
#include "core/json/JSON.h"
#include "gamedata/schema/Guide.h"
#include "practice/Tables.h"
#include "practice/handlers/Rewards.h"

#include <algorithm>
#include <span>
#include <string>

namespace practice {

using namespace QZ;
using namespace Rewards;

namespace {

// A stock that buy never lowers. It has to differ from 0, which means sold out.
constexpr int kUnlimited = -1;
constexpr int kRefreshPrice = 20;
constexpr int kHour = 3600;

// One offer. The price is in the currency of the store, except that Describe raises it for gold.
// The stock is how often it can be bought before the next refresh.
struct Good {
    const char* type;
    const char* id;
    int quantity;
    int price;
    int stock = 1;
};

constexpr Good kGoldPacks[] = {{"res", "gold", 10000, 30, kUnlimited},
                               {"res", "gold", 50000, 140, kUnlimited},
                               {"res", "gold", 120000, 320, kUnlimited}};
/// Each refresh shows the next goods of this list.
constexpr Good kGoods[] = {
    {"gaminventory", "1001", 10, 20}, {"gaminventory", "1061", 2, 35}, {"gaminventory", "6300", 5, 25, 3},
    {"gaminventory", "40011", 1, 60}, {"gaminventory", "1071", 3, 45}, {"gaminventory", "1006", 2, 40},
    {"gaminventory", "1002", 5, 30},  {"gaminventory", "1062", 1, 50}, {"gaminventory", "40021", 1, 60},
};
constexpr int kGoodsOnOffer = 6;
/// The forge sends players to the mystery store for these.
constexpr Good kWardRunes{"gaminventory", "1008", 2, 40, 3};

// Stores without a rule of their own use a currency named after them: "alliance" gives
// "alliance-gold".
std::string GetCurrency(const std::string& store) {
    if (store == "hm_gold") return "cash";
    if (store == "common") return "gold";
    if (store == "herobattle") return "hero-gold";
    return store == "mystery" ? "hc" : store + "-gold";
}

Table Describe(const Good& good, const std::string& currency) {
    // Prices in the list suit the rarer currencies, so a price of 20 becomes 500 in gold.
    const int price = currency == "gold" ? good.price * 25 : good.price;
    return {{"redeems", Table{{"type", good.type}, {"data", good.id}, {"quantity", good.quantity}}},
            {"spends", Table{{"type", "res"}, {"data", currency}, {"quantity", price}}},
            {"num", good.stock}};
}

Table Restock(const std::string& type, const Table& player) {
    // A store that was never stocked starts from the length of its name, so that stores don't all
    // begin with the same goods. For "common" the first round is 6 + 1 = 7.
    const int round = Dot::Integer("userShops." + type + ".round", player, static_cast<int>(type.size())) + 1;
    List goods;
    if (type == "hm_gold") {
        for (const Good& pack : kGoldPacks) goods.Add(Describe(pack, GetCurrency(type)));
    } else {
        if (type == "mystery") goods.Add(Describe(kWardRunes, GetCurrency(type)));
        // Each round starts two goods further on and wraps around at the end of the list. Round 7
        // starts at 14 % 9 = 5 and offers goods 5 to 8, then 0 and 1. In the mystery store, the
        // runes already take one of the six places.
        for (int i = 0; goods.Size() < kGoodsOnOffer; ++i)
            goods.Add(Describe(kGoods[(round * 2 + i) % std::size(kGoods)], GetCurrency(type)));
    }
    const int64_t now = Dot::Long("now", player, 0);
    // The next refresh falls on a full hour, more than two and at most three hours ahead. For a
    // time of 10,000 it is (2 + 3) * 3600 = 18,000.
    return {{"round", round},
            {"itemList", goods},
            {"discount", type == "mystery" ? 0.8 : 1},
            {"lastRefreshTime", now},
            {"nextRefreshTime", (now / kHour + 3) * kHour},
            {"refreshCost", Table{{"data", type == "common" ? "hc" : GetCurrency(type)}, {"quantity", kRefreshPrice}}}};
}

Table WithStore(const std::string& type, const Value& store) {
    return {{"userShops", Table{{type, store}}}};
}

const Handler getShopInfo("/shops/getShopInfo", [](const Table& request, const Table& player) {
    const std::string type = Dot::String("shopType", request, "");
    const Value& store = Dot::Find("userShops." + type, player);
    // A store that isn't there yet counts as refreshed at 0, so it is stocked on the first visit.
    const bool isFresh = Dot::Long("nextRefreshTime", store, 0) > Dot::Long("now", player, 0);
    return WithStore(type, isFresh ? store : Value(Restock(type, player)));
});

const Handler refresh("/shops/refresh", [](const Table& request, const Table& player) {
    const std::string type = Dot::String("shopType", request, "");
    const Table store = Restock(type, player);
    const Table result = WithStore(type, store);
    // The new goods are already in the result, but a refusal returns without it, so the old offer
    // stays.
    if (!Spend(result, player, Dot::String("refreshCost.data", store, ""), kRefreshPrice))
        return Handler::Refuse("You can't afford this.");
    return result;
});

const Handler buy("/shops/buy", [](const Table& request, const Table& player) -> Table {
    const std::string type = Dot::String("shopType", request, "");
    const List goods = Dot::Array("userShops." + type + ".itemList", player);
    // A copy, since Find can return a reference to its argument, which is temporary here.
    const Value good = Dot::Find(Dot::String("index", request, "none"), goods);
    const int price = Dot::Integer("spends.quantity", good, 0);
    const int stock = Dot::Integer("num", good, 0);
    // An unknown or missing index finds nothing and gives a stock of 0. The cost from the client
    // serves only to notice that it shows an outdated offer; a missing one becomes -1 and never
    // matches.
    if (stock == 0 || price != Dot::Integer("cost", request, -1)) return Handler::Fail("ID_STORE_DATA_OLD");

    const Table result = WithStore(type, Table{{"itemList", goods}});
    if (!Spend(result, player, Dot::String("spends.data", good, ""), price))
        return Handler::Refuse("You can't afford this.");
    GiveReward(result, player, Dot::String("redeems.type", good, ""), Dot::String("redeems.data", good, ""),
               Dot::Integer("redeems.quantity", good, 0));
    // Copies of a table share their content, so this changes the list that is already in the
    // result. It comes after Spend, so that a refused purchase doesn't lower the stock.
    if (stock != kUnlimited) Dot::Object("", good).Set("num", stock - 1);
    return result;
});

const Handler buyVipGift("/vip/buyGift", [](const Table& request, const Table& player) -> Table {
    constexpr int kPricePerLevel = 50;
    constexpr int kHighestLevel = 6;
    const int level = Dot::Integer("level", request, 0);
    if (level < 1 || level > kHighestLevel) return Handler::Refuse("There is no such gift.");
    if (Dot::Bool("vip_reward." + ToText(level), player, false))
        return Handler::Refuse("You have bought this gift already.");
    const Table result{{"vip_reward", Table{{ToText(level), true}}}};
    // The price grows with the level, from 50 to 300, while the gift is one item 1051 each time.
    if (!Spend(result, player, "hc", level * kPricePerLevel)) return Handler::Refuse("You can't afford this.");
    AddItem(result, player, "1051", 1);
    return result;
});

// The lottery

constexpr int kDrawsPerPartner = 10;
constexpr int kShardsForADouble = 10;

/// Returns the player's own hero or partner with this id in hero_infos; null if there is none.
Value FindHero(int infoId, const Table& player) {
    for (const auto& [id, hero] : Dot::Object("heroStats", player)) {
        // The heroes store the id of their stat template, so 15014 is looked up as 10014.
        if (Dot::Integer("template_id", hero, 0) == infoId - kStatIdBelowInfoId) return hero;
    }
    return {};
}

/// Returns the partners that the client lists as the contents of a chest for diamonds.
std::vector<int> GetPartners(const std::string& chest) {
    // The position in this list selects the row: "huo" has index 3 and gives 100104. A chest that
    // isn't listed gets index 5 and thus 100106.
    constexpr std::string_view kElements[] = {"jin", "mu", "shui", "huo", "tu"};
    // The row behind those of the elements belongs to the chest without one.
    const auto preview = 100101 + (std::ranges::find(kElements, chest) - std::begin(kElements));
    std::vector<int> partners;
    const EntityTables<VQ::DataCache::Guide> guide("Guide");
    for (const auto* row : *guide->Preview()) {
        if (row->Id() != preview) continue;
        for (const Value& item : Dot::Array("", JSON::Parse(GetString(row->Data())))) {
            if (Dot::String("t", item, "") != "hero") continue;
            // Some rows have the id of the stat template.
            const int id = Dot::Integer("d", item, 0);
            partners.push_back(id < 15000 ? id + kStatIdBelowInfoId : id);
        }
    }
    return partners;
}

const Handler draw("/lottery/draw", [](const Table& request, const Table& player) -> Table {
    constexpr int kFreeGoldDraws = 5;
    const std::string type = Dot::String("type", request, "");
    const bool isGold = type == "gold";
    // Any number other than 10 counts as a single draw.
    const int count = Dot::Integer("times", request, 1) == 10 ? 10 : 1;
    const int64_t now = Dot::Long("now", player, 0);
    const Value& pool = Dot::Find("lottery." + type, player);
    const int used = Dot::Integer("times", pool, 0);
    // The client counts the draws of all chests for diamonds together.
    const std::string counter = isGold ? "lottery.gold.total_times" : "lottery.hc.total_times";
    const int total = Dot::Integer(counter, player, 0);
    // Only single draws can be free, and only when the waiting time is over. For gold there is
    // also a limit of five, counted in "times", which paid draws don't raise.
    const bool isFree = count == 1 && now >= Dot::Long("next", pool, 0) && (!isGold || used < kFreeGoldDraws);

    const Table reply;
    // Ten draws cost as much as nine: 9000 gold or 252 diamonds.
    const int price = (isGold ? 1000 : 28) * (count == 10 ? 9 : 1);
    if (!isFree && !Spend(reply, player, isGold ? "gold" : "hc", price))
        return Handler::Refuse("You can't afford this.");
    AddItem(reply, player, isGold ? "6300" : "6301", count);
    Table changedPool{{"times", used + isFree}};
    // A paid draw leaves "next" out, so it doesn't postpone the next free one.
    if (isFree) changedPool.Set("next", now + (isGold ? 600 : 24 * kHour));

    const std::vector<int> partners = isGold ? std::vector<int>() : GetPartners(type);
    List result;
    // The number n continues the player's total. With 9 draws so far, the next one is number 10
    // and brings a partner.
    for (int n = total + 1; n <= total + count; ++n) {
        if (isGold || n % kDrawsPerPartner != 0) {
            // Steps of 4 through 9 goods meet each one once before any repeats: draws 1, 2 and 3
            // give goods 4, 8 and 3.
            const Good& good = kGoods[n * 4 % std::size(kGoods)];
            GiveReward(reply, player, good.type, good.id, good.quantity);
            result.Add(Table{{"type", good.type}, {"data", good.id}, {"quantity", good.quantity}});
            continue;
        }
        // Draw 10 gives the first partner of the chest, draw 20 the second, and so on, starting
        // over at the end.
        const int id = partners.at((n / kDrawsPerPartner - 1) % partners.size());
        // Looking at the player alone is enough: at most ten draws in a row contain a single
        // multiple of 10, so one request can't bring the same partner twice.
        const Value known = FindHero(id, player);
        if (known) GiveReward(reply, player, "heroshard", ToText(id), kShardsForADouble);
        else AddPartner(reply, player, id);
        // Clients recognise a partner whom the player has, but would present the player's own hero as a new partner.
        if (Dot::String("type", known, "") == "hero")
            result.Add(
                Table{{"type", "heroshard"}, {"data", GetShardItem(ToText(id))}, {"quantity", kShardsForADouble}});
        else result.Add(Table{{"type", "hero"}, {"data", ToText(id)}, {"quantity", 1}});
    }
    Put(reply, "lottery", Table{{type, changedPool}, {"result", result}});
    // Has to come after the line above, which replaces the whole "lottery" table and would discard
    // the counter.
    Put(reply, counter, total + count);
    return reply;
});

}  // namespace

}  // namespace practice
