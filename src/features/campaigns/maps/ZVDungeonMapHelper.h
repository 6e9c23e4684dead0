#pragma once

#include "core/Names.h"
#include "engine/base/maths/Maths.h"
#include "ui/common/textures/ReferencedTextureManager.h"
#include "ui/common/textures/ZVIconMaskHelper.h"

#include <string>

namespace engine {
class RenderTexture;
class Texture;
}  // namespace engine

namespace game {

/// Shows the world map with the outline of one land. Set MixTextureName and Range before the texture's name.
class ZVDungeonMapHelper : public ZVIconMaskHelper {
    DESCRIBE(ZVDungeonMapHelper, ZVIconMaskHelper)
public:
    std::string MixTextureName;
    /// The area of the outline in texture coordinates: (min x, max x, min y, max y). All zero for no outline.
    Vec4 Range{0};

    bool EnableUpdate() const override { return true; }
    void ReleaseTexture() override;
    void MixTex(Texture& source, const Delegate<void(RenderTexture&)>& callback) override;

private:
    void DrawOutline(const Texture& outline, Texture& map) const;

    TextureReference outlinePicture;
};

}  // namespace game
