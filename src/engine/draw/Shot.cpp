/*
 * Turns the renderers and projectors of a scene into a sorted list of drawings for one eye. Both
 * ways of taking a shot fill a Photographer, which culls, picks surfaces and lights them, and then
 * sort what Finish() hands over. A drawing that comes from a renderer passes through Keep(), which
 * sets its light, facing and sorting keys; a projector's picture is added directly. Vertices come
 * from the mesh itself or from arrays that the drawing owns, such as ribbons and outlines. Only
 * outlines outlive a shot, in keptOutlines.
 */
#include "engine/draw/Shot.h"

#include "engine/base/Global.h"
#include "engine/draw/LooseShapes.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/cameras/Projector.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/stage/looks/Light.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/stage/looks/Rendering.h"
#include "engine/stage/looks/Trail.h"

#include <algorithm>
#include <glm/matrix.hpp>
#include <map>
#include <tuple>

namespace engine {

namespace {

// A layer outside of 0 to 31 is in no mask; testing that first also keeps the shift defined. With
// a mask of 5, layers 0 and 2 pass.
bool IsInMask(const Component& component, uint32_t mask) {
    const int layer = component.GetSceneObject().GetLayer();
    return layer >= 0 && layer < 32 && (mask >> layer & 1);
}

bool IsOnScreenTree(const Component& component) {
    return component.GetSceneObject().GetInParents<ScreenTree>() != nullptr;
}

/// True if a camera beside or above the renderer draws it into a texture, as for a figure that a screen shows.
bool IsFilmed(const Renderer& renderer) {
    const SceneObject* object = &renderer.GetSceneObject();
    // Climbs until it meets the ScreenTree and has no other end, so the renderer must be on one:
    // check IsOnScreenTree() first. The children of the tree's own object are not searched.
    for (; !object->Get<ScreenTree>(); object = object->GetParent()) {
        for (const SceneObject* child : object->GetChildren()) {
            const auto* camera = child->Get<Camera>();
            if (camera && camera->target && IsInMask(renderer, camera->cullingMask)) return true;
        }
    }
    return false;
}

std::vector<Mat4> GetBonePlaces(const SkinnedMeshRenderer& renderer) {
    const std::vector<Mat4>& bindPoses = renderer.mesh->bindPoses;
    // One place for each bind pose. A bone that is missing or gone leaves the renderer's own
    // matrix, so its vertices stay with the figure.
    std::vector<Mat4> places(bindPoses.size(), renderer.GetSceneObject().GetMatrix());
    for (size_t i = 0; i < std::min(places.size(), renderer.bones.size()); ++i) {
        // The bind pose takes a vertex from the mesh's space into the bone's, and the bone's
        // matrix takes it on into the world, so the order of the factors matters.
        if (const SceneObject* bone = renderer.bones[i].Get()) places[i] = bone->GetMatrix() * bindPoses[i];
    }
    return places;
}

/// Sword trails carry their texture coordinates as normals, multiplied by the ribbon's width.
std::shared_ptr<MeshArrays> WithUvsFromNormals(const MeshArrays& mesh) {
    auto arrays = std::make_shared<MeshArrays>(mesh);
    // The width is in z, so a normal of {0.5, 1, 2} gives the coordinates {0.25, 1}. A ribbon
    // without width gets 0 instead of a division by zero.
    for (const Vec3& normal : mesh.normals) arrays->uvs.emplace_back(normal.z != 0 ? normal.x / normal.z : 0, normal.y);
    return arrays;
}

// The width is kept along with the arrays because another width needs another shape.
struct KeptOutline {
    float width = 0;
    std::shared_ptr<const MeshArrays> arrays;
};
Global<std::map<Ref<Mesh>, KeptOutline>> keptOutlines;

/// Shaping an outline takes too long for every frame, so that of a mesh that is no longer edited is kept.
std::shared_ptr<const MeshArrays> GetOutline(const Ref<Mesh>& mesh, float width) {
    const auto shape = [&] { return std::make_shared<const MeshArrays>(ShapeOutline(*mesh, width)); };
    if (!mesh->fixedBounds) return shape();
    // Drops the outlines of meshes that are gone, so that the map doesn't grow with each scene.
    std::erase_if(*keptOutlines, [](const auto& entry) { return !entry.first; });
    KeptOutline& kept = (*keptOutlines)[mesh];
    // There is one outline per mesh, so renderers that share a mesh but differ in width replace
    // each other's. Drawings that still hold the old arrays keep them alive.
    if (!kept.arrays || kept.width != width) kept = {width, shape()};
    return kept.arrays;
}

/// Collects what one eye sees.
class Photographer {
public:
    Photographer(const Mat4& worldToEye, const Mat4& projection)
        : worldToEye(worldToEye), eyeToWorld(glm::inverse(worldToEye)), shot{projection * worldToEye} {
        // A point is inside if -w <= x, y, z <= w in clip space, so each plane is the last row
        // plus or minus another: side 1 is w + y >= 0, and side 4 is w - y >= 0. The division
        // makes a dot product with a plane a distance in world units, which MaySee() compares with
        // a radius.
        const Mat4 rows = glm::transpose(shot.worldToClip);
        for (int side = 0; side < 6; ++side) {
            const Vec4 plane = side < 3 ? rows[3] + rows[side] : rows[3] - rows[side - 3];
            planes[side] = plane / glm::length(Vec3(plane));
        }
    }

