/*
 * Runs the player's mine: getting and improving miners, placing them on roads, collecting coins
 * and gold, and visiting other mines. A handler reads the player table and replies with the
 * changed parts; helpers such as Increase add to that reply through the shared Table handle. Where
 * cash is due, the reply is built first and passed to Pay, which adds the new balance or drops the
 * reply for an error, so no change goes out unpaid. Stealing depends on an earlier visit, whose
 * coins it looks up in the player table. The array at the end ties request paths to functions.
 */
#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "engine/base/system/DateTime.h"
#include "engine/base/text/Format.h"
#include "practice/handlers/Rewards.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace practice {

namespace {

using namespace QZ;

// Prices and limits from tables/Miners.json.
constexpr int kMinerPrice = 50;
constexpr int kShieldPrice = 20;
constexpr int kShieldSeconds = 8 * 3600;
constexpr int kLevelsPerTitle = 4;
// Indexed by the current title minus one, so a miner can rise from title 1 up to title 5.
constexpr std::array kTitlePrices{40, 80, 150, 300};
constexpr double kStolenShare = 0.1;

// The order matters: MakeMiner unlocks the first item, and Promote uses the current title as the
// index of the next one.
constexpr std::array kGear{"chuizi", "yifu", "xiezi"};
// The cash for charging one item from 0 to 1.
constexpr double kFullChargeFee = 4;
// Uncollected coins the pool may hold before Produce stops adding more.
constexpr size_t kMostCoins = 8;

// Daily tasks
constexpr char kCoinTask[] = "3001";
constexpr char kMinerTask[] = "3003";
constexpr char kVisitTask[] = "7001";

// Reads the clock at each call, whereas CollectGold takes "now" from the player table.
int64_t Now() {
    return DateTime::UtcNow().ToUnixSeconds();
}

Table Balance(const char* name, double value) {
    return {{name, Table{{"v", value}}}};
}

/// Takes the price from the player's cash and returns the reply, or returns the error if there isn't enough.
Table Pay(const Table& player, double price, const std::string& error, Table reply) {
    const double left = Dot::Double("res.cash.v", player, 0) - price;
    // The reply with its changes is dropped here and the client gets the error alone. A price of 0
    // passes, which ChargeGear relies on.
    if (left < 0) return Handler::Fail(error);
    reply.Set("res", Balance("cash", left));
    return reply;
}

// Writes the new total, not the difference. The sum starts from the player table, so a second call
// for the same path in one reply would lose the first amount.
void Increase(const Table& reply, const Table& player, const std::string& path, double amount) {
    Rewards::Put(reply, path, Dot::Double(path, player, 0) + amount);
}

// Miners

Value FindMiner(const Table& request, const Table& player) {
    return Dot::Find("miners." + Dot::String("mid", request, ""), player);
}

// The changes may be a few fields or, as in GetMiner, the whole miner.
Table ChangeMiner(const Value& miner, const Table& changes) {
    return {{"miners", Table{{Dot::String("id", miner, ""), changes}}}};
}

// Everything follows from the id, so the same id gives the same miner on each visit. 601 becomes
// "Quill" with a diamond power of 42.
Table MakeMiner(int id, int64_t owner) {
    constexpr std::array kNames{"Kip", "Lorna", "Mungo", "Nessa", "Orin", "Petra", "Quill"};
    Table gear;
    for (int slot = 0; slot < std::ssize(kGear); ++slot) {
        // Just the first item starts unlocked and charged. The diamond power falls from 30 to 20
        // and 10 along the slots.
        gear.Set(kGear[slot], Table{{"id", slot + 1},
                                    {"unLock", slot == 0},
                                    {"charge", slot == 0 ? 1 : 0},
                                    {"power", Table{{"gold", 0.002}, {"diamond", 30 - 10 * slot}}}});
    }
    return {{"id", id},
            {"name", kNames[id % kNames.size()]},
            {"owner", owner},
            {"level", 1},
            {"title", 1},
            {"buyPrice", kMinerPrice},
            {"part", Table{{"Face", id % 4 + 1}, {"Hat", id / 2 % 4 + 1}, {"Body", id % 3 + 1}, {"Weapon", 1}}},
            {"power", Table{{"gold", 0.01}, {"diamond", 35 + id % 11}}},
            {"equips", gear}};
}

Table GiveMiner(const Table&, const Table& player) {
    // Takes the first free id from 601 on: with 601 and 602 present, the new miner is 603.
    int id = 601;
    while (Dot::Find("miners." + ToText(id), player)) ++id;
    return {{"miners", Table{{ToText(id), MakeMiner(id, Dot::Long("user.uid", player, 0))}}}};
}

Table BuyMiner(const Table& request, const Table& player) {
    // The same miner as from the free route, but Pay replaces the reply with an error if the cash
    // is short.
    return Pay(player, kMinerPrice, "CreateMiner:player cash not enough", GiveMiner(request, player));
}

Table GetMiner(const Table& request, const Table& player) {
    const Value miner = FindMiner(request, player);
    return miner ? ChangeMiner(miner, Dot::Object("", miner)) : Handler::Fail("EquipmentCharge:no miner info");
}

// What the player pays is added to buyPrice, which sellMiner in Market.cpp takes as the lowest
// selling price.
Table Strengthen(const Value& miner, int power, int price) {
    return {{"power", Table{{"diamond", Dot::Integer("power.diamond", miner, 0) + power}}},
            {"buyPrice", Dot::Integer("buyPrice", miner, 0) + price}};
}

Table LevelUp(const Table& request, const Table& player) {
    const Value miner = FindMiner(request, player);
    const int level = Dot::Integer("level", miner, 0);
    // Title 1 allows levels up to 4, title 2 up to 8. An unknown miner has level 0 and title 0, so
    // it fails here as well.
    if (level >= kLevelsPerTitle * Dot::Integer("title", miner, 0))
        return Handler::Fail("minerLevelUp:already upgrade level limit");
    // Going from level 3 to 4 costs 10.
    const int price = 4 + 2 * level;
    Table changes = Strengthen(miner, 10, price);
    changes.Set("level", level + 1);
    const Table reply = ChangeMiner(miner, changes);
    // Counting before payment does no harm, since Pay drops this reply if the cash is short.
    Rewards::CountTowards(reply, player, kMinerTask);
    return Pay(player, price, "minerLevelUp:gold not enough", reply);
}

Table Promote(const Table& request, const Table& player) {
    const Value miner = FindMiner(request, player);
    const int title = Dot::Integer("title", miner, 0);
    // The miner must have reached the top level of its title, such as 8 for title 2. The lower
    // bound catches unknown miners, whose title reads as 0, and keeps the index below from going
    // negative.
    if (title < 1 || title > std::ssize(kTitlePrices) || Dot::Integer("level", miner, 0) < kLevelsPerTitle * title)
        return Handler::Refuse("This miner can't be promoted");
    const int price = kTitlePrices[title - 1];
    Table changes = Strengthen(miner, 20, price);
    changes.Set("title", title + 1);
    // Reaching title 2 unlocks "yifu" and title 3 "xiezi", both fully charged. Later titles bring
    // no gear.
    if (title < std::ssize(kGear)) changes.Set("equips", Table{{kGear[title], Table{{"unLock", true}, {"charge", 1}}}});
    return Pay(player, price, "minerUpgrade:cash not enough", ChangeMiner(miner, changes));
}

/// The fee and the result of charging the gear in the request, or all unlocked gear if the request names none.
struct Charge {
    Charge(const Table& request, const Table& player) {
        for (const auto& [id, miner] : Dot::Object("miners", player)) {
            Table charged;
            for (const auto& [name, gear] : Dot::Object("equips", miner)) {
                const bool isMeant =
                    Dot::String("mid", request, id) == id && Dot::String("name", request, name) == name;
                if (!isMeant || !Dot::Bool("unLock", gear, false)) continue;
                // Just the missing part is paid for: an item at 0.25 costs 3, a full one nothing.
                fee += kFullChargeFee * (1 - Dot::Double("charge", gear, 0));
                charged.Set(name, Table{{"charge", 1}});
            }
            if (!charged.Empty()) miners.Set(id, Table{{"equips", charged}});
        }
    }

