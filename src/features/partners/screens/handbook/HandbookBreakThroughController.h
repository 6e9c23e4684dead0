#pragma once

#include "features/partners/handbook/HandbookData.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

class UIShowItem;

/// "ZVPartnerHandbookBreakThroughView": raises a handbook's break level. Opened with a HandbookPtr.
class HandbookBreakThroughController : public UIController {
    DESCRIBE(HandbookBreakThroughController, UIController)
public:
    Ref<Label> CurrentScore, CurrentBreakLevel, NextScore, NextBreakLevel;
    Ref<SceneObject> UseButton;
    /// Shown instead of the button at the highest level.
    Ref<SceneObject> MaxLabel;
    Ref<Sprite> Icon, BG;
    Ref<Label> Name, NameShadow;
    /// Only for display: the server determines the cost of a break-through.
    Ref<UIShowItem> Material;

    void OnBreakThroughButtonClick();

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    void ShowLevels();
    void OnBreakThroughListener(const std::string& path, INodeData& node);

    HandbookPtr handbookData = std::make_shared<HandbookData>();
    /// True until the listener has been registered. That calls it at once, with an old result.
    bool Firstin = true;
};

}  // namespace game
