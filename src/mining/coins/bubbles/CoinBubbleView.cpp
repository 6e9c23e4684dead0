#include "mining/coins/bubbles/CoinBubbleView.h"

#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/device/ScreenSize.h"
#include "engine/layout/LayoutBox.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(CoinBubbleView, listDorin, point, touchToPoint, showPoints, showPointHolder)

constexpr int32_t kPoolSize = 10;
/// The maximum random offset of a bubble from its point, in world units.
constexpr float kRandomRange = 0.03f;

void CoinBubbleView::BuildPool() {
    const float aspect = float(GetScreenSize().width) / float(std::max(GetScreenSize().height, 1));
    showPointHolder->SetLocalScale({(0.5625f / aspect + 1) * 0.5f, (1 / aspect - 1.7777778f) * 0.5f + 1, 1});

    SceneObject& first = listDorin.at(0)->GetSceneObject();
    while (std::ssize(listDorin) < kPoolSize) listDorin.push_back(Clone(first, first.GetParent()).Get<CoinBubble>());
    for (int32_t i = 0; i < std::ssize(listDorin); ++i) {
        listDorin[i]->GetSceneObject().SetName("Coin" + ToText(i));
        listDorin[i]->id = i;
        listDorin[i]->touchToPoint = touchToPoint;
        listDorin[i]->Hide();
    }
}

int32_t CoinBubbleView::GetHideCoinNum() const {
    return int32_t(std::ranges::count_if(listDorin, [](const auto& bubble) { return !bubble->IsShown(); }));
}

int32_t CoinBubbleView::GetShowCoinNum() const {
    return int32_t(std::ranges::count_if(listDorin, [](const auto& bubble) { return bubble->IsWaiting(); }));
}

void CoinBubbleView::SetCoinCount(int32_t count) {
    _isRefresh = true;
    bufferRushCoinNum = count - GetShowCoinNum();
}

void CoinBubbleView::OnFrame() {
    if (!_isRefresh || bufferRushCoinNum <= 0) return;
    _isRefresh = false;
    for (const auto& bubble : listDorin) {
        if (bubble->IsShown()) continue;
        if (bufferRushCoinNum <= 0 || GetFreePoints().empty() || !LoadNextCoin(*bubble)) return;
        Place(*bubble);
        --bufferRushCoinNum;
    }
}

std::vector<int32_t> CoinBubbleView::GetFreePoints() const {
    std::vector<int32_t> points;
    for (int32_t i = 0; i < std::ssize(showPoints); ++i) {
        if (std::ranges::count(listDorin, i, &CoinBubble::useIndexPoint) == 0) points.push_back(i);
    }
    return points;
}

void CoinBubbleView::Place(CoinBubble& bubble) {
    const auto points = GetFreePoints();
    if (points.empty()) return;
    // The first coins are placed in the menu's first frame, when the layout hasn't run yet.
    if (auto* layout = GetSceneObject().Get<LayoutBox>()) layout->LayOut();
    Random& random = GetRandom();
    bubble.useIndexPoint = points[random.Range(0, int(points.size()))];
    bubble.hidePos = point->GetPosition();
    bubble.desPos = showPoints[bubble.useIndexPoint]->GetPosition();
    bubble.desPos.x += random.Range(-kRandomRange, kRandomRange);
    bubble.desPos.y += random.Range(-kRandomRange, kRandomRange);
    bubble.Show();
}

}  // namespace game
