#pragma once

#include "mining/coins/bubbles/CoinBubbleView.h"

namespace game {

struct DorinCoinData;

/// A coin of the player's own mine.
class JQDorinCoinCell : public CoinBubble {
    DESCRIBE(JQDorinCoinCell, CoinBubble)
public:
    /// Kept after the bubble was hidden, so that a coin isn't shown again before the server has credited it.
    std::optional<int32_t> dorinID;

    void SetCoin(const DorinCoinData& coin);
    /// Shows the guide's coin, which the next touch collects.
    void SetGuideCoin(double amount);
    bool IsGuideTest() const { return mIsTest; }
    void Touch();

    void OnCreated() override;

private:
    void OnFadeOutCoin(int32_t cellId);

    bool mIsTest = false;
};

/// Shows the coins in the player's own mine.
class JQDorinView : public CoinBubbleView {
    DESCRIBE(JQDorinView, CoinBubbleView)
public:
    void OnStarted() override;

private:
    std::vector<JQDorinCoinCell*> GetCells() const;
    bool LoadNextCoin(CoinBubble& bubble) override;
    void OnLessCoinNum(int32_t count);
    void OnCollectFailed(const std::vector<int32_t>& coinIds);
    void OnShowTestDorin(double amount);
};

}  // namespace game
