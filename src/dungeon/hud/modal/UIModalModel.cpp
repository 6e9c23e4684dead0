/*
 * Turns a filled-in modal model into a window. The visual style picks a template path, the
 * hierarchy helper loads and places that template, and the window component on it takes the
 * model's data before it goes on the UI stack. CreateAndShow reads the depth and the
 * loading-screen flag, so these must be set before it. ShowNotice runs the same path with a
 * ready-made model.
 */
#include "dungeon/hud/modal/UIModalModel.h"

#include "dungeon/hud/modal/UIModalWindow.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "shell/util/development/DebugSystem.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

static const char* GetTemplatePath(eModalVisualStyle style) {
    switch (style) {
        case eModalVisualStyle::Ability: return "UI/GlobalUI_Elements/UI_AbilityDialogue";
        case eModalVisualStyle::Victory: return "UI/UI_DungeonResults_Success";
        case eModalVisualStyle::ConfirmPurchase: return "UI/UI_PurchaseConfirmation";
        case eModalVisualStyle::GeneralConfirmation: return "UI/GlobalUI_Elements/UI_GeneralConfirmation";
        case eModalVisualStyle::Failure: return "UI/UI_DungeonResults_Failed";
        case eModalVisualStyle::MOTD: return "UI/GlobalUI_Elements/UI_MOTD_Container";
        case eModalVisualStyle::ToastDialogue: return "UI/GlobalUI_Elements/UI_GeneralDialogueToast";
        case eModalVisualStyle::ShopPackage: return "UI/GlobalUI_Elements/UI_ShopPackageDialogue";
        case eModalVisualStyle::RedeemConfirmation: return "UI/GlobalUI_Elements/UI_ConfirmationRedeemed";
        case eModalVisualStyle::GeneralDialogue: break;
    }
    // Stands after the switch, so a value outside the enumeration gets the general dialogue, too.
    return "UI/GlobalUI_Elements/UI_GeneralDialogue";
}

void UIModalModel::ShowOverLoadingScreen() {
    constexpr int kAboveLoadingScreen = 2000;
    manualDepth = kAboveLoadingScreen;
    forceOverLoadingScreen = true;
}

UIModalWindow* UIModalModel::CreateAndShow() {
    const std::string path = GetTemplatePath(visualStyle);
    const ScreenSide side = visualStyle == eModalVisualStyle::ToastDialogue ? ScreenSide::Top : ScreenSide::Center;
    auto* ui = UIHierarchyHelper::Instance();
    SceneObject* placed = ui ? ui->LoadAndPlace(path, eUIType::NewPanel, side, forceOverLoadingScreen) : nullptr;
    if (!placed) {
        DebugSystem::LogWarning("Could not display modal: " + path);
        DebugSystem::LogWarning(textBody.value_or(""));
        return nullptr;
    }
    _modalWindowObj = placed;
    auto* window = placed->Get<UIModalWindow>();
    if (!window) {
        DebugSystem::LogWarning("No UIModalWindow Script attached to the window Obj");
        return nullptr;
    }
    // Must come before EnStack, so that the window has its texts, its action and its back-key rule
    // when the stack starts to use it.
    window->SetModel(*this);
    if (canAutoEnstack && UIStack::Instance()) UIStack::Instance()->EnStack(*window, queued, manualDepth);
    return window;
}

void ShowNotice(const std::string& text, const Delegate<void()>& onClosed) {
    UIModalModel notice;
    notice.visualStyle = eModalVisualStyle::GeneralConfirmation;
    notice.textBody = text;
    notice.canAutoBackstack = false;
    // Copies onClosed, because the caller's reference may be gone when a button is pressed.
    // BackStack runs first, so a screen that onClosed opens isn't the one that gets closed.
    notice.action = [onClosed](eModalButtons) {
        UIStack::Instance()->BackStack();
        onClosed();
    };
    notice.ShowOverLoadingScreen();
    UIModalWindow* window = notice.CreateAndShow();
    // With Cancel unclickable and the back key off, the player has to use another button.
    if (window) window->SetButtonsEnabled(eModalButtons::Cancel, false);
    else onClosed();
}

}  // namespace game
