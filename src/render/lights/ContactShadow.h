#pragma once

#include "engine/scene/SceneObject.h"
#include "shell/performance/PerformanceInfo.h"

namespace engine {
class Material;
class Mesh;
class Texture;
}  // namespace engine

namespace game {

/// Blob shadows on the ground below a character's bones "Hips", "LeftFoot" and "RightFoot". The higher a part is, the
/// larger and fainter its shadow.
class ContactShadow : public Component {
    DESCRIBE(ContactShadow, Component)
public:
    /// Added to the yaw of each bone.
    float hipDegreeOffset = 0;
    float leftFootDegree = 0;
    float rightFootDegree = 0;

    Ref<Texture> _TextureHip;
    /// The size at the lower and the upper end of the height range.
    float _minSizeHip = 2;
    float _maxSizeHip = 4;
    float _minYHip = 0;
    float _maxYHip = 2;

    Ref<Texture> _TextureFoot;
    float _minSizeFoot = 1;
    float _maxSizeFoot = 1.5f;
    float _minYFoot = 0;
    float _maxYFoot = 2;

    /// Off freezes the shadows of the feet.
    eSHADOW_QUALITY _ShadowQuality = eSHADOW_QUALITY::On;
    /// Lifts the shadows clear of the ground.
    float _yOffset = 0.01f;

    void OnCreated() override;
    /// Late, when the animation has moved the bones.
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    struct Blob {
        Ref<SceneObject> bone;
        Ref<SceneObject> object;
        Ref<Material> material;
    };

    Blob MakeBlob(std::string_view boneName, const std::string& name, Texture* texture, float size);
    static void Place(const Blob& blob, float lift, float size, float degrees);
    void PlaceFoot(const Blob& foot, float degrees) const;

    Ref<Mesh> quad;
    Blob hip;
    Blob leftFoot;
    Blob rightFoot;
};

}  // namespace game
