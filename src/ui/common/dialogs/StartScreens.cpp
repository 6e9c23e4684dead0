#include "shell/boot/GameScreens.h"
#include "shell/boot/StateStep.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameStateEvents.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/common/messages/FloatingUITextManager.h"
#include "ui/common/messages/UIBroadCastMessageController.h"
#include "ui/common/progress/UIActionProgressBarManager.h"
#include "ui/common/widgets/DownloadingBar.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/screens/LoadingSpinner.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/framework/stack/PlaceStack.h"
#include "ui/framework/stack/UIStack.h"

namespace game {
namespace {

void ShowDialog(const Dialog& dialog) {
    UICustomDialogue& screen = UIStack::Instance()->GetDialog();
    // The hourly check for updates repeats itself while the player hasn't answered.
    if (dialog.isLasting && screen.Option() && screen.Option()->body == dialog.text) return;
    const auto text = [](const std::string& given) { return given.empty() ? std::nullopt : std::optional(given); };
    const OnUIDialogueButtonClick answer = [onAnswer = dialog.onAnswer](eUIDialogueButtons button, auto&) {
        onAnswer(button == eUIDialogueButtons::Accept);
    };
    UICustomeDialogueOption option{.title = text(dialog.title),
                                   .body = dialog.text,
                                   .accept = text(dialog.accept),
                                   .cancel = text(dialog.decline),
                                   .minHeight = UICustomeDialogueOption::ThreeLineHeight};
    // Only the required update has the template's alignment.
    if (!dialog.isLasting) option.alignment = Alignment::Left;
    if (option.accept) option.buttons = option.buttons | eUIDialogueButtons::Accept;
    if (option.cancel) option.buttons = option.buttons | eUIDialogueButtons::Cancel;
    (dialog.isLasting ? option.onClick : option.onClose) = answer;
    screen.Show(std::move(option));
}

Task ShowWarning(QZ::Action<> onRead) {
    co_await UIStack::Instance()->ShowWarningScreen();
    onRead();
}

/// When the running game ends, removes what it has left on the screen.
void OnGameStateChanged(const GameStateChangedEvent& event) {
    if (event.oldState != eGameState::LoadGame) return;
    LoadingSpinner::Destroy();
    DownloadingBar::ClearProgress();
    // The next player must not see the views of this one.
    if (auto* menus = GlobalMenuManager::Instance()) menus->DestroyMenus();
    InputBlockerManager::Instance().ForceUnlockAll();
    UIActionProgressBarManager::StopActionProgress();
    FloatingUITextManager::ClearQueue();
    if (auto* bar = UIBroadCastMessageController::Instance()) bar->ClearAllMessage();
}

/// From the moment on that there is a user interface, the client's states speak to the player through the real screens.
const StateStep start(eGameState::Download, "screens", [](const QZ::Action<bool>& done) {
    PlaceStack(*UIHierarchyHelper::Instance());
    GetGameScreens().showDialog = &ShowDialog;
    GetGameScreens().showLoadingScreen = [](const QZ::Action<>& onReady) {
        UIStack::Instance()->ShowLoadingScreen(onReady, true, true, false);
    };
    GetGameScreens().hideLoadingScreen = [] { UIStack::Instance()->HideLoadingScreen(true); };
    GetGameScreens().showWarningScreen = [](const QZ::Action<>& onRead) {
        UIStack::Instance()->StartTask(ShowWarning(onRead));
    };
    EventManager::AddListener<GameStateChangedEvent>(&OnGameStateChanged);
    done(true);
});

const StateStep loadHelper(eGameState::Start, "ui helper", [](const QZ::Action<bool>& done) {
    // Loaded in the background.
    UIStack::Instance()->LoadUIHelper();
    done(true);
});

}  // namespace
}  // namespace game
