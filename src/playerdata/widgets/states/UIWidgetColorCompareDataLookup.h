#pragma once

#include "engine/base/maths/Colour.h"
#include "playerdata/widgets/DataLookup.h"

#include <string>

namespace game {

/// Colours the widget on the same object by comparing the numbers at its first two paths. No screen has it yet.
class UIWidgetColorCompareDataLookup : public DataLookup {
    DESCRIBE(UIWidgetColorCompareDataLookup, DataLookup)
public:
    Colour IfEqualColor;
    Colour IfBiggerColor;
    Colour IfSmallerColor;

    /// The first path has a table and the second a list of tables. The table is compared with the list's entry of the
    /// same name.
    bool IsRandomOrder = false;
    /// The keys of the name and of the number.
    std::string CompareNamePath;
    std::string CompareValuePath;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    int32_t FindPartner(const Table& item, const List& others) const;
};

}  // namespace game
