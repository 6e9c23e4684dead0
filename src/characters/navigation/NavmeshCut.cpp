/*
 * Describes a hole in the navigation mesh as a rectangle, a circle or the outline of a mesh, and
 * keeps the matching obstacle edges up to date. GetHole turns the current settings into the hole;
 * NotifyUpdated then brings the edges in line and records the position from which HasMoved
 * measures. Rectangles alone get a contour with edges of their own.
 */
#include "characters/navigation/NavmeshCut.h"

#include "characters/navigation/RVOContourObstacle.h"
#include "engine/base/Describe.h"
#include "engine/navigation/GroundPlane.h"
#include "engine/navigation/NavigationRoot.h"
#include "engine/navigation/Simulator.h"
#include "engine/stage/looks/Mesh.h"
#include "shell/events/EventManager.h"
#include "shell/util/geometry/GeometryUtils.h"

#include <stdexcept>

namespace game {

DESCRIBE_MEMBERS(NavmeshCut, type, rectangleSize, lockRotation, circleRadius, mesh, meshScale, useRotation, height,
                 center, isActive, updateDistance, ForceUpdate)

std::array<Vec3, 4> NavmeshCut::CalculateRectangleContourPoints() const {
    Vec3 forward = GetSceneObject().GetForward();
    // An object that looks straight up or down has no horizontal direction, so the world's forward
    // direction takes its place.
    if (lockRotation || !GameUtils::NormalizeXZ(forward)) forward = worldForward;
    const Vec3 across = GroundPlane::RightOf(forward) * (rectangleSize.x / 2);
    const Vec3 along = forward * (rectangleSize.y / 2);
    const Vec3 middle = GetSceneObject().GetPosition() + center;
    // The corners go around the rectangle, so that neighbours in the array share a side. With the
    // size {1, 50}, no rotation and the middle at x = 10, they span x from 9.5 to 10.5 and z from
    // -25 to 25.
    return {middle - across - along, middle + across - along, middle + across + along, middle - across + along};
}

void NavmeshCut::CalculateRectangleContourPoints(std::vector<Vec3>& points) const {
    for (const Vec3& corner : CalculateRectangleContourPoints()) points.push_back(corner);
}

Mat4 NavmeshCut::GetShapeMatrix() const {
    const SceneObject& object = GetSceneObject();
    // Here the object's rotation and scale also apply to center. Without useRotation, center is a
    // plain offset in world directions and the object's scale has no effect.
    if (useRotation) return object.GetMatrix() * ToMatrix(center, Quat(), Vec3(meshScale));
    return ToMatrix(object.GetPosition() + center, Quat(), Vec3(meshScale));
}

Bounds NavmeshCut::GetBounds() const {
    switch (type) {
        case NavmeshCutType::Rectangle: {
            Bounds bounds = GameUtils::CalculateBounds(CalculateRectangleContourPoints());
            bounds.extents.y = height / 2;
            return bounds;
        }
        // Only the position is taken from the matrix, so meshScale doesn't change the radius.
        case NavmeshCutType::Circle: return {Vec3(GetShapeMatrix()[3]), {circleRadius, height / 2, circleRadius}};
        case NavmeshCutType::CustomMesh: return mesh ? mesh->GetBounds().Transform(GetShapeMatrix()) : Bounds();
    }
    throw std::invalid_argument("Invalid mesh type");
}

std::optional<NavHole> NavmeshCut::GetHole() const {
    if (!isActive) return {};
    const Bounds bounds = GetBounds();
    if (type == NavmeshCutType::Circle) return NavHole::Cylinder(bounds);

    std::vector<Vec3> points;
    if (type == NavmeshCutType::Rectangle) {
        CalculateRectangleContourPoints(points);
    } else if (mesh) {
        const Mat4 matrix = GetShapeMatrix();
        for (const Vec3& vertex : mesh->vertices) points.emplace_back(matrix * Vec4(vertex, 1));
    }
    if (points.empty()) return {};
    // The bounds come from GetBounds rather than from the points, because a rectangle's points
    // know nothing of its height.
    return NavHole{NavHole::Around(std::move(points)).outline, bounds};
}

void NavmeshCut::Cover(const Bounds& bounds) {
    type = NavmeshCutType::Rectangle;
    // The given box is aligned with the world's axes, so a turned object mustn't turn the
    // rectangle.
    lockRotation = true;
    rectangleSize = {bounds.Size().x, bounds.Size().z};
    height = bounds.Size().y;
    // The object's position is added again when the corners are calculated, so it is subtracted
    // here.
    center = bounds.centre - GetSceneObject().GetPosition();
    ForceUpdate();
}

bool NavmeshCut::HasMoved() const {
    return glm::distance(GetSceneObject().GetPosition(), lastPosition) > updateDistance;
}

RVOContourObstacle* NavmeshCut::GetContour() const {
    return type == NavmeshCutType::Rectangle ? &GetSceneObject().GetOrAdd<RVOContourObstacle>() : nullptr;
}

void NavmeshCut::NotifyUpdated() {
    if (RVOContourObstacle* contour = GetContour()) {
        Simulator* simulator = Simulator::Find();
        contour->SetObstaclesActive(simulator, isActive);
        // HasMoved compares with lastPosition, which therefore may be overwritten only after this.
        if (HasMoved()) contour->Move(simulator);
        else if (isActive) contour->CreateDynamicEdgesIfNoStaticEdgesExist(simulator);
    }
    updateIsRequired = false;
    wasActive = isActive;
    lastPosition = GetSceneObject().GetPosition();
}

void NavmeshCut::OnEnabled() {
    lastPosition = GetSceneObject().GetPosition();
    wasActive = false;
    NavigationRoot::AddCut(*this);
    EventManager::AddListener(this, &NavmeshCut::OnPopulateZones);
    EventManager::AddListener(this, &NavmeshCut::OnLevelStart);
}

void NavmeshCut::OnDisabled() {
    NavigationRoot::RemoveCut(*this);
    EventManager::RemoveListener(this, &NavmeshCut::OnPopulateZones);
    EventManager::RemoveListener(this, &NavmeshCut::OnLevelStart);
    // Get is used instead of GetContour so that disabling adds no contour, and so that one left
    // from a time as a rectangle is cleared too.
    auto* contour = GetSceneObject().Get<RVOContourObstacle>();
    if (!contour) return;
    contour->RemoveDynamicObstacles(Simulator::Find());
    contour->RemoveStaticObstacles(Simulator::Find());
}

void NavmeshCut::OnPopulateZones(const PopulateZonesPlayingEvent&) {
    if (auto* contour = GetContour()) contour->OnLatePostScan(Simulator::Find());
}

void NavmeshCut::OnLevelStart(const LevelStartEvent&) {
    if (auto* contour = GetContour()) contour->SetObstaclesActive(Simulator::Find(), isActive);
}

}  // namespace game
