#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/Rendering.h"

namespace game {

/// Keeps a renderer's place in the level's lightmaps, which templates lose. It goes when it has given the place back.
class LightMapDataComponent : public Component {
    DESCRIBE(LightMapDataComponent, Component)
public:
    int lightmapIndex = -1;
    /// A scale and an offset.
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
    /// Gives the scene its lightmaps back, and the renderers their places in them.
    static void RestoreAll(LightmapsMode mode, bool removeComponentsAfterwards);
    static void RemoveAll();
};

}  // namespace game
