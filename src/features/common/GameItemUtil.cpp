/*
 * Turns an item's id and type into its icon, name and quality, and counts what the player owns.
 * Both public look-ups go through LookUp, which picks a table by type, while the style decides
 * between slot and award variants. They then add the type, and GetIconNameLvlWithColor also wraps
 * the name in markup. Counts are read from the player's data at each call, so there is no cache to
 * refresh. fillAwardHooks plugs these look-ups into the award messages.
 */
#include "features/common/GameItemUtil.h"

#include "content/texts/Formats.h"
#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Global.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "features/common/items/UIGameItem.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "playerdata/wings/WingManager.h"
#include "service/Hooks.h"
#include "shell/util/values/Awards.h"

#include <algorithm>

namespace game {

using namespace QZ;

namespace {

constexpr int32_t kWingOwnedMessage = 902195;

struct Quality {
    std::string_view level;
    const char* markup;
    Colour colour;
};

// From level 2 up, markup and colour are the same value: 81F732 is 129, 247, 50. Level 1 is grey
// in markup but white as a Colour. The first entry also serves as the fallback in GetQuality.
constexpr Quality kQualities[] = {
    {"1", "[9F9F9F]{0}[-]", GameItemColor::Color1}, {"2", "[81F732]{0}[-]", GameItemColor::Color2},
    {"3", "[2F8FF2]{0}[-]", GameItemColor::Color3}, {"4", "[DF49F3]{0}[-]", GameItemColor::Color4},
    {"5", "[EFD145]{0}[-]", GameItemColor::Color5}, {"6", "[F53838]{0}[-]", GameItemColor::Color6},
};

const Quality& GetQuality(std::string_view level) {
    // Levels are compared as text, so "0", an empty string and "7" all get the entry for "1".
    const auto* found = std::ranges::find(kQualities, level, &Quality::level);
    return found == std::end(kQualities) ? kQualities[0] : *found;
}

/// Plain is for item slots, Award for award messages.
enum class Style { Plain, Award };

// An unknown item still gets a valid quality. Its empty icon and name are what tells callers that
// nothing was found, and the other look-ups here follow the same rule.
IconNameLvl LookUpBagItem(const std::string& id) {
    const auto item = EconemyTemplateManager::Instance().GetItem(id);
    if (!item) return {.lvl = "1"};
    return {.icon = item->IconId, .name = item->Name, .lvl = ToText(item->QualityLevel)};
}

IconNameLvl LookUpHero(std::string id, const char* iconTail) {
    const auto& heroes = CharacterTemplateManager::Instance();
    // The id "1" stands for the player's own hero and must be replaced before the tables are
    // searched. That is why the id is taken by value.
    if (id == "1") id = GameItemUtil::GetProfessionHeroInfoId();
    // The id can belong to a hero info or to a hero stat, and the info is tried first. A stat
    // leads to its info through character_id and gets quality "0", which has no frame, while a
    // direct info id gets "2".
    const bool isInfoId = heroes.HasHeroInfo(id);
    const auto stat = isInfoId ? nullptr : heroes.GetHeroStat(id);
    if (!isInfoId && !stat) return {.lvl = "2"};

    const auto info = isInfoId ? heroes.GetHeroInfo(id) : heroes.GetHeroInfo(stat->character_id);
    if (!info) return {.lvl = "2"};
    return {.icon = info->icon + iconTail, .name = info->name, .lvl = isInfoId ? "2" : "0"};
}

// The first three have the same quality in both styles. The rest differ: "cash" is "3" in a slot
// but "1" in an award message, because the Award return comes before its test.
const char* GetResourceQuality(std::string_view id, Style style) {
    if (id == "hc") return "4";
    if (id == "gold") return "2";
    if (id == "vigor") return "6";
    if (style == Style::Award) return "1";
    if (id == "cash") return "3";
    return id == "diamond" ? "4" : "1";
}

IconNameLvl LookUpResource(std::string_view id, const char* quality) {
    return {.icon = BalanceResourceUtil::GetResIcon(id), .name = BalanceResourceUtil::GetResName(id), .lvl = quality};
}

IconNameLvl LookUpFashionShard(const std::string& id) {
    const auto model = EconemyTemplateManager::Instance().GetFashionModelInfo(id);
    if (!model) return {.lvl = "5"};
    return {.icon = model->PatchIcon, .name = Localizer::AddTail(model->Name, "ID_FASHION_SHARD"), .lvl = "5"};
}

IconNameLvl LookUpWing(const std::string& id) {
    const auto model = EconemyTemplateManager::Instance().GetWingModelInfo(id);
    if (!model) return {.lvl = "5"};
    return {.icon = model->Icon, .name = model->Name, .lvl = "5"};
}

IconNameLvl LookUpAnimal(const std::string& id, Style style) {
    const auto number = ParseInt32(id);
    // An id that isn't a number is treated like an animal missing from the table.
    const auto animal = number ? EconemyTemplateManager::Instance().GetAnimalInfo(*number) : nullptr;
    if (!animal) return {.lvl = "1"};
    // Slots show one level more than the table holds: a Quality of 2 becomes "3" for Plain and
    // stays "2" for Award. The sum is made in 64 bits so that adding 1 can't overflow a 32-bit
    // value.
    const int64_t quality = int64_t(animal->Quality) + (style == Style::Plain ? 1 : 0);
    return {.icon = animal->Icon, .name = animal->Name, .lvl = ToText(quality)};
}

IconNameLvl ShardOf(IconNameLvl whole, const char* tailId) {
    // A missing name must stay empty. With the tail added, a failed look-up would pass for a found
    // item.
    if (!whole.name.empty()) whole.name = Localizer::AddTail(whole.name, tailId);
    return whole;
}

IconNameLvl LookUp(const std::string& id, std::string_view type, Style style) {
    if (type == UIGameItem::TYPE_GAMINVENTORY) return LookUpBagItem(id);
    if (type == UIGameItem::TYPE_HERO) return LookUpHero(id, style == Style::Award ? "_Main" : "");
    // Shards use the "_Main" icon in both styles, whereas a whole hero uses it only for Award.
    if (type == UIGameItem::TYPE_HEROSHARD) return ShardOf(LookUpHero(id, "_Main"), "ID_HERO_SHARD_FIX");
    if (type == UIGameItem::TYPE_RES) return LookUpResource(id, GetResourceQuality(id, style));
    // The id is ignored here, as it is for VIP points, since the type alone determines the
    // resource.
    if (type == UIGameItem::TYPE_DONATE) return LookUpResource(BalanceResourceUtil::AllianceDonateName, "6");
    if (type == UIGameItem::TYPE_FASHIONSHARD) return LookUpFashionShard(id);
    if (type == UIGameItem::TYPE_ANIMALSHARD) return ShardOf(LookUpAnimal(id, style), "ID_FASHION_SHARD");
    // Only Plain gets past this line. For Award, a wing has no icon or name and quality "1",
    // though Plain would give it "5".
    if (style == Style::Award) return {.lvl = "1"};

    if (type == UIGameItem::TYPE_VIPPOINT) return LookUpResource(BalanceResourceUtil::VipPoint, "6");
    if (type == UIGameItem::TYPE_WING) return LookUpWing(id);
    if (type == UIGameItem::TYPE_ANIMAL) return LookUpAnimal(id, style);
    return {.lvl = "1"};
}

const Lumox::HubStart fillAwardHooks("GameItemUtil", [](const Lumox::Config&) {
    GameUtils::GetAwardHooks().getName = [](const ShowItemData& award) {
        const std::string name = GameItemUtil::GetIconNameLvlWithColor(award.id, award.type).name;
        // The Award style has no names for wings, animals and VIP points.
        return name.empty() ? GameItemUtil::GetNameWithColor(award.id, award.type) : name;
    };
});

}  // namespace

int32_t GameItemUtil::GetInventoryItemNum(std::string_view ItemID) {
    int64_t count = 0;
    for (const auto& [inventoryId, entry] : Dot::Object("inventory", GetPlayerData())) {
        if (Dot::String("economy_id", entry, "") != ItemID) continue;
        if (Dot::String("location", entry, "") == "bag_items") count += Dot::Integer("num", entry, 0);
    }
    // The sum is kept in 64 bits and limited only at the end: two stacks of 2,000,000,000 give
    // 2,147,483,647, and a negative sum gives 0.
    return int32_t(std::clamp<int64_t>(count, 0, INT32_MAX));
}

int32_t GameItemUtil::GetInventoryItemNum(int32_t ItemID) {
    return GetInventoryItemNum(ToText(ItemID));
}

int32_t GameItemUtil::GetItemAlreadyHave(const std::string& id, std::string_view type) {
    if (type == UIGameItem::TYPE_GAMINVENTORY) return GetInventoryItemNum(id);
    if (type == UIGameItem::TYPE_HERO) return GameBuddyUtil::GetHeroAlreadyHave(id);
    if (type == UIGameItem::TYPE_HEROSHARD) return GameBuddyUtil::GetHeroShardAlreadyHave(id);
    if (type == UIGameItem::TYPE_RES) return BalanceResourceUtil::GetResValue(id);
    if (type == UIGameItem::TYPE_WING) return WingManager::GetWingNum(id);
    return 0;
}

bool GameItemUtil::GetItemIsCanBuy(const std::string& id, std::string_view type, int32_t& messageId) {
    // Only wings are limited to one. A hero that the player already has still passes. messageId is
    // written in both cases, so callers needn't initialise it.
    const bool isOwnedWing = type == UIGameItem::TYPE_WING && GetItemAlreadyHave(id, type) > 0;
    messageId = isOwnedWing ? kWingOwnedMessage : 0;
    return !isOwnedWing;
}

IconNameLvl GameItemUtil::GetIconNameLvl(const std::string& id, const std::string& type) {
    IconNameLvl look = LookUp(id, type, Style::Plain);
    // LookUp leaves the type empty. It is set here even if nothing was found, so the result still
    // tells what was asked for.
    look.type = type;
    return look;
}

IconNameLvl GameItemUtil::GetIconNameLvlWithColor(const std::string& id, const std::string& type) {
    IconNameLvl look = LookUp(id, type, Style::Award);
    look.type = type;
    // An empty name gets no markup, because fillAwardHooks tests for emptiness to decide whether
    // to try the Plain style.
    if (!look.name.empty()) look.name = Format(LvlToColorStr(look.lvl), look.name);
    return look;
}

// Uses the Plain style, and wraps even an empty name: an unknown type gives "[9F9F9F][-]", not an
// empty string.
std::string GameItemUtil::GetNameWithColor(const std::string& id, const std::string& type) {
    const IconNameLvl look = GetIconNameLvl(id, type);
    return Format(LvlToColorStr(look.lvl), look.name);
}

std::string GameItemUtil::LvlToColorStr(std::string_view lvl) {
    return GetQuality(lvl).markup;
}

Colour GameItemUtil::LvlToColor(std::string_view lvl) {
    return GetQuality(lvl).colour;
}

std::string GameItemUtil::GetProfessionHeroInfoId() {
    return Dot::String("character_id", GetPlayerData(), "");
}

int32_t GameItemUtil::ToHeroInfoId(std::string_view id) {
    // Text that isn't a number becomes 0, which the overload returns unchanged because it replaces
    // only 1.
    return ToHeroInfoId(ParseInt32(id).value_or(0));
}

int32_t GameItemUtil::ToHeroInfoId(int32_t id) {
    return id == 1 ? ParseInt32(GetProfessionHeroInfoId()).value_or(0) : id;
}

int32_t GameBuddyUtil::GetHeroAlreadyHave(std::string_view id) {
    // Entries without a character_id read as an empty string, so an empty id would match them.
    if (id.empty()) return 0;
    for (const auto& [heroId, hero] : Dot::Object("heroStats", GetPlayerData())) {
        // An entry alone doesn't mean ownership; it needs at least one star. A hero with star 0
        // and shard 15 gives 0 here and 15 in GetHeroShardAlreadyHave.
        if (Dot::String("character_id", hero, "") == id && Dot::Integer("star", hero, 0) > 0) return 1;
    }
    return 0;
}

int32_t GameBuddyUtil::GetHeroShardAlreadyHave(std::string_view id) {
    if (id.empty()) return 0;
    for (const auto& [heroId, hero] : Dot::Object("heroStats", GetPlayerData())) {
        // The first matching entry decides; shards aren't summed as bag stacks are.
        if (Dot::String("character_id", hero, "") == id) return Dot::Integer("shard", hero, 0);
    }
    return 0;
}

}  // namespace game