    /// A farthest distance of 0 stands for the far plane.
    void Add(const Renderer& renderer, float farthest = 0) {
        if (farthest > 0 && DistanceOf(renderer.GetSceneObject().GetPosition()) > farthest) return;
        if (renderer.mesh) {
            AddMesh(renderer);
        } else if (const auto* trail = dynamic_cast<const Trail*>(&renderer)) {
            AddLoose(renderer, ShapeRibbon(*trail, eyeToWorld), nullptr);
        } else if (const auto* system = renderer.GetSceneObject().Get<ParticleSystem>()) {
            // Other renderers on the same object must not draw the particles a second time.
            if (dynamic_cast<const ParticleRenderer*>(&renderer) && !system->GetParticles().empty())
                AddLoose(renderer, ShapeParticles(*system, eyeToWorld), &GetSparkTexture());
        }
    }

    void Add(const Projector& projector) {
        if (!projector.material) return;
        Surface surface = Surface::Of(*projector.material);
        if (const auto shadow = projector.material->Get<Ref<Texture>>("_ShadowTex")) {
            surface.texture = shadow;
            // Whatever its colour, a shadow is black, with 0.4 of the material's opacity: 0.5
            // becomes 0.2.
            surface.colour = surface.colour * Colour{0, 0, 0, 0.4f};
        }
        if (!surface.texture || surface.blending == Blending::Hidden) return;
        if (surface.blending == Blending::Opaque) surface.blending = Blending::Alpha;
        surface.isLit = false;
        // Before everything else that is blended, since it lies on the ground.
        shot.drawings.push_back({.ownArrays = std::make_shared<MeshArrays>(ShapeFootprint(projector)),
                                 .surface = surface,
                                 .renderQueue = 0});
    }

    // Moves the drawings out, so it comes last and once.
    Shot Finish() { return std::move(shot); }

private:
    void AddMesh(const Renderer& renderer) {
        const Mesh& mesh = *renderer.mesh;
        Drawing drawing{.mesh = renderer.mesh, .places = {renderer.GetSceneObject().GetMatrix()}};
        const auto* skin = dynamic_cast<const SkinnedMeshRenderer*>(&renderer);
        // Without bind poses or weights the mesh is drawn rigidly at the renderer's matrix. This
        // also means that places is never empty, which MaySee() and Keep() rely on when they read
        // the first one.
        drawing.isSkinned = skin && !mesh.bindPoses.empty() && !mesh.boneWeights.empty();
        if (drawing.isSkinned) drawing.places = GetBonePlaces(*skin);
        // Only a mesh with fixed bounds can be culled, and its outline goes with it.
        if (mesh.fixedBounds && !MaySee(*mesh.fixedBounds, drawing)) return;

        // Parts and materials are paired by index; whichever has more, the rest is left out here.
        for (size_t part = 0; part < std::min(mesh.subMeshes.size(), renderer.sharedMaterials.size()); ++part) {
            const Material* material = renderer.sharedMaterials[part].Get();
            if (!material) continue;
            Drawing piece = drawing;
            piece.subMesh = part;
            piece.surface = Surface::Of(*material);
            if (material->Has("_Obj2World") && !PlaceContactShadow(piece, *material)) continue;
            if (mesh.uvs.empty() && piece.surface.texture && !piece.surface.isLit)
                piece.ownArrays = WithUvsFromNormals(mesh);
            Keep(std::move(piece), renderer, material);
        }
        AddOutline(std::move(drawing), renderer);
    }

