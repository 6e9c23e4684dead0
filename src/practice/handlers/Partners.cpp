#include "core/json/Dot.h"
#include "practice/handlers/Rewards.h"

#include <algorithm>
#include <optional>

namespace practice {

namespace {

using namespace QZ;
using Rewards::GetPartnerExperience;

// Prices and ids from tables/Character.json.
constexpr int kStatIdBelowInfoId = 5000;
constexpr int kTopLevel = 60;
constexpr int kHolesPerStar = 10;
constexpr int kTopStar = 5;
constexpr int kShardsPerHole = 5;
constexpr int kShardsPerSummon = 30;
constexpr char kUpgradeItem[] = "1001";
constexpr int kItemsPerUpgrade = 5;
constexpr int kSkillLevelExp[] = {300,  500,   800,   1200,  1800,  3000,  5000,
                                  8000, 12000, 15000, 20000, 30000, 40000, 50000};

/// Returns the hero whose field has this value, or null.
Value FindHero(const Table& player, const char* field, const Value& value) {
    for (const auto& [id, hero] : Dot::Object("heroStats", player)) {
        if (Dot::String(field, hero, "") == value.ToText()) return hero;
    }
    return {};
}

Table ChangeHero(const Value& hero, const Table& changes) {
    return {{Dot::String("id", hero, ""), changes}};
}

/// Returns the changed inventory after using some of an item; empty if there aren't enough.
std::optional<Table> Spend(const Table& player, const std::string& item, int count) {
    for (const auto& [id, stack] : Dot::Object("inventory", player)) {
        const int left = Dot::Integer("num", stack, 0) - count;
        if (Dot::String("economy_id", stack, "") != item || left < 0) continue;
        return Table{{id, left > 0 ? Value(Table{{"num", left}}) : Value()}};
    }
    return std::nullopt;
}

Table LevelUp(const Table& request, const Table& player) {
    const Value hero = FindHero(player, "id", request["heroId"]);
    if (!hero) return Handler::Refuse("There is no such partner");
    const int levels = std::clamp(Dot::Integer("level", request, 1), 1, kTopLevel);
    const int level = std::min(Dot::Integer("stat.level", hero, 1) + levels, Dot::Integer("level", player, 1));
    const int cost = GetPartnerExperience(level) - Dot::Integer("stat.xp", hero, 0);
    const int left = Dot::Integer("res.buddy-xp.v", player, 0) - cost;
    if (cost <= 0 || left < 0) return Handler::Refuse("The partner can't gain a level");
    return {{"heroStats", ChangeHero(hero, {{"stat", Table{{"level", level}, {"xp", GetPartnerExperience(level)}}}})},
            {"res", Table{{"buddy-xp", Table{{"v", left}}}}}};
}

Table Upgrade(const Table& request, const Table& player) {
    const Value hero = FindHero(player, "id", request["heroId"]);
    const auto inventory = Spend(player, kUpgradeItem, kItemsPerUpgrade);
    if (!hero || !inventory) return Handler::Refuse("Not enough materials");
    const Table awake{{"level", Dot::Integer("stat.awake.level", hero, 0) + 1}};
    return {{"heroStats", ChangeHero(hero, {{"stat", Table{{"awake", awake}}}})}, {"inventory", *inventory}};
}

Table StarUp(const Table& request, const Table& player) {
    const Value hero = FindHero(player, "character_id", request["characterId"]);
    const int star = Dot::Integer("star", hero, 0);
    const int holes = Dot::Integer("starhole", hero, 0);
    if (!hero || (holes >= kHolesPerStar && star >= kTopStar)) return Handler::Refuse("The partner can't gain a star");
    if (holes >= kHolesPerStar) return {{"heroStats", ChangeHero(hero, {{"star", star + 1}, {"starhole", 0}})}};

    const auto inventory = Spend(player, Dot::String("template_id", hero, ""), kShardsPerHole);
    if (!inventory) return Handler::Refuse("Not enough shards");
    return {{"heroStats", ChangeHero(hero, {{"starhole", holes + 1}})}, {"inventory", *inventory}};
}

Table BreakSkill(const Table& request, const Table& player) {
    const Value hero = FindHero(player, "id", request["heroId"]);
    if (!hero) return Handler::Refuse("There is no such partner");
    const std::string skill = request["skillId"].ToText();
    const int fed = std::clamp(Dot::Integer("exp", request, 0), 0, 100000);
    const int xp = Dot::Integer("stat.skill_info." + skill + ".xp", hero, 0) + fed;
    int level = 1;
    int needed = 0;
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
    const auto inventory = Spend(player, ToText(statId), kShardsPerSummon);
    if (!inventory || FindHero(player, "character_id", infoId)) return Handler::Refuse("The partner can't be summoned");

    Table skills;
    for (const char* skill : {"11001", "11002", "11003"}) skills.Set(skill, Table{{"level", 1}, {"xp", 0}});
    const Table stat{{"level", 1}, {"xp", 0}, {"awake", Table{{"level", 0}}}, {"skill_info", skills}};
    const Table hero{{"id", statId},  {"template_id", statId}, {"character_id", infoId}, {"type", "buddy"}, {"star", 1},
                     {"starhole", 0}, {"stat", stat}};
    const Table changes{{"heroStats", ChangeHero(hero, hero)}, {"inventory", *inventory}};
    return {{"@async", List{Table{{"component", "ZVPartnerDataManager"}, {"message", "sync"}, {"payload", changes}}}}};
}

const Handler levelUp("/herostats/levelUpToBuddy", LevelUp);
const Handler upgrade("/herostats/awakeBuddy", Upgrade);
const Handler starUp("/herostats/starUp", StarUp);
const Handler breakSkill("/herostats/skillBreakToBuddy", BreakSkill);
const Handler summon("/herostats/summonBuddy", Summon);

}  // namespace

}  // namespace practice
