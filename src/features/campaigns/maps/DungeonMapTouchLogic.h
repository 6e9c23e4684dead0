#pragma once

#include "core/Names.h"
#include "engine/base/maths/Maths.h"
#include "engine/scene/Component.h"

#include <string>

namespace game {

/// Sets the size of a map picture and lets the player drag it, but not beyond its edges. Must be on the map's collider.
class DungeonMapTouchLogic : public Component {
    DESCRIBE(DungeonMapTouchLogic, Component)
public:
    Ref<SceneObject> MapTran;
    /// The number of map units per pixel of a drag.
    float MoveSpeed = 1;
    /// The size of the visible area, in map units.
    Vec2 StandardSize{2730, 1535};
    /// The part of the screen in which a point counts as in sight.
    float sightOffset = 0.8f;

    void InitMap(const std::string& mapName);
    /// Centres the view on a point of the map, as far as the map's edges allow.
    void MoveToNode(const Vec2& nodePos) { SetOffset(-nodePos); }
    /// The point of the map at the centre of the view.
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
