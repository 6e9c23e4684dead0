#pragma once

namespace game {

class UICustomDialogue;

/// Makes the dialog that UIStack::GetDialog gives. It is a constant of the dialog's source file, since the common
/// screens stand above the stack.
class DialogFactory {
public:
    explicit DialogFactory(UICustomDialogue& (*getDialog)());
};

}  // namespace game
