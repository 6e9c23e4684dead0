/*
 * Turns bound item ids into label text by way of the item templates. An update calls SeedLabel,
 * which puts the ids into the local paths, reads the members with GetLocalValue and, if there is a
 * TextTemplate, places the results in it. The advanced label overrides SeedLabel to pass values
 * through GetDataByValue, and then sets the colour and the visibility.
 */
#include "features/common/items/ItemUILabelDataLookup.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/ui/widgets/Label.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(ItemUILabelDataLookup, ShowEmptyIfDataMissingInTextTemplateMode, UseNumFormat, m_LocalDataPath,
                 _cacheLabel, TextTemplate)
DESCRIBE_MEMBERS(ItemUILabelAdvancedDataLookup, IsColorChange, ColorLib, DefaultColor, NullColor, ColorDataPath,
                 IsValueTriggered, TextLib, DefaultStringData, DisableWhenNull, EnableWhenNull, DisableByValue,
                 DisableByNotEqual, DisableValue, DefaultValueWhenNull, DefaultValue, isPercentage,
                 HideTemplateWhenNull)

/// Replaces each "{n}" by textOf(n). If the braces don't contain a number, n is UINT32_MAX.
template <class TextOf>
static std::string FillPlaces(std::string_view pattern, TextOf textOf) {
    std::string text;
    while (true) {
        const size_t open = pattern.find('{');
        const size_t close = pattern.find('}', open);
        // Without an opening brace, open is npos and the search for the closing one fails too, so
        // this ends both cases. An unclosed brace is copied as it stands. In "{0} ({1})" the last
        // round appends ")".
        if (close == pattern.npos) return text.append(pattern);
        text += pattern.substr(0, open);
        text += textOf(ParseUInt32(pattern.substr(open + 1, close - open - 1)).value_or(UINT32_MAX));
        pattern.remove_prefix(close + 1);
    }
}

TextWidget& ItemUILabelDataLookup::UILabel() {
    if (!NamedOrBeside(_cacheLabel)) _cacheLabel = &GetSceneObject().Add<Label>();
    return *_cacheLabel;
}

const std::string& ItemUILabelDataLookup::LabelText() {
    return UILabel().GetText();
}

void ItemUILabelDataLookup::SetLabelText(std::string text) {
    UILabel().SetText(std::move(text));
}

std::string ItemUILabelDataLookup::GetLocalValue(std::string_view localDataId) {
    const auto parts = Split(localDataId, '.');
    // "AllItems.1042.name" splits into three parts. The id must be a number before it is looked
    // up, and parts after the third are ignored.
    if (parts.size() < 3 || parts[0] != "AllItems" || !ParseInt32(parts[1])) return "";
    const auto item = EconemyTemplateManager::Instance().GetItem(parts[1]);
    if (!item) return "";
    if (parts[2] == "quality_level") return ToText(item->QualityLevel);
    if (parts[2] == "name") return item->Name;
    if (parts[2] == "desc") return item->Desc;
    const auto* gem = dynamic_cast<const GemItemTemplate*>(item.get());
    return gem && parts[2] == "type" ? gem->Type : "";
}

std::string ItemUILabelDataLookup::ApplyNumFormat(const std::string& text) const {
    constexpr int32_t kLargestInFull = 100000;
    // Text that isn't a number counts as 0 and so is returned unchanged. 100000 is still shown in
    // full, while 100999 becomes "100K" because the division drops the remainder.
    const int32_t number = UseNumFormat ? ParseInt32(text).value_or(0) : 0;
    return number > kLargestInFull ? ToText(number / 1000) + "K" : text;
}

int32_t ItemUILabelDataLookup::AddNum() {
    // Limiting the number to INT32_MAX - 1 first keeps the addition from overflowing. A label
    // without a number becomes 1.
    const int32_t number = std::min(ParseInt32(LabelText()).value_or(0), INT32_MAX - 1) + 1;
    SetLabelText(ToText(number));
    return number;
}

int32_t ItemUILabelDataLookup::SubNum() {
    const int32_t shown = ParseInt32(LabelText()).value_or(0);
    // Zero and negative numbers stay as they are.
    const int32_t number = shown > 0 ? shown - 1 : shown;
    SetLabelText(ToText(number));
    return number;
}

// The number in the braces selects the bound value here, unlike in ReadPlace.
std::string ItemUILabelDataLookup::ReadLocal(std::string_view localPath) const {
    return GetLocalValue(FillPlaces(localPath, [this](size_t index) { return GetBoundData<std::string>(index); }));
}

// The index selects both the local path and the bound value, so the number inside the path doesn't
// matter: for place 1, "AllItems.{0}.name" gets the second bound value. Braces without a number
// give UINT32_MAX, which fails the range check.
std::optional<std::string> ItemUILabelDataLookup::ReadPlace(size_t index) const {
    if (index >= dataIDList.size() || index >= m_LocalDataPath.size()) return std::nullopt;
    return GetLocalValue(FillPlaces(m_LocalDataPath[index], [&](size_t) { return GetBoundData<std::string>(index); }));
}

void ItemUILabelDataLookup::SeedLabel() {
    if (m_LocalDataPath.empty()) return;
    if (TextTemplate.empty()) return SetLabelText(ApplyNumFormat(ReadLocal(m_LocalDataPath[0])));

    bool isLastMissing = false;
    const std::string text = FillPlaces(TextTemplate, [&](size_t index) {
        const auto value = ReadPlace(index);
        // Overwritten at each placeholder, so only the last one decides whether the whole label is
        // emptied. An earlier missing one just leaves a gap.
        isLastMissing = !value;
        return value.value_or("");
    });
    SetLabelText(isLastMissing && ShowEmptyIfDataMissingInTextTemplateMode ? "" : ApplyNumFormat(text));
}

void ItemUILabelAdvancedDataLookup::SeedLabel() {
    const bool hidesTemplate = HideTemplateWhenNull && GetDefaultLookupData<std::string>().empty();
    // A hidden template falls back to the first local path. Without either source the text stays,
    // but colour and visibility are still updated.
    if (!TextTemplate.empty() && !hidesTemplate) {
        SetLabelText(FillPlaces(TextTemplate, [this](size_t index) {
            const auto value = ReadPlace(index);
            return value ? GetDataByValue(*value) : "";
        }));
    } else if (!m_LocalDataPath.empty()) {
        SetLabelText(GetDataByValue(ReadLocal(m_LocalDataPath[0])));
    }
    UpdateColor();
    SetAvalability();
}

// A text id found for the value comes first, then the result of WordValue, then the value itself.
// Empty text is replaced before the number format is applied, so a replacement can be shortened
// too.
std::string ItemUILabelAdvancedDataLookup::GetDataByValue(const std::string& value) const {
    const std::string* id = FindText(value);
    const std::string text = id ? QZ::Localizer::GetString(*id) : WordValue<float>(value).value_or(value);
    return ApplyNumFormat(ReplaceEmpty(text));
}

void ItemUILabelAdvancedDataLookup::UpdateColor() {
    if (!IsColorChange || ColorDataPath.empty()) return;
    const Colour* colour = ColorLibEntry::Find(ColorLib, ReadLocal(ColorDataPath));
    UILabel().SetColour(colour ? *colour : DefaultColor);
}

void ItemUILabelAdvancedDataLookup::SetAvalability() {
    // Judged by the value at the default path, not by the text that the label shows.
    UILabel().SetEnabled(!Hides(GetDataByValue(GetDefaultLookupData<std::string>())));
}

}  // namespace game
