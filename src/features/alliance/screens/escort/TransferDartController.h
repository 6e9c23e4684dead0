#pragma once

#include "features/alliance/screens/escort/TransferDartItem.h"

namespace game {

/// The three carts that the player can escort, each with its own buttons.
class TransferDartController : public AllianceScreen {
    DESCRIBE(TransferDartController, AllianceScreen)
public:
    /// The label's parent is visible during an escort.
    Ref<Label> ResidueTimeLabel;
    Ref<Label> ResidueNumLabel;
    Ref<Label> ResidueFreeRefreshNumLabel;
    Ref<Label> ResidueFreeRefreshTimeLabel;
    Ref<Label> LimitTimeFinishLabel;
    /// Visible if the rewards are increased.
    Ref<Label> AdditionLabel;
    std::vector<Ref<TransferDartItem>> TransferDartTargetArr;

    void OnRefreshBtnClick();

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;
    void OnFocus() override;
    void OnFrame() override;

private:
    void OnInfoListener();
    void OnTransferInfoListener();

    /// True while waiting for new carts.
    bool IsHaveRefresh = false;
    /// The game time from which the carts may be requested again.
    double nextRequestTime = 0;
};

}  // namespace game
