#pragma once

#include "engine/base/maths/Colour.h"
#include "playerdata/widgets/ColorLibEntry.h"
#include "playerdata/widgets/labels/HidingRules.h"
#include "playerdata/widgets/labels/UILabelDataLookup.h"
#include "playerdata/widgets/labels/ValueWords.h"

namespace game {

/// A label whose template maps values to texts and colours, and says when the label is hidden. The texts in TextLib are
/// text ids.
class UILabelAdvancedDataLookup : public UILabelDataLookup, public ValueWords, public HidingRules {
    DESCRIBE(UILabelAdvancedDataLookup, UILabelDataLookup)
public:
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

    /// The text at this path decides whether the label is hidden. If empty, the label's own text does.
    std::string DisableDataPath;

    void SeedLabel() override;

private:
    std::string GetDataByValue(const std::string& value) const;
    std::string ShownTextOf(const std::string& dataID) const;
    void UpdateColor();
    bool IsHidden() const;
};

}  // namespace game
