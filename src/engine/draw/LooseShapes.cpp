/*
 * Builds plain vertex arrays for particles, trail points, a projector's picture and a mesh's hull,
 * anew at each call. The first three compute corners in world space, append them in pairs with
 * AddVertex() and join the last two pairs with CloseQuad(), so the order of the corners decides
 * the winding. Particles and trails take the eye's axes from eyeToWorld, so their arrays suit one
 * eye only. ShapeOutline() keeps the mesh's vertex order instead, so that its indices and bone
 * weights stay valid.
 */
#include "engine/draw/LooseShapes.h"

#include "engine/base/Global.h"
#include "engine/stage/cameras/Projector.h"
#include "engine/stage/contacts/Cast.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/stage/looks/Texture.h"
#include "engine/stage/looks/Trail.h"

#include <algorithm>
#include <array>
#include <map>

namespace engine {

namespace {

// Two pairs, left and then right, each from bottom to top, as CloseQuad() expects. With (corner +
// 1) / 2 they also give the texture coordinates: {-1, 1} becomes {0, 1}.
constexpr Vec2 kSquare[] = {{-1, -1}, {-1, 1}, {1, -1}, {1, 1}};

void AddVertex(MeshArrays& arrays, const Vec3& place, const Vec2& uv, const Colour& colour) {
    arrays.vertices.push_back(place);
    arrays.uvs.push_back(uv);
    arrays.colours.push_back(colour);
}

/// Two triangles between the last two pairs of vertices.
void CloseQuad(MeshArrays& arrays) {
    // Needs at least four vertices. With six, as after a trail's third point, first is 2 and the
    // triangles are 2 3 4 and 4 3 5, which share the middle pair with the quad before.
    const int first = int(arrays.vertices.size()) - 4;
    arrays.subMeshes.resize(1);
    for (const int corner : {0, 1, 2, 2, 1, 3}) arrays.subMeshes[0].push_back(first + corner);
}

Vec3 GetParticleScale(const ParticleSystem& system) {
    if (system.scaling == ParticleScaling::Hierarchy) return system.GetSceneObject().GetScale();
    if (system.scaling == ParticleScaling::Local) return system.GetSceneObject().GetLocalScale();
    return Vec3(1);
}

/// The height of the first solid thing ahead; 0 without one.
float FindGroundHeight(const Projector& projector) {
    const SceneObject& object = projector.GetSceneObject();
    const Cast cast{.ray = {object.GetPosition(), object.GetForward()},
                    .distance = projector.farPlane,
                    .layers = ~projector.ignoredLayers};
    for (const CastHit& hit : cast.FindAll()) {
        if (!hit.collider->isTrigger) return hit.point.y;
    }
    return 0;
}

struct SparkTexture : Texture {
    static constexpr int kSize = 64;

