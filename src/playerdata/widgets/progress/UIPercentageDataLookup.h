#pragma once

#include "playerdata/widgets/DataLookup.h"

#include <cstdint>

namespace game {

/// Divides the whole number at its first path by the one at its second. The result lies between 0 and 1. No screen has
/// it yet.
class UIPercentageDataLookup : public DataLookup {
    DESCRIBE(UIPercentageDataLookup, DataLookup)
public:
    /// The result is 1 minus the quotient.
    bool Is_invert = false;
    /// The second number is stored with the other sign.
    bool IS_negative = false;
    float Max_percentage = 1;

    float PercentageResult() const { return m_percentage; }

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    float m_percentage = 0;
};

}  // namespace game
