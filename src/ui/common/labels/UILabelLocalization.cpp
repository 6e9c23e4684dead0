/*
 * Builds a label's text once, when the component starts. OnStarted runs through the template's
 * placeholders, and GetValueText localizes, words and shortens the value for each. The label is
 * written only if all of them succeeded, so one bad value leaves the whole text as it was.
 */
#include "ui/common/labels/UILabelLocalization.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/TextWidget.h"
#include "ui/common/messages/MessageTemplate.h"

namespace game {

DESCRIBE_MEMBERS(UILabelLocalization, TextTemplate, LocalIDList, isLocalizedText, IsValueTriggered, TextLib,
                 DefaultStringData, isPercentage, isMultiplied, MultipliedDataPath, DefaultValueWhenNull, DefaultValue,
                 UseNumFormat)

std::string LocalizeIfKnown(const std::string& text) {
    std::string localized;
    // The prefix is tested first, so ordinary texts are not looked up at all.
    return text.starts_with("ID_") && QZ::Localizer::GetString(text, localized) ? localized : text;
}

std::string UILabelLocalization::LabelText() const {
    const auto* label = GetSceneObject().Get<TextWidget>();
    return label ? label->GetText() : "";
}

void UILabelLocalization::SetLabelText(const std::string& text) {
    if (auto* label = GetSceneObject().Get<TextWidget>()) label->SetText(text);
}

void UILabelLocalization::OnStarted() {
    bool isValid = true;
    const auto getText = [&](std::string_view placeholder) {
        // A placeholder that is no number, such as "{name}", also makes the text invalid.
        const auto index = ParseInt32(placeholder);
        const auto text = index ? GetValueText(*index) : std::nullopt;
        if (!text) isValid = false;
        return text.value_or("");
    };
    // Has to run before isValid is read, because getText clears that flag while replacing.
    const std::string text = ReplacePlaceholders(TextTemplate.empty() ? "{0}" : TextTemplate, getText);
    if (isValid) SetLabelText(text);
    else QZ::Debug::LogError("UILabelLocalization: {0} needs a number and has none; it keeps its text", GetName());
}

std::optional<std::string> UILabelLocalization::GetValueText(int index) const {
    // An index beyond the list is an empty text, not a failure, so a template may have more
    // placeholders than values.
    if (index < 0 || index >= std::ssize(LocalIDList)) return "";
    const std::string value = isLocalizedText ? LocalizeIfKnown(LocalIDList[index]) : LocalIDList[index];
    // A text found here is used instead of WordValue's result, so the value need not be a number
    // for that step.
    const std::string* known = FindText(value);
    const auto worded = known ? *known : WordValue<float>(value);
    if (!worded) return std::nullopt;
    const std::string text = ReplaceEmpty(*worded);
    // An empty text must leave before the parsing below, which would take it for a failure.
    if (text.empty() || !UseNumFormat) return text;

    const auto number = ParseInt64(text);
    if (!number) return std::nullopt;
    // The division drops the remainder: 123999 becomes "123K" and 100001 becomes "100K", while
    // 100000 stays whole.
    return *number > 100000 ? ToText(*number / 1000) + "K" : text;
}

}  // namespace game
