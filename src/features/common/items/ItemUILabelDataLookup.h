#pragma once

#include "playerdata/widgets/ColorLibEntry.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/labels/HidingRules.h"
#include "playerdata/widgets/labels/ValueWords.h"

namespace engine {
class TextWidget;
}

namespace game {

/// A label that shows a member of an item's template. The member is given by a path like "AllItems.{0}.name", in which
/// {0} is replaced by the bound data value, the item's id. Members are quality_level, name, desc and, for gems, type.
class ItemUILabelDataLookup : public DataLookup {
    DESCRIBE(ItemUILabelDataLookup, DataLookup)
public:
    /// If there is no data path for the last placeholder of TextTemplate, the label is empty.
    bool ShowEmptyIfDataMissingInTextTemplateMode = true;
    /// Shows 123456 as "123K".
    bool UseNumFormat = false;
    /// One path like "AllItems.{0}.name" for each placeholder in TextTemplate.
    std::vector<std::string> m_LocalDataPath;
    /// If null, the label on the same object is used.
    Ref<TextWidget> _cacheLabel;
    /// Optional. For example "{0} ({1})".
    std::string TextTemplate;

    TextWidget& UILabel();
    const std::string& LabelText();
    void SetLabelText(std::string text);
    /// Empty if the member is unknown.
    static std::string GetLocalValue(std::string_view localDataId);
    std::string ApplyNumFormat(const std::string& text) const;
    /// Increment or decrement the label's number, and return it. The minimum is 0.
    int32_t AddNum();
    int32_t SubNum();

    virtual void SeedLabel();
    void OnLookupUpdate(const std::string&, const Value&) override { SeedLabel(); }

protected:
    /// Replaces the placeholders in the path by the bound values, and reads the result.
    std::string ReadLocal(std::string_view localPath) const;
    /// The text for a placeholder in TextTemplate; empty if it has no data path or no local path.
    std::optional<std::string> ReadPlace(size_t index) const;
};

/// An ItemUILabelDataLookup that can also replace values by texts, hide the label depending on the text for the default
/// path, and change its colour. The texts in TextLib are text ids.
class ItemUILabelAdvancedDataLookup : public ItemUILabelDataLookup, public ValueWords, public HidingRules {
    DESCRIBE(ItemUILabelAdvancedDataLookup, ItemUILabelDataLookup)
public:
    // The colour depends on the value at ColorDataPath.
    bool IsColorChange = false;
    std::vector<ColorLibEntry> ColorLib;
    Colour DefaultColor = Colour::clear;
    Colour NullColor = Colour::clear;
    std::string ColorDataPath;

    /// Doesn't use TextTemplate if the default path has no value.
    bool HideTemplateWhenNull = false;

    std::string GetDataByValue(const std::string& value) const;
    void UpdateColor();
    void SetAvalability();
    void SeedLabel() override;
};

}  // namespace game
