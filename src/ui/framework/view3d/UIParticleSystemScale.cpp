/*
 * Makes up for each change of a system's world scale in its start size: 1 at full scale becomes 2
 * at half.
 */
#include "ui/framework/view3d/UIParticleSystemScale.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/ParticleSystem.h"

namespace game {

DESCRIBE_MEMBERS(UIParticleSystemScale, mPs, mWorldScale)

void UIParticleSystemScale::OnFrame() {
    if (!mPs || mPs->scaling == ParticleScaling::Shape) return;
    const bool isLocal = mPs->scaling == ParticleScaling::Local;
    const SceneObject& object = mPs->GetSceneObject();
    const Vec3 scale = object.GetScale();
    // A screen that grows out of nothing has no size to go by yet.
    if (scale.x == 0) return;
    if (mWorldScale.x == 0) mWorldScale = isLocal ? object.GetLocalScale() : scale;
    // A Local system goes on even at the right scale, because it has yet to be switched to
    // Hierarchy; from then on this line holds it back.
    if (!isLocal && Approximately(scale, mWorldScale)) return;

    mPs->startSize *= mWorldScale.x / scale.x;
    mPs->scaling = ParticleScaling::Hierarchy;
    mWorldScale = scale;
    mPs->Stop();
    mPs->Clear();
    mPs->Play();
}

}  // namespace game
