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

/// Shows values of the player's data in the label on the same object.
class UILabelDataLookup : public DataLookup {
    DESCRIBE(UILabelDataLookup, DataLookup)
public:
    /// "{0}/{1}" is filled with the values of the first two bound paths, and a text id ("ID_…") with the value of the
    /// default path. If empty, only the default path's value is shown.
    std::string TextTemplate;
    /// Shows nothing if a value of the template is missing, rather than the template without it.
    bool ShowEmptyIfDataMissingInTextTemplateMode = true;
    /// Shows 1234567 as "1 234 567".
    bool UseNumFormat = false;

    /// The label; it is created if the object has none.
    TextWidget& UILabel();
    const std::string& LabelText();
    void SetLabelText(std::string text);

    /// The whole number at a path of the player's data. Logs an error and returns 0 if there is none.
    static int32_t GetDataLookupValue(std::string_view dataID);

    /// Updates the label's text.
    virtual void SeedLabel();
    /// Change the shown number by one, never below 0, and return the new one.
    int32_t AddNum();
    int32_t SubNum();

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnCreated() override;

protected:
    virtual std::string ApplyNumFormat(const std::string& text) const;

    /// Replaces each placeholder such as "{3}" by the function's result for the bound path with that index; "" if there
    /// is none.
    std::string FillTemplate(std::string_view textTemplate,
                             const QZ::Function<std::string, const std::string&>& textOf);

private:
    std::string MakeText();
    std::string FillWithValues();

    Ref<TextWidget> label;
    /// Colours the label by how much vigor the player has.
    bool IsVigorLookup = false;
};

/// Formats 1234567 as "1 234 567". Zero and negative numbers aren't grouped.
std::string GroupDigits(int64_t number);

}  // namespace game
