#pragma once

#include "engine/base/Enum.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Maths.h"

#include <optional>

namespace engine {

class Mesh;

/// What stand-in levels are made of. Each stands on its origin, faces -z where it has a front, and fits a figure that
/// is 1.8 high. Ground (a square), Patch (a flat disc, for paths and ponds) and Block are 1 across.
ENUM(PropShape, Ground, Patch, Block, Tree, Pine, Bush, Flowers, Rock, Mountain, Crystal, House, Tower, Gate, Pillar,
     Fence, Torch, Crate, Chest, Cart)

/// A new mesh for a NewSculptedMaterial. The colour replaces that of the main part, as the leaves or the roof. The
/// template "StandIns/Props/<shape>" shows one in its own colours.
Mesh& MakePropMesh(PropShape shape, std::optional<Colour> colour = {}, const Vec3& size = Vec3(1));

}  // namespace engine
