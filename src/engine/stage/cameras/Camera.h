#pragma once

#include "engine/base/Enum.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Ray.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"

#include <array>
#include <optional>
#include <vector>

namespace engine {

class Material;
class RenderTexture;

/// How a camera clears its picture before it draws.
ENUM(ClearMode, Skybox, Colour, Nothing)

/// How a camera sees. One can take it over from another: `camera.SetView(other)`.
struct CameraView {
    /// From the lower to the upper edge, in degrees.
    float fieldOfView = 45;
    bool isOrthographic = false;
    /// Half of the height that an orthographic camera sees.
    float orthographicSize = 5;
    float nearPlane = 0.1f;
    float farPlane = 1000;
    /// Its width by its height; without a value, that of the picture.
    std::optional<float> aspect;
    /// Override the matrices that follow from the values above and from the object's position. Cameras look along -z in
    /// their own space.
    std::optional<Mat4> projection;
    std::optional<Mat4> worldToCamera;

    /// One bit for each layer that it shows.
    uint32_t cullingMask = kAllLayers;
    /// From which distance on it leaves out the objects of a layer; 0 stands for the far plane.
    std::array<float, 32> cullingDistances{};

    ClearMode clearMode = ClearMode::Skybox;
    Colour background = Colour::black;
    Ref<Material> skybox;
    /// Kept for others to read: everything is drawn with its own material.
    std::string replacementShader;
    /// The picture that it draws; none stands for the screen.
    Ref<RenderTexture> target;
};

/// Shows the scene from its object's place, and converts between points of the screen and of the world.
///
/// In its viewport, the picture goes from (0, 0) at the bottom left to (1, 1), on the screen it is counted in pixels.
/// The z of such points is their distance in front of the camera.
class Camera : public Component, public CameraView {
    DESCRIBE(Camera, Component)
public:
    /// Of several cameras, the one with the greatest depth draws last.
    float depth = 0;

    void SetView(const CameraView& view) { static_cast<CameraView&>(*this) = view; }

    /// The size of its picture in pixels.
    Vec2 GetPixelSize() const;
    float GetAspect() const;
    Mat4 GetProjection() const;
    Mat4 GetWorldToCamera() const;

    Vec3 WorldToViewport(const Vec3& point) const;
    Vec3 ViewportToWorld(const Vec3& point) const;
    Vec3 WorldToScreen(const Vec3& point) const;
    Vec3 ScreenToWorld(const Vec3& point) const;
    /// The ray through a point of the picture, which begins at the near plane.
    Ray GetViewportRay(const Vec2& point) const;
    Ray GetScreenRay(const Vec2& pixels) const;

    /// Takes a picture now for its target and its ImageEffects, also when the camera is off. Those that are on do it in
    /// every frame.
    void Render();

    /// The one that shows the world to the player: switched on and tagged "MainCamera". Null when there is none.
    static Camera* GetMain();
    /// All enabled cameras, in the order in which they draw.
    static std::vector<Camera*> GetAll();

    void OnEnabled() override;
    void OnDisabled() override;
};

/// A component beside a camera that gets each of its pictures and draws the one that the camera's target gets instead.
/// Several work one after the other. The screen shows the camera's own picture.
class ImageEffect {
public:
    virtual void OnImage(RenderTexture& source, RenderTexture& destination) = 0;

protected:
    ~ImageEffect() = default;
};

}  // namespace engine
