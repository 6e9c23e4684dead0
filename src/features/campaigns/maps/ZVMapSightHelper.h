#pragma once

#include "core/Names.h"
#include "engine/base/maths/Maths.h"
#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class Material;
class RenderTexture;
class TextureWidget;
}  // namespace engine

namespace game {

/// The fog of war: a texture that covers the whole map, except for circles around the visible nodes.
class ZVMapSightHelper : public Component {
    DESCRIBE(ZVMapSightHelper, Component)
public:
    Ref<TextureWidget> target;
    /// Optional. Receives the circles as shader parameters.
    Ref<Material> Mat;

    /// Removes all circles, and sets the maximum number of new ones.
    void InitMapSight(size_t nodeNum);
    // A circle is (u, v, radius, 0): the centre in texture coordinates, and the radius relative to the map's height.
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
    /// Always less than the size of RangeArray: the last element isn't drawn, and is overwritten if there are too many
    /// circles.
    size_t curRrangeNum = 0;
};

}  // namespace game
