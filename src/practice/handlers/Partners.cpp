/*
 * These handlers let partners grow and join the player. Each looks up the partner in "heroStats"
 * and builds a table with just the changed fields. Where there is a price, Spend or TakeItem adds
 * the payment to that same table, so growth and cost reach the player together. A refusal returns
 * in its place, and the prepared changes are dropped.
 */
#include "practice/handlers/Rewards.h"

#include <algorithm>

namespace practice {

namespace {

using namespace QZ;
using namespace Rewards;

// Prices and ids from tables/Character.json.
constexpr int kTopLevel = 60;
// A whole star takes 10 holes of 5 shards, so 50 shards.
constexpr int kHolesPerStar = 10;
constexpr int kTopStar = 5;
constexpr int kShardsPerHole = 5;
constexpr int kShardsPerSummon = 30;
constexpr char kUpgradeItem[] = "1001";
constexpr int kItemsPerUpgrade = 5;
// Each number is the experience from one level to the next, not a total. The 14 steps make 15 the
// highest skill level.
constexpr int kSkillLevelExp[] = {300,  500,   800,   1200,  1800,  3000,  5000,
                                  8000, 12000, 15000, 20000, 30000, 40000, 50000};

/// Returns the hero whose field has this value, or null.
Value FindHero(const Table& player, const char* field, const Value& value) {
    // Values are compared as text, so a number in the request matches an id stored as a string.
    for (const auto& [id, hero] : Dot::Object("heroStats", player)) {
        if (Dot::String(field, hero, "") == value.ToText()) return hero;
    }
    return {};
}

Table ChangeHero(const Value& hero, const Table& changes) {
    return {{Dot::String("id", hero, ""), changes}};
}

Table LevelUp(const Table& request, const Table& player) {
    const Value hero = FindHero(player, "id", request["heroId"]);
    if (!hero) return Handler::Refuse("There is no such partner");
    const int levels = std::clamp(Dot::Integer("level", request, 1), 1, kTopLevel);
    // The request may ask for more than the limit allows: level 10 with 3 more levels and a limit
    // of 12 gives 12.
    const int level = std::min(Dot::Integer("stat.level", hero, 1) + levels, GetPartnerLevelLimit(player, hero));
    // The price is the total experience of the new level less what the partner has. With 1000
    // needed and 250 present, it is 750.
    const int cost = GetPartnerExperience(level) - Dot::Integer("stat.xp", hero, 0);
    const Table stat{{"level", level}, {"xp", GetPartnerExperience(level)}};
    const Table result{{"heroStats", ChangeHero(hero, {{"stat", stat}})}};
    // A partner already at the limit has a cost of 0 or less, which is refused before anything is
    // spent.
    if (cost <= 0 || !Spend(result, player, "buddy-xp", cost)) return Handler::Refuse("The partner can't gain a level");
    return result;
}

Table Upgrade(const Table& request, const Table& player) {
    const Value hero = FindHero(player, "id", request["heroId"]);
    const Table awake{{"level", Dot::Integer("stat.awake.level", hero, 0) + 1}};
    const Table result{{"heroStats", ChangeHero(hero, {{"stat", Table{{"awake", awake}}}})}};
    // The partner is tested first, so an unknown one costs no items.
    if (!hero || !TakeItem(result, player, kUpgradeItem, kItemsPerUpgrade))
        return Handler::Refuse("Not enough materials");
    return result;
}

Table StarUp(const Table& request, const Table& player) {
    const Value hero = FindHero(player, "character_id", request["characterId"]);
    const int star = Dot::Integer("star", hero, 0);
    const int holes = Dot::Integer("starhole", hero, 0);
    if (!hero || (holes >= kHolesPerStar && star >= kTopStar)) return Handler::Refuse("The partner can't gain a star");
    // Filling the last hole doesn't raise the star. The next request does, at no cost, and empties
    // the holes, so a star takes eleven requests.
    if (holes >= kHolesPerStar) return {{"heroStats", ChangeHero(hero, {{"star", star + 1}, {"starhole", 0}})}};

    const Table result{{"heroStats", ChangeHero(hero, {{"starhole", holes + 1}})}};
    // The shards of a partner are items with its template id.
    if (!TakeItem(result, player, Dot::String("template_id", hero, ""), kShardsPerHole))
        return Handler::Refuse("Not enough shards");
    return result;
}

Table BreakSkill(const Table& request, const Table& player) {
    const Value hero = FindHero(player, "id", request["heroId"]);
    if (!hero) return Handler::Refuse("There is no such partner");
    const std::string skill = request["skillId"].ToText();
    const int fed = std::clamp(Dot::Integer("exp", request, 0), 0, 100000);
    const int xp = Dot::Integer("stat.skill_info." + skill + ".xp", hero, 0) + fed;
    int level = 1;
    int needed = 0;
    // The level is worked out anew from all the experience. With 900, the sums 300 and 800 are
    // reached but 1600 isn't, so the level is 3.
    for (const int span : kSkillLevelExp) {
        needed += span;
        if (xp >= needed) ++level;
    }
    const Table skills{{skill, Table{{"level", level}, {"xp", xp}}}};
    return {{"heroStats", ChangeHero(hero, {{"stat", Table{{"skill_info", skills}}}})}};
}

Table Summon(const Table& request, const Table& player) {
    const int infoId = std::max(Dot::Integer("characterId", request, 0), 0);
    const int statId = infoId - kStatIdBelowInfoId;
    const Table changes;
    // Ownership is tested before the shards are taken, so a second summon of the same partner
    // costs nothing.
    if (FindHero(player, "template_id", statId) || !TakeItem(changes, player, ToText(statId), kShardsPerSummon))
        return Handler::Refuse("The partner can't be summoned");

    AddPartner(changes, player, infoId);
    // The payment and the new partner travel together in this message, and the direct answer has
    // no other changes.
    return {{"@async", List{Table{{"component", "ZVPartnerDataManager"}, {"message", "sync"}, {"payload", changes}}}}};
}

const Handler levelUp("/herostats/levelUpToBuddy", LevelUp);
const Handler upgrade("/herostats/awakeBuddy", Upgrade);
const Handler starUp("/herostats/starUp", StarUp);
const Handler breakSkill("/herostats/skillBreakToBuddy", BreakSkill);
const Handler summon("/herostats/summonBuddy", Summon);

}  // namespace

}  // namespace practice
