#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/looks/Rendering.h"

namespace game {

/// Stores a renderer's lightmap index and offset, which aren't saved in templates. Removed after it has restored them.
class LightMapDataComponent : public Component {
    DESCRIBE(LightMapDataComponent, Component)
public:
    int lightmapIndex = -1;
    /// The scale (x, y) and the offset (z, w).
    Vec4 lightmapScaleOffset{1, 1, 0, 0};

    void RestoreLightMapData() const;

    void OnStarted() override;
};

/// Keeps a renderer's lightmap together with its textures, so that scenes can be put together from parts.
class LightmapParams : public Component {
    DESCRIBE(LightmapParams, Component)
public:
    /// The direction of the light, and its colour.
    Ref<Texture> lightmapNear;
    Ref<Texture> lightmapFar;
    int lightmapIndex = -1;
    Vec4 lightmapScaleOffset{1, 1, 0, 0};

    /// Adds one to each renderer of the scene that has a lightmap.
    static void StoreAll();
    /// Restores the scene's lightmaps and the renderers' settings for them.
    static void RestoreAll(LightmapsMode mode, bool removeComponentsAfterwards);
    static void RemoveAll();
};

}  // namespace game
