#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace game {

/// Switches the button beside it on and off.
class UIButtonDataLookup : public DataLookup {
    DESCRIBE(UIButtonDataLookup, DataLookup)
public:
    /// Off while any bound path has nothing or an empty list.
    bool DisableIfAnyDataIsNullOrEmpty = false;
    /// Off until the player's VIP level opens quick refining.
    bool IsVipOpenJust = false;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    bool IsAnyDataEmpty() const;
};

}  // namespace game
