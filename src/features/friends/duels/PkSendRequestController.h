#pragma once

#include "ui/framework/stack/UIController.h"

namespace engine {
class ProgressBar;
class TextWidget;
}  // namespace engine

namespace game {

/// Shown while the player waits for the answer to a challenge. The parameter is the other player's name.
class PkSendRequestController : public UIController {
    DESCRIBE(PkSendRequestController, UIController)
public:
    static constexpr float WaitSecond = 10;

    Ref<TextWidget> TargetLabel;
    Ref<engine::ProgressBar> ProgressBar;

    /// Only closes the screen. The challenge isn't withdrawn.
    void OnMyCancelBtnClick() { Close(); }

    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFrame() override;

private:
    /// A tap on the cancel button must not reach what lies behind it.
    void CloseByItself();

    bool IsStart = false;
    float ResidueSecond = 0;
};

}  // namespace game
