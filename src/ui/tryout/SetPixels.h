#pragma once

#include "core/Names.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/stage/looks/Texture.h"

namespace game {

/// Tiles a texture pixel by pixel, to compare the atlases with.
class SetPixels : public Component {
    DESCRIBE(SetPixels, Component)
public:
    Ref<MeshRenderer> m_Renderer;
    /// 64 pixels square.
    Ref<Texture> m_Texture2D;

    /// Copies a picture to a place counted from the bottom left.
    static void Blit(int x, int y, const Texture& from, Texture& to);

    void OnStarted() override;
    void OnDestroyed() override;

private:
    Ref<Texture> target;
};

}  // namespace game
