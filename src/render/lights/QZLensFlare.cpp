/*
 * Draws a row of flare elements between the sun's object and a target point under the main camera,
 * as one mesh on a child object. OnStarted makes the child, material and mesh, and UpdateMesh
 * rebuilds the outlines from the elements and the quality. OnLateFrame first makes sure of the
 * target point, then lets Fade set the opacity by a ray from the sun to the camera, and then lets
 * PlaceFlares move the vertices. Building and placing share the array shape, whose flat outlines
 * PlaceFlares reads but does not change.
 */
#include "render/lights/QZLensFlare.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Rect.h"
#include "engine/frame/Clock.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/contacts/Cast.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/stage/looks/Renderer.h"
#include "render/lights/SoftDisc.h"
#include "render/post/ImagePass.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(QZ_Flare, distance, scale, imageIndex, mesh, color, rotationOffset)
DESCRIBE_MEMBERS(QZLensFlare, _TextureFlare, _FadeDuration, _lowFlareCount, _highFlareCount, OffsetFromCamera, flares,
                 _FlareQuality)

static Rect GetCell(int imageIndex) {
    // Index 7 gives column (7 - 2) % 4 = 1 in the lowest row, so x = 0.25 and y = 0. An index out
    // of range gets the same cell as 6.
    if (imageIndex == 0 || imageIndex == 1) return {0.5f * float(imageIndex), 0.5f, 0.5f, 0.5f};
    if (imageIndex < 0 || imageIndex > 9) return {0, 0, 0.25f, 0.25f};
    return {0.25f * float((imageIndex - 2) % 4), imageIndex < 6 ? 0.25f : 0, 0.25f, 0.25f};
}

static MeshArrays GetOutline(const QZ_Flare& flare) {
    if (flare.mesh) return *flare.mesh;
    MeshArrays quad;
    quad.vertices = {{-1, -1, 0}, {-1, 1, 0}, {1, -1, 0}, {1, 1, 0}};
    quad.uvs = {{0, 0}, {0, 1}, {1, 0}, {1, 1}};
    quad.subMeshes = {{0, 1, 2, 2, 1, 3}};
    return quad;
}

void QZLensFlare::OnStarted() {
    _FlareQuality = eFLARE_QUALITY::High;
    // The copy of a live sun has one already.
    Destroy(GetSceneObject().FindPath("LensFlare"));
    _LensFlare = &SceneObject::Create("LensFlare", &GetSceneObject());
    // This offset does not shift the vertices, since PlaceFlares converts them from world to local
    // space.
    _LensFlare->SetLocalPosition({0, 0, 10});
    _MaterialFlare = &MakeMaterial("QZG/Misc/LensFlare");
    mesh = &NewAsset<Mesh>("LensFlare");
    auto& renderer = _LensFlare->Add<MeshRenderer>();
    renderer.mesh = mesh;
    renderer.sharedMaterials = {_MaterialFlare};
    UpdateMesh();
}

void QZLensFlare::UpdateMesh() {
    if (!mesh) return;
    _MaterialFlare->SetMainTexture(_TextureFlare ? _TextureFlare.Get() : &GetSoftDisc());
    mesh->Clear();
    shape.clear();
    if (_FlareQuality != eFLARE_QUALITY::Off) MakeMesh();
}

void QZLensFlare::MakeMesh() {
    size_t count = std::min(flares.size(), kMaxFlares);
    // With 9 elements and a low count of 4, the limits give 8 and then 4. A negative low count
    // becomes 0 first, as the cast to size_t would otherwise make it huge.
    if (_FlareQuality == eFLARE_QUALITY::Low) count = std::min(count, size_t(std::max(_lowFlareCount, 0)));
    std::vector<int> triangles;
    for (size_t i = 0; i < count; ++i) {
        const QZ_Flare& flare = flares[i];
        MeshArrays outline = GetOutline(flare);
        outline.uvs.resize(outline.vertices.size());
        for (const auto& part : outline.subMeshes) {
            // The corners count from 0 in each outline, so the second quad's 0 to 3 become 4 to 7.
            for (int corner : part) triangles.push_back(int(shape.size()) + corner);
        }
        Vec2 middle(0);
        for (const Vec3& vertex : outline.vertices) middle += Vec2(vertex) / float(outline.vertices.size());
        for (const Vec3& vertex : outline.vertices) shape.emplace_back((Vec2(vertex) - middle) * flare.scale, i);
        const Rect cell = _TextureFlare ? GetCell(flare.imageIndex) : Rect{0, 0, 1, 1};
        for (const Vec2& uv : outline.uvs) mesh->uvs.push_back(cell.Min() + uv * cell.Size());
        mesh->colours.resize(shape.size(), flare.color);
    }
    mesh->vertices = shape;
    mesh->SetTriangles(std::move(triangles));
}

