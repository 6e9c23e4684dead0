#pragma once

#include "engine/base/Colour.h"
#include "playerdata/widgets/ColorLibEntry.h"
#include "playerdata/widgets/labels/UILabelDataLookup.h"

#include <string>
#include <vector>

namespace game {

struct TextLibEntry {
    DESCRIBE_RECORD(TextLibEntry)

    std::string TextKey;
    /// The id of a text.
    std::string TextValue;
};

/// A label whose template decides how values are worded, when it is seen, and in which colour.
class UILabelAdvancedDataLookup : public UILabelDataLookup {
    DESCRIBE(UILabelAdvancedDataLookup, UILabelDataLookup)
public:
    // How a value is shown: the first of these that is on holds.

    /// By TextLib; what isn't there is DefaultStringData or, without that, the value itself.
    bool IsValueTriggered = false;
    std::vector<TextLibEntry> TextLib;
    std::string DefaultStringData;
    /// 0.25 as "25%".
    bool isPercentage = false;
    /// Times the number at another path.
    bool isMultiplied = false;
    std::string MultipliedDataPath;

    /// Shown in place of nothing.
    bool DefaultValueWhenNull = false;
    std::string DefaultValue;
    /// Values are ids of texts, or messages as DataLocalizationLookup reads them.
    bool isLocalizedText = false;
    /// Leaves the template out while the default path has no value.
    bool HideTemplateWhenNull = false;

    // The colour follows the text at another path.

    bool IsColorChange = false;
    std::string ColorDataPath;
    std::vector<ColorLibEntry> ColorLib;
    /// For texts that ColorLib doesn't have, or has without a colour.
    Colour DefaultColor = Colour::clear;
    /// For no text. The colour stays as it is unless this one is at least half opaque.
    Colour NullColor = Colour::clear;

    // The label hides when the text at another path, or else its own, is empty, isn't, equals a value, or doesn't.

    std::string DisableDataPath;
    bool DisableWhenNull = false;
    bool EnableWhenNull = false;
    bool DisableByValue = false;
    bool DisableByNotEqual = false;
    std::string DisableValue;

    void SeedLabel() override;

private:
    std::string GetDataByValue(const std::string& value) const;
    std::string MapValue(const std::string& value) const;
    std::string ShownTextOf(const std::string& dataID) const;
    void UpdateColor();
    bool IsHidden() const;
};

}  // namespace game
