#pragma once

#include "features/pvp/screens/PvpScreen.h"

namespace engine {
class Label;
}

namespace game {

/// "MatchCountDownView": searches for a ladder opponent while it is open.
class MatchCountDownController : public PvpScreen {
    DESCRIBE(MatchCountDownController, PvpScreen)
public:
    Ref<Label> CountDownLabel;

    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFrame() override;

private:
    void GiveUp(int32_t message);

    double StartTime = 0;
    /// True while a search is running.
    bool IsHaveOpen = false;
};

}  // namespace game
