#pragma once

#include "engine/ui/widgets/Sprite.h"
#include "mining/coins/bubbles/CoinBubbleView.h"

namespace game {

/// A coin in another player's mine. Shows the amount that a theft would bring, or the remaining time of protection.
class JQVisitDorinCoinCell : public CoinBubble {
    DESCRIBE(JQVisitDorinCoinCell, CoinBubble)
public:
    /// The first three are shown when a theft has brought a multiple of the amount.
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
    /// Touches before this game time are ignored.
    double nextTouch = 0;
};

/// Shows the coins in the visited mine. The index of a bubble is also the index of its coin.
class JQVisitDorinView : public CoinBubbleView {
    DESCRIBE(JQVisitDorinView, CoinBubbleView)
public:
    /// Call this at the start of each visit.
    void Init();

private:
    bool LoadNextCoin(CoinBubble& bubble) override;
    void HideAll();
};

}  // namespace game
