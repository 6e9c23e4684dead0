#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/text/Utf16.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Validation.h"

#include <algorithm>
#include <cstdlib>
#include <string>
#include <string_view>

namespace engine {

class TextMark;
class TextWidget;
enum class Alignment : int32_t;

/// A password is shown as stars.
ENUM(InputType, Standard, AutoCorrect, Password)

/// What Return does in an input of several lines; with Control it does the other thing.
ENUM(ReturnKey, Default, Submit, NewLine)

/// A text input field. While it is empty and not selected, its label shows a placeholder.
///
/// Positions count UTF-16 units.
class TextInput : public Component {
    DESCRIBE(TextInput, Component)
public:
    Ref<TextWidget> label;
    InputType inputType = InputType::Standard;
    ReturnKey onReturnKey = ReturnKey::Default;
    Validation validation = Validation::None;
    /// Takes the place of the validation: gives the character that goes into the text at the index, or 0.
    Delegate<char16_t(std::u16string_view, int, char16_t)> onValidate;
    /// 0 for none.
    int characterLimit = 0;
    /// The key under which the settings keep the value; empty for not at all.
    std::string savedAs;
    bool selectAllTextOnFocus = true;
    /// The label's colour while there is text or somebody types.
    Colour activeTextColour = Colour::white;
    Colour caretColour{1, 1, 1, 0.8f};
    Colour selectionColour{1, 0.8745098f, 0.5529412f, 0.5f};

    Handlers onSubmit;
    /// Called whenever the value has really changed, also by code.
    Handlers onChange;

    const std::string& GetValue() const { return value; }
    void SetValue(std::string_view text, bool notify = true);

    /// The placeholder: what the label showed at first.
    const std::string& GetDefaultText();
    void SetDefaultText(std::string text);
    /// The placeholder's colour.
    const Colour& GetDefaultColour();
    void SetDefaultColour(const Colour& colour);

    /// Writes the value to the settings under savedAs, and reads it from there.
    void SaveValue() const;
    void LoadValue();

    /// True if keys go into this input.
    bool IsSelected() const;
    void SetSelected(bool value);
    void RemoveFocus() { SetSelected(false); }
    /// The one that is selected, or null.
    static TextInput* GetSelected();

    int GetSelectionStart() const { return selectionStart; }
    int GetSelectionEnd() const { return selectionEnd; }
    /// The caret stands at the end, which may lie before the start.
    void SetSelection(int start, int end);
    std::string GetSelectedText() const {
        return Utf16Substring(value, std::min(selectionStart, selectionEnd), std::abs(selectionEnd - selectionStart));
    }

    void Submit();

    /// The input whose handlers are running.
    static TextInput* Current();

    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnSelect(bool isSelected) override;
    void OnPress(bool isPressed) override;
    void OnDrag(Vec2 delta) override;
    void OnKey(Key key) override;

protected:
    /// Puts text in the place of the selection, as if typed.
    virtual void Insert(std::u16string_view text);
    void UpdateLabel();
    /// The position in the value that is nearest to the pointer.
    virtual int GetPositionAtPointer() const;

    // For inputs with markup, in which several units stand for one thing.

    /// True if the label interprets markup. Then Tidy keeps the limit, and not the count of units.
    virtual bool ShowsMarkup() const { return false; }
    virtual bool MayBeTyped(char16_t unit) const { return unit >= u' '; }
    /// Corrects a text after each edit; the caret stays at its character.
    virtual void Tidy(std::u16string& /*text*/, int& /*caret*/) const {}
    /// The next place for the caret in a direction.
    virtual int Step(const std::u16string& text, int position, int direction) const;

    TextMark* GetCaret() const { return caret.Get(); }
    TextMark* GetHighlight() const { return highlight.Get(); }

private:
    void Initialise();
    /// The first step after being selected.
    void Begin();
    void TakeTyping();
    void MoveCaret(int position);
    /// For Up, Down, Home and End.
    void MoveToLine(Key key);
    void Erase(int from, int to);
    /// Appends what is valid, up to the limit. The reserved units count as well.
    void Append(std::u16string& text, std::u16string_view added, size_t reserved) const;
    bool IsFull(size_t length) const;
    void Take(const std::u16string& text, bool notify);
    bool IsMultiLine() const;

    /// The value as it appears, and the caret's place in that.
    std::u16string GetShownText(int& position) const;
    void ScrollToCaret(const std::u16string& shown, int position);
    void ShowMarks(int position);
    void HideMarks();
    void Blink();

    std::string value;
    std::string defaultText;
    Colour defaultColour;
    Alignment alignment{};
    bool hasEllipsis = false;
    bool isInitialised = false;

    int selectedIn = 0;
    bool isBeginning = false;
    int selectionStart = 0;
    int selectionEnd = 0;
    /// The first position that a single line shows.
    int drawStart = 0;
    std::string composition;
    double nextBlink = 0;
    Ref<TextMark> caret;
    Ref<TextMark> highlight;
};

}  // namespace engine
