#pragma once

#include "characters/navigation/LevelNavigation.h"
#include "engine/stage/contacts/Collider.h"

namespace game {

/// A box on one of the layers from which navigation meshes are built.
inline SceneObject& AddBlock(std::string_view layer, const Vec3& centre, const Vec3& size) {
    auto& block = SceneObject::Create(std::string(layer));
    block.SetLayer(FindLayer(layer));
    block.SetPosition(centre);
    block.Add<BoxCollider>().size = size;
    return block;
}

/// A square of ground at height 0 around the origin, with a navigation mesh that leaves out the obstacles added so far.
inline LevelNavigation& AddTestLevel(float side = 40) {
    AddBlock("Ground", {0, -0.5f, 0}, {side, 1, side});
    return SceneObject::Create("Level").Add<LevelNavigation>();
}

}  // namespace game
