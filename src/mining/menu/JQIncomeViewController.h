#pragma once

#include "engine/ui/Label.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// Tells how much gold the miners have dug while the player was away. It is opened with a table of "getGold" and
/// "timeInterval", in seconds.
class JQIncomeViewController : public MineScreen {
    DESCRIBE(JQIncomeViewController, MineScreen)
public:
    Ref<SceneObject> effect;
    Ref<Label> InforLabel;
    Ref<Label> IncomeLabel;

    /// True while the dialog is on the stack.
    static bool IsShowing();

    Task FxPlay() { co_await PlayBlockingEffect(effect, 2.5f, 3.5f); }
    void OnSureClick() { Close(); }

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnRemoveFromStack() override;
};

}  // namespace game
