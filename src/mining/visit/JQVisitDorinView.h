#pragma once

#include "engine/ui/Sprite.h"
#include "mining/coins/bubbles/CoinBubbleView.h"

namespace game {

/// A coin of a visited mine. It shows what a theft would bring, or for how long it is protected.
class JQVisitDorinCoinCell : public CoinBubble {
    DESCRIBE(JQVisitDorinCoinCell, CoinBubble)
public:
    /// These three celebrate a theft that has brought a multiple.
    Ref<Label> rateLabel;
    Ref<Sprite> wordSpt;
    Ref<Sprite> effectSpt;
    Ref<Sprite> protectSpt;
    Ref<Label> protectLabel;

    void ShowValue();
    void Touch();
    void Hide() override;

    void OnCreated() override;
    void OnFrame() override;

private:
    void ShowProtection();
    void OnFadeOutCoin(int32_t cellId, int32_t rate);
    void OnStealFailed(int32_t cellId);
    Task CelebrateAndFly(int32_t rate);

    double _rateValue = 0;
    /// The game time from which the next touch counts.
    double nextTouch = 0;
};

/// Shows the coins of the mine that the player visits. Bubble i stands for the coin at position i.
class JQVisitDorinView : public CoinBubbleView {
    DESCRIBE(JQVisitDorinView, CoinBubbleView)
public:
    /// At the start of each visit.
    void Init();

private:
    bool LoadNextCoin(CoinBubble& bubble) override;
    void HideAll();
};

}  // namespace game
