#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Material;
class Mesh;
}  // namespace engine

namespace game {

/// Tells all shaders where the wind blows: along its object's rotation.
class WindMaker : public Component {
    DESCRIBE(WindMaker, Component)
public:
    void OnFrame() override { UpdateWindDirection(); }
    void UpdateWindDirection();

private:
    std::optional<Quat> _OldRotation;
};

/// Scenery whose shadows are part of its lightmap: nothing at or below its object casts any in the running game.
class SceneRuntimeClose : public Component {
    DESCRIBE(SceneRuntimeClose, Component)
public:
    void OnStarted() override;
};

/// Keeps a mesh, and the material whose pictures it shows, for others to read.
class AtlasInfo : public Component {
    DESCRIBE(AtlasInfo, Component)
public:
    Ref<Mesh> atlasMesh;
    Ref<Material> atlasMaterial;
};

}  // namespace game
