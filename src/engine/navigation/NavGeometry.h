#pragma once

#include "engine/base/maths/Bounds.h"

#include <array>
#include <cstdint>
#include <span>
#include <vector>

namespace engine {

class Collider;
class Mesh;

/// An upright prism in which nobody can stand.
struct NavHole {
    /// Convex and counter-clockwise.
    std::vector<Vec3> outline;
    Bounds bounds;

    /// The smallest hole around the points. There must be at least one.
    static NavHole Around(std::vector<Vec3> points);
    static NavHole Cylinder(const Bounds& bounds);
};

/// A component that takes a piece out of the navigation mesh while the game runs. The root polls its cuts every frame.
class INavCut {
public:
    virtual void PreUpdate() = 0;
    /// True if the mesh no longer shows the cut as it is.
    virtual bool RequiresUpdate() const = 0;
    /// None while the cut takes no part.
    virtual std::optional<NavHole> GetHole() const = 0;
    /// The mesh has been rebuilt around the cut.
    virtual void NotifyUpdated() = 0;

protected:
    ~INavCut() = default;
};

/// The geometry that a navigation mesh is built from, in world space.
struct NavGeometry {
    struct Triangle {
        std::array<Vec3, 3> corners;
        /// False for what only stands in the way, however flat it is.
        bool isGround = true;
    };
    std::vector<Triangle> triangles;
    std::vector<NavHole> holes;

    /// The solid colliders of the scene on these layers, and the meshes of objects that have no collider. Nobody walks
    /// on or through what is on an excluded layer.
    static NavGeometry OfScene(uint32_t layers, uint32_t excludedLayers);
    /// Three corners for each triangle of the ground.
    static NavGeometry OfCorners(std::span<const Vec3> corners);

    void Add(const Mesh& mesh, const Mat4& matrix, bool isGround);
    void Add(const Collider& collider, bool isGround);
    /// Around the ground; none if there is no ground.
    std::optional<Bounds> GetGroundBounds() const;

private:
    void AddBox(std::span<const Vec3> corners);
};

/// The eight corners of a box where the matrix takes them. Bits 0, 1 and 2 of the index stand for +x, +y and +z.
std::vector<Vec3> GetCorners(const Bounds& box, const Mat4& matrix);

}  // namespace engine
