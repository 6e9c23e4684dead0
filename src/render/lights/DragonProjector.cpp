/*
 * Flies a projector along a randomly bent path after a random pause, while a flip-book runs on its
 * material. OnStarted checks the setup, saves the resting pose and installs a copy of the
 * material; without that copy OnFrame does nothing. Setup starts a delayed sweep, and once it no
 * longer runs, OnFrame restores the pose and calls Setup again. Until then OnFrame steps through
 * the textures by their durations.
 */
#include "render/lights/DragonProjector.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/frame/Clock.h"
#include "engine/stage/cameras/Projector.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/motion/Path.h"

#include <numbers>

namespace game {

DESCRIBE_MEMBERS(DragonProjector::Frame, textureIndex, duration)
DESCRIBE_MEMBERS(DragonProjector, textures, frames, defaultPath, defaultTime, interval, projector)

/// How far the middle of the path may wander along x and z.
constexpr float kWanderX = 80;
constexpr float kWanderZ = 100;

/// A random offset along one axis, which is widest half-way along the path and nothing at its ends.
static float Wander(float gone, float whole, float widest) {
    // At 25 of 100 with a widest offset of 80, the sine is 0.707 and the reach about 57. An axis
    // whose ends coincide gets no offset, which also avoids dividing by zero.
    const float reach = whole == 0 ? 0 : std::abs(std::sin(gone / whole * std::numbers::pi_v<float>)) * widest;
    return GetRandom().Range(-reach, reach);
}

void DragonProjector::OnStarted() {
    if (!projector || !projector->material || frames.empty() || defaultPath.size() < 2) {
        QZ::Debug::LogError("DragonProjector: {0} lacks its projector, material, frames or path and stays still",
                            GetName());
        return;
    }
    m_originRototion = projector->GetSceneObject().GetRotation();
    m_originPosition = projector->GetSceneObject().GetPosition();
    // The copy keeps the texture changes out of the original material and can be destroyed with
    // this component.
    material = &projector->material->Copy(projector->material->GetName());
    projector->material = material;
    Setup();
}

std::vector<Vec3> DragonProjector::MakePath() const {
    const Vec3 whole = defaultPath.back() - defaultPath.front();
    std::vector<Vec3> points = defaultPath;
    for (Vec3& point : points) {
        // Taken before the point is moved, so the offsets depend on the authored path alone.
        const Vec3 gone = point - defaultPath.front();
        point.x += Wander(gone.x, whole.x, kWanderX);
        point.z += Wander(gone.z, whole.z, kWanderZ);
    }
    return points;
}

void DragonProjector::Setup() {
    SceneObject& object = projector->GetSceneObject();
    // An interval of 4 gives a pause between 2 and 6 seconds.
    const float delay = GetRandom().Range(0.5f * interval, 1.5f * interval);
    const Path path(MakePath());
    const float seconds = GetRandom().Range(defaultTime, 1.5f * defaultTime);
    // The path is captured by value because the sweep calls this after Setup has returned.
    const auto fly = [this, path, &object](float part) {
        object.SetPosition(path.At(part));
        // It keeps its downward aim relative to the direction of flight.
        object.SetRotation(LookRotation(path.DirectionAt(part)) * m_originRototion);
    };
    sweep = Change(object, 0, 1, {this, fly}, {.seconds = seconds, .delay = delay});
    SetupTexture(TimeToFrame(GetClock().time));
}

void DragonProjector::Clean() {
    projector->GetSceneObject().SetRotation(m_originRototion);
    projector->GetSceneObject().SetPosition(m_originPosition);
}

int DragonProjector::TimeToFrame(double time) const {
    float loopTime = 0;
    for (const Frame& frame : frames) loopTime += frame.duration;
    // Without any duration there is no loop to divide the time by, so the first frame is used.
    if (loopTime <= 0) return 0;
    // Durations of 1, 2 and 1 at time 6.5 leave 2.5. Subtracting 1 and then 2 falls below zero at
    // frame 1, which is returned.
    float left = float(std::fmod(time, loopTime));
    for (int i = 0; i < int(frames.size()); ++i) {
        left -= frames[i].duration;
        if (left <= 0) return i;
    }
    return 0;
}

void DragonProjector::SetupTexture(int frame) {
    const auto textureOf = [&](int number) {
        // The modulo makes the first frame follow the last. A negative textureIndex becomes a huge
        // size_t, fails the bounds test and yields null.
        const auto index = size_t(frames[number % frames.size()].textureIndex);
        return index < textures.size() ? textures[index] : nullptr;
    };
    m_frame = frame % int(frames.size());
    m_frameTime = GetClock().time;
    material->Set("_ShadowTex", textureOf(frame));
    material->Set("_NextTex", textureOf(frame + 1));
    material->Set("_Scale", 0);
}

void DragonProjector::OnFrame() {
    if (!material || !projector) return;
    if (!sweep.IsRunning()) {
        Clean();
        Setup();
    } else if (GetClock().time - m_frameTime >= frames[m_frame].duration) {
        // Moves on by a single frame and restarts its timing, so a long delay does not skip
        // textures.
        SetupTexture(m_frame + 1);
    }
}

void DragonProjector::OnDestroyed() {
    // Stopped first, because its callback uses this component and the projector's object.
    sweep.Stop();
    Destroy(material.Get());
}

}  // namespace game
