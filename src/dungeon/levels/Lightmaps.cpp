/*
 * Carries lightmap settings from components back to the renderers. LightMapDataComponent does this
 * for its own object as it starts, and then removes itself. LightmapParams works on the whole
 * scene: StoreAll copies indices, places and textures from the renderers and the global list into
 * components, and RestoreAll builds a new global list from them.
 */
#include "dungeon/levels/Lightmaps.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/scene/World.h"
#include "engine/stage/looks/Renderer.h"

namespace game {

DESCRIBE_MEMBERS(LightMapDataComponent, lightmapIndex, lightmapScaleOffset)
DESCRIBE_MEMBERS(LightmapParams, lightmapNear, lightmapFar, lightmapIndex, lightmapScaleOffset)

/// More than any scene has.
constexpr int kMaxLightmaps = 256;

void LightMapDataComponent::OnStarted() {
    RestoreLightMapData();
    Destroy(this);
}

void LightMapDataComponent::RestoreLightMapData() const {
    auto* renderer = GetSceneObject().Get<Renderer>();
    // A negative index means that the renderer has no lightmap.
    if (!renderer || lightmapIndex < 0) return;
    renderer->lightmapIndex = lightmapIndex;
    renderer->lightmapPlace = lightmapScaleOffset;
}

void LightmapParams::StoreAll() {
    const auto& lightmaps = GetRendering().lightmaps;
    for (const auto* renderer : World::Get().GetAll<Renderer>()) {
        const int index = renderer->lightmapIndex;
        if (index < 0) continue;
        auto& stored = renderer->GetSceneObject().GetOrAdd<LightmapParams>();
        stored.lightmapIndex = index;
        stored.lightmapScaleOffset = renderer->lightmapPlace;
        // An index beyond the end of the list is still stored, but with empty textures.
        const Lightmap lightmap = index < std::ssize(lightmaps) ? lightmaps[index] : Lightmap();
        stored.lightmapNear = lightmap.direction;
        stored.lightmapFar = lightmap.colour;
    }
}

void LightmapParams::RestoreAll(LightmapsMode mode, bool removeComponentsAfterwards) {
    std::vector<Lightmap> lightmaps;
    for (auto* stored : World::Get().GetAll<LightmapParams>()) {
        auto* renderer = stored->GetSceneObject().Get<Renderer>();
        if (!renderer) continue;
        const int index = stored->lightmapIndex;
        // The index decides the size of the list below, so a wrong one could demand a huge amount
        // of memory. A component that is skipped here stays on its object even if removal was
        // asked for.
        if (index < 0 || index >= kMaxLightmaps) {
            QZ::Debug::LogWarning("{0} has no lightmap {1} and stays without one", stored->GetName(), index);
            continue;
        }
        renderer->lightmapIndex = index;
        renderer->lightmapPlace = stored->lightmapScaleOffset;
        // An index of 3 makes an empty list four long. The gaps stay empty unless another renderer
        // fills them.
        if (index >= std::ssize(lightmaps)) lightmaps.resize(index + 1);
        lightmaps[index] = {.colour = stored->lightmapFar, .direction = stored->lightmapNear};
        if (removeComponentsAfterwards) Destroy(stored);
    }
    GetRendering().lightmaps = std::move(lightmaps);
    GetRendering().lightmapsMode = mode;
}

void LightmapParams::RemoveAll() {
    for (auto* stored : World::Get().GetAll<LightmapParams>()) DestroyNow(stored);
}

}  // namespace game
