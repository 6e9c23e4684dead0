#pragma once

#include "mining/coins/bubbles/CoinBubble.h"

#include <vector>

namespace game {

/// Base of the two layers of coins over a mine: a fixed pool of bubbles, and the points at which they rest.
class CoinBubbleView : public Component {
    DESCRIBE(CoinBubbleView, Component)
public:
    /// The layout gives the first; the others are its copies.
    std::vector<Ref<CoinBubble>> listDorin;
    /// Where bubbles come from, and where collected ones fly to.
    Ref<SceneObject> point;
    Ref<SceneObject> touchToPoint;
    std::vector<Ref<SceneObject>> showPoints;
    Ref<SceneObject> showPointHolder;

    int32_t GetHideCoinNum() const;
    /// The bubbles that wait to be touched.
    int32_t GetShowCoinNum() const;
    void BufferRushCoinNum(int32_t count) { bufferRushCoinNum = count; }

    void OnFrame() override;

protected:
    /// Spreads the points over the screen and fills the pool.
    void BuildPool();
    /// Has the coins that lack a bubble placed in the next frame.
    void SetCoinCount(int32_t count);
    /// Gives a hidden bubble the next waiting coin. False when there is none.
    virtual bool LoadNextCoin(CoinBubble& /*bubble*/) { return false; }
    /// Lets a hidden bubble fly to a free point, if there is one.
    void Place(CoinBubble& bubble);

private:
    std::vector<int32_t> GetFreePoints() const;

    int32_t bufferRushCoinNum = 0;
    bool _isRefresh = false;
};

}  // namespace game
