#pragma once

#include "features/alliance/data/AllianceAccount.h"

namespace game {

/// The rules for donating one currency to the player's alliance, as they stand at the moment.
struct AllianceDonation {
    /// "gold" or "hc".
    std::string currency;
    /// Donations are whole multiples of this.
    int32_t unit = 1;
    int32_t pointsPerUnit = 0;
    int32_t fundsPerUnit = 0;
    /// 0 if unknown; then the server decides.
    int32_t dailyLimit = 0;
    int32_t AllianceDonate::* tally = nullptr;

    static AllianceDonation OfGold();
    static AllianceDonation OfDiamonds();
    /// Clears the player's tally of the day once the daily reset has passed.
    static void ApplyDailyReset();

    int32_t GetOwned() const;
    int64_t GetPoints(int32_t amount) const { return int64_t{amount / unit} * pointsPerUnit; }
    int64_t GetFunds(int32_t amount) const { return int64_t{amount / unit} * fundsPerUnit; }
    /// What the daily limit still allows; never negative.
    int32_t GetRemainingToday() const;

    /// Adds the amount to the local figures and sends it. A failure fetches the figures again.
    void Donate(int32_t amount, const Delegate<void(bool)>& done) const;
};

}  // namespace game
