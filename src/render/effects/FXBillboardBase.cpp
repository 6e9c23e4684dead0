/*
 * Finds a sprite in a static or dynamic atlas and builds a mesh of flip-book quads from it. In
 * dynamic mode OnFrame requests the sprite once, and drawing waits until the atlas can return it;
 * a static atlas is read directly. BeginQuads must return true before AddQuad is called, because
 * it prepares the mesh and stores the rectangle from which the tiles are cut. ReleaseSprite ends a
 * request before the name or the dynamic type changes, and on disabling.
 */
#include "render/effects/FXBillboardBase.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/stage/looks/Renderer.h"
#include "render/atlas/DynamicAtlas.h"

namespace game {

DESCRIBE_MEMBERS(FXBillboardBase, m_Atlas, m_SpriteName, m_DynamicAtlasType, FromColor, ToColor, FromSize, ToSize,
                 TileX, TileY, AtlasType)

void FXBillboardBase::SetSpriteName(std::string name) {
    if (name == m_SpriteName) return;
    // Must run under the old name, which ReleaseSprite hands back to the atlas. In dynamic mode
    // the next OnFrame requests the new one.
    ReleaseSprite();
    m_SpriteName = std::move(name);
}

Atlas* FXBillboardBase::GetAtlas() const {
    return AtlasType == FXAtlasType::Static ? m_Atlas.Get() : nullptr;
}

void FXBillboardBase::SetAtlas(Atlas* atlas) {
    if (AtlasType == FXAtlasType::Static) m_Atlas = atlas;
}

void FXBillboardBase::SetDynamicAtlasType(eDynamicAtlasType type) {
    if (AtlasType != FXAtlasType::Dynamic) return;
    ReleaseSprite();
    m_DynamicAtlasType = type;
}

void FXBillboardBase::OnFrame() {
    // A set source also means "already requested", so the load is not repeated each frame.
    if (AtlasType != FXAtlasType::Dynamic || source || m_SpriteName.empty()) return;
    source = DynamicAtlasManager::FindAvailable(m_DynamicAtlasType);
    if (!source) return;
    // Set before the load starts, so that a failure reported during the call can still clear it.
    m_DynamicSpriteLoaded = true;
    source->onTextureAsyncFailed.Add(this, &FXBillboardBase::OnLoadFailed);
    source->LoadDynamicSprite(m_SpriteName);
}

void FXBillboardBase::OnLoadFailed() {
    // The event belongs to the atlas, so the name is compared to ignore failures of other sprites.
    // The source stays set, which prevents a retry until the sprite is released.
    if (DynamicAtlas::CurrentAsyncedTexture() == m_SpriteName) m_DynamicSpriteLoaded = false;
}

void FXBillboardBase::ReleaseSprite() {
    if (!source) return;
    if (m_DynamicSpriteLoaded) source->RemoveSpriteReference(m_SpriteName);
    source->onTextureAsyncFailed.Remove(this, &FXBillboardBase::OnLoadFailed);
    source = nullptr;
}

void FXBillboardBase::OnDisabled() {
    ReleaseSprite();
    if (m_Mesh) m_Mesh->Clear();
}

void FXBillboardBase::OnDestroyed() {
    Destroy(m_Mesh.Get());
    Destroy(staticMaterial.Get());
}

std::optional<Rect> FXBillboardBase::FindSpriteUV() {
    if (AtlasType == FXAtlasType::Dynamic) {
        const SpriteData* sprite = source ? source->GetSpriteData(m_SpriteName) : nullptr;
        if (!sprite) return {};
        return sprite->GetUV(*source->GetTexture());
    }
    if (!m_Atlas || !m_Atlas->texture) return {};
    const SpriteData* sprite = m_Atlas->Find(m_SpriteName);
    if (!sprite && !m_Atlas->sprites.empty()) {
        sprite = &m_Atlas->sprites.front();
        // Keeps the fallback's name, so later lookups ask for it directly and GetSpriteName
        // returns it.
        m_SpriteName = sprite->name;
    }
    if (!sprite) return {};
    return sprite->GetUV(*m_Atlas->texture);
}

Material* FXBillboardBase::FindMaterial() {
    // BeginQuads calls this only after FindSpriteUV has succeeded, so the source is set here.
    if (AtlasType == FXAtlasType::Dynamic) return source->m_Material.Get();
    // A prebuilt atlas has only a texture.
    if (!staticMaterial) {
        staticMaterial = &NewAsset<Material>(m_Atlas->GetName());
        staticMaterial->shaderName = "Unlit/Transparent Colored";
    }
    // Set on each call, so that the cached material follows a change of atlas.
    staticMaterial->SetMainTexture(m_Atlas->texture.Get());
    return staticMaterial.Get();
}

bool FXBillboardBase::BeginQuads(Renderer& renderer) {
    if (!m_Mesh) m_Mesh = &NewAsset<Mesh>("Mesh");
    m_Mesh->Clear();
    renderer.mesh = m_Mesh;
    const std::optional<Rect> uv = FindSpriteUV();
    if (!uv) return false;
    m_SpriteUV = *uv;
    m_Mesh->SetTriangles({});
    renderer.sharedMaterials = {FindMaterial()};
    return true;
}

Rect FXBillboardBase::GetTile(float t, int frameCount) const {
    const int columns = std::max(TileX, 1);
    const int rows = std::max(TileY, 1);
    // At t = 1 with 8 frames the product is 8, which the clamp turns into the last frame, 7. A
    // frameCount of 0 gives frame 0.
    const int frame = std::clamp(int(Clamp01(t) * float(frameCount)), 0, std::max(frameCount, 1) - 1);
    const Vec2 size = m_SpriteUV.Size() / Vec2(columns, rows);
    // Frames run from the top row down, texture coordinates upwards.
    const Vec2 corner = m_SpriteUV.Min() + size * Vec2(frame % columns, rows - 1 - frame / columns % rows);
    return {corner.x, corner.y, size.x, size.y};
}

void FXBillboardBase::AddQuad(const Mat4& place, float t, int frameCount, const Colour& tint) {
    const float size = Lerp(FromSize, ToSize, t);
    const Colour colour = tint * Lerp(FromColor, ToColor, t);
    const Rect tile = GetTile(t, frameCount);
    Mesh& mesh = *m_Mesh;
    // The indices start after the vertices already present, so many quads can share one mesh.
    const int first = int(mesh.vertices.size());
    for (const Vec2& corner : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)}) {
        mesh.vertices.emplace_back(place * Vec4((corner - 0.5f) * size, 0, 1));
        mesh.uvs.push_back(tile.Min() + tile.Size() * corner);
        mesh.colours.push_back(colour);
    }
    for (int corner : {0, 1, 2, 0, 2, 3}) mesh.subMeshes.front().push_back(first + corner);
}

}  // namespace game
