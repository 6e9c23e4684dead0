#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace game {

/// Writes one of several texts on the label beside it, by the index at its path. Any other index changes nothing. No
/// screen has it yet.
class SwitchDataLookup : public DataLookup {
    DESCRIBE(SwitchDataLookup, DataLookup)
public:
    /// Texts, or their ids.
    std::vector<std::string> Attributes;

    std::string LabelText() const;
    void SetLabelText(const std::string& text);
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
