#pragma once

#include "engine/ui/widgets/Label.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// Shows how much gold the miners have dug while the player was offline. The parameters are "getGold" and
/// "timeInterval", in seconds.
class JQIncomeViewController : public MineScreen {
    DESCRIBE(JQIncomeViewController, MineScreen)
public:
    Ref<SceneObject> effect;
    Ref<Label> InforLabel;
    Ref<Label> IncomeLabel;

    Task FxPlay() { co_await PlayBlockingEffect(effect, 2.5f, 3.5f); }
    void OnSureClick() { Close(); }

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnRemoveFromStack() override;
};

}  // namespace game
