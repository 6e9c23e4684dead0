#include "mining/coins/bubbles/JQDorinView.h"

#include "engine/base/Describe.h"
#include "mining/coins/JQDorinModel.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(JQDorinCoinCell, Touch)
DESCRIBE_MEMBERS(JQDorinView)

void JQDorinCoinCell::OnCreated() {
    JQDorinEvent::Get().FadeOutCoin.Add(this, &JQDorinCoinCell::OnFadeOutCoin);
    JQDorinEvent::Get().PastFadeOut.Add(this, &JQDorinCoinCell::OnPastFadeOut);
}

void JQDorinCoinCell::SetCoin(const DorinCoinData& coin) {
    dorinID = coin.id;
    SetAmount(coin.value);
}

void JQDorinCoinCell::SetGuideCoin(double amount) {
    mIsTest = true;
    // The touch won't collect the coin that this bubble has shown before, so that coin must be able to appear again.
    dorinID.reset();
    valueLabel->SetText(ToText(amount));
}

void JQDorinCoinCell::Touch() {
    if (AcceptTouch()) JQDorinEvent::Get().TouchCoin(id, dorinID.value_or(0), std::exchange(mIsTest, false));
}

void JQDorinCoinCell::OnFadeOutCoin(int32_t cellId) {
    if (BeginToLeave(cellId)) FlyToBalance();
}

void JQDorinView::OnStarted() {
    BuildPool();
    auto& events = JQDorinEvent::Get();
    events.LessCoinNum.Add(this, &JQDorinView::OnLessCoinNum);
    events.CollectFailed.Add(this, &JQDorinView::OnCollectFailed);
    events.ShowTestDorin.Add(this, &JQDorinView::OnShowTestDorin);
    events.UpdateLessCoinNum();
}

std::vector<JQDorinCoinCell*> JQDorinView::GetCells() const {
    std::vector<JQDorinCoinCell*> cells;
    for (const auto& bubble : listDorin) cells.push_back(&dynamic_cast<JQDorinCoinCell&>(*bubble));
    return cells;
}

void JQDorinView::OnLessCoinNum(int32_t count) {
    for (JQDorinCoinCell* cell : GetCells()) {
        if (!cell->dorinID || JQDorinModel::GetInstance().HasCoin(*cell->dorinID)) continue;
        // The server may reuse the id for another coin.
        cell->dorinID.reset();
        JQDorinEvent::Get().PastFadeOut(cell->id);
    }
    SetCoinCount(count);
}

bool JQDorinView::LoadNextCoin(CoinBubble& bubble) {
    const auto cells = GetCells();
    for (const DorinCoinData& coin : JQDorinModel::GetInstance().listCoinData) {
        if (std::ranges::any_of(cells, [&](const JQDorinCoinCell* cell) { return cell->dorinID == coin.id; })) continue;
        dynamic_cast<JQDorinCoinCell&>(bubble).SetCoin(coin);
        return true;
    }
    return false;
}

void JQDorinView::OnCollectFailed(const std::vector<int32_t>& coinIds) {
    for (JQDorinCoinCell* cell : GetCells()) {
        if (cell->dorinID && !cell->IsWaiting() && std::ranges::count(coinIds, *cell->dorinID) > 0)
            cell->dorinID.reset();
    }
}

void JQDorinView::OnShowTestDorin(double amount) {
    JQDorinCoinCell& cell = *GetCells().front();
    if (!cell.IsWaiting()) cell.Hide();
    cell.SetGuideCoin(amount);
    if (!cell.IsShown()) Place(cell);
}

}  // namespace game
