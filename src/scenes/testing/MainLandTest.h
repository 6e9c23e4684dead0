#pragma once

#include "characters/control/EnemyController.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "engine/stage/cameras/Camera.h"
#include "features/common/MainMenuState.h"
#include "scenes/CampaignLogic.h"
#include "scenes/MainLandLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/flow/GameFlowControlManager.h"
#include "shell/boot/GamePart.h"
#include "shell/events/GameStateEvents.h"
#include "shell/hooks/MineHooks.h"
#include "ui/testing/GameTest.h"

namespace game {

/// A logged-in player before the game begins, so that a test can change the player's data first.
class FlowTest : public GameTest {
protected:
    static constexpr float kFrame = 0.05f;

    FlowTest() : GameTest(AllManagers()) {}
    void TearDown() override {
        EndGame();
        GameTest::TearDown();
    }

    /// Does what the client does after the login; the play state chooses the first view.
    void BeginGame() {
        // Both would open pop-ups over the world.
        GetMainMenuState().PopupActivity = GetMainMenuState().hasShownEvents = true;
        stack.ShowLoadingScreen({}, false, false, true);
        flow = &Clone(*LoadAsset<SceneObject>("GameFlowControl"));
        GetGameStateHooks().getState = [] { return std::optional(eGameState::LoadGame); };
        GetGameStateHooks().getFlow = [flow = flow] { return flow ? flow->Get<StateMachine>() : nullptr; };
        GamePart::RunAll(&GamePart::Steps::enter);
        StartTask(StepGame(), flow.Get());
    }
    void EndGame() {
        if (!flow) return;
        GamePart::RunAll(&GamePart::Steps::exit);
        DestroyNow(flow.Get());
    }

    /// Runs frames of `kFrame` seconds until the condition holds. The test fails if that takes too long.
    template <class Condition>
    static void PlayUntil(Condition condition) {
        RunFramesUntil([&] {
            if (condition()) return true;
            RunFrame(kFrame);
            return bool(condition());
        });
    }
    /// Waits until the flow is in this state and its view is visible.
    void WaitForView(std::string_view name) {
        PlayUntil([&] { return GetView() == name && !stack.IsLoadingScreenUp() && !stack.IsUIFullScreenOpened(); });
    }
    /// Until the hero can walk in this land or campaign scene.
    void WaitForScene(const std::string& name) {
        PlayUntil(
            [&] { return Logic().CurrentSceneName == name && SceneLogic::SceneState() == eSceneState::SceneLoop; });
        WaitForView(SceneLogicManager::isCampaign() ? "CampaignView" : "MainLandView");
    }

    static std::string GetView() { return GetGameFlow() ? std::string(GetGameFlow()->GetActiveStateName()) : ""; }
    static SceneLogic& Logic() { return SceneLogicManager::CurrentSceneLogic(); }
    static SceneObject& Hero() {
        SceneObject* hero = PlayerManager::LocalPlayerGameObject();
        return hero ? *hero : throw std::runtime_error("there is no local player");
    }
    /// Clicks on a point of the world, as a player does to walk there.
    static void ClickWorld(const Vec3& point) {
        GetInput().PressMouse(Vec2(Camera::GetMain()->WorldToScreen(point)));
        RunFrame(kFrame);
        GetInput().Release(Input::kMouse);
        RunFrame(kFrame);
    }

private:
    static Task StepGame() {
        while (true) {
            co_await NextFrame();
            GamePart::RunAll(&GamePart::Steps::update);
        }
    }

    Ref<SceneObject> flow;
};

/// The running game with all managers of the test program: the hero stands in the harbour of the main land, with its
/// NPCs ("Npc_Elder", "Npc_Smith") and HUDs.
class MainLandTest : public FlowTest {
protected:
    MainLandTest() {
        // The mine's polls would arrive among the requests of the test.
        GetMineHooks().open = nullptr;
        BeginGame();
        WaitForScene("Mainland_Harbour");
        game.TakeRequests();
    }
};

}  // namespace game
