#pragma once

#include "render/effects/FXBillboardBase.h"

namespace game {

/// One quad in its object's plane that grows, changes colour and plays a flip-book over a looping period.
class FXBillboard : public FXBillboardBase {
    DESCRIBE(FXBillboard, FXBillboardBase)
public:
    /// Flip-book frames played in one period.
    int MaxFrames = 1;
    float Duration = 1;

    void OnEnabled() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    Ref<Renderer> m_Renderer;
    float m_CurrentTime = 0;
};

}  // namespace game
