/*
 * Shows the gift for the first top-up, with one button that claims it or opens the top-up screen.
 * What the button offers depends on the charged amount and on a claimed flag in the shared welfare
 * data, which are both read again whenever the screen gets the focus. The flag is set before the
 * server answers and is reset if it refuses.
 */
#include "features/welfare/screens/FirstChargeController.h"

#include "content/bundles/TextureManager.h"
#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "features/welfare/WelfareManager.h"
#include "features/welfare/WelfareTemplateManager.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "shell/util/values/Awards.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

DESCRIBE_MEMBERS(FirstChargeController, MainTexture, Btn, BtnText, ItemGrid, OnBtnClick)

static constexpr const char* kPicture = "Fuli_Shouchong";

// Returns a reference, so assigning to the call changes the shared flag.
static bool& IsClaimed() {
    return WelfareManager::Instance().EverydayAwardData->IsHaveReceiveFirstChargeGift;
}

Task FirstChargeController::OnAddToStack() {
    const auto showPicture = [this](const std::string&, Texture* texture, bool) { MainTexture->SetTexture(texture); };
    VQ::TextureManager::GetTexture2DAsync(kPicture, showPicture, this);
    co_await Super::OnAddToStack();
    ItemGrid->SetItems(WelfareTemplateManager::Instance().FirstChargeAwardData.AwardItemList);
}

Task FirstChargeController::OnRemoveFromStack() {
    // The widget lets go of the picture before the reference to it is given up.
    MainTexture->SetTexture(nullptr);
    VQ::TextureManager::RemoveReference(kPicture, this);
    DestroySelf();
    co_return;
}

void FirstChargeController::OnFocus() {
    Super::OnFocus();
    UpdateInfo(BalanceResourceUtil::ChargeHc() > 0, IsClaimed());
}

void FirstChargeController::UpdateInfo(bool isCanReceive, bool isHaveReceive) {
    // The button is disabled only after a claim. Without a top-up it leads to "ChargeView".
    Btn->SetClickable(!isCanReceive || !isHaveReceive);
    const char* claimText = isHaveReceive ? "ID_BUTTON_LABEL_HAD_PULL" : "ID_BUTTON_LABEL_PULL_IMMEDIATELY";
    BtnText->SetText(QZ::Localizer::GetString(isCanReceive ? claimText : "ID_GOTO_CHARGE"));
}

void FirstChargeController::OnBtnClick() {
    if (BalanceResourceUtil::ChargeHc() <= 0 || IsClaimed()) return GlobalMenuManager::Instance()->Open("ChargeView");
    // If the screen gets the focus again during the request, OnFocus already finds the gift
    // claimed and keeps the button disabled.
    IsClaimed() = true;
    Btn->SetClickable(false);
    WelfareManager::Instance().ReceiveFirstChargeGift([screen = Ref(this)](bool success) {
        // The flag is reset even if the screen is gone, since it outlives the screen.
        if (!success) {
            IsClaimed() = false;
            if (screen) screen->UpdateInfo(true, false);
            return;
        }
        GameUtils::ShowAwardMsg(WelfareTemplateManager::Instance().FirstChargeAwardData.AwardItemList);
        if (screen) screen->UpdateInfo(true, true);
    });
}

}  // namespace game
