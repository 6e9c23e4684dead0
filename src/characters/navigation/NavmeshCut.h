#pragma once

#include "engine/base/Enum.h"
#include "engine/navigation/NavGeometry.h"
#include "shell/events/LevelEvents.h"

namespace game {

class RVOContourObstacle;

ENUM(NavmeshCutType, Rectangle = 0, Circle, CustomMesh)

/// Takes a shape out of the navigation mesh while it is enabled and active: a door, a barrier, a crate.
class NavmeshCut : public Component, public INavCut {
    DESCRIBE(NavmeshCut, Component)
public:
    NavmeshCutType type = NavmeshCutType::Rectangle;
    /// Across, and along the object's forward axis.
    Vec2 rectangleSize{1};
    /// Keeps the rectangle aligned with the world's axes.
    bool lockRotation = false;
    float circleRadius = 1;
    /// The mesh whose convex hull is cut.
    Ref<Mesh> mesh;
    float meshScale = 1;
    /// A circle's centre and a mesh turn with the object.
    bool useRotation = false;
    float height = 1;
    Vec3 center{0};
    bool isActive = true;
    /// The distance that the object must move before the navigation mesh is updated.
    float updateDistance = 0.4f;

    /// In world space, counter-clockwise from the rear left.
    std::array<Vec3, 4> CalculateRectangleContourPoints() const;
    void CalculateRectangleContourPoints(std::vector<Vec3>& points) const;
    Bounds GetBounds() const;
    bool HasMoved() const;
    /// Sets the shape to the rectangle of a world-space box.
    void Cover(const Bounds& bounds);
    /// Call this when the shape of an active cut has changed.
    void ForceUpdate() { updateIsRequired |= isActive; }

    void PreUpdate() override { updateIsRequired &= isActive; }
    bool RequiresUpdate() const override { return HasMoved() || isActive != wasActive || updateIsRequired; }
    std::optional<NavHole> GetHole() const override;
    void NotifyUpdated() override;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnPopulateZones(const PopulateZonesPlayingEvent&);
    void OnLevelStart(const LevelStartEvent&);
    /// The matrix from the space of the circle or mesh to the world.
    Mat4 GetShapeMatrix() const;
    /// Null unless the cut is a rectangle.
    RVOContourObstacle* GetContour() const;

    bool wasActive = false;
    bool updateIsRequired = false;
    Vec3 lastPosition{0};
};

}  // namespace game
