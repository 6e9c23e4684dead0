#pragma once

#include "playerdata/widgets/DataLookup.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Label;
}

namespace game {

/// The screen for panels that UITooltipManager shows.
class UIToolTipPanelController : public UIController {
    DESCRIBE(UIToolTipPanelController, UIController)
public:
    void CloseFromLoadClick() { Close(); }

    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;
    void OnBlur() override;
    void ExcuteGuideStep() override;
};

/// Shows a currency's name and where the player can get it.
class UIResSrcToolTipController : public UIController {
    DESCRIBE(UIResSrcToolTipController, UIController)
public:
    Ref<Label> m_ResSrcLabel;

    void UpdateUI();

    bool ShowUIBlocker() const override { return true; }
    void OnFocus() override;
    Task OnRemoveFromStack() override;
};

/// Hides the tooltip whenever the data at one of its paths changes.
class UIHideTooltipController : public DataLookup {
    DESCRIBE(UIHideTooltipController, DataLookup)
public:
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
