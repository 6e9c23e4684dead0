/*
 * Shows one escort cart and turns the taps on its buttons into requests or a walk to its NPC. Fill
 * keeps the cart that the handlers act on later, so they do nothing while no cart is set.
 * Accepting passes CheckCanAccept first. Starting goes through SetOff, which sends a request only
 * if no escort is under way.
 */
#include "features/alliance/screens/escort/TransferDartItem.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/alliance/AllianceEscortUtil.h"
#include "features/alliance/AllianceUtil.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/constants/GameStringValue.h"
#include "shell/hooks/SceneHooks.h"
#include "ui/common/util/OpenGuarded.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(TransferDartItem, DartNameLabel, DartSprite, RewardItem1, RewardItem2, offeredButtons, acceptedButtons,
                 OnReceiveBtnClick, OnStartBtnClick, OnApplyHelpBtnClick)

static constexpr int32_t kAlreadyEscorting = 902071;

void TransferDartItem::Fill(const std::shared_ptr<TransferDartMember>& cart) {
    mItemData = cart;
    GetSceneObject().SetActive(cart != nullptr);
    if (!cart) return;
    DartNameLabel->SetText(AllianceEscortUtil::LocalizeDartName(cart->DartName));
    DartSprite->SetSpriteName(GameStringValue::DartSprite_Prefix + cart->DartName);
    UIShowItem::Fill({RewardItem1, RewardItem2}, cart->Award);
    // A cart in a state other than None or Received shows neither group of buttons.
    if (offeredButtons) offeredButtons->SetActive(cart->State == eAllianceTransferState::None);
    if (acceptedButtons) acceptedButtons->SetActive(cart->State == eAllianceTransferState::Received);
}

void TransferDartItem::OnReceiveBtnClick() {
    if (mItemData && CheckCanAccept()) Escort().Accept(mItemData->Id);
}

void TransferDartItem::OnStartBtnClick() {
    auto* screen = GetSceneObject().GetInParents<UIController>();
    if (mItemData && screen) SetOff(mItemData, *screen);
}

void TransferDartItem::OnApplyHelpBtnClick() {
    if (mItemData) OpenGuarded("ApplyHelpView", mItemData->Id);
}

bool TransferDartItem::CheckCanAccept() {
    // The comparison relies on the order of the enum's values: a state after Rob ends the check
    // here, before the other conditions are looked at.
    if (Escort().DartData->State > eAllianceDartCurrentState::Rob) return false;
    if (!AllianceUtil::IsInTransferDart()) return AllianceEscortUtil::CheckEscortsLeft();
    ShowMessage(kAlreadyEscorting);
    return false;
}

void TransferDartItem::SetOff(const std::shared_ptr<TransferDartMember>& cart, UIController& screen) {
    // The answer may arrive after the screen has gone, so the callback shares ownership of the
    // cart and tests its reference to the screen before closing it.
    const auto walk = [cart, screen = Ref(&screen)](bool hasStarted) {
        if (!hasStarted) return Debug::LogError("start transfer dart fail");
        GetSceneHooks().walkToNpc(cart->TargetScene, cart->TargetNpc);
        if (screen) screen->Close();
    };
    // During an escort nothing is requested, and the button just leads the player to the NPC
    // again.
    if (Escort().DartData->State == eAllianceDartCurrentState::Transfering) walk(true);
    else Escort().Start(cart->Id, walk);
}

}  // namespace game
