#pragma once

#include "engine/stage/looks/Mesh.h"

/// World-space triangles for particles, trails and projectors, which have no mesh and are rebuilt for each picture.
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

/// A white, four-pointed glow, for particles without a texture.
const Texture& GetSparkTexture();

}  // namespace engine
