/*
 * Clones panels into a grid inside a scroll view and shrinks them by their distance from its
 * middle. AddPanel fills the list that GetCurrentPanel and OnFrame read; both divide by the grid's
 * cellWidth, so it must not be zero.
 */
#include "ui/framework/lists/UICarousel.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/SpringPanel.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace game {

DESCRIBE_MEMBERS(UICarousel, scrollView, centerOnChild, grid, panelTemplate, isCenterOnChild, noncurrentPanelsScale)

void UICarousel::OnStarted() {
    if (isCenterOnChild) centerOnChild->onFinished = {this, &UICarousel::OnCentered};
    else SpringPanel::Begin(scrollView->GetSceneObject(), {-grid->cellWidth, 0, 0});
}

SceneObject& UICarousel::AddPanel(const std::shared_ptr<CarouselPanelModel>& data) {
    // Checked before cloning, so a template that doesn't fit leaves no panel in the grid.
    if (!panelTemplate->Get<ICarouselPanel>())
        throw std::logic_error(GetLogName() + " has a panelTemplate without an ICarouselPanel");
    SceneObject& panel = Clone(*panelTemplate, &grid->GetSceneObject());
    panel.SetActive(true);
    panel.Get<ICarouselPanel>()->SetData(data);
    grid->Reposition();
    addedPanels.push_back(&panel);
    return panel;
}

ICarouselPanel* UICarousel::GetCurrentPanel() const {
    if (addedPanels.empty()) return nullptr;
    // The view moves left as the carousel advances: with cells of 500, an x of -740 gives 1.48 and
    // so panel 1. Beyond either end, the first or last panel counts.
    const int index = int(RoundToEven(-GetViewPosition() / grid->cellWidth));
    return addedPanels[std::clamp(index, 0, int(addedPanels.size()) - 1)]->Get<ICarouselPanel>();
}

void UICarousel::OnCentered() {
    const SceneObject* centered = centerOnChild->GetCenteredObject();
    auto* panel = centered ? centered->Get<ICarouselPanel>() : nullptr;
    if (panel) onCenter(*panel);
}

void UICarousel::OnFrame() {
    if (isPressing) return;
    for (const auto& panel : addedPanels) {
        const float distance = std::abs(panel->GetLocalPosition().x + GetViewPosition());
        // With a cell of 500 and a smallest scale of 0.8, a panel 250 away gets 0.9; at 1000 the
        // result 0.6 is raised to 0.8.
        const float scale = 1 + distance * (noncurrentPanelsScale - 1) / grid->cellWidth;
        const float shown = std::clamp(scale, noncurrentPanelsScale, 1.f);
        panel->SetLocalScale({shown, shown, panel->GetLocalScale().z});
    }
}

}  // namespace game
