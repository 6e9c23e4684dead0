/*
 * Loops a timer over Duration and rebuilds the mesh each late frame as one quad for the elapsed
 * share.
 */
#include "render/effects/FXBillboard.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/looks/Renderer.h"

namespace game {

DESCRIBE_MEMBERS(FXBillboard, MaxFrames, Duration)

void FXBillboard::OnEnabled() {
    m_Renderer = &GetSceneObject().GetOrAdd<MeshRenderer>();
    m_Renderer->SetEnabled(true);
}

void FXBillboard::OnFrame() {
    m_CurrentTime += GetClock().delta;
    // The overshoot is dropped: with Duration 1, a step from 0.95 to 1.05 restarts at 0.
    if (m_CurrentTime >= Duration) m_CurrentTime = 0;
    Super::OnFrame();
}

void FXBillboard::OnLateFrame() {
    if (m_Renderer && BeginQuads(*m_Renderer)) AddQuad(Mat4(1), InverseLerp(0, Duration, m_CurrentTime), MaxFrames);
}

void FXBillboard::OnDisabled() {
    if (m_Renderer) m_Renderer->SetEnabled(false);
    Super::OnDisabled();
}

}  // namespace game
