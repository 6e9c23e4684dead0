#pragma once

#include "engine/ui/motion/Ease.h"
#include "features/alliance/screens/escort/TransferDartItem.h"

namespace game {

/// "ZVAllianceEscortHud": the escort hall, where a wheel selects one of the carts for an escort, and other players'
/// carts can be robbed. Nothing opens it, since "DartTransferView" and "DartRobView" do the same.
class AllianceEscortHudController : public AllianceScreen {
    DESCRIBE(AllianceEscortHudController, AllianceScreen)
public:
    Ref<SceneObject> TransferViewOBJ;
    Ref<SceneObject> RobViewOBJ;
    Ref<Label> ResidueTransferDartNumLabel;
    /// The label's parent is visible while there are free refreshes, otherwise the cost label.
    Ref<Label> ResidueTransferDartFreeRefreshNumLabel;
    Ref<Label> TransferDartRefreshCostLabel;
    Ref<Button> TransferDartRefreshBtn;
    Ref<Button> StartTransferBtn;
    /// Four items in clockwise order. If there are fewer carts, the last one is repeated.
    std::vector<Ref<TransferDartItem>> TransferDartItemArray;
    Ref<SceneObject> SelectedFrame;
    Ref<SceneObject> SimulateRotateTarget;
    Ease RotateTweenType = Ease::OutQuart;
    /// In degrees per second.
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
    /// The index of the item at which the wheel points.
    size_t markedIndex = 0;
};

}  // namespace game
