#pragma once

#include "core/Names.h"
#include "engine/assets/DataAsset.h"

namespace game {

/// The tags by which the server chooses zones for a level.
class GlobalZoneData : public DataAsset {
    DESCRIBE(GlobalZoneData, DataAsset)
public:
    std::vector<std::string> tags;

    static GlobalZoneData& Instance();
};

}  // namespace game
