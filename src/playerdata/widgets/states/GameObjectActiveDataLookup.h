#pragma once

#include "playerdata/widgets/DataLookup.h"

#include <string>

namespace game {

/// Shows its own object while the value is this one.
class GameObjectActiveDataLookup : public DataLookup {
    DESCRIBE(GameObjectActiveDataLookup, DataLookup)
public:
    std::string CompareValue;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    /// Always told, or it could never come back.
    bool ActiveInHierarchy() const override { return true; }
};

}  // namespace game
