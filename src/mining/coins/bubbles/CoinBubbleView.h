#pragma once

#include "mining/coins/bubbles/CoinBubble.h"

#include <vector>

namespace game {

/// Base of the views that show coins over a mine. They have a fixed pool of bubbles, and points where the bubbles rest.
class CoinBubbleView : public Component {
    DESCRIBE(CoinBubbleView, Component)
public:
    /// The first bubble comes from the layout, and the others are copies of it.
    std::vector<Ref<CoinBubble>> listDorin;
    /// The start of all bubbles, and the target of collected ones.
    Ref<SceneObject> point;
    Ref<SceneObject> touchToPoint;
    std::vector<Ref<SceneObject>> showPoints;
    Ref<SceneObject> showPointHolder;

    int32_t GetHideCoinNum() const;
    /// The number of bubbles that can be touched.
    int32_t GetShowCoinNum() const;
    void BufferRushCoinNum(int32_t count) { bufferRushCoinNum = count; }

    void OnFrame() override;

protected:
    /// Distributes the points over the screen, and creates the bubbles.
    void BuildPool();
    /// Sets the total number of coins. Those without a bubble get one in the next frame.
    void SetCoinCount(int32_t count);
    /// Assigns the next coin without a bubble to this hidden bubble. Returns false if there is none.
    virtual bool LoadNextCoin(CoinBubble& /*bubble*/) { return false; }
    /// Shows a hidden bubble at a free point, if there is one.
    void Place(CoinBubble& bubble);

private:
    std::vector<int32_t> GetFreePoints() const;

    int32_t bufferRushCoinNum = 0;
    bool _isRefresh = false;
};

}  // namespace game
