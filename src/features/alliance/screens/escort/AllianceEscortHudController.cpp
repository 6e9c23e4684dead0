/*
 * Runs a hall where a wheel picks one of the offered carts at random and an escort can start with
 * the picked cart. Two data listeners fill the labels, buttons and cart items. A refresh click
 * chooses the index first and only then turns the wheel, so the animation reveals a choice that is
 * already made. The wheel's angle decides which item is marked, and OnLateFrame moves the frame to
 * that item.
 */
#include "features/alliance/screens/escort/AllianceEscortHudController.h"

#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/motion/Motion.h"
#include "features/alliance/AllianceEscort.h"
#include "features/alliance/AllianceEscortUtil.h"
#include "features/alliance/AllianceUtil.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(AllianceEscortHudController, TransferViewOBJ, RobViewOBJ, ResidueTransferDartNumLabel,
                 ResidueTransferDartFreeRefreshNumLabel, TransferDartRefreshCostLabel, TransferDartRefreshBtn,
                 StartTransferBtn, TransferDartItemArray, SelectedFrame, SimulateRotateTarget, RotateTweenType,
                 RotateSpeed, ItemScaleStartVector, ItemScaleEndVector, ItemScaleTime, ItemScaleTweenType,
                 OnTransferTabClick, OnRobTabClick, OnTransferDartRefreshBtnClick, OnStartTransferBtnClick)

static constexpr float kPlaceDegrees = 90;

Task AllianceEscortHudController::OnAddToStack() {
    Escort().GetTransferInfo();
    whileOpen.Add(AllianceEscort::dartDataId, this, &AllianceEscortHudController::OnInfoListener);
    whileOpen.Add(AllianceEscort::transferDartDataId, this, &AllianceEscortHudController::OnTransferInfoListener);
    co_await Super::OnAddToStack();
}

void AllianceEscortHudController::OnLateFrame() {
    // The marked place comes from an angle, not from the array, so the array may hold fewer items
    // than the wheel has places.
    if (markedIndex < TransferDartItemArray.size())
        SelectedFrame->SetPosition(TransferDartItemArray[markedIndex]->GetSceneObject().GetPosition());
}

void AllianceEscortHudController::ShowTab(bool isEscort) {
    TransferViewOBJ->SetActive(isEscort);
    RobViewOBJ->SetActive(!isEscort);
}

void AllianceEscortHudController::OnInfoListener() {
    AllianceEscortUtil::FormatResidueTransferDartNum(*ResidueTransferDartNumLabel);
    SetShown(TransferDartRefreshBtn, !AllianceUtil::IsInTransferDart());
    SetShown(StartTransferBtn, !AllianceUtil::IsInTransferDart());
}

void AllianceEscortHudController::OnTransferInfoListener() {
    const int32_t refreshes = AllianceEscortUtil::GetResidueTransferRefreshNum();
    ResidueTransferDartFreeRefreshNumLabel->SetText(refreshes);
    ResidueTransferDartFreeRefreshNumLabel->GetSceneObject().GetParent()->SetActive(refreshes > 0);
    SetShown(TransferDartRefreshCostLabel, refreshes == 0);

    const auto& carts = Escort().TransferDartInfo->Members;
    // With two carts, the four items show carts 0, 1, 1 and 1. The check for an empty list also
    // keeps size() - 1 from wrapping around.
    for (size_t i = 0; i < TransferDartItemArray.size(); ++i)
        TransferDartItemArray[i]->Fill(carts.empty() ? nullptr : carts[std::min(i, carts.size() - 1)]);
    // New data must not interrupt a spin: PlaySelection still needs mSelectIndex afterwards to
    // find the item it scales.
    if (turning.IsRunning()) return;
    mSelectIndex = Escort().TransferDartInfo->GetCurrentDartIndex();
    TurnWheel(float(mSelectIndex) * kPlaceDegrees);
}

void AllianceEscortHudController::OnTransferDartRefreshBtnClick() {
    // The wheel can only point at kCartCount places, so carts beyond them are never drawn.
    const size_t cartCount = std::min(Escort().TransferDartInfo->Members.size(), AllianceTransferDartInfo::kCartCount);
    if (AllianceUtil::IsInTransferDart() || turning.IsRunning() || cartCount == 0) return;
    mSelectIndex = GetRandom().Range(0, static_cast<int>(cartCount));
    turning = StartTask(PlaySelection());
}

void AllianceEscortHudController::TurnWheel(float clockwiseDegrees) {
    SimulateRotateTarget->SetLocalAngles({0, 0, -clockwiseDegrees});
    // Whole turns drop out here: 901 degrees leave 181, and 181 / 90 gives place 2.
    markedIndex = static_cast<size_t>(std::fmod(clockwiseDegrees, 360.0f) / kPlaceDegrees);
}

Task AllianceEscortHudController::PlaySelection() {
    const int turns = GetRandom().Range(2, 4);
    // The extra degree makes the wheel stop just inside the chosen place, since a rounding error
    // on the border could mark the one before. Two turns and index 2 give 720 + 180 + 1 = 901.
    const float target = float(turns) * 360 + float(mSelectIndex) * kPlaceDegrees + 1;
    // The time grows with the distance: at 100 degrees per second, 901 degrees take about 9
    // seconds.
    const Motion spin{.seconds = target / RotateSpeed, .ease = RotateTweenType, .inRealTime = true};
    co_await Change(*this, 0, target, {this, &AllianceEscortHudController::TurnWheel}, spin);

    const Ref<SceneObject> item = &TransferDartItemArray.at(mSelectIndex)->GetSceneObject();
    item->SetLocalScale(ItemScaleStartVector);
    const Motion settling{.seconds = ItemScaleTime, .ease = ItemScaleTweenType};
    co_await ScaleTo(*item, ItemScaleEndVector, settling);
}

void AllianceEscortHudController::OnStartTransferBtnClick() {
    const auto& carts = Escort().TransferDartInfo->Members;
    // The list may have shrunk since the choice, so the index is checked against its present size.
    if (!TransferDartItem::CheckCanAccept() || mSelectIndex >= std::ssize(carts)) return;
    const auto cart = carts[mSelectIndex];
    // The answer can arrive after the screen is gone, hence the test of the reference. The cart is
    // captured itself, so a changed list can't swap it for another.
    Escort().Accept(cart->Id, [screen = Ref(this), cart](bool success) {
        if (success && screen) TransferDartItem::SetOff(cart, *screen);
    });
}

}  // namespace game
