#pragma once

#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Rect.h"
#include "render/atlas/DynamicAtlasManager.h"

#include <array>
#include <optional>

namespace engine {
class Atlas;
class Material;
class Mesh;
class Renderer;
}  // namespace engine

namespace game {

ENUM(FXAtlasType, Static = 0, Dynamic = 1)

/// What both kinds of billboard share: a sprite out of a prebuilt or a dynamic atlas, and the quads drawn with it,
/// whose size, colour and flip-book tile follow a normalised time.
class FXBillboardBase : public Component {
    DESCRIBE(FXBillboardBase, Component)
public:
    FXAtlasType AtlasType = FXAtlasType::Static;
    Colour FromColor = Colour::white;
    Colour ToColor = Colour::white;
    float FromSize = 1;
    float ToSize = 1;
    /// Columns and rows of the flip-book inside the sprite.
    int TileX = 1;
    int TileY = 1;

    const std::string& GetSpriteName() const { return m_SpriteName; }
    void SetSpriteName(std::string name);
    /// Null, and not to be set, unless the atlas type is Static.
    Atlas* GetAtlas() const;
    void SetAtlas(Atlas* atlas);
    eDynamicAtlasType GetDynamicAtlasType() const { return m_DynamicAtlasType; }
    /// Ignored unless the atlas type is Dynamic.
    void SetDynamicAtlasType(eDynamicAtlasType type);

    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

protected:
    /// Empties the mesh and gives the renderer the atlas material. False while there is no sprite to draw.
    bool BeginQuads(Renderer& renderer);
    /// Adds the unit square, placed by the matrix and sized for the time t, which runs from 0 to 1.
    void AddQuad(const Mat4& place, float t, int frameCount, const Colour& tint = Colour::white);

private:
    Material* FindMaterial();
    std::optional<Rect> FindSpriteUV();
    Rect GetTile(float t, int frameCount) const;
    void ReleaseSprite();
    void OnLoadFailed();

    Ref<Atlas> m_Atlas;
    std::string m_SpriteName;
    eDynamicAtlasType m_DynamicAtlasType = eDynamicAtlasType::FX;

    /// The dynamic atlas that the sprite was requested from.
    Ref<DynamicAtlas> source;
    bool m_DynamicSpriteLoaded = false;
    Rect m_SpriteUV;
    Ref<Mesh> m_Mesh;
    Ref<Material> staticMaterial;
};

}  // namespace game
