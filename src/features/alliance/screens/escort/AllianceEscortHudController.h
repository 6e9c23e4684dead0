#pragma once

#include "engine/ui/Ease.h"
#include "features/alliance/screens/escort/TransferDartItem.h"

namespace game {

/// The escort hall: a wheel that picks one of the carts, and the carts of others to rob.
class AllianceEscortHudController : public AllianceScreen {
    DESCRIBE(AllianceEscortHudController, AllianceScreen)
public:
    Ref<SceneObject> TransferViewOBJ;
    Ref<SceneObject> RobViewOBJ;
    Ref<Label> ResidueTransferDartNumLabel;
    /// Its parent is shown while free refreshes remain, the cost label otherwise.
    Ref<Label> ResidueTransferDartFreeRefreshNumLabel;
    Ref<Label> TransferDartRefreshCostLabel;
    Ref<Button> TransferDartRefreshBtn;
    Ref<Button> StartTransferBtn;
    /// Four places, clockwise; those beyond the carts repeat the last cart.
    std::vector<Ref<TransferDartItem>> TransferDartItemArray;
    Ref<SceneObject> SelectedFrame;
    Ref<SceneObject> SimulateRotateTarget;
    Ease RotateTweenType = Ease::OutQuart;
    /// Degrees a second.
    float RotateSpeed = 100;
    Vec3 ItemScaleStartVector{1.3f};
    Vec3 ItemScaleEndVector{1};
    float ItemScaleTime = 0.4f;
    Ease ItemScaleTweenType = Ease::InBack;

    int GetSelectedIndex() const { return mSelectIndex; }

    void OnTransferTabClick() { ShowTab(true); }
    void OnRobTabClick() { ShowTab(false); }
    void OnTransferDartRefreshBtnClick();
    void OnStartTransferBtnClick();

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;
    void OnLateFrame() override;

private:
    void ShowTab(bool isEscort);
    void OnInfoListener();
    void OnTransferInfoListener();
    void TurnWheel(float clockwiseDegrees);
    Task PlaySelection();

    TaskHandle turning;
    int mSelectIndex = 0;
    /// The place that the wheel points at.
    size_t markedIndex = 0;
};

}  // namespace game
