/*
 * Reads and joins the arrays of meshes. Combine gathers all pieces in fresh arrays through
 * AppendMoved, which shifts bone numbers while Combine shifts corners, and then replaces the
 * mesh's content in one go.
 */
#include "engine/stage/looks/Mesh.h"

#include "engine/base/Describe.h"

#include <glm/matrix.hpp>

namespace engine {

DESCRIBE_MEMBERS(Mesh)

std::vector<int> Mesh::GetTriangles() const {
    std::vector<int> all;
    for (auto& corners : subMeshes) all.insert(all.end(), corners.begin(), corners.end());
    return all;
}

Bounds Mesh::GetBounds() const {
    // Starts at the first vertex, not at the origin, which would otherwise always be inside.
    Bounds bounds{vertices.empty() ? Vec3(0) : vertices[0], Vec3(0)};
    for (const Vec3& vertex : vertices) bounds.Encapsulate(vertex);
    return bounds;
}

template <class T>
static void Append(std::vector<T>& all, const std::vector<T>& more) {
    all.insert(all.end(), more.begin(), more.end());
}

static void AppendMoved(MeshArrays& all, const MeshArrays& more, const Mat4& matrix) {
    const int bonesBefore = int(all.bindPoses.size());
    // The inverse transpose keeps normals upright on their surface when the matrix scales
    // unevenly.
    const glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(matrix)));
    for (const Vec3& vertex : more.vertices) all.vertices.emplace_back(matrix * Vec4(vertex, 1));
    for (const Vec3& normal : more.normals) all.normals.push_back(Normalize(turn * normal));
    Append(all.uvs, more.uvs);
    Append(all.colours, more.colours);
    Append(all.bindPoses, more.bindPoses);
    for (MeshArrays::BoneWeights weights : more.boneWeights) {
        // The bind poses were appended behind those already there: after a piece with two bones,
        // bone 1 becomes 3.
        for (int& bone : weights.bones) bone += bonesBefore;
        all.boneWeights.push_back(weights);
    }
}

void Mesh::Combine(std::span<const Piece> pieces, bool asOnePart) {
    // Collected separately, since one of the pieces may be this mesh.
    MeshArrays all;
    for (const Piece& piece : pieces) {
        const int before = int(all.vertices.size());
        AppendMoved(all, *piece.mesh, piece.matrix);
        // As one part, only the first piece opens a part.
        if (all.subMeshes.empty() || !asOnePart) all.subMeshes.emplace_back();
        for (int corner : piece.mesh->subMeshes.at(piece.subMesh)) all.subMeshes.back().push_back(corner + before);
    }
    // Takes away fixedBounds too, which wouldn't fit the new vertices.
    static_cast<MeshArrays&>(*this) = std::move(all);
}

}  // namespace engine
