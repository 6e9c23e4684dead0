/*
 * Handles changes to the player's identity, namely the hero and the name, and redeems a gift code.
 * Each handler checks the request first, then collects its changes in a result table, and a
 * refusal returns without that table, so nothing of it is kept. Prices go through Rewards::Spend,
 * which also writes the new balance into the result.
 */
#include "practice/Accounts.h"
#include "practice/handlers/AllianceData.h"
#include "practice/handlers/Rewards.h"

namespace practice {

using namespace QZ;

namespace {

/// The path of the hero that the player is. All others are partners.
std::string GetLeadHero(const Table& player) {
    for (const auto& [id, hero] : Dot::Object("heroStats", player)) {
        if (Dot::String("type", hero, "") == "hero") return "heroStats." + id;
    }
    // Used if no entry has the type "hero", so callers always get a path to write to.
    return "heroStats.101";
}

const Handler changeHero("/herostats/changeUserHeroTemplateId", [](const Table& request, const Table& player) -> Table {
    constexpr int kFreeChanges = 2, kPrice = 200;
    const Value& hero = request["characterId"];
    const int statTemplate = GetStatTemplate(hero.ToText());
    if (statTemplate == 0) return Handler::Refuse("There is no such hero.");
    const std::string lead = GetLeadHero(player);
    for (const auto& [id, partner] : Dot::Object("heroStats", player)) {
        // Clients show only one hero of each template.
        if ("heroStats." + id != lead && Dot::Integer("template_id", partner, 0) == statTemplate)
            return Handler::Refuse("You have this hero as a partner already.");
    }
    // The stored changeUserCost is the price of the next change, and this one pays what the
    // previous one stored. The first change stores 0, the second 200, so the third is the first to
    // cost diamonds.
    const int changes = Dot::Integer("changeUserNum", player, 0) + 1;
    const Table result{
        {"character_id", hero}, {"changeUserNum", changes}, {"changeUserCost", changes < kFreeChanges ? 0 : kPrice}};
    if (!Rewards::Spend(result, player, "hc", Dot::Integer("changeUserCost", player, 0)))
        return Handler::Refuse("Not enough diamonds");
    Rewards::Put(result, lead, Table{{"character_id", hero}, {"template_id", statTemplate}});
    return result;
});

/// Changes the name in the player's alliance and nation, too.
void TellRename(const Table& result, const Table& player, const Value& name) {
    const std::string uid = Dot::String("user.uid", player, "");
    if (Dot::String("nation.detail.king.uid", player, "") == uid) Rewards::Put(result, "nation.detail.king.name", name);
    const std::string member = "alliance.detailMembers." + uid;
    // A player without an entry among the members has no alliance to tell. The nation is done
    // before this, as it doesn't depend on it.
    if (!Dot::Find(member, player)) return;
    Table detail;
    // For anyone but the owner, detail stays empty, and the message leaves the owner's name alone.
    if (Dot::String("alliance.detail.ownerUid", player, "") == uid) detail.Set("ownerName", name);
    const Table members{{uid, alliance::With(player, member, {{"name", name}})}};
    Rewards::Tell(result, "AlliancesManager", "sync",
                  {{"alliance", Table{{"detail", detail}, {"detailMembers", members}}}});
}

/// The first change is free. The heroes' settings show a price in diamonds, and the mine's one in cash, but both send
/// the same request.
const Handler rename("/account/name", [](const Table& request, const Table& player) -> Table {
    constexpr int kCash = 100, kDiamonds = 300;
    // Despite its name, the flag is true once the first renaming is done. It is missing before
    // that, which makes the change free.
    const bool isFree = !Dot::Bool("user.isFirstRename", player, false);
    const Table result{{"name", request["name"]}, {"user", Table{{"name", request["name"]}, {"isFirstRename", true}}}};
    // Cash is tried before diamonds. Spend writes nothing when it returns false, so the failed try
    // with cash leaves no trace in the result.
    if (!isFree && !Rewards::Spend(result, player, "cash", kCash) && !Rewards::Spend(result, player, "hc", kDiamonds))
        return Handler::Refuse("You can't afford another name.");
    Rewards::Put(result, GetLeadHero(player) + ".name", request["name"]);
    TellRename(result, player, request["name"]);
    return result;
});

const Handler redeem("/giftcode/redeem", [](const Table& request, const Table& player) -> Table {
    constexpr int kUnknownCodeMessage = 902118, kUsedCodeMessage = 902119;
    if (request["code"].ToText() != "WELCOME500") return Handler::Fail(kUnknownCodeMessage);
    if (Dot::Bool("giftCodeUsed", player, false)) return Handler::Fail(kUsedCodeMessage);
    const Table result{{"giftCodeUsed", true}};
    Rewards::Add(result, player, "hc", 500);
    return result;
});

}  // namespace

}  // namespace practice
