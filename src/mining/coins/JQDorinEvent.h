#pragma once

#include "core/runtime/Action.h"

#include <vector>

namespace game {

/// A coin ("Dorin") that the mine has produced and the player hasn't collected yet.
struct DorinCoinData {
    int32_t id = 0;
    double value = 0;
};

/// How the bubbles over a mine and the managers behind them talk to each other. A cell id is a bubble's number in its
/// view.
struct JQDorinEvent {
    static JQDorinEvent& Get();

    // The player's own coins
    QZ::Action<int32_t /*cellId*/, int32_t /*coinId*/, bool /*isGuideCoin*/> TouchCoin;
    /// The bubble flies to the balance.
    QZ::Action<int32_t /*cellId*/> FadeOutCoin;
    /// The bubble fades where it is.
    QZ::Action<int32_t /*cellId*/> PastFadeOut;
    QZ::Action<const std::vector<DorinCoinData>&> NotifyCurrentCoins;
    QZ::Action<int32_t /*coinCount*/> LessCoinNum;
    /// Asks for a LessCoinNum.
    QZ::Action<> UpdateLessCoinNum;
    /// The server hasn't booked these touched coins, so they may be shown again.
    QZ::Action<const std::vector<int32_t>& /*coinIds*/> CollectFailed;
    QZ::Action<double /*amount*/> ShowTestDorin;

    // Gold and the totals of the miners at work
    QZ::Action<int32_t /*gold*/> FadeOutGoldNum;
    QZ::Action<int32_t /*gold*/> ShowMakeGoldValue;
    QZ::Action<double> RefreshMakeGoldByDay;
    QZ::Action<double> RefreshTotalSuanli;

    // The coins of a visited mine, whose cell ids are their positions in its list
    QZ::Action<int32_t /*cellId*/> VisitTouchCoin;
    QZ::Action<int32_t /*cellId*/, int32_t /*stealRate*/> VisitFadeOutCoin;
    QZ::Action<int32_t /*cellId*/> VisitPassFadeOut;
    /// The theft has failed for a reason that may pass, so the bubble can be touched again.
    QZ::Action<int32_t /*cellId*/> VisitStealFailed;
    /// Asks for an OnGetVisitCoinNum.
    QZ::Action<> GetVisitCoinNum;
    QZ::Action<int32_t /*coinCount*/> OnGetVisitCoinNum;
    /// What a theft of the coin would bring.
    QZ::Function<double, int32_t /*cellId*/> VisitGetCoinValue;
    /// When the coin's protection ends, in server time.
    QZ::Function<double, int32_t /*cellId*/> VisitGetCoinProtectTime;
};

}  // namespace game
