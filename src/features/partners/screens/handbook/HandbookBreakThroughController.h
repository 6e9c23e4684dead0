#pragma once

#include "features/partners/handbook/HandbookData.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

class UIShowItem;

/// "ZVPartnerHandbookBreakThroughView": raises a handbook's break level. It is opened with a HandbookPtr.
class HandbookBreakThroughController : public UIController {
    DESCRIBE(HandbookBreakThroughController, UIController)
public:
    Ref<Label> CurrentScore, CurrentBreakLevel, NextScore, NextBreakLevel;
    Ref<SceneObject> UseButton;
    /// Takes the button's place at the highest level.
    Ref<SceneObject> MaxLabel;
    Ref<Sprite> Icon, BG;
    Ref<Label> Name;
    /// Only shown: the server decides what a break-through costs.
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
    /// A listener is also called when it is registered, with an old result.
    bool Firstin = true;
};

}  // namespace game
