#pragma once

#include "engine/stage/Texture.h"
#include "engine/ui/TextureWidget.h"
#include "shell/util/ResourcesReference.h"

namespace game {

/// The login's large pictures are in memory only while their screen is open.
inline void LoadPicture(TextureWidget& widget, const ResourcesReference& resource) {
    widget.SetTexture(resource.Value<Texture>());
    // Without art, the backdrop of the layout shows.
    widget.GetSceneObject().SetActive(widget.GetTexture() != nullptr);
}

inline void UnloadPicture(TextureWidget& widget, const ResourcesReference& resource) {
    widget.SetTexture(nullptr);
    resource.UnloadAsset();
}

}  // namespace game
