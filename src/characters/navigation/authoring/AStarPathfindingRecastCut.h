#pragma once

#include "engine/base/Enum.h"
#include "shell/util/objects/BaseComponent.h"

namespace game {

ENUM(RecastCutShape, cube = 0, cylinder)

/// A permanent hole for the generation of the navigation mesh. The object's scale gives its size on the ground.
class AStarPathfindingRecastCut : public BaseComponent {
    DESCRIBE(AStarPathfindingRecastCut, BaseComponent)
public:
    using Shape = RecastCutShape;
    Shape shapeType = Shape::cube;

    /// Holds the object's height at 1 and gives it the collider of its shape.
    void EnforceConstraints();
    /// A solid object of the cut's shape, for the caller to destroy after the scan. Null for an unknown shape.
    SceneObject* CreateTempGameObject(int obstacleLayer);

    /// Removes these components from the scene; their objects stay.
    static void DestroyRecastCutObjects();

    /// For level authors: creates a cut at the point of the ground that the camera looks at.
    static SceneObject& InitCube() { return Create("Recast Cut Cube", Shape::cube); }
    static SceneObject& InitCylinder() { return Create("Recast Cut Cylinder", Shape::cylinder); }
    static void Init(SceneObject& recastCutObject);

private:
    static SceneObject& Create(std::string name, Shape shape);
};

}  // namespace game
