#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <vector>

namespace game {

/// Keeps a list of assets loaded while its object exists, for code that finds them by name. No template
/// has it yet.
class AssetList : public Component {
    DESCRIBE(AssetList, Component)
public:
    std::vector<Ref<Object>> assets;
};

}  // namespace game
