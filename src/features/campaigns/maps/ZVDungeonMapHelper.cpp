/*
 * Blends the outline of a land into a copy of the map. MixTex first loads the outline, then lets
 * the base class make the copy, draws on it and passes it to the callback. Without a name or
 * range, or if the outline fails to load, the map is passed on without an outline.
 */
#include "features/campaigns/maps/ZVDungeonMapHelper.h"

#include "engine/base/Describe.h"
#include "engine/base/maths/Colour.h"
#include "engine/stage/cameras/RenderTexture.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/motion/Tween.h"

namespace game {

DESCRIBE_MEMBERS(ZVDungeonMapHelper, MixTextureName)

void ZVDungeonMapHelper::ReleaseTexture() {
    Super::ReleaseTexture();
    outlinePicture.Release();
}

void ZVDungeonMapHelper::MixTex(Texture& source, const Delegate<void(RenderTexture&)>& callback) {
    if (MixTextureName.empty() || Range == Vec4(0)) return Super::MixTex(source, callback);

    // The map may be gone by the time the outline has loaded, so it is held as a Ref and checked;
    // in that case the callback isn't called.
    const auto mix = [this, map = Ref(&source), callback](const std::string&, Texture* outline, bool success) {
        if (!map) return;
        if (success && Mat) {
            Mat->Set("_OutlineTex", outline);
            Mat->Set("_OutlineTexRange", Range);
        }
        Super::MixTex(*map, [&](RenderTexture& copy) {
            if (success) DrawOutline(*outline, copy);
            callback(copy);
        });
    };
    outlinePicture.Load(MixTextureName, {this, mix});
}

void ZVDungeonMapHelper::DrawOutline(const Texture& outline, Texture& map) const {
    const Vec2 size(map.GetWidth(), map.GetHeight());
    const Vec2 from = Vec2(Range.x, Range.z) * size, to = Vec2(Range.y, Range.w) * size;
    // Only the loop bounds are clamped. Sampling still uses from and to, so an outline that
    // extends past the map is cut off rather than squeezed.
    const glm::ivec2 first = glm::clamp(from, Vec2(0), size), last = glm::clamp(to, Vec2(0), size);
    for (int y = first.y; y < last.y; ++y) {
        for (int x = first.x; x < last.x; ++x) {
            const Colour line =
                outline.Sample(InverseLerp(from.x, to.x, float(x)), InverseLerp(from.y, to.y, float(y)));
            if (line.a > 0) map.SetPixel(x, y, Mix(map.GetPixel(x, y), Colour{line.r, line.g, line.b, 1}, line.a));
        }
    }
}

}  // namespace game
