#pragma once

#include "ui/framework/stack/UIController.h"

namespace engine {
class Label;
class ScrollView;
}  // namespace engine

namespace game {

/// The view "NoticeUI": shows the text from its parameter.
class NoticeUILogic : public UIController {
    DESCRIBE(NoticeUILogic, UIController)
public:
    Ref<SceneObject> container;
    Ref<ScrollView> scrollView;
    Ref<Label> label;

    bool ShowUIBlocker() const override { return true; }
    bool Visibility() const override { return container->IsActive(); }
    void Show(bool isShowing) override { container->SetActive(isShowing); }
    Task OnAddToStack() override;
};

}  // namespace game
