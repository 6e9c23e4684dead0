#pragma once

#include "engine/base/maths/Maths.h"

#include <array>
#include <cstdint>
#include <vector>

namespace engine {

/// A node of the navigation mesh. Don't store pointers to nodes: a scan or a moved cut replaces all of them.
struct NavTriangle {
    /// Edge k runs from vertex k to vertex (k + 1) % 3.
    std::array<Vec3, 3> vertices;
    Vec3 centre{0};
    /// There is no path between triangles with different area numbers.
    uint32_t area = 0;
    int tile = 0;
    /// The mesh's handle for this triangle.
    uint32_t id = 0;

    struct Connection {
        const NavTriangle* neighbour;
        /// The number of this triangle's edge that leads to the neighbour.
        int edge;
    };
    std::vector<Connection> connections;

    /// True if the point is above, below or on the triangle, edges included. Exact to the millimetre.
    bool Contains(const Vec3& point) const;
    /// The number of the edge that leads to the other triangle, or -1.
    int FindEdgeTo(const NavTriangle& other) const;
};

/// The answer of a nearest-node query.
struct NearestNode {
    /// Null if no triangle is in reach.
    const NavTriangle* node = nullptr;
    /// The point of the node that is closest to the queried one.
    Vec3 clampedPosition{0};

    /// The clamped position, moved towards the node's centre by at most this distance. Needs a node.
    Vec3 Nudged(float distance) const { return MoveTowards(clampedPosition, node->centre, distance); }
};

}  // namespace engine
