#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Material;
class Mesh;
}  // namespace engine

namespace game {

/// Sets the wind direction for all shaders from its object's rotation.
class WindMaker : public Component {
    DESCRIBE(WindMaker, Component)
public:
    void OnFrame() override { UpdateWindDirection(); }
    void UpdateWindDirection();

private:
    std::optional<Quat> _OldRotation;
};

/// For scenery whose shadows are part of its lightmap: switches off shadow casting for its object and all below it in
/// the running game.
class SceneRuntimeClose : public Component {
    DESCRIBE(SceneRuntimeClose, Component)
public:
    void OnStarted() override;
};

/// Refers to a mesh, and to the material with its texture atlas, for use by other code.
class AtlasInfo : public Component {
    DESCRIBE(AtlasInfo, Component)
public:
    Ref<Mesh> atlasMesh;
    Ref<Material> atlasMaterial;
};

}  // namespace game
