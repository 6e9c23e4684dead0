/*
 * Turns a camera's place and lens into matrices, converts points between world, viewport and
 * screen, and draws cameras into textures in the Draw phase. Enabled cameras enter a shared list,
 * which GetMain searches and GetAll sorts by depth. Render passes a picture through the image
 * effects on the camera's object, with borrowed textures between them.
 */
#include "engine/stage/cameras/Camera.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/device/ScreenSize.h"
#include "engine/draw/Shot.h"
#include "engine/frame/Frame.h"
#include "engine/stage/cameras/RenderTexture.h"
#include "engine/stage/looks/Material.h"

#include <algorithm>
#include <glm/ext/matrix_clip_space.hpp>
#include <glm/matrix.hpp>

namespace engine {

DESCRIBE_MEMBERS(Camera, fieldOfView, isOrthographic, orthographicSize, nearPlane, farPlane, cullingMask, clearMode,
                 background, skybox, replacementShader, target, depth)

static Global<std::vector<Camera*>> cameras;

static const FramePart drawing(Phase::Draw, "Cameras", [] {
    const auto all = Camera::GetAll();
    // Held as a copy, since effects run during Render and may change the list of cameras.
    for (const Ref<Camera>& camera : std::vector<Ref<Camera>>(all.begin(), all.end())) {
        if (camera) camera->Render();
    }
});

Vec2 Camera::GetPixelSize() const {
    if (target) return {target->GetWidth(), target->GetHeight()};
    return {GetScreenSize().width, GetScreenSize().height};
}

float Camera::GetAspect() const {
    const Vec2 size = GetPixelSize();
    return aspect.value_or(size.x / size.y);
}

Mat4 Camera::GetProjection() const {
    if (projection) return *projection;
    if (!isOrthographic) return glm::perspectiveRH_NO(glm::radians(fieldOfView), GetAspect(), nearPlane, farPlane);
    // The orthographic size is half the height: size 5 at an aspect of 2 shows 20 by 10 units.
    const float width = orthographicSize * GetAspect();
    return glm::orthoRH_NO(-width, width, -orthographicSize, orthographicSize, nearPlane, farPlane);
}

Mat4 Camera::GetWorldToCamera() const {
    if (worldToCamera) return *worldToCamera;
    const SceneObject& eye = GetSceneObject();
    // The object looks along its positive z, the projection along negative z. The scale of -1
    // turns one into the other, so a point 5 units ahead has z -5.
    return glm::inverse(ToMatrix(eye.GetPosition(), eye.GetRotation(), {1, 1, -1}));
}

Vec3 Camera::WorldToViewport(const Vec3& point) const {
    const Vec4 seen = GetWorldToCamera() * Vec4(point, 1);
    const Vec4 projected = GetProjection() * seen;
    // A point beside the eye lies in no direction of the picture.
    const Vec2 place = projected.w != 0 ? Vec2(projected) / projected.w : Vec2(0);
    // Brings -1 to 1 into 0 to 1, so the middle of the picture is 0.5. The third number is the
    // distance ahead of the camera, not a depth of the projection.
    return {(place + 1.0f) * 0.5f, -seen.z};
}

/// The points of the camera's space that a place of the picture shows at two depths.
static std::array<Vec3, 2> Unproject(const Camera& camera, const Vec2& place) {
    // In this projection -1 is the near plane and 0 a depth between the planes.
    const Mat4 back = glm::inverse(camera.GetProjection());
    const Vec2 projected = place * 2.0f - 1.0f;
    // The far plane can be so far away that little is left of its precision.
    const Vec4 front = back * Vec4(projected, -1, 1), middle = back * Vec4(projected, 0, 1);
    return {Vec3(front) / front.w, Vec3(middle) / middle.w};
}

Vec3 Camera::ViewportToWorld(const Vec3& point) const {
    const auto [front, middle] = Unproject(*this, point);
    // Follows the line through both points to the wanted distance, also beyond the second. With z
    // -1 and -2 and a distance of 5 the factor is 4, which gives -5.
    const Vec3 place = front + (middle - front) * ((-point.z - front.z) / (middle.z - front.z));
    return Vec3(glm::inverse(GetWorldToCamera()) * Vec4(place, 1));
}

Vec3 Camera::WorldToScreen(const Vec3& point) const {
    return WorldToViewport(point) * Vec3(GetPixelSize(), 1);
}

Vec3 Camera::ScreenToWorld(const Vec3& point) const {
    return ViewportToWorld(point / Vec3(GetPixelSize(), 1));
}

Ray Camera::GetViewportRay(const Vec2& point) const {
    const auto [front, middle] = Unproject(*this, point);
    const Mat4 toWorld = glm::inverse(GetWorldToCamera());
    // The ray starts on the near plane. The 0 keeps the camera's position out of the direction.
    return {Vec3(toWorld * Vec4(front, 1)), Normalize(Vec3(toWorld * Vec4(middle - front, 0)))};
}

Ray Camera::GetScreenRay(const Vec2& pixels) const {
    return GetViewportRay(pixels / GetPixelSize());
}

void Camera::Render() {
    std::vector<Ref<Component>> effects;
    for (Component* component : GetSceneObject().GetAll<Component>()) {
        if (component->IsActiveAndEnabled() && dynamic_cast<ImageEffect*>(component)) effects.push_back(component);
    }
    // With neither a target nor effects, nothing is drawn here.
    if (!target && effects.empty()) return;

    // Kept for the whole run, so an effect that sets another target doesn't change where this
    // picture goes.
    const Ref<RenderTexture> last = target;
    const Vec2 size = GetPixelSize();
    // The last picture goes to the target, those before it are only for the next effect.
    const auto begin = [&](bool isLast) {
        return isLast && last ? last : Ref(&RenderTexture::Borrow(int(size.x), int(size.y)));
    };
    Ref<RenderTexture> picture = begin(effects.empty());
    if (clearMode != ClearMode::Nothing) picture->Fill(background);
    picture->AddShot(std::make_shared<Shot>(Shot::Take(*this)));
    for (size_t i = 0; i < effects.size(); ++i) {
        // With a target and two effects, the scene goes to a borrowed A, the first effect draws A
        // into a borrowed B, and the second draws B into the target. Each source is given back
        // after its effect.
        const Ref<RenderTexture> source = std::exchange(picture, begin(i + 1 == effects.size()));
        Component* effect = effects[i].Get();
        if (effect)
            Guarded(effect->GetLogName(), [&] { dynamic_cast<ImageEffect&>(*effect).OnImage(*source, *picture); });
        source->GiveBack();
    }
    // Only the target is kept. Without one, even the last picture was borrowed.
    if (picture != last) picture->GiveBack();
}

Camera* Camera::GetMain() {
    // A level that is being left keeps its camera until the end of the frame, and the next one may have begun already.
    const auto isMain = [](Camera* camera) {
        const SceneObject& object = camera->GetSceneObject();
        return object.GetTag() == "MainCamera" && !object.IsDoomed();
    };
    // Takes the first match in the order of enabling; depth plays no part.
    const auto found = std::ranges::find_if(*cameras, isMain);
    return found == cameras->end() ? nullptr : *found;
}

std::vector<Camera*> Camera::GetAll() {
    std::vector<Camera*> all = *cameras;
    // Lower depths are drawn first. The stable sort keeps cameras of equal depth in the order in
    // which they were enabled.
    std::ranges::stable_sort(all, {}, &Camera::depth);
    return all;
}

void Camera::OnEnabled() {
    cameras->push_back(this);
}

void Camera::OnDisabled() {
    std::erase(*cameras, this);
}

}  // namespace engine
