/*
 * Drops a footprint at intervals while the character walks. OnStarted gathers the animator, agent,
 * material and container; OnFrame then asks IsWalking and lets SetDecals build a flat mesh object.
 * Each print carries a DecalDestroy, which fades and removes it without further help from here.
 */
#include "characters/props/TracksDecals.h"

#include "characters/props/DecalDestroy.h"
#include "content/assets/Assets.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/navigation/NavAgent.h"
#include "engine/stage/animation/Animator.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/stage/looks/Renderer.h"

namespace game {

DESCRIBE_MEMBERS(TracksDecals, waitSeconds, animator)

/// From the character's centre line to each foot.
constexpr float kStance = 0.15f;

/// Footprints outlive their character, so all share one mesh.
static Mesh& GetFootprintMesh() {
    static Global<Ref<Mesh>> shared;
    // Builds the mesh on first use, and again if the shared one has been destroyed.
    if (*shared) return **shared;
    Mesh& mesh = NewAsset<Mesh>("Footprint");
    mesh.vertices = {{0.2f, 0, 0.2f}, {0.2f, 0, -0.2f}, {-0.2f, 0, 0.2f}, {-0.2f, 0, -0.2f}};
    mesh.uvs = {{1, 1}, {1, 0}, {0, 1}, {0, 0}};
    mesh.normals.assign(mesh.vertices.size(), worldUp);
    // Both triangles share the edge between vertices 1 and 2 and are wound the same way.
    mesh.SetTriangles({0, 1, 2, 2, 1, 3});
    *shared = &mesh;
    return mesh;
}

void TracksDecals::OnStarted() {
    agent = GetSceneObject().GetBelow<NavAgent>();
    if (!animator) animator = GetSceneObject().GetBelow<Animator>();
    if (!animator) return QZ::Debug::LogError("TracksDecals: Unable to obtain Animator component!");

    decalMaterial = QZ::Assets::Load<Material>("Materials/Decals/footprint");
    if (!decalMaterial) QZ::Debug::LogError("Failed to load decal material");
    // Found by name, so that characters share the container that the first of them creates.
    container = SceneObject::FindInScene("DecalContainer");
    if (!container) container = &SceneObject::Create("DecalContainer");
}

void TracksDecals::OnFrame() {
    if (GetClock().time < nextStepTime || !IsWalking()) return;
    // Counts from now, not from the time that was due, so a slow frame is not followed by a burst
    // of prints.
    nextStepTime = GetClock().time + waitSeconds;
    SetDecals();
}

bool TracksDecals::IsWalking() const {
    if (!animator) return false;
    // The change from idle counts as walking whatever distance is left; after it, prints stop
    // within 1 unit of the goal.
    if (animator->GetTransitionName() == "Base Layer.Idle -> Base Layer.Locomotion") return true;
    return animator->GetCurrentState().path == AnimatorHash("Base Layer.Locomotion") && agent &&
           agent->GetRemainingDistance() > 1;
}

void TracksDecals::SetDecals() {
    SceneObject& footprint = SceneObject::Create("FootPrintDecals", container.Get());
    footprint.SetRotation(LookRotation(GetSceneObject().GetForward()));
    // GetRight depends on the rotation set just before. The first print is a right foot, at +0.15.
    footprint.SetPosition(GetSceneObject().GetPosition() + footprint.GetRight() * (isLeftFoot ? -kStance : kStance));
    isLeftFoot = !isLeftFoot;

    auto& renderer = footprint.Add<MeshRenderer>();
    renderer.mesh = &GetFootprintMesh();
    if (decalMaterial) renderer.sharedMaterials = {decalMaterial};
    footprint.Add<DecalDestroy>();
}

}  // namespace game
