#pragma once

#include "engine/ui/Label.h"
#include "mining/screens/MineScreen.h"

#include <vector>

namespace game {

/// The mine's tasks ("JQTaskUI"), and the hours of boost that they have earned.
class JQTaskUIController : public MineScreen {
    DESCRIBE(JQTaskUIController, MineScreen)
public:
    /// The segments of the bar.
    std::vector<Ref<SceneObject>> GainBarUIGrid;
    Ref<Label> GainTimeLabel;
    /// The hours that fill the bar.
    int32_t MaxTimes = 7;

    /// The whole hours that wait to be activated.
    static int32_t GetBankedHours();

    void UpdateBuffTime();
    void OnActivateGainBtnClick();

    Task OnAddToStack() override;
};

}  // namespace game
