#pragma once

#include "core/runtime/Action.h"

#include <vector>

namespace game {

/// A coin ("Dorin") that the mine has produced and the player hasn't collected yet.
struct DorinCoinData {
    int32_t id = 0;
    double value = 0;
};

/// The events between the bubbles over a mine and their managers. A cell id is the index of a bubble in its view.
struct JQDorinEvent {
    static JQDorinEvent& Get();

    // The player's own coins
    QZ::Action<int32_t /*cellId*/, int32_t /*coinId*/, bool /*isGuideCoin*/> TouchCoin;
    /// Lets the bubble fly to the balance.
    QZ::Action<int32_t /*cellId*/> FadeOutCoin;
    /// Lets the bubble fade without moving.
    QZ::Action<int32_t /*cellId*/> PastFadeOut;
    QZ::Action<const std::vector<DorinCoinData>&> NotifyCurrentCoins;
    QZ::Action<int32_t /*coinCount*/> LessCoinNum;
    /// Requests a LessCoinNum event.
    QZ::Action<> UpdateLessCoinNum;
    /// The server hasn't credited these coins, so they can be shown again.
    QZ::Action<const std::vector<int32_t>& /*coinIds*/> CollectFailed;
    QZ::Action<double /*amount*/> ShowTestDorin;

    // Gold, and the totals of the working miners
    QZ::Action<int32_t /*gold*/> FadeOutGoldNum;
    QZ::Action<int32_t /*gold*/> ShowMakeGoldValue;
    QZ::Action<double> RefreshMakeGoldByDay;
    QZ::Action<double> RefreshTotalSuanli;

    // Coins in another player's mine. The cell id is also the coin's index in that mine.
    QZ::Action<int32_t /*cellId*/> VisitTouchCoin;
    QZ::Action<int32_t /*cellId*/, int32_t /*stealRate*/> VisitFadeOutCoin;
    QZ::Action<int32_t /*cellId*/> VisitPassFadeOut;
    /// The theft has failed, but the player can try again.
    QZ::Action<int32_t /*cellId*/> VisitStealFailed;
    /// Requests an OnGetVisitCoinNum event.
    QZ::Action<> GetVisitCoinNum;
    QZ::Action<int32_t /*coinCount*/> OnGetVisitCoinNum;
    /// The amount that the player would get for stealing the coin.
    QZ::Function<double, int32_t /*cellId*/> VisitGetCoinValue;
    /// The server time at which the coin's protection ends.
    QZ::Function<double, int32_t /*cellId*/> VisitGetCoinProtectTime;
};

}  // namespace game
