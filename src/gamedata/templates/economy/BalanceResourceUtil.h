#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game {
struct ResourceContainer;
}

/// The player's balances, as the server last sent them, and the name and icons of each currency.
namespace game::BalanceResourceUtil {

inline constexpr char HcName[] = "hc";
inline constexpr char VigorName[] = "vigor";
inline constexpr char GoldName[] = "gold";
inline constexpr char FoodName[] = "food";
inline constexpr char OreName[] = "ore";
inline constexpr char ArenaGoldName[] = "arena-gold";
inline constexpr char ExpeditionGoldName[] = "expedition-gold";
inline constexpr char AllianceGoldName[] = "alliance-gold";
inline constexpr char AllianceDonateName[] = "alliance-donate";
inline constexpr char LadderGoldName[] = "ladder-gold";
inline constexpr char TrainingRune[] = "training-rune";
inline constexpr char VipPoint[] = "vippoint";

/// How much of a currency the player has, by its name. These return at most the largest int32.
int32_t GetResValue(std::string_view name);
int32_t GetUserGold();
int32_t GetUserDiamond();
/// The coins that the mine digs, as a whole number. Its currency is named "diamond", while diamonds are "hc".
int32_t GetUserDorin();
int32_t GetUserCash();
int32_t GetUserFood();
int32_t GetUserOre();
int32_t GetUserVigor();
int32_t GetUserVigorMax();
int32_t GetUserAllianceGold();
int32_t GetUserAllianceDonate();
int32_t GetUserLadderGold();

int32_t GetUserLevel();
/// The player's level in the mine, which is counted separately.
int32_t GetMinePlayerLevel();
/// The level from which on players can chat.
int32_t GetChatLevel();
std::string GetUserName();
// These log an error and return 0 if the server hasn't sent the value.
int32_t VipLevel();
/// All diamonds that the player has ever bought.
int32_t ChargeHc();
/// 1 for the best.
int32_t ArenaRank();

/// The player's phone number, or empty for other logins.
std::string GetUserPhone();
std::string GetUserPurePhone();
std::string GetUserAreaCode();

/// Changes nothing: balances follow the server's replies alone.
inline void CostLocalResource(const ResourceContainer& /*cost*/) {}

// How screens show a currency. Unknown ones get the name of gold, or the icon of diamonds.
/// The id of the item that stands for the currency.
int32_t GetResID(std::string_view name);
std::string GetResName(std::string_view name);
/// The sprite in a slot for items.
std::string GetResIcon(std::string_view name);
/// The small sprite beside an amount.
std::string GetResSpriteName(std::string_view name);

}  // namespace game::BalanceResourceUtil
