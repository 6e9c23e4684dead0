#pragma once

#include "core/Names.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/TextWidget.h"

namespace game {

/// Limits the input on its object to a width in which Chinese characters count twice. No screen has it yet.
class InputWidthLimit : public Component {
    DESCRIBE(InputWidthLimit, Component)
public:
    /// 0 for none.
    int inputWidthLimit = 0;
    /// The label that Clear empties.
    Ref<TextWidget> Label;
    Ref<TextInput> Input;

    void Clear();
    void OnCreated() override;

private:
    void OnInputChange();
};

}  // namespace game
