#pragma once

#include <cstdint>
#include <optional>

namespace game {

class GoldBuyResult;

/// Functions shared by the screens that sell gold and vigor for diamonds.
namespace PurchaseRules {

struct GoldOffer {
    int64_t gold = 0;
    int64_t cost = 0;
};

/// The offer for today's n-th purchase, starting at 1. Empty if it isn't in the table.
std::optional<GoldOffer> GetGoldOffer(int32_t step);

// If the check fails, a message is shown, with an offer to top up where that helps.
bool CheckTimesLeft(int64_t remaining);
bool CheckDiamonds(int64_t cost);

/// Shows a message for each purchase in the last reply, and adds it to the list. The list can be null.
void ShowGoldResults(GoldBuyResult* list);

}  // namespace PurchaseRules

}  // namespace game
