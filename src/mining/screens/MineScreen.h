#pragma once

#include "engine/scene/SetShown.h"
#include "ui/framework/stack/UIController.h"

#include <string>

namespace game {

/// Base of the mine's screens, which are destroyed when they close.
class MineScreen : public UIController {
    DESCRIBE(MineScreen, UIController)
public:
    Task OnRemoveFromStack() override;

protected:
    static void OpenRules(const std::string& textId);
};

/// A screen that dims the screens behind it.
class MineDialog : public MineScreen {
    DESCRIBE(MineDialog, MineScreen)
public:
    bool ShowUIBlocker() const override { return true; }
};

/// A pop-up box in a screen. This component is on the parent of the box and its dark background.
class MinePanel : public Component {
    DESCRIBE(MinePanel, Component)
public:
    Ref<SceneObject> box;

    /// False as soon as the panel begins to close.
    bool IsOpen() const { return GetSceneObject().IsActive() && !closing.IsRunning(); }
    void Open();
    TaskHandle Close();

private:
    Task Shrink();

    TaskHandle closing;
};

/// Shows an effect for shownSeconds, and blocks input for the first blockedSeconds.
Task PlayBlockingEffect(Ref<SceneObject> effect, float blockedSeconds, float shownSeconds);

/// Rounds to this number of decimals.
std::string FormatFixed(double value, int decimals);
/// Truncates to this number of digits, and adds a unit for thousands.
std::string FormatAmount(double value, int digits);

}  // namespace game
