/*
 * Builds a round white texture when none is held, and otherwise returns the one it keeps.
 */
#include "render/lights/SoftDisc.h"

#include "engine/base/Global.h"
#include "engine/base/maths/Maths.h"
#include "engine/stage/looks/Texture.h"

namespace game {

static Global<Ref<Texture>> disc;

Texture& GetSoftDisc() {
    constexpr int kSize = 32;
    if (*disc) return **disc;
    auto& texture = NewAsset<Texture>("SoftDisc", kSize, kSize);
    for (int y = 0; y < kSize; ++y) {
        for (int x = 0; x < kSize; ++x) {
            // Pixels 0 to 31 map to -1 to 1. The corners lie at about 1.41, where smoothstep has
            // stopped at 1, so their alpha is 0.
            const float radius = glm::length(Vec2(x, y) / float(kSize - 1) * 2.f - 1.f);
            texture.SetPixel(x, y, {1, 1, 1, 1 - glm::smoothstep(0.f, 1.f, radius)});
        }
    }
    *disc = &texture;
    return texture;
}

}  // namespace game
