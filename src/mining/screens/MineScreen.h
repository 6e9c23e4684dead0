#pragma once

#include "ui/framework/stack/UIController.h"

#include <string>

namespace game {

/// Base of the mine's screens, which are built anew each time they open.
class MineScreen : public UIController {
    DESCRIBE(MineScreen, UIController)
public:
    Task OnRemoveFromStack() override;

protected:
    static void OpenRules(const std::string& textId);
};

/// One that dims what lies behind it.
class MineDialog : public MineScreen {
    DESCRIBE(MineDialog, MineScreen)
public:
    bool ShowUIBlocker() const override { return true; }
};

/// A box that pops up over its screen. It stands on the layer that holds the box and its veil.
class MinePanel : public Component {
    DESCRIBE(MinePanel, Component)
public:
    Ref<SceneObject> box;

    /// False from the moment it begins to close.
    bool IsOpen() const { return GetSceneObject().IsActive() && !closing.IsRunning(); }
    void Open();
    TaskHandle Close();

private:
    Task Shrink();

    TaskHandle closing;
};

/// Shows an effect for a while, and keeps fingers out during its first seconds.
Task PlayBlockingEffect(Ref<SceneObject> effect, float blockedSeconds, float shownSeconds);

void SetShown(const Ref<Component>& part, bool isShown);
/// Rounded to so many decimals.
std::string FormatFixed(double value, int decimals);
/// Cut to so many digits, with a unit for thousands.
std::string FormatAmount(double value, int digits);

}  // namespace game
