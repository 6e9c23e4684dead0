#pragma once

#include "features/alliance/data/AllianceAccount.h"

namespace game {

/// The rules for donating one currency to the player's alliance, read from the current data.
struct AllianceDonation {
    /// "gold" or "hc".
    std::string currency;
    /// Donations are whole multiples of this.
    int32_t unit = 1;
    int32_t pointsPerUnit = 0;
    int32_t fundsPerUnit = 0;
    /// 0 if unknown; the server then enforces the limit.
    int32_t dailyLimit = 0;
    int32_t AllianceDonate::* tally = nullptr;

    static AllianceDonation OfGold();
    static AllianceDonation OfDiamonds();
    /// Sets today's donations of the player to 0 if the daily reset has passed.
    static void ApplyDailyReset();

    int32_t GetOwned() const;
    int64_t GetPoints(int32_t amount) const { return int64_t{amount / unit} * pointsPerUnit; }
    int64_t GetFunds(int32_t amount) const { return int64_t{amount / unit} * fundsPerUnit; }
    /// The amount that can still be donated today; never negative.
    int32_t GetRemainingToday() const;

    /// The callback gets true if the server has accepted the donation.
    void Donate(int32_t amount, const Delegate<void(bool)>& done) const;

private:
    /// Adds an accepted donation to the local data.
    void Count(int32_t amount) const;
};

}  // namespace game
