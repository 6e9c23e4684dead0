#pragma once

#include "engine/base/maths/Colour.h"
#include "playerdata/widgets/ColorLibEntry.h"
#include "playerdata/widgets/labels/UILabelDataLookup.h"

#include <string>
#include <vector>

namespace game {

struct TextLibEntry {
    DESCRIBE_RECORD(TextLibEntry)

    std::string TextKey;
    /// A text id.
    std::string TextValue;
};

/// A label whose template maps values to texts and colours, and says when the label is hidden.
class UILabelAdvancedDataLookup : public UILabelDataLookup {
    DESCRIBE(UILabelAdvancedDataLookup, UILabelDataLookup)
public:
    // How a value is shown: the first of these that is on holds.

    /// By the texts in TextLib. Other values are shown as DefaultStringData or, if that is empty, as they are.
    bool IsValueTriggered = false;
    std::vector<TextLibEntry> TextLib;
    std::string DefaultStringData;
    /// 0.25 as "25%".
    bool isPercentage = false;
    /// Multiplies the value by the number at MultipliedDataPath.
    bool isMultiplied = false;
    std::string MultipliedDataPath;

    /// Shows DefaultValue if there is no value.
    bool DefaultValueWhenNull = false;
    std::string DefaultValue;
    /// Values are text ids, or messages in the form that DataLocalizationLookup reads.
    bool isLocalizedText = false;
    /// Doesn't use TextTemplate while the default path has no value.
    bool HideTemplateWhenNull = false;

    // The colour follows the text at another path.

    bool IsColorChange = false;
    std::string ColorDataPath;
    std::vector<ColorLibEntry> ColorLib;
    /// For texts without an entry in ColorLib, or with a clear colour there.
    Colour DefaultColor = Colour::clear;
    /// For an empty text. Ignored unless it is at least half opaque.
    Colour NullColor = Colour::clear;

    // Conditions for hiding the label. They test the text at DisableDataPath, or the label's own if that is empty.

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
