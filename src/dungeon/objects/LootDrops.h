#pragma once

#include "dungeon/objects/FlippyComponent.h"
#include "dungeon/services/SocketData.h"

namespace game {

/// Creates flippies for the server's drops around an object.
void DropLoot(const std::vector<QZ::Lumox::SocketData::DropData>& drops, const SceneObject& reference,
              const Simulator* rvoSimulator, eFlippyDistributionArc arc);

}  // namespace game