void QZLensFlare::AddTargetPoint(SceneObject& eye) {
    _TargetPoint = eye.FindName("TargetPoint");
    if (!_TargetPoint) _TargetPoint = &SceneObject::Create("TargetPoint", &eye);
    _TargetPoint->SetLocalPosition(OffsetFromCamera);
}

void QZLensFlare::OnLateFrame() {
    if (_FlareQuality == eFLARE_QUALITY::Off || !_LensFlare) return;
    Camera* camera = Camera::GetMain();
    if (!camera) return QZ::Debug::LogWarning("A Camera cannot be found, this is needed for lens flares");
    if (!_TargetPoint) AddTargetPoint(camera->GetSceneObject());
    Fade(*camera);
    PlaceFlares(*camera);
}

void QZLensFlare::Fade(Camera& camera) {
    SceneObject& eye = camera.GetSceneObject();
    // The ray needs something to hit at the camera, or an open view could not be told from a miss.
    if (!eye.Get<Collider>()) eye.Add<BoxCollider>();
    const Vec3 sun = GetSceneObject().GetPosition();
    if (const auto hit = Cast{.ray = {sun, Normalize(eye.GetPosition() - sun)}}.FindFirst()) {
        const Vec3 seen = camera.WorldToViewport(sun);
        // A positive z lies before the camera, and clamping leaves a point unchanged only inside
        // the view's square from 0 to 1.
        const bool isOnScreen = seen.z > 0 && Vec2(seen) == glm::clamp(Vec2(seen), 0.f, 1.f);
        const bool isVisible = isOnScreen && &hit->collider->GetSceneObject() == &eye;
        // At 0.25 seconds a frame and a duration of 2, the fade moves by 0.125 a frame. A duration
        // of 0 or less moves it all the way at once.
        _currentFade =
            MoveTowards(_currentFade, isVisible ? 1 : 0, _FadeDuration > 0 ? GetClock().delta / _FadeDuration : 1);
    }
    _MaterialFlare->Set("_Alpha", _currentFade);
}

void QZLensFlare::PlaceFlares(const Camera& camera) {
    const Vec3 sun = GetSceneObject().GetPosition();
    const Vec3 target = _TargetPoint->GetPosition();
    // The position and the turn of each element.
    std::array<Vec4, kMaxFlares> places{};
    for (size_t i = 0; i < std::min(flares.size(), kMaxFlares); ++i) {
        const Vec3 position = sun + (target - sun) * flares[i].distance;
        const Vec2 toTarget = camera.WorldToScreen(target) - camera.WorldToScreen(position);
        const float fromUp = Angle(worldUp, Vec3(toTarget, 0));
        // Angle gives 0 to 180 without a side. A target 90 degrees to the right becomes 270 and
        // one to the left stays 90, so the turn covers the full circle.
        places[i] = {position, glm::radians((toTarget.x > 0 ? 360 - fromUp : fromUp) + flares[i].rotationOffset)};
    }
    _MaterialFlare->Set("_Positions1", glm::transpose(Mat4(places[0], places[1], places[2], places[3])));
    _MaterialFlare->Set("_Positions2", glm::transpose(Mat4(places[4], places[5], places[6], places[7])));

    // The engine's own shader doesn't read those, and needs the vertices in their places.
    const Quat facing = camera.GetSceneObject().GetRotation();
    for (size_t i = 0; i < shape.size(); ++i) {
        // The index is below kMaxFlares, as MakeMesh stops there.
        const Vec4& place = places[size_t(shape[i].z)];
        const Quat turn = facing * AngleAxis(glm::degrees(place.w), worldForward);
        mesh->vertices[i] = _LensFlare->ToLocal(Vec3(place) + turn * Vec3(Vec2(shape[i]), 0));
    }
}

void QZLensFlare::OnDestroyed() {
    Destroy(_LensFlare.Get());
    Destroy(_MaterialFlare.Get());
    Destroy(mesh.Get());
}

}  // namespace game
