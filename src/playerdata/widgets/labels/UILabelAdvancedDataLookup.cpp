/*
 * Turns bound values into the text, the colour and the visibility of one label. SeedLabel does all
 * three in turn: each value passes from ShownTextOf through GetDataByValue, which words and
 * formats it, and on into the template or straight to the label. The colour and the hiding may
 * each follow a path of their own, and both are worked out anew on each call.
 */
#include "playerdata/widgets/labels/UILabelAdvancedDataLookup.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/TextWidget.h"
#include "playerdata/widgets/DataLocalizationLookup.h"

namespace game {

DESCRIBE_MEMBERS(UILabelAdvancedDataLookup, IsValueTriggered, TextLib, DefaultStringData, isPercentage, isMultiplied,
                 MultipliedDataPath, DefaultValueWhenNull, DefaultValue, isLocalizedText, HideTemplateWhenNull,
                 IsColorChange, ColorDataPath, ColorLib, DefaultColor, NullColor, DisableDataPath, DisableWhenNull,
                 EnableWhenNull, DisableByValue, DisableByNotEqual, DisableValue)

void UILabelAdvancedDataLookup::SeedLabel() {
    const bool usesTemplate =
        !TextTemplate.empty() && !(HideTemplateWhenNull && GetDefaultLookupData<std::string>().empty());
    const auto textOf = [this](const std::string& dataID) { return dataID.empty() ? "" : ShownTextOf(dataID); };
    // Each placeholder's value is worded and formatted alone before it goes into the template, so
    // both sides of "{0}/{1}" can have grouped digits.
    SetLabelText(usesTemplate ? FillTemplate(TextTemplate, textOf) : ShownTextOf(DefaultDataID()));
    UpdateColor();
    UILabel().SetEnabled(!IsHidden());
}

std::string UILabelAdvancedDataLookup::ShownTextOf(const std::string& dataID) const {
    if (!isLocalizedText) return GetDataByValue(GetLookupData<std::string>(dataID));
    return DataLocalizationLookup::LocalizeString(
        GetDataByValue(DataLocalizationLookup::LocalizeFromDataLookup(dataID)));
}

std::string UILabelAdvancedDataLookup::GetDataByValue(const std::string& value) const {
    const std::string* id = FindText(value);
    // A value that should be a number and isn't is shown as it stands.
    const std::string text = id ? QZ::Localizer::GetString(*id) : WordValue<double>(value).value_or(value);
    return ApplyNumFormat(ReplaceEmpty(text));
}

void UILabelAdvancedDataLookup::UpdateColor() {
    if (!IsColorChange || ColorDataPath.empty()) return;
    std::string key;
    if (DataLookupsCache::Instance().SearchDataByID(ColorDataPath, key)) {
        const Colour* colour = ColorLibEntry::Find(ColorLib, key);
        UILabel().SetColour(colour ? *colour : DefaultColor);
    } else if (NullColor.a >= 0.5f) {
        UILabel().SetColour(NullColor);
    }
}

bool UILabelAdvancedDataLookup::IsHidden() const {
    std::string text;
    // The rules get a localized label's text before GetDataByValue words it, but a plain label's
    // text after that: 0.25 as "25%" if isPercentage is on.
    if (!DisableDataPath.empty()) text = GetLookupData<std::string>(DisableDataPath);
    else if (isLocalizedText) text = DataLocalizationLookup::LocalizeFromDataLookup(DefaultDataID());
    else text = GetDataByValue(GetDefaultLookupData<std::string>());
    return Hides(text);
}

}  // namespace game