    /// An outline is a further material, after those of the mesh's parts.
    void AddOutline(Drawing drawing, const Renderer& renderer) {
        const Material* material = renderer.sharedMaterials.empty() ? nullptr : renderer.sharedMaterials.back().Get();
        if (!material || material->shaderName != "Outline") return;
        // Places and skinning are still those of the whole mesh, so the outline moves with its
        // bones. Without a width in the material it is 0.
        drawing.ownArrays = GetOutline(renderer.mesh, material->Get("_Outline", 0.0f));
        drawing.surface.blending = Blending::Opaque;
        drawing.surface.colour = material->Get("_OutlineColor", Colour::white);
        Keep(std::move(drawing), renderer, material);
    }

    /// Such shadows are placed by their material, and are nothing but a square without a texture.
    static bool PlaceContactShadow(Drawing& drawing, const Material& material) {
        // Just above level ground and the patches on it, however high the body part is.
        constexpr float kHeight = 0.02f;
        Mat4 place = material.Get("_Obj2World", Mat4(1));
        // The last column holds the position, so this changes the height alone.
        place[3].y = kHeight;
        drawing.places = {place};
        return bool(drawing.surface.texture);
    }

    void AddLoose(const Renderer& renderer, MeshArrays arrays, const Texture* defaultTexture) {
        if (arrays.vertices.empty()) return;
        const Material* material = renderer.sharedMaterials.empty() ? nullptr : renderer.sharedMaterials[0].Get();
        Surface surface = material ? Surface::Of(*material) : Surface();
        // Opaque drawing would ignore the opacity by which particles and ribbons fade.
        if (surface.blending == Blending::Opaque) surface.blending = Blending::Alpha;
        if (!surface.texture) surface.texture = defaultTexture;
        surface.isLit = false;
        Keep({.ownArrays = std::make_shared<MeshArrays>(std::move(arrays)), .surface = surface}, renderer, material);
    }

    void Keep(Drawing drawing, const Renderer& renderer, const Material* material) {
        if (drawing.surface.blending == Blending::Hidden) return;
        if (drawing.surface.isLit) Illuminate(drawing.surface, renderer);
        const Mat4& place = drawing.places[0];
        // Mirroring turns the winding of triangles around, and a negative determinant tells of it.
        // A scale of {-1, 1, 1} therefore flips the scene's setting, while {-1, -1, 1} leaves it.
        drawing.showsBacks = GetRendering().showsBacks != (glm::determinant(glm::mat3(place)) < 0);
        drawing.sortingOrder = renderer.sortingOrder;
        if (material) drawing.renderQueue = material->renderQueue;
        // Loose shapes have their vertices in the world already and no place of their own, so the
        // object's position stands for them.
        drawing.distance = DistanceOf(drawing.mesh ? Vec3(place[3]) : renderer.GetSceneObject().GetPosition());
        shot.drawings.push_back(std::move(drawing));
    }

    void Illuminate(Surface& surface, const Renderer& renderer) const {
        surface.ambient = GetRendering().ambientLight;
        for (const Light* light : Light::GetAll()) {
            // The first directional light that reaches the renderer's layer is the only one used;
            // the others add nothing.
            if (light->kind != LightKind::Directional || !IsInMask(renderer, light->cullingMask)) continue;
            surface.light = light->colour * Colour{light->intensity, light->intensity, light->intensity};
            surface.towardsLight = -light->GetSceneObject().GetForward();
            return;
        }
        // A scene without a light has the sun over the viewer's left shoulder.
        surface.light = {1, 0.97f, 0.9f};
        // In the eye's space -x is left and +z is behind the viewer, so this sun turns with the
        // view, while its upward part stays fixed in the world.
        surface.towardsLight = Normalize(worldUp * 0.7f + Vec3(eyeToWorld * Vec4(-0.5f, 0, 0.6f, 0)));
    }

