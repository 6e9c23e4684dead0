#include "ui/tryout/SetPixels.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Material.h"

namespace game {

DESCRIBE_MEMBERS(SetPixels, m_Renderer, m_Texture2D)

constexpr int kSize = 512;
constexpr int kTile = 64;

void SetPixels::Blit(int x, int y, const Texture& from, Texture& to) {
    for (int row = 0; row < from.GetHeight(); ++row) {
        for (int column = 0; column < from.GetWidth(); ++column)
            to.SetPixel(x + column, y + row, from.GetPixel(column, row));
    }
}

void SetPixels::OnStarted() {
    if (!m_Renderer || m_Renderer->sharedMaterials.empty() || !m_Texture2D) return;
    Material* material = m_Renderer->sharedMaterials.front().Get();
    if (!material) return;
    target = &NewAsset<Texture>(GetName(), kSize, kSize);
    material->SetMainTexture(target.Get());
    for (int x = 0; x < kSize; x += kTile) {
        for (int y = 0; y < kSize; y += kTile) Blit(x, y, *m_Texture2D, *target);
    }
}

void SetPixels::OnDestroyed() {
    Destroy(target.Get());
}

}  // namespace game
