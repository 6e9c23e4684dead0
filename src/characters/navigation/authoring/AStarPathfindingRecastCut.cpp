#include "characters/navigation/authoring/AStarPathfindingRecastCut.h"

#include "engine/base/Describe.h"
#include "engine/scene/World.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/contacts/Cast.h"

namespace game {

DESCRIBE_MEMBERS(AStarPathfindingRecastCut, shapeType)

void AStarPathfindingRecastCut::EnforceConstraints() {
    SceneObject& object = GetSceneObject();
    object.SetLocalScale({object.GetLocalScale().x, 1, object.GetLocalScale().z});
    if (shapeType == Shape::cylinder) {
        // The collider of the other shape has to go, or a cut whose shape was changed would keep
        // both.
        Destroy(object.Get<BoxCollider>());
        auto& capsule = object.GetOrAdd<CapsuleCollider>();
        capsule.centre = Vec3(0);
        // A diameter of 1 matches the unit box of the cube, so for both shapes the object's scale
        // is the size on the ground.
        capsule.radius = 0.5f;
        capsule.height = 1;
        capsule.direction = Axis::Y;
    } else if (shapeType == Shape::cube) {
        Destroy(object.Get<CapsuleCollider>());
        auto& box = object.GetOrAdd<BoxCollider>();
        box.centre = Vec3(0);
        box.size = Vec3(1);
    }
}

SceneObject* AStarPathfindingRecastCut::CreateTempGameObject(int obstacleLayer) {
    EnforceConstraints();
    if (shapeType != Shape::cube && shapeType != Shape::cylinder) return nullptr;

    const Vec3 scale = GetSceneObject().GetLocalScale();
    auto& standIn = SceneObject::Create(shapeType == Shape::cube ? "Cube" : "Cylinder");
    if (shapeType == Shape::cube) {
        standIn.Add<BoxCollider>();
        standIn.SetLocalScale(scale);
    } else {
        standIn.Add<CapsuleCollider>();
        const float diameter = std::max(scale.x, scale.z);
        standIn.SetLocalScale({diameter, scale.y * 0.5f, diameter});
    }
    standIn.SetLayer(obstacleLayer);
    standIn.SetPosition(GetSceneObject().GetPosition());
    standIn.SetRotation(GetSceneObject().GetRotation());
    return &standIn;
}

void AStarPathfindingRecastCut::DestroyRecastCutObjects() {
    for (auto* cut : World::Get().GetAll<AStarPathfindingRecastCut>()) DestroyNow(cut);
}

SceneObject& AStarPathfindingRecastCut::Create(std::string name, Shape shape) {
    auto& object = SceneObject::Create(std::move(name));
    auto& cut = object.Add<AStarPathfindingRecastCut>();
    cut.shapeType = shape;
    // Needs the shape to be set already; with the default, a cylinder would get a box collider.
    cut.EnforceConstraints();
    Init(object);
    return object;
}

void AStarPathfindingRecastCut::Init(SceneObject& recastCutObject) {
    const Camera* camera = Camera::GetMain();
    if (!camera) return;
    const SceneObject& eye = camera->GetSceneObject();
    const Cast sight{
        .ray = {eye.GetPosition(), eye.GetForward()}, .distance = 2000, .layers = GetLayerMask({"Ground"})};
    // Without a main camera, or with no ground within 2000 units of its view, the object stays
    // where it was created.
    if (const auto hit = sight.FindFirst()) recastCutObject.SetPosition(hit->point);
}

}  // namespace game
