#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/base/Enum.h"
#include "engine/frame/Task.h"

#include <string>

namespace game {

ENUM(ePasswordVerifyType, BuyMinerInMarket = 0, SellMinerInMarket, Exchange, CancelExchange, BallQuiz)

/// How screens have an operation confirmed with the trade password. The pad sends it, so they never see the password.
namespace TradePassword {

/// True if the account has a phone number and a trade password. Otherwise tells the player, or offers to set a
/// password; onSetUp is called when the player takes the offer.
bool CheckAccount(const QZ::Action<>& onSetUp = {});
/// Opens the screen that requests an SMS code for a new trade password.
void OpenSetUp();

// Each opens the pad. The callbacks run after a success, when the pad has closed.
void AskToBuy(int32_t minerId, const QZ::Action<>& onBought);
void AskToSell(int32_t minerId, int32_t price, const QZ::Action<>& onListed);
void AskToExport(const std::string& amount);
void AskToCancelExport(const std::string& orderId);
void AskToBet(int32_t matchId, const std::string& side, int32_t amount);

}  // namespace TradePassword

}  // namespace game
