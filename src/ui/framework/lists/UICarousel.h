#pragma once

#include "core/Names.h"
#include "engine/ui/controls/CenterOnChild.h"
#include "engine/ui/placement/Grid.h"

#include <memory>
#include <vector>

namespace game {

/// The data of one panel of a carousel; screens derive their own.
struct CarouselPanelModel {
    virtual ~CarouselPanelModel() = default;
};

/// Implemented by a component of the panels' template.
class ICarouselPanel {
public:
    virtual ~ICarouselPanel() = default;
    virtual void SetData(const std::shared_ptr<CarouselPanelModel>& data) = 0;
};

/// Panels side by side in a ScrollView: the middle one is full size, the others are smaller.
class UICarousel : public Component {
    DESCRIBE(UICarousel, Component)
public:
    Ref<ScrollView> scrollView;
    Ref<CenterOnChild> centerOnChild;
    /// Stands below the view; its cells say how far apart the panels are.
    Ref<Grid> grid;
    /// The template of all panels.
    Ref<SceneObject> panelTemplate;
    /// Otherwise the view only glides to the second panel at the start.
    bool isCenterOnChild = true;
    /// Panels keep their size while the player holds the carousel; the screen says when that is.
    bool isPressing = false;
    /// The scale of panels that are a cell or more away from the middle.
    float noncurrentPanelsScale = 0;

    /// Called with the panel that has come to rest in the middle.
    Delegate<void(ICarouselPanel&)> onCenter;

    SceneObject& AddPanel(const std::shared_ptr<CarouselPanelModel>& data);
    /// The one nearest to the middle; null when there is none.
    ICarouselPanel* GetCurrentPanel() const;

    void OnStarted() override;
    void OnFrame() override;

private:
    void OnCentered();
    float GetViewPosition() const { return scrollView->GetSceneObject().GetLocalPosition().x; }

    std::vector<Ref<SceneObject>> addedPanels;
};

}  // namespace game
