#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"

#include <string>

namespace game {

/// A message that the player must deal with.
struct Dialog {
    std::string title;
    std::string text;
    /// The labels of the buttons. A button without a label isn't shown; without any button, the dialog can't be closed.
    std::string accept;
    std::string decline;
    /// The dialog stays open after the player has accepted.
    bool isLasting = false;
    Delegate<void(bool accepted)> onAnswer;

    /// A question with an accept and a decline button, in the player's language.
    static Dialog Confirm(std::string text, const Delegate<void(bool accepted)>& onAnswer);
    /// An error with a single button.
    static Dialog Error(std::string text, const Delegate<void()>& onClose);
};

/// The dialogs and loading screens of the client's states. Plain ones are built in; the UI's screens replace them once
/// it is loaded.
struct GameScreens {
    GameScreens();

    Delegate<void(const Dialog&)> showDialog;
    /// Covers everything except dialogs, and calls back when the loading screen is up.
    Delegate<void(const Delegate<void()>& onReady)> showLoadingScreen;
    Delegate<void()> hideLoadingScreen;
    /// Like showLoadingScreen, with the notice that players must see at the start. Calls back when the player may go
    /// on.
    Delegate<void(const Delegate<void()>& onRead)> showWarningScreen;
};
GameScreens& GetGameScreens();

}  // namespace game
