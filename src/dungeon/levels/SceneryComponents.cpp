/*
 * Applies scenery settings to the rendering: the wind's rotation goes to the shader values, and
 * renderers below an object stop casting shadows.
 */
#include "dungeon/levels/SceneryComponents.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/stage/looks/Rendering.h"

namespace game {

DESCRIBE_MEMBERS(WindMaker)
DESCRIBE_MEMBERS(SceneRuntimeClose)
DESCRIBE_MEMBERS(AtlasInfo, atlasMesh, atlasMaterial)

void WindMaker::UpdateWindDirection() {
    const Quat rotation = GetSceneObject().GetRotation();
    // The rotation is empty before the first call, so the wind is published at least once. Later
    // calls publish it only after a turn.
    if (_OldRotation && Approximately(*_OldRotation, rotation)) return;
    _OldRotation = rotation;
    ShaderValues& shaders = GetRendering().shaderValues;
    shaders.Set("_WindDirection", ToMatrix(Vec3(0), glm::inverse(rotation), Vec3(1)));
    shaders.Set("_InverseWindDirection", ToMatrix(Vec3(0), rotation, Vec3(1)));
}

void SceneRuntimeClose::OnStarted() {
    for (auto* renderer : GetSceneObject().GetAllBelow<MeshRenderer>()) renderer->castsShadows = false;
}

}  // namespace game