    double fee = 0;
    // Has the shape of "miners" in a reply and holds just the gear that is charged.
    Table miners;
};

Table QuoteCharge(const Table& request, const Table& player) {
    // Uses the same calculation as ChargeGear, so the quote and the bill follow one rule.
    return {{"chargeFee", Charge(request, player).fee}};
}

Table ChargeGear(const Table& request, const Table& player) {
    const Charge charge(request, player);
    const Table reply{{"miners", charge.miners}};
    // Full gear is still listed in the result but costs nothing, and charging it doesn't count for
    // the task.
    if (charge.fee > 0) Rewards::CountTowards(reply, player, kMinerTask);
    return Pay(player, charge.fee, "EquipmentCharge:cash not enough", reply);
}

// The roads and the mine

/// Puts a miner at the position in the request. 0 removes the miner there.
Table Place(const Table& request, const Table& player, int minerId) {
    constexpr int kMostPositions = 4;
    const int roadNumber = Dot::Integer("roadNumber", request, -1);
    const int position = Dot::Integer("position", request, -1);
    // A new list, so that setting a road below doesn't change the one in the player table.
    List roads(Dot::Array("player.mineRoad", player).Items());
    // Missing numbers read as -1 and are refused here.
    if (roadNumber < 0 || roadNumber >= int(roads.Size()) || position < 0 || position >= kMostPositions)
        return Handler::Refuse("The mine has no such position");

    std::vector<Value> ids = Dot::Array("miners", roads[roadNumber]).Items();
    // Positions in between become 0, which means free: putting a miner at position 2 of a road
    // with one miner leaves position 1 empty.
    if (std::ssize(ids) <= position) ids.resize(position + 1, 0);
    // Removal skips this check, so clearing an empty position succeeds.
    if (minerId != 0 && ids[position].ToNumber() != 0) return Handler::Refuse("This position is taken");
    ids[position] = minerId;
    roads.Set(roadNumber, Table{{"miners", List(ids)}});
    // Lists go out whole, so the unchanged roads are included.
    return {{"player", Table{{"mineRoad", roads}}}};
}

Table Enter(const Table& request, const Table& player) {
    const Value miner = FindMiner(request, player);
    // Without this check the id would read as 0, and Place would clear the position instead of
    // filling it.
    if (!miner) return Handler::Refuse("There is no such miner");
    Table reply = Place(request, player, Dot::Integer("id", miner, 0));
    // A refusal must go back as it is, before the miner and task changes are added to it.
    if (reply.Contains("@error")) return reply;
    reply.Set("miners", ChangeMiner(miner, {{"hasWorked", true}})["miners"]);
    // The only task for the mine's next level that isn't done yet requires a fifth working miner.
    reply.Set("tasks", Table{{"7102", Table{{"state", "completed"}, {"event_count", Table{{"current_num", 5}}}}}});
    Rewards::CountTowards(reply, player, kMinerTask);
    return reply;
}

Table EnlargeMine(const Table&, const Table& player) {
    const int level = Dot::Integer("player.level", player, 0) + 1;
    // The mine stops at level 10. Until then, task 7102 must not be running, and Enter reports it
    // as completed.
    if (level > 10 || Dot::String("tasks.7102.state", player, "") == "running")
        return Handler::Fail("playerLevelUp:wrong condition");
    return {
        {"player", Table{{"level", level}, {"resLimit", Table{{"diamond", 2000 * level}, {"gold", 20000 * level}}}}}};
}

Table BuyShield(const Table&, const Table& player) {
    // A shield that is still active is extended: with three hours left, the new end is eleven
    // hours away. An expired one starts from now.
    const int64_t end = std::max(Now(), Dot::Long("player.shield", player, 0)) + kShieldSeconds;
    // The limit is on the time left, not on the number of purchases.
    if (end > Now() + 7 * 86400) return Handler::Fail("buyShield:already max days");
    return Pay(player, kShieldPrice, "buyShield:player cash not enough", {{"player", Table{{"shield", end}}}});
}

/// Where the server notes what the player earns today.
std::string GetReportPath() {
    // Ends with a dot, so callers append the field, such as "mined". GetDailyStatistics reads the
    // notes back by the same day number.
    return Format("practiceMine.reports.{0}.", Time::GetDaysFromY2K());
}

Table GetDailyStatistics(const Table& request, const Table& player) {
    constexpr int kMostDays = 31;
    // The bounds keep the subtraction and the loop counter below from overflowing, whatever the
    // request holds.
    const int last = std::clamp(Dot::Integer("end", request, 0), 0, 100'000);
    Table days;
    // Keeps the reply small however early the start is: days 0 to 9000 shrink to 8969 to 9000.
    for (int day = std::max(Dot::Integer("start", request, 0), last - kMostDays); day <= last; ++day) {
        const Value& report = Dot::Find("practiceMine.reports." + ToText(day), player);
        double mined = Dot::Double("mined", report, 0), stolen = Dot::Double("stolen", report, 0);
        double sold = 0, invited = 0;
        // Adds made-up earnings that depend on the day alone, so asking again gives the same
        // figures. Day 9000 gets 31 mined, 0 stolen, 12 sold and 1.5 invited, 44.5 in total.
        if (Dot::Bool("practiceMine.hasPast", player, false)) {
            mined += 24 + day * 5 % 13;
            stolen += day % 4 * 1.25;
            sold = day % 9 == 0 ? 12 : 0;
            invited = 1.5;
        }
        // Clients never ask again for days with this mark.
        const bool isOver = day < Time::GetDaysFromY2K();
        days.Set(ToText(day), Table{{"cached", isOver},
                                    {"mineOutput", mined},
                                    {"stealFromFriend", stolen},
                                    {"sellMinerInTalentMarket", sold},
                                    {"spreadPlayers", invited},
                                    {"todayTotalDiamond", mined + stolen + sold + invited}});
    }
    return {{"minestat", Table{{"daily", days}}}};
}

// Coins

Table PoolOf(const List& coins) {
    return {{"producePool", Table{{"produceData", coins}}}};
}

/// Each request, except the first of a session, adds another coin.
Table Produce(const Table&, const Table& player) {
    List coins(Dot::Array("player.producePool.produceData", player).Items());
    const int polls = Dot::Integer("player.coinPolls", player, 0);
    // The fourth request has polls at 3 and adds coin 103 with a count of 2.25. Counts run from
    // 1.5 to 3.
    if (polls > 0 && coins.Size() < kMostCoins)
        coins.Add(Table{{"id", 100 + polls}, {"count", 1.5 + polls % 7 * 0.25}});
    Table changes = PoolOf(coins);
    // Goes up even if the pool is full, so a later coin doesn't get the id of one that still
    // waits.
    changes.Set("coinPolls", polls + 1);
    return {{"player", changes}};
}

Table Collect(const Table& request, const Table& player) {
    const List ids = Dot::Array("didArray", request);
    double mined = 0;
    List left;
    size_t found = 0;
    for (const Value& coin : Dot::Array("player.producePool.produceData", player)) {
        // Ids are compared as text, so numbers and strings in the request both match.
        const auto isThis = [&](const Value& id) { return id.ToText() == Dot::String("id", coin, ""); };
        if (std::ranges::none_of(ids, isThis)) {
            left.Add(coin);
            continue;
        }
        mined += Dot::Double("count", coin, 0);
        ++found;
    }
    // All or nothing: an unknown id, or the same id given twice, leaves found below the number of
    // ids. An empty request passes and collects nothing.
    if (found != ids.Size()) return Handler::Fail("collectDiamond:no produce info");
    const Table reply{{"player", PoolOf(left)},
                      {"res", Balance("diamond", Dot::Double("res.diamond.v", player, 0) + mined)}};
    Increase(reply, player, "player.totalMineData.totalHistoryDiamond", mined);
    // The same amount goes to the lifetime total and to today's report, from which
    // GetDailyStatistics takes it.
    Increase(reply, player, GetReportPath() + "mined", mined);
    Rewards::CountTowards(reply, player, kCoinTask, int(found));
    return reply;
}

/// The gold that the working miners dig in a second. The client doesn't count the shoes, either.
double GetGoldRate(const Table& player) {
    double rate = 0;
    for (const Value& road : Dot::Array("player.mineRoad", player)) {
        for (const Value& id : Dot::Array("miners", road)) {
            // A free position holds 0, for which there is no miner, so it adds nothing. A new
            // miner digs 0.012 a second: 0.01 itself and 0.002 with its chuizi.
            const Value& miner = Dot::Find("miners." + id.ToText(), player);
            rate += Dot::Double("power.gold", miner, 0);
            for (const char* gear : {"equips.chuizi", "equips.yifu"}) {
                const Value& equipment = Dot::Find(gear, miner);
                if (Dot::Double("charge", equipment, 0) > 0) rate += Dot::Double("power.gold", equipment, 0);
            }
        }
    }
    return rate;
}

/// Credits what was dug since the last time, up to the limit of the mine.
Table CollectGold(const Table&, const Table& player) {
    const int64_t now = Dot::Long("now", player, 0);
    // Without an earlier collection the start is now, so the first call credits no time.
    const auto seconds = double(now - Dot::Long("player.goldCollected", player, now));
    // The fraction left from last time is added first, or frequent calls would lose gold. At 0.012
    // a second, 100 seconds give 1.2: 1 is credited and 0.2 kept.
    const double dug = Dot::Double("player.goldFraction", player, 0) + GetGoldRate(player) * seconds;
    const double before = Dot::Double("res.gold.v", player, 0), after = before + std::floor(dug);
    // With a limit of 20000, a balance of 19990 and 25 dug, the result is 20000. A balance already
    // above the limit stays as it is, and without a limit the full amount counts.
    const double balance = std::max(before, std::min(after, Dot::Double("player.resLimit.gold", player, after)));
    const Table mine{{"goldCollected", now}, {"goldFraction", dug - std::floor(dug)}};
    const Table reply{{"gold", balance}, {"res", Balance("gold", balance)}, {"player", mine}};
    // Gold cut off by the limit doesn't enter the lifetime total.
    Increase(reply, player, "player.totalMineData.totalHistoryGold", balance - before);
    return reply;
}

// Visits

std::string GetTheftPath(const std::string& owner, const Value& coin) {
    // Both the check and the note in Steal go through this path: coin 2 of owner 5 is
    // "thefts.5_2".
    return Format("thefts.{0}_{1}", owner, coin);
}

bool HasStolen(const Table& player, const std::string& owner, const Value& coin) {
    return Dot::Bool(GetTheftPath(owner, coin), player, false);
}

Table Visit(const Table& request, const Table& player) {
    const int64_t owner = Dot::Long("tuid", request, 0);
    Table miners;
    // The roads below refer to these four ids, so the two must be changed together.
    for (int id = 901; id <= 904; ++id) miners.Set(ToText(id), MakeMiner(id, owner));
    List coins;
    for (const Table& coin :
         {Table{{"id", 1}, {"count", 14.5}}, Table{{"id", 2}, {"count", 12.5}}, Table{{"id", 3}, {"count", 23}},
          Table{{"id", 4}, {"count", 18}, {"protectTime", Now() + 755}}}) {
        // The coins are made anew at each visit, so those already taken must be left out here.
        if (!HasStolen(player, ToText(owner), coin["id"])) coins.Add(coin);
    }
    Table mine = PoolOf(coins);
    mine.Set("uid", owner);
    mine.Set("level", 8);
    mine.Set("mineRoad",
             List{Table{{"miners", List{901, 902}}}, Table{{"miners", List{903}}}, Table{{"miners", List{904}}}});
    const Table reply{{"visitPlayer", Table{{"player", mine}, {"miners", miners}}}};
    Rewards::CountTowards(reply, player, kVisitTask);
    return reply;
}

/// Stealing the second coin of a mine brings twice the normal amount.
Table Steal(const Table& request, const Table& player) {
    const int id = Dot::Integer("did", request, 0);
    const std::string owner = Dot::String("tuid", request, "");
    // The coins from the last visit still include one stolen since then, so the note has to be
    // checked first.
    if (HasStolen(player, owner, id)) return Handler::Fail("stealMine:already steal");
    for (const Value& coin : Dot::Array("visitPlayer.player.producePool.produceData", player)) {
        if (Dot::Integer("id", coin, 0) != id) continue;
        // Visit protects the fourth coin for 755 seconds, counted anew from each visit.
        if (Dot::Long("protectTime", coin, 0) > Now()) return Handler::Fail("stealMine:produce hs been protected");
        const int rate = id == 2 ? 2 : 1;
        // The second coin holds 12.5, so the player gets 2.5; the first holds 14.5 and brings
        // 1.45.
        const double stolen = Dot::Double("count", coin, 0) * kStolenShare * rate;
        const double balance = Dot::Double("res.diamond.v", player, 0) + stolen;
        const Table result{{"stealRate", rate}, {"res", Balance("diamond", balance)}};
        Increase(result, player, GetReportPath() + "stolen", stolen);
        Rewards::Put(result, GetTheftPath(owner, id), true);
        return result;
    }
    return Handler::Fail("stealMine:no produce info");
}

// Some functions serve two paths: addMinerLife just returns the miner, and both charging paths
// differ in what the request names. Leaving a road is Place with miner 0.
const Handler handlers[] = {
    {"/miner/getMiner", GiveMiner},
    {"/miner/buyMinerFromShop", BuyMiner},
    {"/miner/getMyMinerInfoById", GetMiner},
    {"/miner/addMinerLife", GetMiner},
    {"/miner/GetPlayerMinerDataByUpdateWork", [](auto&, auto& player) { return Table{{"miners", player["miners"]}}; }},
    {"/miner/minerLevelUp", LevelUp},
    {"/miner/minerUpgrade", Promote},
    {"/miner/calcChargeFee", QuoteCharge},
    {"/miner/equipmentCharge", ChargeGear},
    {"/miner/equipmentChargeOneKey", ChargeGear},
    {"/miner/minerEntering", Enter},
    {"/miner/minerLeaving", [](auto& request, auto& player) { return Place(request, player, 0); }},
    {"/miner/playerLevelUp", EnlargeMine},
    {"/miner/buyShield", BuyShield},
    {"/miner/getDailyStatistics", GetDailyStatistics},
    {"/miner/cyclicalOutputDiamond", Produce},
    {"/miner/collectDiamond", Collect},
    {"/miner/collectGold", CollectGold},
    {"/Miner/visitPlayerMine", Visit},
    {"/miner/stealMine", Steal},
};

}  // namespace

}  // namespace practice
