/*
 * Lets an input edit text with pictures and links as if each were one character. The overrides ask
 * GetSymbolLabel whether that applies and go back to TextInput's behaviour when it gives null.
 * Positions are UTF-16 indices into the text with its markup, so Tidy, Step and
 * GetPositionAtPointer send them through the label's lookups, which move them out of tags and
 * symbols.
 */
#include "ui/framework/richtext/UISymbolInput.h"

#include "engine/base/Describe.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Utf16.h"
#include "engine/ui/events/KeyNavigation.h"
#include "ui/framework/richtext/UISymbolLabel.h"

namespace game {

DESCRIBE_MEMBERS(UISymbolInput, hideInput, selectOnTab)

const UISymbolLabel* UISymbolInput::GetSymbolLabel() const {
    if (!hideInput || inputType == InputType::Password || !label || label->GetMaxLineCount() != 1) return nullptr;
    return dynamic_cast<const UISymbolLabel*>(label.Get());
}

bool UISymbolInput::ShowsMarkup() const {
    return GetSymbolLabel() != nullptr;
}

void UISymbolInput::OnStarted() {
    if (selectOnTab && !GetSceneObject().Get<KeyNavigation>()) GetSceneObject().Add<KeyNavigation>().down = selectOnTab;
    if (label && label->GetAlignment() == Alignment::Justified) {
        LogWarning("Input fields using labels with justified alignment are not supported at this time");
        label->SetAlignment(Alignment::Left);
    }
    Super::OnStarted();
    // This is decided once, at the start; a later change of hideInput leaves the flag as it is.
    selectAllTextOnFocus = !ShowsMarkup();
}

void UISymbolInput::InsertText(const std::string& text) {
    Insert(ToUtf16(text));
}

bool UISymbolInput::MayBeTyped(char16_t unit) const {
    if (!Super::MayBeTyped(unit)) return false;
    if (!ShowsMarkup()) return true;
    constexpr std::u16string_view kMarkup = u"$/[]{}";
    // It joins smileys, which the font lacks: alone it would make an empty message.
    constexpr char16_t kJoiner = 0x200D;
    // A character that the font has no glyph for is refused as well, since it couldn't be seen.
    return kMarkup.find(unit) == kMarkup.npos && unit != kJoiner && label->GetEngine().GetGlyph(unit);
}

void UISymbolInput::Tidy(std::u16string& text, int& caret) const {
    const UISymbolLabel* symbols = GetSymbolLabel();
    if (!symbols) return;
    text = symbols->GetEngine().StripSymbol(text, caret, characterLimit);
    int tail = 0;
    // The caret is corrected against the text that is left after the cut: first to a character
    // that is seen, then to the start of the tags around it.
    caret = symbols->GetCorrectTagIndex(text, symbols->GetCorrectCharacterIndex(text, caret).index, tail);
}

int UISymbolInput::Step(const std::u16string& text, int position, int direction) const {
    const UISymbolLabel* symbols = GetSymbolLabel();
    if (!symbols) return Super::Step(text, position, direction);
    const CaretPlace place = symbols->GetCorrectCharacterIndex(text, position);
    const int next = direction < 0 ? place.previous : place.next;
    int tail = 0;
    const int start = symbols->GetCorrectTagIndex(text, next, tail);
    // Forward, a place within tags leads to their end, as their start could lie at or before the
    // caret and hold it there. In "abc${heart}d" a step right from 3 gives 11, and a step left
    // from 11 gives 3.
    return direction > 0 && start < next ? tail : start;
}

int UISymbolInput::GetPositionAtPointer() const {
    const int position = Super::GetPositionAtPointer();
    int tail = 0;
    const UISymbolLabel* symbols = GetSymbolLabel();
    // A tap on markup puts the caret at its start.
    return symbols ? symbols->GetCorrectTagIndex(ToUtf16(GetValue()), position, tail) : position;
}

}  // namespace game
