#pragma once

#include "playerdata/widgets/ColorLibEntry.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/labels/UILabelAdvancedDataLookup.h"

namespace engine {
class TextWidget;
}

namespace game {

/// A label that shows a field of an item's template. A local path such as "AllItems.{0}.name" names the field, with the
/// value of a bound path as the item's id; the fields are quality_level, name, desc and, for gems, type.
class ItemUILabelDataLookup : public DataLookup {
    DESCRIBE(ItemUILabelDataLookup, DataLookup)
public:
    /// Shows nothing when the template's last place has no path.
    bool ShowEmptyIfDataMissingInTextTemplateMode = true;
    /// 123456 as "123K".
    bool UseNumFormat = false;
    /// One for each place of the template.
    std::vector<std::string> m_LocalDataPath;
    /// The label beside it when a template names none.
    Ref<TextWidget> _cacheLabel;
    /// Optional, such as "{0} ({1})".
    std::string TextTemplate;

    TextWidget& UILabel();
    const std::string& LabelText();
    void SetLabelText(std::string text);
    /// Empty for an unknown field.
    static std::string GetLocalValue(std::string_view localDataId);
    std::string ApplyNumFormat(const std::string& text) const;
    /// Count the label's number up, or down to 0, and return it.
    int32_t AddNum();
    int32_t SubNum();

    virtual void SeedLabel();
    void OnLookupUpdate(const std::string&, const Value&) override { SeedLabel(); }

protected:
    /// Reads a local path whose places take the bound paths with their numbers.
    std::string ReadLocal(std::string_view localPath) const;
    /// What a place of the template stands for; nothing if it lacks a bound or a local path.
    std::optional<std::string> ReadPlace(size_t index) const;
};

/// The same, with a template that decides how values are worded, when the label is seen, and in which colour.
class ItemUILabelAdvancedDataLookup : public ItemUILabelDataLookup {
    DESCRIBE(ItemUILabelAdvancedDataLookup, ItemUILabelDataLookup)
public:
    // The colour follows the value of a local path.
    bool IsColorChange = false;
    std::vector<ColorLibEntry> ColorLib;
    Colour DefaultColor = Colour::clear;
    Colour NullColor = Colour::clear;
    std::string ColorDataPath;

    /// Words values by TextLib; what isn't there is DefaultStringData or, without that, the value itself.
    bool IsValueTriggered = false;
    std::vector<TextLibEntry> TextLib;
    std::string DefaultStringData;

    // The label hides when the worded value of the default path is empty, isn't, equals a value, or doesn't.
    bool DisableWhenNull = false;
    bool EnableWhenNull = false;
    bool DisableByValue = false;
    bool DisableByNotEqual = false;
    std::string DisableValue;

    bool DefaultValueWhenNull = false;
    std::string DefaultValue;
    /// 0.15 as "15%".
    bool isPercentage = false;
    /// Leaves the template out while the default path has no value.
    bool HideTemplateWhenNull = false;

    std::string GetDataByValue(const std::string& value) const;
    void UpdateColor();
    void SetAvalability();
    void SeedLabel() override;

private:
    std::string Word(const std::string& value) const;
};

}  // namespace game
