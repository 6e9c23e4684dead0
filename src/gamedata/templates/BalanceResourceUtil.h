#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game {
struct ResourceContainer;
}

/// What the player has, as the server last told it, and how each currency is called and looks.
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

/// How much of a currency the player has, by its name.
int32_t GetResValue(std::string_view name);
int32_t GetUserGold();
int32_t GetUserDiamond();
/// What the mine digs for, in whole coins. Its currency is named "diamond", while diamonds are "hc".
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
/// In the mine.
int32_t GetMinePlayerLevel();
/// The level from which on players can chat.
int32_t GetChatLevel();
std::string GetUserName();
// These are 0, with an error, when the server hasn't told them.
int32_t VipLevel();
/// All diamonds that the player has ever bought.
int32_t ChargeHc();
/// 1 for the best.
int32_t ArenaRank();

/// Of whoever logged in with a phone; else empty.
std::string GetUserPhone();
std::string GetUserPurePhone();
std::string GetUserAreaCode();

/// Changes nothing: balances follow the server's replies alone.
inline void CostLocalResource(const ResourceContainer& /*cost*/) {}

// What screens show of a currency. Those that they don't know look like gold, or like a diamond's icon.
/// The item that stands for it.
int32_t GetResID(std::string_view name);
std::string GetResName(std::string_view name);
/// The sprite in a slot for items.
std::string GetResIcon(std::string_view name);
/// The small sprite beside an amount.
std::string GetResSpriteName(std::string_view name);

}  // namespace game::BalanceResourceUtil
