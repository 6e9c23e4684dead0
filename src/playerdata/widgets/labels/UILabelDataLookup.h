#pragma once

#include "core/runtime/Action.h"
#include "playerdata/widgets/DataLookup.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {
class TextWidget;
}

namespace game {

/// Writes values of the player's data into the label beside it.
class UILabelDataLookup : public DataLookup {
    DESCRIBE(UILabelDataLookup, DataLookup)
public:
    /// "{0}/{1}" puts the values of the first two bound paths in their places; the text of an id ("ID_…") gets that of
    /// the default path. Empty shows the default path's value alone.
    std::string TextTemplate;
    /// A template that lacks a value shows nothing, rather than its rest.
    bool ShowEmptyIfDataMissingInTextTemplateMode = true;
    /// Shows 1234567 as "1 234 567".
    bool UseNumFormat = false;

    /// The label, which is made when the object has none.
    TextWidget& UILabel();
    const std::string& LabelText();
    void SetLabelText(std::string text);

    /// Works the text out and shows it.
    virtual void SeedLabel();
    /// Count the shown number by one, never below 0, and give the new one.
    int32_t AddNum();
    int32_t SubNum();

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnCreated() override;

protected:
    virtual std::string ApplyNumFormat(const std::string& text) const;

    /// Replaces each "{3}" of a template by what the function gives for the path at that place, or "" beyond the last.
    std::string FillTemplate(std::string_view textTemplate,
                             const QZ::Function<std::string, const std::string&>& textOf);

private:
    std::string MakeText();
    std::string FillWithValues();

    Ref<TextWidget> label;
    /// Shows how much vigor the player has, in a colour that tells whether that is much.
    bool IsVigorLookup = false;
};

/// 1234567 as "1 234 567". Zero and negative numbers have no groups.
std::string GroupDigits(int64_t number);

}  // namespace game
