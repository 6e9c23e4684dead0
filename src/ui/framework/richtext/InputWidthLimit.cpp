/*
 * Cuts the text of an input to a maximum width after each change, measuring it character by
 * character, and can empty a label and an input.
 */
#include "ui/framework/richtext/InputWidthLimit.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Utf16.h"

namespace game {

DESCRIBE_MEMBERS(InputWidthLimit, inputWidthLimit, Label, Input, Clear)

void InputWidthLimit::OnCreated() {
    if (auto* input = GetSceneObject().Get<TextInput>()) input->onChange.Add(this, &InputWidthLimit::OnInputChange);
}

/// As many of the first characters as fit.
static std::string CutToWidth(const std::string& text, int limit) {
    std::string kept;
    int width = 0;
    for (const char32_t character : CodePoints(text)) {
        std::string next;
        AppendUtf8(next, character);
        width += SymbolText::GetStringWidth(ToUtf16(next));
        // With a limit of 5, two Chinese characters take 4 and a third would make 6. It is dropped
        // with all that follows, even a narrow letter that would fit.
        if (width > limit) break;
        kept += next;
    }
    return kept;
}

void InputWidthLimit::OnInputChange() {
    auto* input = GetSceneObject().Get<TextInput>();
    if (inputWidthLimit > 0) input->SetValue(CutToWidth(input->GetValue(), inputWidthLimit));
}

void InputWidthLimit::Clear() {
    if (Label) Label->SetText("");
    if (Input) Input->SetValue("");
}

}  // namespace game
