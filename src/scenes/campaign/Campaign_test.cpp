/*
 * Tests that the simulator holds its messages until it has a receiver and then delivers one a
 * frame, and sets up several HUDs for the tours. The tours share ShowHud, which loads a HUD only
 * if none of that name is there.
 */
#include "characters/control/PlayerController.h"
#include "mining/scene/JQMinerManagerForFilter.h"
#include "scenes/SceneManager.h"
#include "scenes/boss/UIWorldBoss.h"
#include "scenes/campaign/CampaignSimulator.h"
#include "scenes/paths/AutoPathMove.h"
#include "ui/testing/Tour.h"

namespace game {
namespace {

class CampaignSimulatorTest : public GameTest {
protected:
    CampaignSimulatorTest() : GameTest({"SceneManager", "JQMineRoadDataManager"}) {}
};

TEST_F(CampaignSimulatorTest, DeliversOneMessageAFrameOnceItHasAReceiver) {
    // The end of a battle stops the miners.
    const auto deliversIn = [&miners = JQMinerManagerForFilter::Instance()](int frames) {
        // The miners are shown anew for each measurement, so a false IsShowing afterwards means
        // that a message came within these frames.
        miners.BeginShowPlayer();
        RunFrames(frames);
        return !miners.IsShowing();
    };
    CampaignSimulator& simulator = CampaignSimulator::Instance();
    simulator.RequestCampaignTransition();
    // With two messages queued, the three single frames at the end must bring one, one and none.
    simulator.RequestCampaignTransition();
    EXPECT_FALSE(deliversIn(3));
    simulator.SetSubsystem(&SceneManager::Instance());
    EXPECT_TRUE(deliversIn(1));
    EXPECT_TRUE(deliversIn(1));
    EXPECT_FALSE(deliversIn(1));
}

void ShowHud(UIHierarchyHelper& ui, const std::string& name) {
    // The loaded object is given the name that FindName looks for, which is how a later call finds
    // it.
    if (!ui.GetSceneObject().FindName(name))
        ui.LoadAndPlace(name, eUIType::HUD_Dynamic, ScreenSide::Center)->SetName(name);
}

TOUR(CampaignHud) {
    ShowHud(ui, "CampaignHud");
}

TOUR(AutoPathHud) {
    ShowHud(ui, "AutoPathHud");
    AutoPathMove::ShowAutoPathMove(true);
}

TOUR(NpcInteraction) {
    ShowHud(ui, "NpcInteraction");
    // Calls the collision handler directly, so no player has to walk up to the NPC.
    PlayerController::onCollisionOpen()(Table{{"npc", "Npc_Smith"}, {"scene", "Mainland_Harbour"}});
}

TOUR(WorldBossHud) {
    ShowHud(ui, "WorldBossHud");
    UIWorldBoss::Instance()->ShowWorldBossUI();
}

TOUR(WorldMapHud) {
    for (const char* place : {"Harbour", "Hills", "Volcano", "Ruins", "City"}) Spare(place);
    ShowHud(ui, "WorldMapHud");
}

}  // namespace
}  // namespace game
