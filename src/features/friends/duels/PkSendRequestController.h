#pragma once

#include "ui/framework/stack/UIController.h"

namespace engine {
class ProgressBar;
class TextWidget;
}  // namespace engine

namespace game {

/// The challenger's wait for an answer. Its parameter is the other player's name.
class PkSendRequestController : public UIController {
    DESCRIBE(PkSendRequestController, UIController)
public:
    static constexpr float WaitSecond = 10;

    Ref<TextWidget> TargetLabel;
    Ref<engine::ProgressBar> ProgressBar;

    /// The challenge stays with the server.
    void OnMyCancelBtnClick() { Close(); }

    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFrame() override;

private:
    bool IsStart = false;
    float ResidueSecond = 0;
};

}  // namespace game
