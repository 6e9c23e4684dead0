#include "ui/common/labels/UILabelLocalization.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/TextWidget.h"
#include "playerdata/widgets/DataLookup.h"
#include "ui/common/messages/MessageTemplate.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(UILabelLocalization::TextEntry, TextKey, TextValue)
DESCRIBE_MEMBERS(UILabelLocalization, TextTemplate, LocalIDList, isLocalizedText, IsValueTriggered, TextLib,
                 DefaultStringData, isPercentage, isMultiplied, MultipliedDataPath, DefaultValueWhenNull, DefaultValue,
                 UseNumFormat)

std::string LocalizeIfKnown(const std::string& text) {
    std::string localized;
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
        const auto index = ParseInt32(placeholder);
        const auto text = index ? GetValueText(*index) : std::nullopt;
        if (!text) isValid = false;
        return text.value_or("");
    };
    const std::string text = ReplacePlaceholders(TextTemplate.empty() ? "{0}" : TextTemplate, getText);
    if (isValid) SetLabelText(text);
    else QZ::Debug::LogError("UILabelLocalization: {0} needs a number and has none; it keeps its text", GetName());
}

std::optional<std::string> UILabelLocalization::GetValueText(int index) const {
    if (index < 0 || index >= std::ssize(LocalIDList)) return "";
    auto text = Convert(isLocalizedText ? LocalizeIfKnown(LocalIDList[index]) : LocalIDList[index]);
    if (text == "" && DefaultValueWhenNull) text = DefaultValue;
    if (!text || text->empty() || !UseNumFormat) return text;

    const auto number = ParseInt64(*text);
    if (!number) return std::nullopt;
    return *number > 100000 ? ToText(*number / 1000) + "K" : *text;
}

std::optional<std::string> UILabelLocalization::Convert(const std::string& value) const {
    if (IsValueTriggered) {
        const auto entry = std::ranges::find(TextLib, value, &TextEntry::TextKey);
        if (entry != TextLib.end()) return entry->TextValue;
        return DefaultStringData.empty() ? value : DefaultStringData;
    }
    const bool isScaled = isPercentage || (isMultiplied && !MultipliedDataPath.empty());
    if (!isScaled || value.empty()) return value;

    const auto number = ParseFloat(value);
    if (!number) return std::nullopt;
    if (isPercentage) return ToText(*number * 100) + "%";
    return ToText(*number * DataLookup::GetLookupData<float>(MultipliedDataPath));
}

}  // namespace game
