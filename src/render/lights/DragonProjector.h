#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/motion/Motion.h"

namespace engine {
class Material;
class Projector;
class Texture;
}  // namespace engine

namespace game {

/// Sweeps the flip-book shadow of a flying creature across the scene, each time by another way and after another pause.
class DragonProjector : public Component {
    DESCRIBE(DragonProjector, Component)
public:
    struct Frame {
        DESCRIBE_RECORD(Frame)
        int textureIndex = 0;
        float duration = 0;
    };

    std::vector<Ref<Texture>> textures;
    std::vector<Frame> frames;
    /// Points in the world; those between the two ends wander.
    std::vector<Vec3> defaultPath;
    /// The shortest sweep and the mean pause, in seconds.
    float defaultTime = 0;
    float interval = 0;
    Ref<Projector> projector;

    /// The frame that the looping flip-book shows at a moment.
    int TimeToFrame(double time) const;

    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void Setup();
    void Clean();
    std::vector<Vec3> MakePath() const;
    void SetupTexture(int frame);

    Ref<Material> material;
    Quat m_originRototion{1, 0, 0, 0};
    Vec3 m_originPosition{0};
    MotionHandle sweep;
    int m_frame = 0;
    double m_frameTime = 0;
};

}  // namespace game
