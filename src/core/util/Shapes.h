#pragma once

#include "core/Names.h"

namespace engine {
class Mesh;
}

/// Makes simple meshes. Nothing uses it yet.
namespace QZ::Misc {

/// An upright rectangle, with all of the texture on it.
Mesh& MakeQuadMesh(float xmin, float ymin, float xmax, float ymax);
/// A disc of as many triangles as it has segments. A radius of 0.5 takes in the texture from edge to edge.
Mesh& MakeCircleMesh(float radius, int segs);

}  // namespace QZ::Misc
