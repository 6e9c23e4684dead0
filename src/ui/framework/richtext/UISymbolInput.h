#pragma once

#include "core/Names.h"
#include "engine/ui/controls/TextInput.h"

namespace game {

class UISymbolLabel;

/// An input whose label can show pictures and links while somebody types. Those come from code, with SetValue or
/// InsertText; the player can't type markup. The caret goes over each as over one character, and the limit counts what
/// is seen: 2 for a picture or a Chinese character, 1 for most others.
class UISymbolInput : public TextInput {
    DESCRIBE(UISymbolInput, TextInput)
public:
    /// Switches that on, for a UISymbolLabel of one line. Otherwise this is a plain input.
    bool hideInput = false;
    /// Where Tab leads, unless the object has a KeyNavigation of its own.
    Ref<SceneObject> selectOnTab;

    /// True when hideInput takes effect.
    bool inputShouldBeHidden() const { return ShowsMarkup(); }

    /// Puts text in the place of the selection, such as the "#7" of an emoji that was chosen.
    void InsertText(const std::string& text);

    void OnStarted() override;

protected:
    bool ShowsMarkup() const override;
    bool MayBeTyped(char16_t unit) const override;
    void Tidy(std::u16string& text, int& caret) const override;
    int Step(const std::u16string& text, int position, int direction) const override;
    int GetPositionAtPointer() const override;

private:
    /// Null for a plain input.
    const UISymbolLabel* GetSymbolLabel() const;
};

}  // namespace game
