#pragma once

#include "engine/assets/Asset.h"
#include "engine/base/maths/Bounds.h"
#include "engine/base/maths/Colour.h"

#include <array>
#include <optional>
#include <span>
#include <vector>

namespace engine {

/// The arrays that a mesh is made of. Those with an entry for each vertex may also be empty.
struct MeshArrays {
    std::vector<Vec3> vertices;
    std::vector<Vec3> normals;
    std::vector<Vec2> uvs;
    std::vector<Colour> colours;
    /// The vertices at the corners of the triangles, three for each. Every part has a material of its own.
    std::vector<std::vector<int>> subMeshes;

    /// The bones that a vertex follows, and how much.
    struct BoneWeights {
        std::array<int, 4> bones{};
        std::array<float, 4> weights{};
    };
    std::vector<BoneWeights> boneWeights;
    /// From the mesh's space to that of each bone, in the pose that it was made in.
    std::vector<Mat4> bindPoses;

    /// Set for a mesh that is no longer edited: cameras then skip it while it is out of sight.
    std::optional<Bounds> fixedBounds;
};

/// A surface of triangles.
class Mesh : public Asset, public MeshArrays {
    DESCRIBE(Mesh, Asset)
public:
    /// The corners of all parts, one behind the other.
    std::vector<int> GetTriangles() const;
    /// Replaces all parts by a single one.
    void SetTriangles(std::vector<int> corners) { subMeshes = {std::move(corners)}; }

    /// Around all vertices.
    Bounds GetBounds() const;
    void Clear() { static_cast<MeshArrays&>(*this) = {}; }

    /// A part of another mesh, and where it goes.
    struct Piece {
        Ref<Mesh> mesh;
        int subMesh = 0;
        Mat4 matrix{1};
    };
    /// Replaces the content by all of the pieces, as one part or with a part for each.
    void Combine(std::span<const Piece> pieces, bool asOnePart);
};

}  // namespace engine