    bool MaySee(const Bounds& bounds, const Drawing& drawing) const {
        const Bounds box = bounds.Transform(drawing.places[0]);
        // The box follows the first bone alone; the others may reach far out of it.
        const float radius = glm::length(box.extents) * (drawing.isSkinned ? 3 : 1);
        // Tests a sphere around the box: extents of {1, 2, 2} give a radius of 3, or 9 if skinned.
        // It is dropped only if it lies wholly behind one plane, so some that are just out of
        // sight near a corner are still drawn.
        return std::ranges::none_of(planes,
                                    [&](const Vec4& plane) { return glm::dot(plane, Vec4(box.centre, 1)) < -radius; });
    }

    // Depth along the view, not the length of the way there; the eye looks along -z, so what is
    // behind it is negative.
    float DistanceOf(const Vec3& point) const { return -(worldToEye * Vec4(point, 1)).z; }

    Mat4 worldToEye;
    Mat4 eyeToWorld;
    Shot shot;
    /// The sides of what the eye sees, facing inwards.
    std::array<Vec4, 6> planes;
};

/// Opaque ones first and from near to far, which spares the pixels behind them; the others from far to near.
auto OrderOnStage(const Drawing& drawing) {
    // False sorts before true. The zeros give both returns the same tuple type, which auto
    // demands, and mean that sortingOrder has no effect on opaque drawings.
    if (drawing.surface.blending == Blending::Opaque) return std::tuple(false, 0, 0, drawing.distance);
    return std::tuple(true, drawing.sortingOrder, drawing.renderQueue, -drawing.distance);
}

// Opaque drawings get no group of their own here: on screens sortingOrder decides first, then the
// queue, then far before near.
auto OrderOnScreen(const Drawing& drawing) {
    return std::tuple(drawing.sortingOrder, drawing.renderQueue, -drawing.distance);
}

}  // namespace

Shot Shot::Take(const Camera& camera) {
    for (Component* component : camera.GetSceneObject().GetAll<Component>()) {
        // Preparers on the camera's object run before anything is collected, so that their changes
        // are in this shot.
        auto* preparer = component->IsActiveAndEnabled() ? dynamic_cast<ShotPreparer*>(component) : nullptr;
        if (preparer) preparer->OnBeforeShot(camera);
    }
    if (Renderer::GetAll().empty()) return {};
    Photographer photographer(camera.GetWorldToCamera(), camera.GetProjection());
    const bool seesScreenTrees = IsOnScreenTree(camera);
    for (const Renderer* renderer : Renderer::GetAll()) {
        if (!IsInMask(*renderer, camera.cullingMask)) continue;
        if (!seesScreenTrees && IsOnScreenTree(*renderer)) continue;
        // The layer is a valid index only because IsInMask() has ruled out those outside of 0 to
        // 31, so that test must stay ahead.
        photographer.Add(*renderer, camera.cullingDistances[renderer->GetSceneObject().GetLayer()]);
    }
    for (const Projector* projector : Projector::GetAll()) {
        const bool isOwn = &projector->GetSceneObject() == &camera.GetSceneObject();
        if (!isOwn && IsInMask(*projector, camera.cullingMask)) photographer.Add(*projector);
    }
    Shot shot = photographer.Finish();
    // Stable, so that drawings with equal keys keep the order in which they were added.
    std::ranges::stable_sort(shot.drawings, {}, OrderOnStage);
    return shot;
}

Shot Shot::TakeOfScreenTrees(float aspect) {
    constexpr float kDepth = 100;
    const auto scaling = [](const Vec3& scale) { return ToMatrix(Vec3(0), Quat(1, 0, 0, 0), scale); };
    // Flips z, so that a greater z is farther away, and projects without perspective. With an
    // aspect of 2, the point {2, 1, 50} lands on {1, 1, 0.5}, the upper right corner; z is visible
    // from -100 to 100.
    Photographer photographer(scaling({1, 1, -1}), scaling({1 / aspect, 1, -1 / kDepth}));
    for (const Renderer* renderer : Renderer::GetAll()) {
        if (IsOnScreenTree(*renderer) && !IsFilmed(*renderer)) photographer.Add(*renderer);
    }
    Shot shot = photographer.Finish();
    std::ranges::stable_sort(shot.drawings, {}, OrderOnScreen);
    return shot;
}

}  // namespace engine
