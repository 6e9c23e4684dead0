/*
 * Decides each frame whether the particles may be seen, from the nearest widget's visibility and
 * the cell's place in the panel.
 */
#include "ui/common/effects/ParticleAutoHideController.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/Widget.h"

namespace game {

DESCRIBE_MEMBERS(ParticleAutoHideController, ContainerUIPanel, ShowSprite, skin)

bool ParticleAutoHideController::IsInRect() const {
    // Without both references only the widget's visibility counts.
    if (!ContainerUIPanel || !ShowSprite) return true;
    const Corners panel = ContainerUIPanel->GetWorldCorners();
    const Corners sprite = ShowSprite->GetWorldCorners();
    // The whole width must fit, not just overlap: with the panel's right edge at 1 and a skin of
    // 0.02, a right edge at 1.01 passes and 1.03 doesn't.
    return sprite[2].x - skin < panel[2].x && sprite[0].x + skin > panel[0].x;
}

void ParticleAutoHideController::OnFrame() {
    const auto* widget = GetSceneObject().GetInParents<Widget>();
    auto* particles = GetSceneObject().Get<ParticleSystem>();
    if (!widget || !particles) return;
    const bool isHidden = !widget->IsVisible() || !IsInRect();
    // Clearing repeats on each hidden frame, while Play is called just on the first visible one
    // after it.
    if (isHidden) particles->Clear();
    else if (m_isShowBefore) particles->Play();
    m_isShowBefore = isHidden;
}

}  // namespace game
