/*
 * Edits a UTF-8 value through UTF-16 copies and shows it in a label. Typing, keys and SetValue all
 * pass their text through Append, which validates and limits it, then Tidy, then Take, which
 * stores it, redraws and reports a change. UpdateLabel derives the label's text, colour and marks
 * from the value, the selection and the composition, so a change to one of these has to be
 * followed by it. Initialise has to read the label before that, because UpdateLabel overwrites
 * what it showed.
 */
#include "engine/ui/controls/TextInput.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "engine/device/Settings.h"
#include "engine/frame/Clock.h"
#include "engine/ui/controls/Reporter.h"
#include "engine/ui/controls/TextMark.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/text/Clusters.h"
#include "engine/ui/widgets/TextWidget.h"

namespace engine {

DESCRIBE_MEMBERS(TextInput, label, value, defaultText, defaultColour, alignment, hasEllipsis, isInitialised, inputType,
                 onReturnKey, validation, characterLimit, savedAs, selectAllTextOnFocus, activeTextColour, caretColour,
                 selectionColour, onSubmit, onChange)

namespace {

// The caret is shown for this long, then hidden for as long.
constexpr double kBlinkSeconds = 0.5;

}  // namespace

TextInput* TextInput::Current() {
    return Reporter<TextInput>::Current();
}

bool TextInput::IsSelected() const {
    return UIEvents::Selected() == &GetSceneObject();
}

void TextInput::SetSelected(bool isSelected) {
    // Without the comparison, deselecting an input that isn't selected would take the keys from
    // another one.
    if (isSelected != IsSelected()) UIEvents::Select(isSelected ? &GetSceneObject() : nullptr);
}

TextInput* TextInput::GetSelected() {
    return UIEvents::Selected() ? UIEvents::Selected()->Get<TextInput>() : nullptr;
}

bool TextInput::IsMultiLine() const {
    // Any count but 1 means several lines, 0 too.
    return label && label->GetMaxLineCount() != 1;
}

void TextInput::Initialise() {
    // The flag is set only if there is a label, so an input that gets its label later can still
    // initialise.
    if (!label || std::exchange(isInitialised, true)) return;
    // A placeholder that is already set wins over the label's text.
    if (defaultText.empty()) defaultText = label->GetText();
    defaultColour = label->GetColour();
    alignment = label->GetAlignment();
    hasEllipsis = label->HasEllipsis();
    label->SetEncoding(ShowsMarkup());
    UpdateLabel();
}

// Initialises first, as it may be asked before OnStarted.
const std::string& TextInput::GetDefaultText() {
    Initialise();
    return defaultText;
}

void TextInput::SetDefaultText(std::string text) {
    Initialise();
    defaultText = std::move(text);
    UpdateLabel();
}

const Colour& TextInput::GetDefaultColour() {
    Initialise();
    return defaultColour;
}

void TextInput::SetDefaultColour(const Colour& colour) {
    Initialise();
    defaultColour = colour;
    UpdateLabel();
}

void TextInput::OnStarted() {
    LoadValue();
}

void TextInput::LoadValue() {
    Initialise();
    const bool isSaved = !savedAs.empty() && GetSettings().Has(savedAs);
    // A backslash and an n in the initial value stand for a line break. A saved value is used as
    // it is.
    SetValue(isSaved ? GetSettings().GetText(savedAs) : Replace(value, "\\n", "\n"));
}

void TextInput::SetValue(std::string_view text, bool notify) {
    Initialise();
    std::u16string valid;
    Append(valid, ToUtf16(text), 0);
    int caret = static_cast<int>(valid.size());
    Tidy(valid, caret);
    // Compared after validation: a text that comes out as the present value neither moves the
    // caret nor calls handlers.
    if (ToUtf8(valid) == value) return;
    drawStart = 0;
    // Set before Take, which draws the marks from the selection.
    selectionStart = selectionEnd = caret;
    Take(valid, notify);
    // While the input is selected, saving is left to Submit.
    if (!IsSelected()) SaveValue();
}

bool TextInput::IsFull(size_t length) const {
    return !ShowsMarkup() && characterLimit > 0 && static_cast<int>(length) >= characterLimit;
}

// Validates unit by unit against the text built so far, so a rule can depend on what stands
// before.
void TextInput::Append(std::u16string& text, std::u16string_view added, size_t reserved) const {
    // Starts at the old end, so cutting back never removes what was there before.
    size_t characterStart = text.size();
    for (size_t i = 0; i < added.size(); ++i) {
        const bool isInside = JoinsPrevious(added, i);
        // With a limit of 5, "abcd😀" first takes half of the emoji as its fifth unit. The other
        // half finds the text full and joins the previous one, so the text goes back to 4 units,
        // "abcd".
        if (IsFull(text.size() + reserved)) {
            // The limit may fall between a character and its signs.
            if (isInside) text.resize(characterStart);
            return;
        }
        if (!isInside) characterStart = text.size();
        const int index = static_cast<int>(text.size());
        const char16_t unit =
            onValidate ? onValidate(text, index, added[i]) : Validate(validation, text, index, added[i]);
        // A 0 drops the unit, and the loop goes on with the next.
        if (unit != 0) text += unit;
    }
}

void TextInput::Take(const std::u16string& text, bool notify) {
    std::string taken = ToUtf8(text);
    const bool hasChanged = taken != value;
    value = std::move(taken);
    // Also needed when the value is the same, as the selection may have moved.
    UpdateLabel();
    if (hasChanged && notify) Reporter<TextInput>::Run(*this, onChange);
}

void TextInput::SaveValue() const {
    if (savedAs.empty()) return;
    // An empty value removes the key, so that LoadValue finds nothing saved.
    if (value.empty()) GetSettings().Delete(savedAs);
    else GetSettings().SetText(savedAs, value);
}

void TextInput::Submit() {
    if (!IsActiveAndEnabled()) return;
    // The handlers run before saving, so a value that they set is the one saved.
    Reporter<TextInput>::Run(*this, onSubmit);
    SaveValue();
}

// Typing

void TextInput::OnSelect(bool isSelected) {
    Initialise();
    selectedIn = GetClock().frame;
    // Selecting the text waits for Begin, which the next key or frame calls.
    isBeginning = isSelected;
    composition.clear();
    UpdateLabel();
}

void TextInput::OnDisabled() {
    // Nobody should type into an input that can't be seen.
    SetSelected(false);
    // Before Initialise, this would overwrite the placeholder in the label before it was read.
    if (isInitialised) UpdateLabel();
}

void TextInput::OnFrame() {
    // What was typed in the frame of the selection was meant for another input.
    if (!IsSelected() || GetClock().frame == selectedIn || !UIEvents::TakesKeys()) return;
    // Comes before the typing, so that the first typed text replaces the whole selected text.
    Begin();
    TakeTyping();
    Blink();
}

void TextInput::Begin() {
    // Runs once for each selection of the input. SetSelection clamps INT_MAX to the end of the
    // text.
    if (std::exchange(isBeginning, false)) SetSelection(selectAllTextOnFocus ? 0 : INT_MAX, INT_MAX);
}

void TextInput::TakeTyping() {
    std::u16string typed = ToUtf16(GetInput().GetTypedText());
    // By default this drops control characters such as line breaks, which come in through OnKey
    // instead.
    std::erase_if(typed, [this](char16_t unit) { return !MayBeTyped(unit); });
    if (!typed.empty()) Insert(typed);
    if (GetInput().GetComposition() == composition) return;
    composition = GetInput().GetComposition();
    // A composition replaces selected text just as typed text does.
    if (selectionStart != selectionEnd) Insert({});
    UpdateLabel();
}

// Keeps what is left of the selection, then appends the new text and the right part. With "abcd",
// a selection from 3 to 1 and "x", that is "a", "ax" with the caret at 2, and "axd".
void TextInput::Insert(std::u16string_view text) {
    const std::u16string before = ToUtf16(value);
    // std::minmax returns references to the two fields, so both must be used before the selection
    // is set below.
    const auto [from, to] = std::minmax(selectionStart, selectionEnd);
    const std::u16string_view right = std::u16string_view(before).substr(to);
    std::u16string edited = before.substr(0, from);
    // Reserving the right part makes a full text refuse new units instead of losing its end.
    Append(edited, text, right.size());
    int caret = static_cast<int>(edited.size());
    // The right part is validated again, because what stands before it has changed.
    Append(edited, right, 0);
    Tidy(edited, caret);
    selectionStart = selectionEnd = caret;
    Take(edited, true);
}

// Skips places inside a character: in "ab😀c", a step left from 4 passes 3 and stops at 2.
int TextInput::Step(const std::u16string& text, int position, int direction) const {
    int next = std::clamp(position + direction, 0, static_cast<int>(text.size()));
    while (JoinsPrevious(text, next)) next += direction;
    return next;
}

void TextInput::Erase(int from, int to) {
    // If something is selected, that goes and the given range is ignored.
    if (selectionStart == selectionEnd) {
        selectionStart = from;
        selectionEnd = to;
    }
    Insert({});
}

void TextInput::SetSelection(int start, int end) {
    const int length = static_cast<int>(Utf16Length(value));
    selectionStart = std::clamp(start, 0, length);
    selectionEnd = std::clamp(end, 0, length);
    UpdateLabel();
}

void TextInput::MoveCaret(int position) {
    // Shift leaves the start where it is and moves only the end; otherwise both meet at the
    // position.
    SetSelection(GetInput().IsDown(Key::Shift) ? selectionStart : position, position);
}

void TextInput::OnKey(Key key) {
    if (!IsActiveAndEnabled() || !IsSelected()) return;
    Begin();
    const std::u16string text = ToUtf16(value);
    if (IsSubmitKey(key)) {
        const bool withControl = GetInput().IsDown(Key::Control);
        // With ReturnKey::Submit, Return alone gives false == true, so it submits, and Control
        // gives a new line. With the other settings it is the reverse. An input of one line
        // submits in either case.
        const bool wantsLine = withControl == (onReturnKey == ReturnKey::Submit);
        return IsMultiLine() && wantsLine ? Insert(u"\n") : Submit();
    }
    // What was typed stays, since each edit has already gone into the value.
    if (IsCancelKey(key) || key == Key::Tab) return SetSelected(false);
    switch (key) {
        case Key::Backspace: return Erase(Step(text, selectionEnd, -1), selectionEnd);
        case Key::Delete: return Erase(selectionEnd, Step(text, selectionEnd, 1));
        case Key::Left: return MoveCaret(Step(text, selectionEnd, -1));
        case Key::Right: return MoveCaret(Step(text, selectionEnd, 1));
        case Key::Up:
        case Key::Down:
        case Key::Home:
        case Key::End: return MoveToLine(key);
        default: return;
    }
}

// In a single line, Up and Down do nothing.
void TextInput::MoveToLine(Key key) {
    if (IsMultiLine()) MoveCaret(label->GetCharacterIndex(selectionEnd, key));
    else if (key == Key::Home) MoveCaret(0);
    else if (key == Key::End) MoveCaret(INT_MAX);
}

void TextInput::OnPress(bool isPressed) {
    if (isPressed && IsSelected() && IsActiveAndEnabled()) MoveCaret(GetPositionAtPointer());
}

void TextInput::OnDrag(Vec2) {
    // The start stays where the press put it, and the end follows the pointer.
    if (IsSelected() && IsActiveAndEnabled()) SetSelection(selectionStart, GetPositionAtPointer());
}

int TextInput::GetPositionAtPointer() const {
    if (!label) return 0;
    std::vector<Vec3> places;
    std::vector<int> positions;
    label->GetEngine().PrintApproximateCharacterPositions(label->GetProcessedText(), places, positions);
    label->ApplyOffset(places, 0);
    const Vec2 point = label->GetSceneObject().ToLocal(UIEvents::LastWorldPosition());
    // The label holds the text only from drawStart on, so its indices begin there.
    return drawStart + SymbolText::GetApproximateCharacterIndex(places, positions, point);
}

// The look

void TextInput::UpdateLabel() {
    if (!label) return;
    const bool isSelected = IsSelected();
    int position = selectionEnd;
    const std::u16string shown = GetShownText(position);
    const bool isResting = shown.empty() && !isSelected;
    const Colour& colour = isResting ? defaultColour : activeTextColour;
    // Keeps the label's own alpha, so that a colour change doesn't undo a fade.
    label->SetColour({colour.r, colour.g, colour.b, label->GetAlpha()});
    // Dots would hide what is being typed.
    label->SetEllipsis(hasEllipsis && !isSelected);
    // Has to come before substr, which throws if drawStart lies beyond the end of a text that has
    // become shorter.
    ScrollToCaret(shown, position);
    label->SetText(isResting ? defaultText : ToUtf8(shown.substr(drawStart)));
    if (isSelected) ShowMarks(position);
    else HideMarks();
}

std::u16string TextInput::GetShownText(int& position) const {
    std::u16string shown = ToUtf16(value);
    // One star for each unit keeps all positions valid.
    if (inputType == InputType::Password) shown.assign(shown.size(), u'*');
    const std::u16string unfinished = ToUtf16(composition);
    // With the value "a", the caret at 1 and "ni" being composed, this shows "ani" and moves the
    // position to 3.
    shown.insert(std::min<size_t>(position, shown.size()), unfinished);
    position += static_cast<int>(unfinished.size());
    return shown;
}

void TextInput::ScrollToCaret(const std::u16string& shown, int position) {
    const bool scrolls = IsSelected() && !IsMultiLine() && label->GetOverflow() == Overflow::ClampContent;
    const int offset = scrolls ? label->CalculateOffsetToFit(shown) : 0;
    // Everything fits or nothing scrolls, so the label gets its own alignment back.
    if (offset == 0) {
        drawStart = 0;
        label->SetAlignment(alignment);
        return;
    }
    // Say 30 of 70 equally wide units fit, so offset is 40. With the caret at 70, needed is 40 and
    // drawStart goes from 0 to 40. At 50, needed is 20 and nothing moves. At 0, start is 0 and the
    // text scrolls back.
    const int needed = label->CalculateOffsetToFit(shown.substr(0, position));
    if (const int start = std::min(position, offset); start < drawStart) {
        drawStart = start;
        label->SetAlignment(Alignment::Left);
    } else if (needed > drawStart) {
        drawStart = needed;
        label->SetAlignment(Alignment::Right);
    }
}

static TextMark& MakeMark(const char* name, TextWidget& label, const Colour& colour) {
    auto& mark = SceneObject::Create(name, &label.GetSceneObject()).Add<TextMark>();
    mark.GetSceneObject().SetLayer(label.GetSceneObject().GetLayer());
    // In a scroll view, a mark of another size would count as content.
    mark.SetPivot(label.GetPivot());
    mark.SetAnchor(&label.GetSceneObject(), 0, 0, 0, 0);
    mark.SetDepth(label.GetDepth() + 1);
    mark.SetColour(colour);
    return mark;
}

void TextInput::ShowMarks(int position) {
    if (!highlight) highlight = &MakeMark("Input Highlight", *label, selectionColour);
    if (!caret) caret = &MakeMark("Input Caret", *label, caretColour);
    std::vector<Vec3> caretCorners, highlightCorners;
    // Without a selection both ends are the shown position, so text being composed isn't
    // highlighted.
    const int start = selectionStart == selectionEnd ? position : selectionStart;
    label->GetEngine().PrintCaretAndSelection(label->GetProcessedText(), start - drawStart, position - drawStart,
                                              &caretCorners, start == position ? nullptr : &highlightCorners);
    label->ApplyOffset(caretCorners, 0);
    label->ApplyOffset(highlightCorners, 0);
    caret->SetCorners(std::move(caretCorners));
    highlight->SetCorners(std::move(highlightCorners));
    caret->SetEnabled(true);
    highlight->SetEnabled(true);
    // Each update shows the caret and restarts its time, so it doesn't blink off during quick
    // typing.
    nextBlink = GetClock().RealTime() + kBlinkSeconds;
}

void TextInput::HideMarks() {
    // The marks exist only once the input has been selected.
    if (caret) caret->SetEnabled(false);
    if (highlight) highlight->SetEnabled(false);
}

void TextInput::Blink() {
    if (!caret || GetClock().RealTime() < nextBlink) return;
    caret->SetEnabled(!caret->IsEnabled());
    nextBlink = GetClock().RealTime() + kBlinkSeconds;
}

}  // namespace engine
