#pragma once

#include "mining/coins/bubbles/CoinBubbleView.h"

namespace game {

struct DorinCoinData;

/// A coin of the player's own mine.
class JQDorinCoinCell : public CoinBubble {
    DESCRIBE(JQDorinCoinCell, CoinBubble)
public:
    /// Stays after the bubble has gone, so that a coin which the server hasn't booked yet isn't shown again.
    std::optional<int32_t> dorinID;

    void SetCoin(const DorinCoinData& coin);
    /// The next touch claims the guide's coin.
    void SetGuideCoin(double amount);
    bool IsGuideTest() const { return mIsTest; }
    void Touch();

    void OnCreated() override;

private:
    void OnFadeOutCoin(int32_t cellId);

    bool mIsTest = false;
};

/// Shows the coins that lie ready in the player's mine.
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
