/*
 * Keeps a ring of static walls in the active simulator. OnFrame compares the simulator and the
 * object's matrix with those of the last build, and only if one differs removes the old edges and
 * adds new ones.
 */
#include "engine/navigation/SquareObstacle.h"

#include "engine/base/Describe.h"
#include "engine/navigation/GroundPlane.h"
#include "engine/navigation/NavGeometry.h"
#include "engine/navigation/Simulator.h"
#include "engine/scene/SceneObject.h"

namespace engine {

DESCRIBE_MEMBERS(SquareObstacle, size, center, height)

void SquareObstacle::OnFrame() {
    if (simulator == Simulator::Find() && matrix == GetSceneObject().GetMatrix()) return;
    // Must come before the new simulator is stored, as the old edges are in the old one.
    OnDisabled();
    simulator = Simulator::Find();
    matrix = GetSceneObject().GetMatrix();
    if (!simulator) return;

    const Bounds rectangle{{center.x, 0, center.y}, {size.x / 2, 0, size.y / 2}};
    const std::vector<Vec3> outline = NavHole::Around(GetCorners(rectangle, matrix)).outline;
    // Each wall pushes outwards, so an agent caught inside can walk out.
    for (size_t i = 0; i < outline.size(); ++i) {
        const Vec3& next = outline[(i + 1) % outline.size()];
        edges.push_back(
            simulator->AddObstacle(outline[i], next, GroundPlane::RightOf(next - outline[i]), height, true));
    }
}

void SquareObstacle::OnDisabled() {
    if (simulator) simulator->RemoveObstacles(edges);
    simulator = nullptr;
    edges.clear();
}

}  // namespace engine
