/*
 * Reads the player's balances, levels and rank from the shared data that GetPlayerData returns,
 * and looks up how a currency is shown in a constant table. Nothing is cached, so each call sees
 * the data as it is at that moment. Most balance getters go through GetResValue, which builds a
 * path such as "res.gold.v" and caps the result. The display functions go through GetCurrency,
 * which answers unknown names with a default entry instead of failing.
 */
#include "gamedata/templates/economy/BalanceResourceUtil.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/maths/Clamp.h"
#include "gamedata/PlayerData.h"
#include "service/login/YQAuthenticator.h"

#include <algorithm>
#include <cmath>

namespace game::BalanceResourceUtil {

using namespace QZ;
using Lumox::YQAuthenticator;

namespace {

// The defaults have two uses: they fill the fields that a row of the table leaves out, and they
// make up the entry for unknown names. Changing one therefore changes several currencies at once.
// "vigor", for example, gives no id and so gets 1, the same as "hc", and "exp" gives no sprite and
// so gets the one of gold.
struct Currency {
    std::string_view name;
    int32_t id = 1;
    /// The id of its name, or a name that is the same in all languages.
    const char* text = "ID_RESOURCE_NAME_GOLD";
    /// Null if the currency has no icon.
    const char* icon = nullptr;
    const char* sprite = "Ty_Icon_Gold";
};

// Names are compared exactly, so "arena-gold" and "arena_gold" are separate rows: the first has id
// 5 and a name of its own, the second falls back to id 1 and the name of gold.
constexpr Currency currencies[] = {
    {"hc", 1, "ID_RESOURCE_NAME_HC", "Goods_Prop_1", "Ty_Icon_Diamonds"},
    {"gold", 2, "ID_RESOURCE_NAME_GOLD", "Goods_Gold"},
    {"training-rune", 3, "ID_RESOURCE_NAME_TRAIN"},
    {"alliance-donate", 4, "ID_RESOURCE_NAME_ALLIANCE_DONATE", "Goods_Alliance-Donate_Icon", "Ty_Icon_Bangpaigongxian"},
    {"arena-gold", 5, "ID_RESOURCE_NAME_ARENA_GOLD", "Ty_Icon_Jingjichang", "Ty_Icon_Jingjichang"},
    {"expedition-gold", 6, "ID_RESOURCE_NAME_EXPEDITION_GOLD", "Goods_Expedition-Gold_Icon", "Ty_Icon_Yuanzheng"},
    {"alliance-gold", 7, "ID_RESOURCE_NAME_ALLIANCE_GOLD", "Goods_Alliance-Gold_Icon", "Ty_Icon_Bangpai"},
    {"ladder-gold", 8, "ID_RESOURCE_NAME_LADDER_GOLD", "Ty_Icon_Tianti", "Ty_Icon_Tianti"},
    {"vippoint", 9, "ID_VIP_POINT", "Goods_Vip-Point_Icon"},
    {"exp", 10, "ID_RESOURCE_NAME_EXP", "Goods_Exp_Icon"},
    {.name = "vigor", .text = "ID_RESOURCE_NAME_VIGOR", .icon = "Goods_Vigor_Icon", .sprite = "Ty_Icon_Tili"},
    {.name = "cash", .text = "ID_Recharge_Monney", .icon = "Goods_Bill"},
    {.name = "diamond", .text = "USDT", .icon = "Goods_Dorin"},
    // These have names of their own: as "gold" they would mislead the player.
    {.name = "nation-gold", .text = "ID_RESOURCE_NAME_NATION_GOLD", .icon = "Goods_Prop_2", .sprite = "Ty_Icon_Guojia"},
    {.name = "hero-gold", .text = "ID_RESOURCE_NAME_HERO_GOLD", .sprite = "Ty_Icon_Yingxiong"},
    {.name = "arena_gold", .icon = "Ty_Icon_Jingjichang"},
    {.name = "ladder_gold", .icon = "Ty_Icon_Tianti"},
};

const Currency& GetCurrency(std::string_view name) {
    // It is static because the function returns a reference, which would dangle if this were an
    // ordinary local variable.
    static constexpr Currency unknown;
    const auto* found = std::ranges::find(currencies, name, &Currency::name);
    return found == std::end(currencies) ? unknown : *found;
}

int32_t Read(std::string_view path, int32_t otherwise = 0) {
    return Dot::Integer(path, GetPlayerData(), otherwise);
}

/// Reads a value that the server always sends, and logs an error if it is missing.
std::optional<int32_t> ReadTold(std::string_view path) {
    // The presence is checked first because Read alone gives 0 both for a missing value and for a
    // 0 that was sent.
    if (!Dot::Find(path, GetPlayerData()).IsNone()) return Read(path);
    Debug::LogError("SearchDataByID({0}) fail ", path);
    return std::nullopt;
}

}  // namespace

int32_t GetResValue(std::string_view name) {
    const std::string path = "res." + std::string(name) + ".v";
    // The amount is first read as a double because it can exceed what an int32 holds: 3e9 is above
    // 2147483647, so the result is that maximum and Read isn't called.
    const bool isTooMuch = Dot::Double(path, GetPlayerData(), 0) > INT32_MAX;
    return isTooMuch ? INT32_MAX : Read(path);
}

int32_t GetUserGold() {
    return GetResValue(GoldName);
}
int32_t GetUserDiamond() {
    return GetResValue(HcName);
}
int32_t GetUserDorin() {
    // This balance can have a fraction, so it is read as a floating-point number and then cut to a
    // whole one: 12.9 gives 12, and 1e20 gives the largest int32.
    return ClampToInt32(double(Dot::Single("res.diamond.v", GetPlayerData(), 0)));
}
int32_t GetUserCash() {
    return GetResValue("cash");
}
int32_t GetUserFood() {
    return GetResValue(FoodName);
}
int32_t GetUserOre() {
    return GetResValue(OreName);
}
int32_t GetUserVigor() {
    return GetResValue(VigorName);
}
int32_t GetUserVigorMax() {
    return Read("res.vigor.max");
}
int32_t GetUserAllianceGold() {
    return GetResValue(AllianceGoldName);
}
int32_t GetUserAllianceDonate() {
    return GetResValue(AllianceDonateName);
}
int32_t GetUserLadderGold() {
    return GetResValue(LadderGoldName);
}

int32_t GetUserLevel() {
    return Read("level", 1);
}
int32_t GetMinePlayerLevel() {
    return Read("player.level", 1);
}
int32_t GetChatLevel() {
    return Read("chat_level", 2);
}
std::string GetUserName() {
    return Dot::String("name", GetPlayerData(), "");
}
int32_t VipLevel() {
    return ReadTold("vip").value_or(0);
}
int32_t ChargeHc() {
    return ReadTold("vip_hc").value_or(0);
}
int32_t ArenaRank() {
    const auto rank = ReadTold("arena.info.rank");
    // The server counts from 0.
    return rank && *rank < INT32_MAX ? *rank + 1 : 0;
}

std::string GetUserPhone() {
    // The two parts are joined without a separator: "+66" and "812345678" give "+66812345678".
    return GetUserAreaCode() + GetUserPurePhone();
}
std::string GetUserPurePhone() {
    return YQAuthenticator::UserPhone();
}
std::string GetUserAreaCode() {
    return YQAuthenticator::UserAreaCode();
}

int32_t GetResID(std::string_view name) {
    return GetCurrency(name).id;
}
std::string GetResName(std::string_view name) {
    const std::string text = GetCurrency(name).text;
    // Only texts that start with "ID_" are looked up in the localized strings. "USDT" is returned
    // as it stands.
    return text.starts_with("ID_") ? Localizer::GetString(text) : text;
}
std::string GetResIcon(std::string_view name) {
    // An icon can be null for two reasons: the name is unknown, or its row has none, as with
    // "training-rune". Both log the error and get the same substitute.
    if (const char* icon = GetCurrency(name).icon) return icon;
    Debug::LogError("res_id error for id={0}", name);
    return "Goods_Prop_2";
}
std::string GetResSpriteName(std::string_view name) {
    return GetCurrency(name).sprite;
}

}  // namespace game::BalanceResourceUtil
