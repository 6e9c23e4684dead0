#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace game {

/// Enables and disables the button on the same object.
class UIButtonDataLookup : public DataLookup {
    DESCRIBE(UIButtonDataLookup, DataLookup)
public:
    /// Disables the button while any bound path has no value or an empty list.
    bool DisableIfAnyDataIsNullOrEmpty = false;
    /// Disables the button unless the player's VIP level includes quick refining.
    bool IsVipOpenJust = false;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    bool IsAnyDataEmpty() const;
};

}  // namespace game
