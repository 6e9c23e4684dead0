#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <vector>

namespace game {

/// Keeps assets loaded that only code looks for, for as long as its object exists.
class AssetList : public Component {
    DESCRIBE(AssetList, Component)
public:
    std::vector<Ref<Object>> assets;
};

}  // namespace game
