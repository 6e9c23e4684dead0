#pragma once

#include "engine/base/maths/Colour.h"
#include "engine/scene/SceneObject.h"
#include "shell/performance/PerformanceInfo.h"

namespace engine {
class Camera;
class Material;
class Mesh;
class Texture;
}  // namespace engine

namespace game {

/// One element of a lens flare.
struct QZ_Flare {
    DESCRIBE_RECORD(QZ_Flare)
    /// 0 at the sun, 1 at the target point.
    float distance = 0;
    /// Half of its size.
    float scale = 1;
    /// The cell of the texture: 0 and 1 are its upper quarters, 2 to 9 the sixteenths below them.
    int imageIndex = 0;
    /// In place of a quad.
    Ref<Mesh> mesh;
    Colour color = Colour::white;
    float rotationOffset = 0;
};

/// A chain of flares from its object, the sun, to a point before the main camera. It fades in while the camera sees the
/// sun, and out otherwise.
class QZLensFlare : public Component {
    DESCRIBE(QZLensFlare, Component)
public:
    /// Further elements are ignored.
    static constexpr size_t kMaxFlares = 8;

    Ref<Texture> _TextureFlare;
    float _FadeDuration = 1;
    /// How many are drawn at low quality.
    int _lowFlareCount = 4;
    int _highFlareCount = 8;
    /// Where the chain points, in the camera's space.
    Vec3 OffsetFromCamera{0};
    std::vector<QZ_Flare> flares;
    /// High at the start, whatever the template says.
    eFLARE_QUALITY _FlareQuality = eFLARE_QUALITY::High;

    /// Takes up changes of the elements and the quality.
    void UpdateMesh();

    void OnStarted() override;
    /// Late, when the camera has moved.
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    void AddTargetPoint(SceneObject& eye);
    void MakeMesh();
    void Fade(Camera& camera);
    void PlaceFlares(const Camera& camera);

    Ref<SceneObject> _TargetPoint;
    Ref<SceneObject> _LensFlare;
    Ref<Material> _MaterialFlare;
    Ref<Mesh> mesh;
    /// Each vertex about the middle of its element, with the element's index as z.
    std::vector<Vec3> shape;
    float _currentFade = 1;
};

}  // namespace game
