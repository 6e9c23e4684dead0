/*
 * Switches the walking indicator of the HUD and loads its animation when it is first needed. The
 * component publishes itself in OnCreated, and the static functions reach it through that
 * reference, so requests made before then have no effect.
 */
#include "scenes/paths/AutoPathMove.h"

#include "core/runtime/Debug.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/motion/Tween.h"

namespace game {

DESCRIBE_MEMBERS(AutoPathMove, m_Container, m_AnimationContainer)

static Global<Ref<AutoPathMove>> instance;

AutoPathMove* AutoPathMove::Instance() {
    return instance->Get();
}

void AutoPathMove::ShowAutoPathMove(bool on) {
    if (*instance) (*instance)->SetIsMoving(on);
}

void AutoPathMove::OnCreated() {
    // Matches the initial m_IsMoving; SetIsMoving(false) would return early and couldn't hide it.
    m_Container->SetActive(false);
    *instance = this;
}

void AutoPathMove::SetIsMoving(bool isMoving) {
    // Stores the new state and compares the old one, so that a repeated request doesn't restart
    // the tweens.
    if (std::exchange(m_IsMoving, isMoving) == isMoving) return;
    if (!isMoving) return TestStopClick();
    TestClick();
    // After a failed load m_Animation is still null, so the next start tries again.
    if (!m_Animation) LoadAnimation();
}

void AutoPathMove::TestClick() {
    m_Container->SetActive(true);
    RestartTweensBelow(*m_Container);
}

void AutoPathMove::TestStopClick() {
    m_Container->SetActive(false);
}

void AutoPathMove::LoadAnimation() {
    const auto* animation = LoadAsset<SceneObject>(AnimationPath);
    if (!animation) return QZ::Debug::LogError("Can not load {0}", AnimationPath);
    m_Animation = &Clone(*animation, m_AnimationContainer.Get());
    m_Animation->SetLocalPosition(Vec3(0));
    m_Animation->SetLocalScale(Vec3(1));
}

}  // namespace game
