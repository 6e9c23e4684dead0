#pragma once

#include "engine/stage/looks/Mesh.h"

/// Triangles for what has no mesh of its own: particles, trails, projectors and outlines. They are in world space
/// unless noted.
namespace engine {

class ParticleSystem;
class Projector;
class Texture;
class Trail;

/// A square for each particle, facing the eye.
MeshArrays ShapeParticles(const ParticleSystem& system, const Mat4& eyeToWorld);
/// A band along the trail that faces the eye and fades towards its end.
MeshArrays ShapeRibbon(const Trail& trail, const Mat4& eyeToWorld);
/// Where the projector's picture meets the ground, which is taken to be level; empty if it misses it.
MeshArrays ShapeFootprint(const Projector& projector);
/// A larger copy of the mesh, in its own space, that is turned inside out: only its far side shows, around the edge of
/// the mesh.
MeshArrays ShapeOutline(const Mesh& mesh, float width);

/// A white, four-pointed glow, for particles without a texture.
const Texture& GetSparkTexture();

}  // namespace engine
