#pragma once

#include "playerdata/widgets/DataLookup.h"

#include <string>

namespace game {

/// Plays the tweens of its object when the value becomes DataComparer. No screen has it yet.
class UITweenDataLookup : public DataLookup {
    DESCRIBE(UITweenDataLookup, DataLookup)
public:
    std::string DataComparer;
    /// Every time, not just the first one.
    bool AlwayTrigger = false;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    bool m_isTriggered = false;
};

}  // namespace game
