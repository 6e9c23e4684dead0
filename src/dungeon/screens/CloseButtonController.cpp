/*
 * Handles a screen's back and exit buttons. Each raises its event before it changes the stack, so
 * that listeners run while the screen is still there.
 */
#include "dungeon/screens/CloseButtonController.h"

#include "engine/base/Describe.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(CloseButtonController, OnBackButtonClick, OnExitButtonClick)

void CloseButtonController::OnBackButtonClick() {
    BackButtonClicked();
    if (auto* stack = UIStack::Instance()) stack->BackStack();
}

void CloseButtonController::OnExitButtonClick() {
    ExitButtonClicked();
    if (auto* stack = UIStack::Instance()) stack->ExitStack(false);
}

}  // namespace game
