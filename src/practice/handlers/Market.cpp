/*
 * Serves the trade password, the talent market, coin exports and football bets. The handlers keep
 * nothing between calls: they read the player table and reply with the parts that change, under
 * the paths where a later request looks for them, such as practiceAccount.bets or dorinorders.
 * Balances in replies are new totals, not differences. Buying, exporting and betting check the
 * password first, so modifyTradePass must have set one before. Offers and matches aren't stored
 * but computed from their number and the player's times, which makes separate requests agree on
 * them.
 */
#include "core/json/Dot.h"
#include "engine/frame/Task.h"
#include "practice/Handler.h"

#include <algorithm>
#include <array>
#include <string>

namespace practice {

using namespace QZ;

namespace {

/// No SMS is sent. This code is always correct.
constexpr char kSmsCode[] = "123456";
constexpr int kExportsAllowed = 8;
// An order for exactly this amount is accepted.
constexpr int kSmallestExport = 50;
constexpr int kHour = 3600;

// The time in seconds comes from the player table, not from the clock, so the checks within one
// request agree on it.
int64_t Now(const Table& player) {
    return Dot::Long("now", player, 0);
}

// The shape of an entry under "res". The value is the whole new balance.
Table Balance(const char* name, double value) {
    return {{name, Table{{"v", value}}}};
}

// The trade password

/// Returns the error code for a wrong password; empty if the password is correct.
std::string CheckPassword(const Table& request, const char* field, const Table& player) {
    const std::string known = Dot::String("practiceAccount.tradePassword", player, "");
    // This must come before the comparison: a request without the field reads as "", which would
    // match a password that was never set.
    if (known.empty()) return "notSet";
    return Dot::String(field, request, "") == known ? "" : "passErr";
}

// The client comes here in steps. "init" asks whether a password exists, "rcode" checks the SMS
// code alone, and any other state checks the code again and stores the new password.
const Handler modifyTradePass("/miner/modifyTradePass", [](const Table& request, const Table& player) -> Table {
    const std::string state = Dot::String("state", request, "");
    const std::string fault = CheckPassword(request, "oldpass", player);
    // Answered before the code is checked, as this step just needs to know which form to show. A
    // wrong or absent old password still means "modify".
    if (state == "init") return {{"@result", fault == "notSet" ? "create" : "modify"}};
    if (Dot::String("rcode", request, "") != kSmsCode) return {{"@result", "rcode err"}};
    if (state == "rcode") return {};
    // "notSet" may pass, since a player who creates the first password has no old one to give.
    if (fault == "passErr") return {{"@result", fault}};
    // The client only asks whether "tradepass" exists.
    return {{"@result", Table()},
            {"practiceAccount", Table{{"tradePassword", request["pass"]}}},
            {"player", Table{{"tradepass", true}}}};
});

// The market

constexpr int kFirstOffer = 901;
// The position in this array fixes the rest of the offer. Seven names make the ids 901 to 907.
constexpr std::array kOfferNames{"Tilda", "Ulric", "Vesna", "Wendel", "Xanthe", "Yorick", "Zora"};

/// Null if the miner isn't on sale.
Value FindOffered(int id, const Table& player) {
    const int n = id - kFirstOffer;
    // A miner that the player owns is no longer offered, so buying one takes it off the market
    // without any further record.
    if (n < 0 || n >= std::ssize(kOfferNames) || Dot::Find("miners." + ToText(id), player)) return {};
    // Spreads the levels from 2 to 13 without repeats. For id 903, n is 2, which gives level 12,
    // title 4, a price of 285 and a diamond power of 198.
    const int level = n * 5 % 14 + 2;
    // The one item of an offered miner that is unlocked and charged. It has no diamond power, so
    // GetPower returns just the miner's own.
    const Table hammer{{"id", 1}, {"unLock", true}, {"charge", 1}, {"power", Table{{"diamond", 0}}}};
    return Table{{"id", id},
                 {"name", kOfferNames[n]},
                 {"owner", 11 + n},
                 {"level", level},
                 {"title", level / 4 + 1},
                 {"buyPrice", 45 + level * 20},
                 {"part", Table{{"Face", n % 4 + 1}, {"Hat", n * 3 % 4 + 1}, {"Body", n % 3 + 1}, {"Weapon", 1}}},
                 {"power", Table{{"gold", 0.002 * (level + 4)}, {"diamond", 30 + level * 14}}},
                 {"equips", Table{{"chuizi", hammer}, {"yifu", Table{{"id", 2}}}, {"xiezi", Table{{"id", 3}}}}}};
}

/// The miner's own power with that of the charged gear.
double GetPower(const Value& miner) {
    double power = Dot::Double("power.diamond", miner, 0);
    for (const auto& [name, gear] : Dot::Object("equips", miner, Table())) {
        // Any charge above zero counts in full. Miner 601, as made in Mine.cpp, has 42 of its own
        // and 30 from its charged chuizi, so 72; its two locked items add nothing.
        if (Dot::Bool("unLock", gear, false) && Dot::Double("charge", gear, 0) > 0)
            power += Dot::Double("power.diamond", gear, 0);
    }
    return power;
}

// Used for the market's own miners and for those the player puts on sale, so both kinds of entry
// have the same fields.
Table MakeOffer(const Value& miner, int price, int64_t since) {
    return {{"mid", Dot::Find("id", miner)},
            {"name", Dot::Find("name", miner)},
            {"level", Dot::Find("level", miner)},
            {"title", Dot::Find("title", miner)},
            {"computePower", GetPower(miner)},
            {"salePrice", price},
            {"shelfTime", since}};
}

// The entry is keyed by the miner's id as the request gives it. takeBack sends null under the same
// key that sellMiner filled.
Table ChangeShelf(const Table& request, const Value& offer) {
    return {{"selfShelf", Table{{"list", Table{{Dot::String("mid", request, ""), offer}}}}}};
}

const Handler getMarket("/miner/getTalentMarketData", [](const Table&, const Table& player) -> Table {
    List offers;
    for (int n = 0; n < std::ssize(kOfferNames); ++n) {
        // Shelf times are relative to now: the first miner has been on offer for 12 hours, the
        // last for 6.
        if (const Value miner = FindOffered(kFirstOffer + n, player))
            offers.Add(MakeOffer(miner, Dot::Integer("buyPrice", miner, 0), Now(player) - (12 - n) * kHour));
    }
    return {{"talentsMarket", Table{{"list", offers}}}, {"selfShelf", Dot::Object("selfShelf", player)}};
});

const Handler getMiner("/miner/getMinerInfoById", [](const Table& request, const Table& player) -> Table {
    // The same lookup as in the list, so an id that is unknown or already bought is refused.
    const Value miner = FindOffered(Dot::Integer("mid", request, 0), player);
    return miner ? Table{{"minerInfo", miner}} : Handler::Refuse("This miner is no longer on offer.");
});

const Handler buyMiner("/miner/buyMinerFromTalentMarket", [](const Table& request, const Table& player) -> Table {
    if (const auto fault = CheckPassword(request, "password", player); !fault.empty()) return Handler::Fail(fault);
    // FindOffered may return null, which becomes an empty table here; the missing "id" then
    // reveals it.
    Table miner = Dot::Object("", FindOffered(Dot::Integer("mid", request, 0), player), Table());
    if (!miner.Contains("id")) return Handler::Fail("ID_MINER_NOT_EXIST");
    const double cash = Dot::Double("res.cash.v", player, 0) - Dot::Integer("buyPrice", miner, 0);
    // Cash that exactly covers the price is enough.
    if (cash < 0) return Handler::Refuse("Not enough cash.");
    miner.Set("owner", Dot::Find("user.uid", player));
    // The full miner is sent, since the player has had no entry for it until now.
    return {{"miners", Table{{miner["id"].ToText(), miner}}}, {"res", Balance("cash", cash)}};
});

const Handler sellMiner("/miner/launchMinerToTalentMarket", [](const Table& request, const Table& player) -> Table {
    if (const auto fault = CheckPassword(request, "password", player); !fault.empty()) return Handler::Fail(fault);
    const Value miner = Dot::Find("miners." + Dot::String("mid", request, ""), player);
    const int price = Dot::Integer("salePrice", request, 0);
    // The price may not be below buyPrice, which rises with each level and title paid for in
    // Mine.cpp.
    if (!miner || price < Dot::Integer("buyPrice", miner, 0)) return Handler::Fail("ID_MINER_PRICE_WRONG");
    // The miner stays among the player's miners and no cash moves; the reply just adds the shelf
    // entry.
    return ChangeShelf(request, MakeOffer(miner, price, Now(player)));
});

const Handler takeBack("/miner/offTheShelfFromTalentMarket",
                       [](const Table& request, const Table&) { return ChangeShelf(request, Value()); });

// Exports

int CountExportsLeft(const Table& player) {
    // Cancelled orders count too, because cancelExport keeps them in the list. Three orders of any
    // state leave five.
    return kExportsAllowed - static_cast<int>(Dot::Array("dorinorders", player).Size());
}

const Handler exportTimes("/miner/getExportTimes", [](const Table&, const Table& player) -> Table {
    return {{"dorinorderCount", CountExportsLeft(player)}};
});

const Handler exportHistory("/miner/exportDorinHistory", [](const Table&, const Table& player) -> Table {
    return {{"dorinorders", Dot::Array("dorinorders", player)}};
});

const Handler exportCoins("/miner/exportDorin", [](const Table& request, const Table& player) -> Table {
    if (const auto fault = CheckPassword(request, "password", player); !fault.empty()) return Handler::Fail(fault);
    const double amount = Dot::Double("count", request, 0);
    const double left = Dot::Double("res.diamond.v", player, 0) - amount;
    // Comes before the balance check, so a request for 20 coins gets this error even if the player
    // has just 10. It also stops negative amounts, which would raise the balance.
    if (amount < kSmallestExport) return Handler::Fail("dorinLimit," + ToText(kSmallestExport));
    if (left < 0) return Handler::Refuse("Not enough coins.");
    if (CountExportsLeft(player) <= 0) return Handler::Fail("monthLimit");

    const List older = Dot::Array("dorinorders", player);
    List orders;
    // The newest order comes first. Its id is the number of orders so far plus one, which stays
    // unique because orders are never taken out of the list.
    orders.Add(Table{{"id", older.Size() + 1},
                     {"address", Dot::String("player.cardNum", player, "")},
                     {"state", "init"},
                     {"amount", amount},
                     {"inittime", "Today"}});
    for (const Value& order : older) orders.Add(order);
    return {{"dorinorders", orders}, {"res", Balance("diamond", left)}};
});

/// Gives the coins back.
const Handler cancelExport("/miner/cancelDorinOrder", [](const Table& request, const Table& player) -> Table {
    if (!CheckPassword(request, "password", player).empty()) return Handler::Fail("passErr");
    double coins = Dot::Double("res.diamond.v", player, 0);
    List orders;
    for (const Value& order : Dot::Array("dorinorders", player)) {
        // The "-" keeps a request without orderId from matching an order that has no id. The state
        // check makes a second cancellation of the same order give nothing back.
        const bool isMeant = Dot::String("id", order, "") == Dot::String("orderId", request, "-") &&
                             Dot::String("state", order, "") == "init";
        if (isMeant) coins += Dot::Double("amount", order, 0);
        // The copy takes the new state over the old fields, and the order in the player table
        // stays untouched.
        orders.Add(isMeant ? Dot::DeepCopy(Table{{"state", "cancel"}}, order) : order);
    }
    return {{"dorinorders", orders}, {"res", Balance("diamond", coins)}};
});

// Bets

struct Fixture {
    const char* team1;
    const char* icon1;
    const char* team2;
    const char* icon2;
    bool isOpenDraw;
    // Must be one of the keys of GetOdds, because claimBet looks up the player's stake under this
    // name.
    const char* result;
    // The goals of team1 and team2, in this order.
    const char* score;
};

constexpr Fixture kFixtures[] = {
    {"Sunfield", "Team_Yellow", "Redcliff", "Team_Red", true, "team2", "0|3"},
    {"Bluewater", "Team_Blue", "Greenvale", "Team_Green", true, "team1", "2|1"},
    {"Greenvale", "Team_Green", "Sunfield", "Team_Yellow", false, "team2", "1|2"},
    {"Redcliff", "Team_Red", "Bluewater", "Team_Blue", true, "draw", "1|1"},
};

/// The first match that ends after the player's first login, and the hours until then. A match ends each day.
constexpr int kFirstMatch = 23;
// Counted from the start of the hour of the first login, so the real wait is between four and five
// hours.
constexpr int kFirstHours = 5;
constexpr int kDayHours = 24;
/// Two matches are open at a time.
constexpr int kOpenHours = 2 * kDayHours;
// How long after the end of a match its winnings stay locked.
constexpr int kReviewHours = 3;

int64_t GetEnd(int64_t match, const Table& player) {
    // Whole hours make the matches end on the hour. With a first login at 7300 seconds, begin is
    // 2, so match 23 ends at hour 7 and match 24 at hour 31.
    const int64_t begin = Dot::Long("practiceAccount.created", player, 0) / kHour;
    return (begin + kFirstHours + (match - kFirstMatch) * kDayHours) * kHour;
}

// The odds are the same for each match. The keys also serve placeBet as the list of valid sides.
Table GetOdds() {
    return {{"team1", 1.85}, {"draw", 3.2}, {"team2", 3.6}};
}

const Fixture& GetFixture(int match) {
    // The fixtures repeat every four matches: 23 takes the last one, 24 the first.
    return kFixtures[size_t(match) % std::size(kFixtures)];
}

Table Describe(int match, const Table& player) {
    const Fixture& fixture = GetFixture(match);
    const int64_t end = GetEnd(match, player);
    // Until then the result fields stay empty, so the client doesn't learn the outcome while bets
    // are open. getBets also takes an empty result to mean that the match isn't over.
    const bool isOver = end <= Now(player);
    return {{"id", match},
            {"matchId", match},
            {"start", end - kOpenHours * kHour},
            {"end", end},
            {"getTs", end + kReviewHours * kHour},
            {"teamName1", fixture.team1},
            {"icon1", fixture.icon1},
            {"teamName2", fixture.team2},
            {"icon2", fixture.icon2},
            {"result", isOver ? fixture.result : ""},
            {"matchResult", isOver ? fixture.result : ""},
            {"originResult", isOver ? fixture.score : ""},
            {"theOdds", GetOdds()},
            {"isOpenDraw", fixture.isOpenDraw}};
}

Value FindBet(const std::string& matchId, const Table& player) {
    return Dot::Find("practiceAccount.bets." + matchId, player);
}

// Pairs the change to a bet with the new coin balance, so stake or winnings and the bet's record
// travel in one reply.
Table ChangeBet(const std::string& matchId, const Table& changes, double coins) {
    return {{"practiceAccount", Table{{"bets", Table{{matchId, changes}}}}}, {"res", Balance("diamond", coins)}};
}

const Handler getMatches("/footballlottery/getBettingLotteryList", [](const Table&, const Table& player) -> Table {
    const int64_t sinceFirst = Now(player) - GetEnd(kFirstMatch, player);
    // Before the first end, the next match is 23. This needs its own case since division rounds
    // towards zero and would give 24 there. 30 hours after that end, 30 / 24 is 1, so the next one
    // is 25.
    const int next = kFirstMatch + (sinceFirst < 0 ? 0 : 1 + static_cast<int>(sinceFirst / (kDayHours * kHour)));
    // The two open ones, and the last two.
    List matches;
    for (const int match : {next, next + 1, next - 1, next - 2}) matches.Add(Describe(match, player));
    return {{"@result", matches}};
});

const Handler getBets("/footballlottery/getMyLotteryList", [](const Table&, const Table& player) -> Table {
    List bets;
    for (const auto& [id, bet] : Dot::Object("practiceAccount.bets", player)) {
        const Table match = Describe(Dot::Integer("", id, 0), player);
        // The bet's fields are laid over the match, which gives the client both in one entry.
        Table entry = Dot::Object("", Dot::DeepCopy(bet, match));
        // A bet on a finished match is shown as "open". This is set in the reply alone; the stored
        // state remains "bet" until claimBet changes it.
        const bool isOpen = entry["statue"].ToText() == "bet" && !entry["result"].ToText().empty();
        if (isOpen) entry.Set("statue", "open");
        bets.Add(entry);
    }
    return {{"@result", bets}};
});

const Handler placeBet("/footballlottery/bet", [](const Table& request, const Table& player) -> Table {
    if (!CheckPassword(request, "passCode", player).empty()) return Handler::Fail("passcode wrong");
    const int match = Dot::Integer("matchId", request, 0);
    const int64_t end = GetEnd(match, player);
    // A missing matchId reads as 0 and fails here. Betting opens 48 hours before the end and
    // closes at the very second of the end.
    if (match < kFirstMatch || Now(player) >= end || Now(player) < end - kOpenHours * kHour)
        return Handler::Fail("not in bet time");
    const std::string side = Dot::String("betResult", request, "");
    const int amount = Dot::Integer("amount", request, 0);
    const double left = Dot::Double("res.diamond.v", player, 0) - amount;
    // An amount below 1 must not get through, as a negative stake would add coins.
    if (amount < 1 || !GetOdds().Contains(side)) return Handler::Fail("invalid amount");
    if (left < 0) return Handler::Fail("insufficient DORIN");
    // Stakes on the same side add up: 5 coins after an earlier 10 make 15, while the balance drops
    // by just the new 5.
    const double before = Dot::Double("bet." + side + ".a", FindBet(ToText(match), player), 0);
    const Table stake{{"a", before + amount}, {"odds", Dot::Double(side, GetOdds(), 1)}};
    return ChangeBet(ToText(match), {{"statue", "bet"}, {"bet", Table{{side, stake}}}}, left);
});

const Handler claimBet("/footballlottery/getReward", [](const Table& request, const Table& player) -> Table {
    const int match = Dot::Integer("matchId", request, 0);
    const Value bet = FindBet(ToText(match), player);
    if (!bet) return Handler::Fail("no win_amount");
    // Without this mark, the same winnings could be claimed again.
    if (Dot::String("statue", bet, "") == "got") return Handler::Fail("already got");
    if (Now(player) < GetEnd(match, player) + kReviewHours * kHour) return Handler::Fail("not in GetRewardTime");
    // The stake on the winning side. A player who bet on another side has none and gets the same
    // error as one who didn't bet.
    const Value stake = Dot::Find(std::string("bet.") + GetFixture(match).result, bet);
    if (!stake) return Handler::Fail("no win_amount");
    // The stake was taken when the bet was placed, so this product is the whole payout: 10 coins
    // on a draw at 3.2 bring 32.
    const double winnings = Dot::Double("a", stake, 0) * Dot::Double("odds", stake, 0);
    const double coins = Dot::Double("res.diamond.v", player, 0) + winnings;
    Table result = ChangeBet(ToText(match), {{"statue", "got"}}, coins);
    // The client ignores data in this reply, so the balance is sent as a push message with it.
    const Table message{{"component", "DataLookupLumoxManager"},
                        {"message", "sync"},
                        {"payload", Table{{"res", Balance("diamond", coins)}}}};
    result.Set("@async", List{Value(message)});
    return result;
});

}  // namespace

}  // namespace practice
