#pragma once

#include "core/Names.h"
#include "engine/base/Maths.h"
#include "engine/scene/Component.h"

#include <string>

namespace game {

/// Sizes a map picture, lets the player drag it, and keeps its edges outside the window. It lies on the map's collider.
class DungeonMapTouchLogic : public Component {
    DESCRIBE(DungeonMapTouchLogic, Component)
public:
    Ref<SceneObject> MapTran;
    /// Map units for each pixel of a drag.
    float MoveSpeed = 1;
    /// The window in map units.
    Vec2 StandardSize{2730, 1535};
    /// The share of the screen in which a point counts as in sight.
    float sightOffset = 0.8f;

    void InitMap(const std::string& mapName);
    /// Centres the window on a point of the picture, as far as the edges allow.
    void MoveToNode(const Vec2& nodePos) { SetOffset(-nodePos); }
    /// The point of the picture at the centre of the window.
    Vec2 GetViewPos() const;
    Vec3 GetStandardPos(const Vec3& pos) const { return Vec3(glm::clamp(Vec2(pos), -MaxPos, MaxPos), 0); }
    bool IsNodeInSight(const Vec3& nodePos) const;

    void OnDragStart() override;
    void OnDrag(Vec2) override;

private:
    void SetOffset(const Vec2& offset);

    Vec2 MaxPos{1660, 1762};
    Vec2 lastTouchPos{0};
    Vec2 lastMapPos{0};
};

}  // namespace game