    SparkTexture() : Texture(kSize, kSize) {
        for (int y = 0; y < kSize; ++y) {
            for (int x = 0; x < kSize; ++x) {
                const Vec2 place = glm::abs((Vec2(x, y) + 0.5f) * (2.0f / kSize) - 1.0f);
                const float glow = Clamp01(1 - glm::length(place));
                // The sum of the roots is small only near the axes, which gives the four points:
                // at {0.9, 0.02} it is about 1.09 and the star still shows faintly, at {0.5, 0.5}
                // it is 1.41 and clamps to 0.
                const float star = Clamp01((1.12f - std::sqrt(place.x) - std::sqrt(place.y)) * 6);
                SetPixel(x, y, {1, 1, 1, std::max(glow * glow * 1.5f, star)});
            }
        }
    }
};

}  // namespace

MeshArrays ShapeParticles(const ParticleSystem& system, const Mat4& eyeToWorld) {
    const SceneObject& object = system.GetSceneObject();
    const Vec3 scale = GetParticleScale(system);
    const Mat4 toWorld = system.staysInWorld ? Mat4(1) : ToMatrix(object.GetPosition(), object.GetRotation(), scale);
    const auto* renderer = object.Get<ParticleRenderer>();
    const float lengthScale = renderer ? renderer->lengthScale : 0;
    MeshArrays arrays;
    for (const Particle& particle : system.GetParticles()) {
        const float age = InverseLerp(particle.startLifetime, 0, particle.remainingLifetime);
        // With size 2, endSize 0.5, an x scale of 1 and three quarters of the life gone, this is 2
        // * 0.625 * 1 / 2 = 0.625. The scale counts even if the system stays in the world.
        const float radius = particle.size * Lerp(1, system.endSize, age) * std::abs(scale.x) / 2;
        const Colour colour = particle.colour * Colour{1, 1, 1, Lerp(1, system.endOpacity, age)};
        const float turn = glm::radians(particle.rotation);
        Vec3 right = Vec3(eyeToWorld * Vec4(std::cos(turn), -std::sin(turn), 0, 0)) * radius;
        Vec3 up = Vec3(eyeToWorld * Vec4(std::sin(turn), std::cos(turn), 0, 0)) * radius;
        Vec3 centre = toWorld * Vec4(particle.position, 1);
        if (lengthScale != 0) {
            // A stretched particle lies along the object's forward axis and ignores its own
            // rotation. Moving the centre by up keeps one end at the particle's position, and the
            // other at 2 * up from it.
            up = object.GetForward() * (radius * lengthScale);
            right = Normalize(glm::cross(up, Vec3(eyeToWorld[2]))) * radius;
            centre += up;
        }
        for (const Vec2& corner : kSquare)
            AddVertex(arrays, centre + right * corner.x + up * corner.y, (corner + 1.0f) / 2.0f, colour);
        CloseQuad(arrays);
    }
    return arrays;
}

MeshArrays ShapeRibbon(const Trail& trail, const Mat4& eyeToWorld) {
    const std::vector<Trail::Point>& points = trail.GetPoints();
    MeshArrays arrays;
    if (points.size() < 2) return arrays;
    for (size_t i = 0; i < points.size(); ++i) {
        // Spans the neighbours on both sides, so that the band bends evenly; the first and last
        // points stand in for the neighbour they lack.
        const Vec3 along = points[std::min(i + 1, points.size() - 1)].place - points[i > 0 ? i - 1 : 0].place;
        // 1 for a fresh point and 0 at the end of its lifetime; width, opacity and texture
        // coordinate all follow it.
        const float left = InverseLerp(trail.lifetime, 0, points[i].age);
        const Vec3 across = Normalize(glm::cross(along, Vec3(eyeToWorld[2]))) * (trail.width * left / 2);
        const Colour colour = trail.colour * Colour{1, 1, 1, left};
        AddVertex(arrays, points[i].place - across, {1 - left, 0}, colour);
        AddVertex(arrays, points[i].place + across, {1 - left, 1}, colour);
        if (i > 0) CloseQuad(arrays);
    }
    return arrays;
}

MeshArrays ShapeFootprint(const Projector& projector) {
    // High enough not to flicker with the ground.
    const float height = FindGroundHeight(projector) + 0.03f;
    const SceneObject& object = projector.GetSceneObject();
    MeshArrays arrays;
    for (const Vec2& corner : kSquare) {
        const Vec3 aside = object.GetRight() * (corner.x * projector.aspect) + object.GetUp() * corner.y;
        Ray ray{object.GetPosition(), object.GetForward()};
        if (projector.isOrthographic) ray.origin += aside * projector.orthographicSize;
        else ray.direction += aside * std::tan(glm::radians(projector.fieldOfView / 2));
        // A corner ray that is level or rises never comes down to the ground, and an almost level
        // one would meet it very far away. One such corner drops the whole picture.
        if (ray.direction.y > -1e-3f) return {};
        // The direction needn't have length 1, as the same distance multiplies it again: from a
        // height of 5.03 to 0.03 with a direction.y of -2 it is 2.5.
        const float distance = (height - ray.origin.y) / ray.direction.y;
        AddVertex(arrays, ray.origin + ray.direction * distance, (corner + 1.0f) / 2.0f, Colour::white);
    }
    CloseQuad(arrays);
    return arrays;
}

MeshArrays ShapeOutline(const Mesh& mesh, float width) {
    MeshArrays outline;
    const size_t count = mesh.vertices.size();
    if (mesh.normals.size() < count) return outline;
    // At an edge several vertices are in one place, and must stay together.
    std::map<std::array<float, 3>, Vec3> normals;
    const auto normalAt = [&](const Vec3& place) -> Vec3& { return normals[{place.x, place.y, place.z}]; };
    for (size_t i = 0; i < count; ++i) normalAt(mesh.vertices[i]) += mesh.normals[i];
    for (const Vec3& place : mesh.vertices) outline.vertices.push_back(place + Normalize(normalAt(place)) * width);
    outline.boneWeights = mesh.boneWeights;

    outline.subMeshes.resize(1);
    const std::vector<int> corners = mesh.GetTriangles();
    for (size_t i = 0; i + 2 < corners.size(); i += 3) {
        const size_t a(corners[i]), b(corners[i + 1]), c(corners[i + 2]);
        // A negative index becomes a huge size_t, so this one test catches both ends of the range.
        if (std::max({a, b, c}) >= count) continue;
        const Vec3 facing = glm::cross(mesh.vertices[b] - mesh.vertices[a], mesh.vertices[c] - mesh.vertices[a]);
        // The dark line around a figure is part of its mesh, and inside out already.
        if (glm::dot(facing, mesh.normals[a]) < 0) continue;
        outline.subMeshes[0].insert(outline.subMeshes[0].end(), {corners[i], corners[i + 2], corners[i + 1]});
    }
    return outline;
}

const Texture& GetSparkTexture() {
    static Global<SparkTexture> spark;
    return *spark;
}

}  // namespace engine
