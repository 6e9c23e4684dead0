#pragma once

#include "core/Names.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/TextWidget.h"

namespace game {

/// A button whose text moves along when it is pressed. No screen has it yet.
class UIButtonText : public Button {
    DESCRIBE(UIButtonText, Button)
public:
    Ref<TextWidget> buttonLabel;

    void OnCreated() override;
    void OnPress(bool isPressed) override;

private:
    Vec3 normalPosition{0};
};

}  // namespace game
