#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/base/Enum.h"

#include <string>

namespace game {

ENUM(ePasswordVerifyType, BuyMinerInMarket = 0, SellMinerInMarket, Exchange, CancelExchange, BallQuiz)

/// Lets the player confirm operations with the trade password. Only the keypad sees it, and sends the request itself.
namespace TradePassword {

/// True if the account has a phone number. Otherwise shows the tip.
bool CheckPhone(const std::string& tipId = "ID_System_TempLimit");
/// True if the account has a trade password. Otherwise offers to set one, and calls onSetUp if the player accepts.
bool CheckPassword(const QZ::Action<>& onSetUp = {});
/// Makes both checks.
bool CheckAccount(const QZ::Action<>& onSetUp = {});
/// Opens the screen that requests an SMS code for a new trade password.
void OpenSetUp();

// Each of these opens the keypad. The callbacks are called after a success, when the keypad was closed.
void AskToBuy(int32_t minerId, const QZ::Action<>& onBought);
void AskToSell(int32_t minerId, int32_t price, const QZ::Action<>& onListed);
void AskToExport(const std::string& amount);
void AskToCancelExport(const std::string& orderId);
void AskToBet(int32_t matchId, const std::string& side, int32_t amount);

}  // namespace TradePassword

}  // namespace game
