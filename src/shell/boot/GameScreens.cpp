/*
 * Builds the two common dialogs from localized texts and gives the client plain screens to show
 * before the UI is loaded. The constructor fills every delegate, and GetGameScreens hands out the
 * one shared object, so a replaced delegate takes effect for all later callers.
 */
#include "shell/boot/GameScreens.h"

#include "content/texts/Localizer.h"
#include "engine/base/Global.h"
#include "shell/boot/PlainDialog.h"
#include "shell/boot/PlainLoadingScreen.h"

namespace game {

using QZ::Localizer::GetString;

Dialog Dialog::Confirm(std::string text, const Delegate<void(bool accepted)>& onAnswer) {
    return {.title = GetString("ID_DIALOG_TITLE_CONFIRM"),
            .text = std::move(text),
            .accept = GetString("ID_DIALOG_BUTTON_OK"),
            .decline = GetString("ID_DIALOG_BUTTON_CANCEL"),
            .onAnswer = onAnswer};
}

// Without a decline label just one button appears, so the answer's bool carries nothing and is
// dropped.
Dialog Dialog::Error(std::string text, const Delegate<void()>& onClose) {
    return {.title = GetString("ID_DIALOG_TITLE_ERROR"),
            .text = std::move(text),
            .accept = GetString("ID_DIALOG_BUTTON_OK"),
            .onAnswer = [onClose](bool) { onClose(); }};
}

static void ShowLoadingScreen(const Delegate<void()>& onReady) {
    PlainLoadingScreen::Show();
    onReady();
}

// The plain warning is the loading screen itself: it shows no notice and calls back at once.
GameScreens::GameScreens()
    : showDialog(&PlainDialog::Show),
      showLoadingScreen(&ShowLoadingScreen),
      hideLoadingScreen(&PlainLoadingScreen::Hide),
      showWarningScreen(&ShowLoadingScreen) {}

GameScreens& GetGameScreens() {
    static Global<GameScreens> screens;
    return *screens;
}

}  // namespace game
