#include "characters/headbars/HeadBarHud.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(HeadBarHud, m_Offset)

/// The distance from the camera at which a bar has its normal size, and that below which it doesn't grow any more.
constexpr float kPlainDistance = 15;
constexpr float kLeastDistance = 1;

void HeadBarHud::PlaceAt(const Vec3& pos, const Vec2& offset) const {
    if (GetSceneObject().IsActive()) GetSceneObject().SetLocalPosition(pos + Vec3(offset, 0));
}

void HeadBarHud::UpdatePosition(const Vec3& pos, const Vec3& scale) {
    PlaceAt(pos, m_Offset);
    if (GetSceneObject().IsActive()) GetSceneObject().SetLocalScale(scale);
}

void HeadBarHud::UpdatePositionEx(const Vec3& screenPos, const Vec3& cameraPos, const Vec3& worldPos) {
    UpdatePosition(screenPos, Vec3(kPlainDistance / std::max(glm::distance(worldPos, cameraPos), kLeastDistance)));
}

}  // namespace game
