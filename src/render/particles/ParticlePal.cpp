/*
 * Fits a particle system to the particle quality level. The level is read once, on creation, when
 * an object of which nothing is to remain is destroyed. After that each frame measures the speed
 * and applies the conditions to the start parameters of the system. The component disables itself
 * in the first frame in which no condition follows height or speed, so constants aren't written
 * again and again.
 */
#include "render/particles/ParticlePal.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "shell/performance/PerformanceManager.h"

#include <algorithm>

namespace game {

using namespace ParticleManager;

DESCRIBE_MEMBERS(ParticlePal::Tuning, type, constant, constantColor, curve, minX, minY, maxX, maxY, minColor, maxColor)
DESCRIBE_MEMBERS(ParticlePal::Condition, parameter, trigger, tunings)
DESCRIBE_MEMBERS(ParticlePal, conditions, VelocityDamping, isEnabled)

static std::optional<ePARTICLE_QUALITY> CurrentQuality() {
    const EnvironmentInfo* environment = PerformanceManager::Instance().CurrentEnvironmentInfo();
    if (!environment) return {};
    // The level serves as an index into lists, so a stored value outside the range is brought to
    // the nearest end: 9 counts as High.
    return std::clamp(environment->particleQuality, ePARTICLE_QUALITY::Low, ePARTICLE_QUALITY::High);
}

bool ParticlePal::IsEnabledAt(ePARTICLE_QUALITY level) const {
    return isEnabled.size() != 3 || isEnabled[size_t(level)];
}

bool ParticlePal::DisabledByParticlePal(const SceneObject& object) {
    const auto* pal = object.Get<ParticlePal>();
    const auto level = CurrentQuality();
    // Without a known level nothing counts as switched off.
    return pal && level && !pal->IsEnabledAt(*level);
}

bool ParticlePal::WillDelete(const SceneObject& object) {
    if (!DisabledByParticlePal(object)) return false;
    for (const SceneObject* child : object.GetChildren()) {
        // One child that stays keeps its parents. A child without a ParticlePal counts as staying,
        // whatever the level.
        if (!WillDelete(*child)) return false;
    }
    return true;
}

void ParticlePal::OnCreated() {
    quality = CurrentQuality().value_or(ePARTICLE_QUALITY::High);
    DestroyIfPossible();
}

void ParticlePal::DestroyIfPossible() {
    SceneObject& object = GetSceneObject();
    if (WillDelete(object)) return Destroy(&object);
    if (IsEnabledAt(ePARTICLE_QUALITY::High)) return;
    if (auto* system = object.Get<ParticleSystem>()) {
        system->playsWhenShown = false;
        system->emits = false;
    }
    SetEnabled(false);
}

void ParticlePal::OnFrame() {
    if (!GetSceneObject().Get<ParticleSystem>()) return;
    MeasureSpeed();
    bool isDriven = false;
    // The operator evaluates its right side even when isDriven is already true, so no condition is
    // left out. With a short-circuiting "or", those after the first driven one would never be
    // applied.
    for (const Condition& condition : conditions) isDriven |= Apply(condition);
    if (!isDriven) SetEnabled(false);
}

void ParticlePal::MeasureSpeed() {
    const float seconds = GetClock().delta;
    // Avoids a division by zero while time stands still. lastPosition is kept as well, so the way
    // covered meanwhile counts in the next measurement.
    if (seconds <= 0) return;
    const Vec3 position = GetSceneObject().GetPosition();
    // With a damping of 0.5, a previous speed of 4 and a measured one of 10 give 7. Values nearer
    // to 1 react more slowly.
    velocity = VelocityDamping * velocity + (1 - VelocityDamping) * glm::distance(position, lastPosition) / seconds;
    lastPosition = position;
}

bool ParticlePal::Apply(const Condition& condition) {
    // A list too short for this level leaves the parameter alone, and the condition doesn't keep
    // the component running.
    if (size_t(quality) >= condition.tunings.size()) return false;
    const Tuning& tuning = condition.tunings[size_t(quality)];
    if (condition.trigger == TRIGGER::Constant || tuning.type == TUNING::Constant) {
        // Both overloads are called, and the parameter decides which one has an effect:
        // StartingColor takes the colour, the others the number.
        SetParameter(condition.parameter, tuning.constantColor);
        SetParameter(condition.parameter, tuning.constant);
        return false;
    }
    const float input = condition.trigger == TRIGGER::Height ? GetSceneObject().GetPosition().y : velocity;
    const float range = tuning.maxX - tuning.minX;
    // A ramp without width becomes a step: 0 up to and including minX, 1 above it.
    const float position = range != 0 ? (input - tuning.minX) / range : float(input > tuning.minX);
    // Only a linear ramp is held between its ends. From 0 to 10, a height of 20 gives position 2
    // and factor 1, hence maxY, while a curve is evaluated at 2.
    const float factor = tuning.type == TUNING::Curve ? tuning.curve.Evaluate(position) : Clamp01(position);
    SetParameter(condition.parameter, Lerp(tuning.minColor, tuning.maxColor, factor));
    // Not clamped: a curve may overshoot.
    SetParameter(condition.parameter, tuning.minY + factor * (tuning.maxY - tuning.minY));
    return true;
}

void ParticlePal::SetParameter(PARAMETER parameter, float value) {
    auto* system = GetSceneObject().Get<ParticleSystem>();
    if (!system) return;
    switch (parameter) {
        case PARAMETER::EmissionRate: system->emissionRate = value; break;
        case PARAMETER::GravityMultiplier: system->gravity = value; break;
        case PARAMETER::StartingLifeSpan: system->startLifetime = value; break;
        case PARAMETER::StartingRotation: system->startRotation = value; break;
        case PARAMETER::StartingSize: system->startSize = value; break;
        case PARAMETER::StartingSpeed: system->startSpeed = value; break;
        // Nothing to write here: the colour goes through the other overload.
        case PARAMETER::None:
        case PARAMETER::StartingColor: break;
    }
}

void ParticlePal::SetParameter(PARAMETER parameter, const Colour& colour) {
    auto* system = GetSceneObject().Get<ParticleSystem>();
    if (system && parameter == PARAMETER::StartingColor) system->startColour = colour;
}

}  // namespace game
