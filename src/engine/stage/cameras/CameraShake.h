#pragma once

#include "engine/base/Enum.h"
#include "engine/stage/animation/Animated.h"

#include <vector>

namespace engine {

/// What a shake is meant to move. This engine always moves the camera's object.
ENUM(ShakeType, CameraMatrix, LocalPosition)

struct Shake {
    ShakeType type = ShakeType::CameraMatrix;
    int numberOfShakes = 2;
    /// How far each axis takes part, in units and degrees for each unit of the distance.
    Vec3 positionAmount{1};
    Vec3 rotationAmount{1};
    float distance = 0.1f;
    /// In radians a second: a shake back and forth takes 2 pi of them.
    float speed = 50;
    /// The part of the distance that each shake loses.
    float decay = 0.2f;
    /// The part of the shake that the screens in front of the camera take over.
    float uiModifier = 1;
    /// Weaker in slow motion.
    bool multiplyByTimeScale = true;

    /// How far it has come, in radians.
    float phase = 0;
};

/// Shakes its camera.
class CameraShake : public Animated {
    DESCRIBE(CameraShake, Animated)
public:
    /// For code that shakes all cameras, each by its own type.
    ShakeType type = ShakeType::CameraMatrix;
    float uiModifier = 1;

    void Start(const struct Shake& shake) { shakes.push_back(shake); }
    /// Puts the camera where it would be, until the shakes advance again.
    void Withdraw();
    void StopAll();
    const std::vector<struct Shake>& GetShakes() const { return shakes; }
    void Advance(float seconds) override;

    /// All enabled ones.
    static std::vector<Ref<CameraShake>> GetAll();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Show(const Vec3& offset, const Vec3& angles);

    std::vector<struct Shake> shakes;
    /// Where the object would be, and where it was put.
    Vec3 position{0};
    Vec3 shownPosition{0};
    Quat rotation{1, 0, 0, 0};
    Quat shownRotation{1, 0, 0, 0};
};

}  // namespace engine
