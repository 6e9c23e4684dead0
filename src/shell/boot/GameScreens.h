#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"

#include <string>

namespace game {

/// A message that the player must deal with.
struct Dialog {
    std::string title;
    std::string text;
    /// The labels of its buttons; one without a label isn't there. Without any, the dialog stays for good.
    std::string accept;
    std::string decline;
    /// It stays when it is accepted, too.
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
    /// Hides everything but dialogs, and calls back when that is done.
    Delegate<void(const Delegate<void()>& onReady)> showLoadingScreen;
    Delegate<void()> hideLoadingScreen;
    /// The same with what the player has to read first of all; calls back when the player may go on.
    Delegate<void(const Delegate<void()>& onRead)> showWarningScreen;
};
GameScreens& GetGameScreens();

}  // namespace game
