/*
 * Builds a mesh by appending vertices and triangle corners to arrays that all shapes share. Balls,
 * domes and rods become a profile that Lathe turns about the y axis, with rings of shared vertices
 * if smooth and separate faces if faceted; boxes and roofs go straight to Face. AddVertex keeps
 * the arrays in step and binds each vertex to the bone that Follow chose last. Finish moves the
 * result into a new asset.
 */
#include "engine/standins/Sculptor.h"

#include "engine/stage/looks/Material.h"
#include "engine/standins/Palette.h"

#include <algorithm>
#include <glm/matrix.hpp>

namespace engine {

namespace {

constexpr Quat kUnturned{1, 0, 0, 0};

/// The direction in the ground's plane after some parts of a full turn.
Vec3 Around(int part, int parts) {
    const float angle = glm::radians(360.0f) * float(part) / float(parts);
    return {std::cos(angle), 0, std::sin(angle)};
}

/// Halfway between the normals of the two segments that meet at a point of the profile.
Vec2 ProfileNormal(std::span<const Vec2> profile, size_t index) {
    // At the first and the last point one of the two segments has no length, so Normalize has to
    // cope with a zero vector.
    const Vec2 before = Normalize(profile[index] - profile[index > 0 ? index - 1 : 0]);
    const Vec2 after = Normalize(profile[std::min(index + 1, profile.size() - 1)] - profile[index]);
    // Each direction (x, y) is turned to (y, -x), which points outwards as long as the profile
    // runs from the bottom up: a wall going up, (0, 1), gives (1, 0), and a base going out, (1,
    // 0), gives (0, -1).
    return {before.y + after.y, -before.x - after.x};
}

}  // namespace

void Sculptor::Follow(const std::string& name, const Vec3& place) {
    // For a new name this is the size of the list, which is the index that the name gets below. A
    // known bone keeps its first bind pose, whatever place is given now.
    bone = int(std::ranges::find(bones, name) - bones.begin());
    if (bone < int(bones.size())) return;
    bones.push_back(name);
    // Moves a vertex from the mesh's space into that of the bone. As the bone is unturned, the
    // inverse of its pose is just the way back.
    arrays.bindPoses.push_back(ToMatrix(-place, kUnturned, Vec3(1)));
}

void Sculptor::Ball(const Vec3& centre, const Vec3& radii, const Paint& paint, const Vec3& angles) {
    Globe(ToMatrix(centre, FromEuler(angles), radii), -90, paint);
}

void Sculptor::Dome(const Vec3& centre, const Vec3& radii, const Paint& paint, const Vec3& angles) {
    Globe(ToMatrix(centre, FromEuler(angles), radii), 0, paint);
}

void Sculptor::Globe(const Mat4& place, float lowestLatitude, const Paint& paint) {
    // With 8 sides a ball gets 8 * 180 / 300, cut to 4 rings, and a dome 2.
    const int rings = std::max(2, int(float(sides) * (90 - lowestLatitude) / 300));
    std::vector<Vec2> profile;
    // Starts a dome on the axis at the height of its rim, which closes it with a flat base.
    if (lowestLatitude > -90) profile.emplace_back(0, std::sin(glm::radians(lowestLatitude)));
    for (int ring = 0; ring <= rings; ++ring) {
        const float latitude = glm::radians(Lerp(lowestLatitude, 90, float(ring) / float(rings)));
        // Rounding can take the cosine at a pole slightly below 0, which would be a negative
        // radius.
        profile.emplace_back(std::max(std::cos(latitude), 0.0f), std::sin(latitude));
    }
    Lathe(place, profile, paint);
}

void Sculptor::Rod(const Vec3& from, const Vec3& to, float fromRadius, float toRadius, const Paint& paint) {
    const float length = glm::distance(from, to);
    std::vector<Vec2> profile{{0, 0}, {fromRadius, 0}, {toRadius, length}, {0, length}};
    // At the tip of a cone two points coincide. The segment between them would have no direction
    // and so no normal.
    profile.erase(std::unique(profile.begin(), profile.end()), profile.end());
    Lathe(ToMatrix(from, FromToRotation(worldUp, to - from), Vec3(1)), profile, paint);
}

void Sculptor::Box(const Vec3& centre, const Vec3& size, const Paint& paint, const Vec3& angles) {
    // Half the size, since the corners below run from -1 to 1 on each axis.
    const Mat4 place = ToMatrix(centre, FromEuler(angles), size * 0.5f);
    const Vec3 axes[] = {worldRight, worldUp, worldForward};
    const auto at = [&](const Vec3& corner) { return Vec3(place * Vec4(corner, 1)); };
    for (int axis = 0; axis < 3; ++axis) {
        for (const float sign : {1.0f, -1.0f}) {
            const Vec3 out = axes[axis] * sign;
            // Turns over together with `out`, so that the corners go round the same way when seen
            // from outside on both sides of the box.
            const Vec3 u = axes[(axis + 1) % 3] * sign;
            const Vec3 v = axes[(axis + 2) % 3];
            Face({{at(out - u - v), at(out + u - v), at(out + u + v), at(out - u + v)}}, paint);
        }
    }
}

void Sculptor::Roof(const Vec3& base, const Vec3& size, const Paint& paint) {
    const auto at = [&](float x, float y, float z) { return base + size * Vec3(x / 2, y, z / 2); };
    // The second pass negates x and z together. That is a half turn rather than a mirroring, so
    // the corners keep their order.
    for (const float side : {1.0f, -1.0f}) {
        Face({{at(-side, 0, -side), at(-side, 1, 0), at(side, 1, 0), at(side, 0, -side)}}, paint);
        Face({{at(side, 0, -side), at(side, 1, 0), at(side, 0, side)}}, paint);
    }
}

void Sculptor::Disc(const Vec3& centre, float radius, const Colour& inner, const Colour& outer) {
    const int middle = AddVertex(centre, worldUp, inner);
    for (int side = 0; side < sides; ++side) {
        AddVertex(centre + Around(side, sides) * radius, worldUp, outer);
        // The remainder leads the last triangle back to the first point of the rim.
        AddTriangle(middle, middle + 1 + (side + 1) % sides, middle + 1 + side);
    }
}

void Sculptor::Face(std::span<const Vec3> places, const Paint& paint) {
    // By the diagonals, since one side of a face at a pole has no length.
    const Vec3 normal = glm::normalize(glm::cross(places[2] - places[0], places.back() - places[1]));
    const int first = int(arrays.vertices.size());
    for (const Vec3& place : places) AddVertex(place, normal, paint);
    // A fan from the first corner: four corners give the triangles 0 1 2 and 0 2 3, which is right
    // for convex faces only.
    for (int corner = 2; corner < int(places.size()); ++corner) AddTriangle(first, first + corner - 1, first + corner);
}

void Sculptor::Lathe(const Mat4& place, std::span<const Vec2> profile, const Paint& paint) {
    const auto turned = [&](const Vec2& point, int side) { return Around(side, sides) * point.x + worldUp * point.y; };
    const auto at = [&](size_t ring, int side) { return Vec3(place * Vec4(turned(profile[ring], side), 1)); };
    if (isFaceted) {
        for (size_t ring = 1; ring < profile.size(); ++ring) {
            for (int side = 0; side < sides; ++side)
                Face({{at(ring - 1, side), at(ring, side), at(ring, side + 1), at(ring - 1, side + 1)}}, paint);
        }
        return;
    }

    // Where the radii differ, the plain matrix would tilt normals away from the perpendicular; its
    // inverse transpose keeps them upright on the surface. A radius of 0 would leave no inverse.
    const glm::mat3 turnNormal = glm::transpose(glm::inverse(glm::mat3(place)));
    const int firstVertex = int(arrays.vertices.size());
    const size_t firstCorner = corners.size();
    // All vertices of a ring at a pole share one place, so of the two triangles between
    // neighbouring sides the one with two corners there is left out.
    constexpr float kPole = 1e-4f;
    for (size_t ring = 0; ring < profile.size(); ++ring) {
        const Vec2 normal = ProfileNormal(profile, ring);
        for (int side = 0; side < sides; ++side) {
            const int vertex = AddVertex(at(ring, side), Normalize(turnNormal * turned(normal, side)), paint);
            if (ring == 0) continue;
            // The neighbour in the same ring, where the last side wraps to the first. The same
            // side of the ring below is `sides` vertices back.
            const int next = vertex - side + (side + 1) % sides;
            if (profile[ring].x > kPole) AddTriangle(vertex - sides, vertex, next);
            if (profile[ring - 1].x > kPole) AddTriangle(vertex - sides, next, next - sides);
        }
    }
    if (outline > 0) AddOutline(firstVertex, firstCorner);
}

/// A slightly larger copy that is turned inside out: only its far side shows, around the edge of the shape.
void Sculptor::AddOutline(int firstVertex, size_t firstCorner) {
    const int count = int(arrays.vertices.size()) - firstVertex;
    for (int vertex = firstVertex; vertex < firstVertex + count; ++vertex) {
        const Vec3 normal = arrays.normals[vertex];
        AddVertex(arrays.vertices[vertex] + normal * outline, normal, Rgb(0x2b2030));
    }
    // Read before the loop, since AddTriangle lengthens the list in it.
    const size_t end = corners.size();
    // The copies stand in the same order, `count` vertices further on. Swapping the last two
    // corners turns each triangle over.
    for (size_t corner = firstCorner; corner < end; corner += 3)
        AddTriangle(corners[corner] + count, corners[corner + 2] + count, corners[corner + 1] + count);
}

int Sculptor::AddVertex(const Vec3& place, const Vec3& normal, const Paint& paint) {
    arrays.vertices.push_back(place);
    arrays.normals.push_back(normal);
    arrays.colours.push_back(paint.colour);
    arrays.uvs.emplace_back(float(paint.tint), 0);
    // Vertices made before the first Follow get no weight, and later weights would no longer line
    // up with their vertices. A mesh with bones needs Follow before its first shape.
    if (bone >= 0) arrays.boneWeights.push_back({{bone}, {1}});
    return int(arrays.vertices.size()) - 1;
}

Mesh& Sculptor::Finish(std::string name) {
    Mesh& mesh = NewAsset<Mesh>(std::move(name));
    // Assigns only the arrays, so the mesh keeps its name. They are moved out, so a Sculptor
    // serves for one mesh; its bones can still be read afterwards.
    static_cast<MeshArrays&>(mesh) = std::move(arrays);
    mesh.SetTriangles(std::move(corners));
    mesh.fixedBounds = mesh.GetBounds();
    return mesh;
}

Material& NewSculptedMaterial(std::string name) {
    auto& material = NewAsset<Material>(std::move(name));
    material.shaderName = "Sculpted";
    material.renderQueue = 2000;
    return material;
}

}  // namespace engine
