#include "ui/framework/view3d/PanelEffect.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/ui/widgets/Panel.h"
#include "ui/framework/view3d/SetSortingOrder.h"

namespace game {

DESCRIBE_MEMBERS(PanelEffect, playOnAwake, destroyOnStop, sortingOrderOffset, panel, Play, Stop)

void PanelEffect::Play() {
    End();
    mFX = Take();
    if (!mFX) return;
    if (!panel) panel = GetSceneObject().GetInParents<Panel>();
    if (panel) mFX->GetSceneObject().Add<SetSortingOrder>().SetLayer(panel->sortingOrder + sortingOrderOffset);
    mFX->Play();
}

void PanelEffect::Stop() {
    End();
    if (destroyOnStop) Destroy(&GetSceneObject());
}

void PanelEffect::End() {
    if (mFX) GiveBack(*mFX);
    mFX = nullptr;
}

void PanelEffect::OnCreated() {
    if (playOnAwake) Play();
}

void PanelEffect::OnEnabled() {
    if (mFX && mFX->IsPaused()) mFX->Play();
}

void PanelEffect::OnDisabled() {
    if (!mFX) return;
    // An effect that has just ended is given back now. The pool would lend it to others while this component still
    // refers to it.
    if (mFX->IsStopped()) End();
    else mFX->Pause();
}

}  // namespace game
