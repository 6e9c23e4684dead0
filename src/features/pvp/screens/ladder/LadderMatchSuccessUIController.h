#pragma once

#include "features/pvp/MatchFoundInfo.h"
#include "features/pvp/screens/PvpScreen.h"

namespace engine {
class Label;
}

namespace game {

class ZVIconMaskHelper;

/// "ZVMatchSuccessUI": shows the two players of a match, until the formation or ban-and-pick screen opens above it.
class LadderMatchSuccessUIController : public PvpScreen {
    DESCRIBE(LadderMatchSuccessUIController, PvpScreen)
public:
    using InfoData = MatchFoundInfo;

    Ref<SceneObject> Container;
    Ref<Label> MyNameLabel;
    Ref<Label> MyScoreLabel;
    Ref<ZVIconMaskHelper> MyPortrait;
    Ref<Label> YourNameLabel;
    Ref<Label> YourScoreLabel;
    Ref<ZVIconMaskHelper> YourPortrait;

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;

private:
    void ShowUI(const InfoData& match);
    Task TimingSkip();
    Task OpenHeroBattleHud();

    TaskHandle handOver;
};

}  // namespace game
