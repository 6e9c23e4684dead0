#pragma once

#include "engine/ui/widgets/Label.h"
#include "mining/screens/MineScreen.h"

#include <vector>

namespace game {

/// The mine's tasks ("JQTaskUI"), and the hours of boost that the player has earned with them.
class JQTaskUIController : public MineScreen {
    DESCRIBE(JQTaskUIController, MineScreen)
public:
    /// The segments of the bar.
    std::vector<Ref<SceneObject>> GainBarUIGrid;
    Ref<Label> GainTimeLabel;
    /// The number of hours for a full bar.
    int32_t MaxTimes = 7;

    /// The hours, rounded down, for which a boost can be started.
    static int32_t GetBankedHours();

    void UpdateBuffTime();
    void OnActivateGainBtnClick();

    Task OnAddToStack() override;
};

}  // namespace game
