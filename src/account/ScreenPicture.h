#pragma once

#include "engine/stage/looks/Texture.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "shell/util/objects/ResourcesReference.h"

namespace game {

/// Loads a large picture of a login screen. It is unloaded when the screen closes.
inline void LoadPicture(TextureWidget& widget, const ResourcesReference& resource) {
    widget.SetTexture(resource.Value<Texture>());
    // If the picture is missing, the layout's own background is visible.
    widget.GetSceneObject().SetActive(widget.GetTexture() != nullptr);
}

inline void UnloadPicture(TextureWidget& widget, const ResourcesReference& resource) {
    widget.SetTexture(nullptr);
    resource.UnloadAsset();
}

}  // namespace game
