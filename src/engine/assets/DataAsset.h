#pragma once

#include "engine/assets/Asset.h"

namespace engine {

/// Base of settings and tables that come from ".data.json" files. The file names the class and its fields:
///
///     {"@class": "HeroLook", "icon": "Icons/Hero", "height": 1.8, "next": "Looks/Knight"}
class DataAsset : public Asset {
    DESCRIBE(DataAsset, Asset)
protected:
    DataAsset() = default;
    void OnLoaded(AssetFile& file) override;
};

}  // namespace engine
