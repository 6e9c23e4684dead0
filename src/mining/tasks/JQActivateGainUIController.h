#pragma once

#include "engine/ui/widgets/Label.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// Asks whether to start a boost with the saved hours ("JQActivateGainUI").
class JQActivateGainUIController : public MineScreen {
    DESCRIBE(JQActivateGainUIController, MineScreen)
public:
    Ref<Label> GainTimeLabel;

    void OnSureBtnClick();
    void OnCancelClick() { Close(); }

    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override;

private:
    void ActivateComputeBuff();

    int32_t AddHour = 0;
};

}  // namespace game
