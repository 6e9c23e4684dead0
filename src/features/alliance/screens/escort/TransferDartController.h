#pragma once

#include "features/alliance/screens/escort/TransferDartItem.h"

namespace game {

/// The three carts on offer, each with its own buttons.
class TransferDartController : public AllianceScreen {
    DESCRIBE(TransferDartController, AllianceScreen)
public:
    /// Its parent is shown during an escort.
    Ref<Label> ResidueTimeLabel;
    Ref<Label> ResidueNumLabel;
    Ref<Label> ResidueFreeRefreshNumLabel;
    Ref<Label> ResidueFreeRefreshTimeLabel;
    Ref<Label> LimitTimeFinishLabel;
    /// Marks a bonus on the rewards.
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

    /// The refresh time for which new carts have been asked for.
    int32_t requestedRefreshTs = 0;
};

}  // namespace game
