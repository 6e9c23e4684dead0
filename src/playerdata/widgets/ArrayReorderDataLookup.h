#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <string>

namespace game {

/// Sorts two lists of the player's data to match each other, whenever it is shown: items with the same text under a key
/// get the same index. The pairs come first, in the order of the target list, then the items without a partner. The
/// original lists aren't changed. No screen has it yet.
class ArrayReorderDataLookup : public Component {
    DESCRIBE(ArrayReorderDataLookup, Component)
public:
    std::string TargetDataPath;
    std::string CompareDataPath;
    /// Where the new lists are stored.
    std::string RestoreTargetDataPath;
    std::string RestoreCompareDataPath;
    /// The key whose text the two items of a pair have in common.
    std::string CompareDataID;

    void OnEnabled() override;
};

}  // namespace game
