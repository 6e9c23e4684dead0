#pragma once

#include <cstdint>
#include <optional>

namespace game {

class GoldBuyResult;

/// What the screens share on which diamonds buy gold and vigor.
namespace PurchaseRules {

struct GoldOffer {
    int64_t gold = 0;
    int64_t cost = 0;
};

/// The n-th purchase of the day, from 1 on; nothing if the table lacks it.
std::optional<GoldOffer> GetGoldOffer(int32_t step);

// These tell the player what is missing and offer the top-up screen.
bool CheckTimesLeft(int64_t remaining);
bool CheckDiamonds(int64_t cost);

/// Announces each purchase of the last reply, and adds it to the list if there is one.
void ShowGoldResults(GoldBuyResult* list);

}  // namespace PurchaseRules

}  // namespace game
