#pragma once

#include "playerdata/widgets/labels/UILabelDataLookup.h"

namespace game {

/// Shows large numbers with units: 1234567 as "1.23456M".
class UILabelDataLookupKM : public UILabelDataLookup {
    DESCRIBE(UILabelDataLookupKM, UILabelDataLookup)
public:
    /// The first digits of a number, cut off rather than rounded, with the unit for their group of three.
    static std::string FormatCashString(double value, int significantDigits);

protected:
    std::string ApplyNumFormat(const std::string& text) const override;
};

}  // namespace game
