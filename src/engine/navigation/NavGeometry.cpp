/*
 * Gathers what a navigation mesh is built from: world-space triangles, marked as ground or
 * obstacle, and upright holes. OfScene picks colliders and render meshes by layer and hands them
 * to the Add overloads, which turn boxes and meshes into triangles and round shapes into holes.
 * OfCorners skips the scene and takes finished ground triangles. GetGroundBounds then measures the
 * ground alone.
 */
#include "engine/navigation/NavGeometry.h"

#include "engine/navigation/GroundPlane.h"
#include "engine/scene/World.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/stage/looks/Renderer.h"

#include <algorithm>

namespace engine {

NavHole NavHole::Around(std::vector<Vec3> points) {
    // The bounds start at a real point with no size, so the world's origin doesn't slip in. An
    // empty list throws here.
    NavHole hole{.bounds = {points.at(0), Vec3(0)}};
    for (const Vec3& point : points) hole.bounds.Encapsulate(point);

    // The convex hull, as a monotone chain there and back.
    std::ranges::sort(points, {}, [](const Vec3& point) { return std::pair(point.x, point.z); });
    auto& hull = hole.outline;
    for (int half = 0; half < 2; ++half) {
        const size_t start = hull.size();
        for (const Vec3& point : points) {
            // Drops the last corner unless the way over it turns counter-clockwise, which also
            // removes duplicates and points on a straight side: for (0, 0), (1, 0), (2, 0) the
            // turn is 0 and the middle one goes. Counting from start keeps the way back from
            // eating the way there.
            while (hull.size() >= start + 2 && GroundPlane::Turn(hull[hull.size() - 2], hull.back(), point) <= 1e-6f)
                hull.pop_back();
            hull.push_back(point);
        }
        // The last point of one half is the first of the other, so it would appear twice.
        hull.pop_back();
        std::ranges::reverse(points);
    }
    return hole;
}

NavHole NavHole::Cylinder(const Bounds& bounds) {
    NavHole hole{.bounds = bounds};
    for (int degrees = 0; degrees < 360; degrees += 30) {
        const float angle = glm::radians(float(degrees));
        // Twelve corners on the ellipse that fills the bounds from above, all at the centre's
        // height. Going from +x towards +z gives the counter-clockwise order that an outline
        // needs.
        hole.outline.push_back(bounds.centre + bounds.extents * Vec3(std::cos(angle), 0, std::sin(angle)));
    }
    return hole;
}

std::vector<Vec3> GetCorners(const Bounds& box, const Mat4& matrix) {
    std::vector<Vec3> corners;
    for (int i = 0; i < 8; ++i) {
        // Index 5 is binary 101, which gives the corner at +x, -y and +z.
        const Vec3 side(i & 1 ? 1 : -1, i & 2 ? 1 : -1, i & 4 ? 1 : -1);
        corners.emplace_back(matrix * Vec4(box.centre + box.extents * side, 1));
    }
    return corners;
}

NavGeometry NavGeometry::OfScene(uint32_t layers, uint32_t excludedLayers) {
    const auto isOn = [](const Component& component, uint32_t mask) {
        // The layer is cut to 0 to 31, because shifting 32 bits any farther is undefined.
        return (mask >> (component.GetSceneObject().GetLayer() & 31) & 1) != 0;
    };
    // An object with a cut may move or open, so it must not leave a permanent hole.
    const auto counts = [&](const Component& component) {
        const SceneObject& object = component.GetSceneObject();
        if (!component.IsEnabled() || !isOn(component, layers)) return false;
        return !object.Get<INavCut>() && !object.GetInParents<ScreenTree>();
    };

    NavGeometry geometry;
    for (const Collider* collider : World::Get().GetAll<Collider>()) {
        // An excluded layer doesn't leave an object out: if the object counts at all, it goes in
        // as an obstacle instead of ground.
        if (counts(*collider) && !collider->isTrigger) geometry.Add(*collider, !isOn(*collider, excludedLayers));
    }
    for (const MeshRenderer* renderer : World::Get().GetAll<MeshRenderer>()) {
        const SceneObject& object = renderer->GetSceneObject();
        // A collider stands for its object even if it is a trigger, so the visible mesh isn't
        // added as well.
        if (!counts(*renderer) || !renderer->mesh || object.Get<Collider>()) continue;
        geometry.Add(*renderer->mesh, object.GetMatrix(), !isOn(*renderer, excludedLayers));
    }
    return geometry;
}

NavGeometry NavGeometry::OfCorners(std::span<const Vec3> corners) {
    NavGeometry geometry;
    // Corners left over at the end are ignored: seven of them make two triangles.
    for (size_t i = 0; i + 2 < corners.size(); i += 3)
        geometry.triangles.push_back({{corners[i], corners[i + 1], corners[i + 2]}});
    return geometry;
}

void NavGeometry::Add(const Mesh& mesh, const Mat4& matrix, bool isGround) {
    const std::vector<int> indices = mesh.GetTriangles();
    const auto corner = [&](size_t i) { return Vec3(matrix * Vec4(mesh.vertices.at(indices[i]), 1)); };
    for (size_t i = 0; i + 2 < indices.size(); i += 3)
        triangles.push_back({{corner(i), corner(i + 1), corner(i + 2)}, isGround});
}

void NavGeometry::Add(const Collider& collider, bool isGround) {
    const Collider::Shape shape = collider.GetShape();
    const Mat4& matrix = collider.GetSceneObject().GetMatrix();
    switch (shape.kind) {
        case Collider::Shape::Kind::Box: {
            const auto corners = GetCorners({shape.centre, shape.size * 0.5f}, matrix);
            // A box on an excluded layer becomes one hole, which blocks its inside as well as its
            // surface.
            if (isGround) AddBox(corners);
            else holes.push_back(NavHole::Around(corners));
            break;
        }
        case Collider::Shape::Kind::Ball:
        // Round shapes become holes whatever isGround says, so nobody walks on top of them. Their
        // bounds need no matrix, unlike the box and the mesh.
        case Collider::Shape::Kind::Capsule: holes.push_back(NavHole::Cylinder(collider.GetBounds())); break;
        case Collider::Shape::Kind::Mesh:
            if (shape.mesh) Add(*shape.mesh, matrix, isGround);
            break;
    }
}

void NavGeometry::AddBox(std::span<const Vec3> corners) {
    // Each row goes around its face, so that a-b-c and a-c-d split it along a diagonal. The
    // numbers are those of GetCorners; the fourth row is the +y side.
    constexpr int kFaces[6][4] = {{0, 1, 3, 2}, {4, 5, 7, 6}, {0, 1, 5, 4}, {2, 3, 7, 6}, {0, 2, 6, 4}, {1, 3, 7, 5}};
    // Corners 0 and 7 lie opposite each other, so their average is the height of the box's centre.
    // For a box from y 0 to 2 that is 1: the top at 2 and the sides at 1 count as ground, the
    // bottom at 0 doesn't.
    const float middle = (corners[0].y + corners[7].y) / 2;
    for (const auto& [a, b, c, d] : kFaces) {
        // The underside of a thick slab would become a floor inside the slab.
        const bool facesUp = (corners[a].y + corners[c].y) / 2 >= middle;
        triangles.push_back({{corners[a], corners[b], corners[c]}, facesUp});
        triangles.push_back({{corners[a], corners[c], corners[d]}, facesUp});
    }
}

std::optional<Bounds> NavGeometry::GetGroundBounds() const {
    std::optional<Bounds> bounds;
    for (const Triangle& triangle : triangles) {
        if (!triangle.isGround) continue;
        if (!bounds) bounds = Bounds{triangle.corners[0], Vec3(0)};
        for (const Vec3& corner : triangle.corners) bounds->Encapsulate(corner);
    }
    return bounds;
}

}  // namespace engine
