#include "scenes/SceneLinks.h"
#include "scenes/SceneManager.h"
#include "scenes/campaign/CampaignSimulator.h"
#include "scenes/paths/AutoPathMove.h"
#include "ui/testing/Tour.h"

namespace game {
namespace {

class CampaignSimulatorTest : public GameTest {
protected:
    CampaignSimulatorTest() : GameTest({"SceneManager"}) {}
};

TEST_F(CampaignSimulatorTest, DeliversOneMessageAFrameOnceItHasAReceiver) {
    int battleEnds = 0;
    GetSceneLinks().stopShowMiners = [&] { ++battleEnds; };
    CampaignSimulator& simulator = CampaignSimulator::Instance();
    simulator.RequestCampaignTransition();
    simulator.RequestCampaignTransition();
    RunFrames(3);
    simulator.SetSubsystem(&SceneManager::Instance());
    RunFrames(1);
    EXPECT_EQ(battleEnds, 1);
}

void ShowHud(UIHierarchyHelper& ui, const std::string& name) {
    if (!ui.GetSceneObject().FindName(name)) ui.LoadAndPlace(name, eUIType::HUD_Dynamic, ScreenSide::Center)->SetName(name);
}

TOUR(CampaignHud) {
    ShowHud(ui, "CampaignHud");
}

TOUR(AutoPathHud) {
    ShowHud(ui, "AutoPathHud");
    AutoPathMove::ShowAutoPathMove(true);
}

}  // namespace
}  // namespace game
