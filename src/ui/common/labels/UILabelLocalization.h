#pragma once

#include "engine/scene/Component.h"
#include "playerdata/widgets/labels/ValueWords.h"

namespace game {

/// The text of an id that begins with "ID_". Other texts, and ids without a text, stay as they are.
std::string LocalizeIfKnown(const std::string& text);

/// Fills the label beside it once, from values or text ids that the template gives:
///
///     "UILabelLocalization": {"TextTemplate": "{0}: {1}", "LocalIDList": ["ID_PRICE", "300"], "isLocalizedText": true}
class UILabelLocalization : public Component, public ValueWords {
    DESCRIBE(UILabelLocalization, Component)
public:
    /// Without one, the label shows the first value.
    std::string TextTemplate;
    std::vector<std::string> LocalIDList;
    bool isLocalizedText = false;
    /// Numbers above 100000 are shown in thousands: "123K".
    bool UseNumFormat = false;

    std::string LabelText() const;
    void SetLabelText(const std::string& text);

    void OnStarted() override;

private:
    /// Nothing when a value is no number where one is needed.
    std::optional<std::string> GetValueText(int index) const;
};

}  // namespace game
