#pragma once

#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Curve.h"
#include "engine/scene/SceneObject.h"
#include "shell/performance/PerformanceInfo.h"

namespace game {

/// The numbers are stored in effect assets.
namespace ParticleManager {

ENUM(PARAMETER, None = 0, EmissionRate, GravityMultiplier, StartingColor, StartingLifeSpan, StartingRotation,
     StartingSize, StartingSpeed)
ENUM(TRIGGER, Constant = 0, Height, Velocity)
ENUM(TUNING, Constant = 0, Linear, Curve)

}  // namespace ParticleManager

/// Says for each particle quality level whether the system beside it exists, and sets its start parameters: once, or in
/// every frame by its height or speed.
class ParticlePal : public Component {
    DESCRIBE(ParticlePal, Component)
public:
    /// How a parameter is set at one quality level: to a constant, or along a ramp from (minX, minY) to (maxX, maxY).
    struct Tuning {
        DESCRIBE_RECORD(Tuning)
        ParticleManager::TUNING type = ParticleManager::TUNING::Linear;
        float constant = 0;
        Colour constantColor = Colour::white;
        Curve curve = Curve::Linear(0, 0, 1, 1);
        float minX = 0;
        float minY = 0;
        float maxX = 10;
        float maxY = 10;
        Colour minColor = Colour::white;
        Colour maxColor = Colour::white;
    };

    struct Condition {
        DESCRIBE_RECORD(Condition)
        ParticleManager::PARAMETER parameter = ParticleManager::PARAMETER::None;
        ParticleManager::TRIGGER trigger = ParticleManager::TRIGGER::Constant;
        /// Indexed by ePARTICLE_QUALITY.
        std::vector<Tuning> tunings = std::vector<Tuning>(3);
    };

    std::vector<Condition> conditions;
    /// The weight of the previous speed in the smoothed one.
    float VelocityDamping = 0.5f;
    /// Indexed by ePARTICLE_QUALITY. A list of another length switches nothing off.
    std::vector<bool> isEnabled{true, true, true};

    /// True if the current quality level switches the object's system off.
    static bool DisabledByParticlePal(const SceneObject& object);
    /// True if that holds for the object and for everything below it.
    static bool WillDelete(const SceneObject& object);

    void SetParameter(ParticleManager::PARAMETER parameter, float value);
    void SetParameter(ParticleManager::PARAMETER parameter, const Colour& colour);

    void OnCreated() override;
    void OnFrame() override;

private:
    bool IsEnabledAt(ePARTICLE_QUALITY level) const;
    void DestroyIfPossible();
    void MeasureSpeed();
    /// True if the condition follows the height or the speed.
    bool Apply(const Condition& condition);

    Vec3 lastPosition{0};
    float velocity = 0;
    ePARTICLE_QUALITY quality = ePARTICLE_QUALITY::High;
};

}  // namespace game
