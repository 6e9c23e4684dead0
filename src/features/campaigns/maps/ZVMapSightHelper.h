#pragma once

#include "core/Names.h"
#include "engine/base/Maths.h"
#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class Material;
class RenderTexture;
class TextureWidget;
}  // namespace engine

namespace game {

/// The fog of war: a texture over the whole map that is clear inside the sight circles.
class ZVMapSightHelper : public Component {
    DESCRIBE(ZVMapSightHelper, Component)
public:
    Ref<TextureWidget> target;
    /// Optional; gets the circles as shader values.
    Ref<Material> Mat;

    /// Starts over with room for one circle a node.
    void InitMapSight(size_t nodeNum);
    // A circle is (u, v, radius, 0): its centre from the lower left corner, and its radius as a share of the height.
    void InitPastMapSight(const std::vector<Vec4>& ranges);
    void AddRange(const Vec4& range);
    void AddRangeWithoutUpdate(const Vec4& range);
    size_t GetRangeNum() const { return curRrangeNum; }
    void UpdateTexture();

    void OnDestroyed() override { GiveBackTexture(); }

private:
    void MixTex();
    void Uncover(const Vec4& range);
    void GiveBackTexture();

    bool isInited = false;
    Ref<RenderTexture> rtTempB;
    std::vector<Vec4> RangeArray;
    /// Stays below the capacity: the last entry only takes the overflow.
    size_t curRrangeNum = 0;
};

}  // namespace game
