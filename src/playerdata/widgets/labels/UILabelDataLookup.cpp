/*
 * Writes the values of the bound paths into a label as text. A change of data leads to SeedLabel,
 * which has MakeText choose between the bare default value, a localized format and a filled
 * template, then passes the result through ApplyNumFormat, which derived classes can replace.
 * Vigor is special: if its path is bound, a filled template gives way to the value and its
 * maximum, with the value coloured.
 */
#include "playerdata/widgets/labels/UILabelDataLookup.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/NumberFormat.h"
#include "engine/base/text/Text.h"
#include "engine/ui/widgets/Label.h"
#include "gamedata/templates/constants/GameColorValue.h"

namespace game {

DESCRIBE_MEMBERS(UILabelDataLookup, TextTemplate, ShowEmptyIfDataMissingInTextTemplateMode, UseNumFormat)

static constexpr std::string_view kVigor = "res.vigor.v";
static constexpr std::string_view kMaxVigor = "res.vigor.max";

std::string GroupDigits(int64_t number) {
    return number > 0 ? Replace(FormatNumber(number, "N0"), ",", " ") : ToText(number);
}

void UILabelDataLookup::OnCreated() {
    UILabel().SetEncoding(true);
    // The maximum goes to the end of the list, so that {0} and the other placeholders keep their
    // paths.
    IsVigorLookup = IsDataIDRegistered(kVigor);
    // The text contains the maximum, too.
    if (IsVigorLookup && !IsDataIDRegistered(kMaxVigor)) dataIDList.emplace_back(kMaxVigor);
}

TextWidget& UILabelDataLookup::UILabel() {
    if (!NamedOrBeside(label)) label = &GetSceneObject().Add<Label>();
    return *label;
}

const std::string& UILabelDataLookup::LabelText() {
    return UILabel().GetText();
}

void UILabelDataLookup::SetLabelText(std::string text) {
    UILabel().SetText(std::move(text));
}

void UILabelDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    SeedLabel();
}

void UILabelDataLookup::SeedLabel() {
    SetLabelText(ApplyNumFormat(MakeText()));
}

std::string UILabelDataLookup::MakeText() {
    if (TextTemplate.empty()) return GetDefaultLookupData<std::string>();
    if (!TextTemplate.starts_with("ID_")) return FillWithValues();
    const Value value = GetDefaultLookupData<Value>();
    return QZ::Localizer::Format(TextTemplate, value ? value : Value(""));
}

static std::string ColourVigor(const std::string& vigor, int32_t max) {
    using namespace GameColorValue;
    // A text that is no number counts as 0. The first test wins: with a maximum of 120, 130 is
    // green and 9 is red, but with a missing maximum, taken as 0, even 5 is green.
    const int32_t value = ParseInt32(vigor).value_or(0);
    return GetFormatColorStr(value > max ? Green_Str : value < 10 ? Red_Str : Write_Str, vigor);
}

int32_t UILabelDataLookup::GetDataLookupValue(std::string_view dataID) {
    int32_t value = 0;
    if (!DataLookupsCache::Instance().SearchDataByID(dataID, value)) QZ::Debug::LogError("{0} value get fail", dataID);
    return value;
}

std::string UILabelDataLookup::FillWithValues() {
    // The maximum becomes part of the template itself, as in "{0}/120". If it is missing, it
    // counts as 0 and doesn't make the text incomplete.
    const int32_t maxVigor = IsVigorLookup ? GetDataLookupValue(kMaxVigor) : 0;
    bool isComplete = true;
    const std::string text =
        FillTemplate(IsVigorLookup ? "{0}/" + ToText(maxVigor) : TextTemplate, [&](const std::string& dataID) {
            std::string value;
            if (!DataLookupsCache::Instance().SearchDataByID(dataID, value)) isComplete = false;
            else if (dataID == kVigor) value = ColourVigor(value, maxVigor);
            return value;
        });
    return isComplete || !ShowEmptyIfDataMissingInTextTemplateMode ? text : "";
}

std::string UILabelDataLookup::FillTemplate(std::string_view textTemplate,
                                            const QZ::Function<std::string, const std::string&>& textOf) {
    std::string text;
    while (!textTemplate.empty()) {
        const size_t open = textTemplate.find('{');
        // Without an opening brace, open is npos and so is close, so the one check below ends the
        // loop for both. An unclosed brace is copied as it is.
        const size_t close = textTemplate.find('}', open);
        if (close == textTemplate.npos) return text.append(textTemplate);
        text += textTemplate.substr(0, open);
        const std::string_view place = textTemplate.substr(open + 1, close - open - 1);
        const auto index = ParseUInt32(place);
        if (!index) QZ::Debug::LogError("{0}: \"{1}\" in the text template is no number", GetLogName(), place);
        // An index that is unreadable or too high still calls textOf, with an empty path.
        text += textOf(index && *index < dataIDList.size() ? dataIDList[*index] : "");
        textTemplate.remove_prefix(close + 1);
    }
    return text;
}

std::string UILabelDataLookup::ApplyNumFormat(const std::string& text) const {
    // Only a text that is a whole number gets grouped; "12/30" stays as it is.
    const auto number = UseNumFormat ? ParseInt64(text) : std::nullopt;
    return number ? GroupDigits(*number) : text;
}

int32_t UILabelDataLookup::AddNum() {
    // Counts from the shown text, not from the data, so the next SeedLabel overwrites the result.
    // A text that isn't a number counts as 0.
    const int32_t number = ParseInt32(LabelText()).value_or(0) + 1;
    SetLabelText(ToText(number));
    return number;
}

int32_t UILabelDataLookup::SubNum() {
    const int32_t shown = ParseInt32(LabelText()).value_or(0);
    const int32_t number = shown > 0 ? shown - 1 : shown;
    SetLabelText(ToText(number));
    return number;
}

}  // namespace game
