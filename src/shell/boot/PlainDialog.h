/*
 * Declares the dialog component: Show creates and fills it, and both button handlers end in
 * Answer.
 */
#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "shell/boot/GameScreens.h"

namespace game {

/// A dialog with nothing but its texts and buttons.
class PlainDialog : public Component {
    DESCRIBE(PlainDialog, Component)
public:
    static void Show(const Dialog& dialog);

    Ref<Label> title;
    Ref<Label> text;
    Ref<Button> accept;
    Ref<Button> decline;

    void OnAccept() { Answer(true); }
    void OnDecline() { Answer(false); }

private:
    void Fill(const Dialog& dialog);
    void Answer(bool accepted);

    // Kept from Show until a button is pressed.
    Delegate<void(bool)> onAnswer;
    // If true, accepting doesn't close the dialog.
    bool isLasting = false;
};

}  // namespace game
