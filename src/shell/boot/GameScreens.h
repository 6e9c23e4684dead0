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

    /// To be accepted or declined, with a text and labels in the player's language.
    static Dialog Confirm(std::string text, const Delegate<void(bool accepted)>& onAnswer);
    /// To be taken note of.
    static Dialog Error(std::string text, const Delegate<void()>& onClose);
};

/// What the client's states show while there is no game yet. The screens of the UI take over from the plain ones that
/// are here by themselves.
struct GameScreens {
    GameScreens();

    Delegate<void(const Dialog&)> showDialog;
    /// Hides everything but dialogs, and calls back when that is done.
    Delegate<void(const Delegate<void()>& onReady)> showLoadingScreen;
    Delegate<void()> hideLoadingScreen;
    /// The same with what the player has to read first of all; calls back when he may go on.
    Delegate<void(const Delegate<void()>& onRead)> showWarningScreen;
};
GameScreens& GetGameScreens();

}  // namespace game
