#pragma once

#include "playerdata/widgets/DataLookup.h"

#include <string>

namespace game {

/// Activates its own object while the value equals CompareValue. No screen has it yet.
class GameObjectActiveDataLookup : public DataLookup {
    DESCRIBE(GameObjectActiveDataLookup, DataLookup)
public:
    std::string CompareValue;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    /// Gets updates even while inactive: the object couldn't reappear otherwise.
    bool ActiveInHierarchy() const override { return true; }
};

}  // namespace game
