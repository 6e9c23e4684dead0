/*
 * Registers the list's one member, assets, with the engine's description macro.
 */
#include "shell/hierarchy/AssetList.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(AssetList, assets)

}  // namespace game
