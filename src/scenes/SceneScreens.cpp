#include "scenes/SceneScreens.h"

#include "content/texts/Localizer.h"
#include "engine/graph/StateMachine.h"
#include "scenes/flow/IdleFlowAction.h"
#include "scenes/streaming/HudLoadManager.h"
#include "service/Hub.h"
#include "service/Response.h"
#include "shell/events/GameStateEvents.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/framework/stack/UIStack.h"

namespace game::SceneScreens {

using namespace QZ;

void ShowLoading(const Action<>& onReady) {
    if (auto* stack = UIStack::Instance()) stack->ShowLoadingScreen(onReady, false, false, true);
}

void HideLoading() {
    if (auto* stack = UIStack::Instance()) stack->HideLoadingScreen(true);
}

void ReturnToScene() {
    const StateMachine* flow = GetGameFlow();
    // Between two battles, only the last battle's stage is behind the loading screen.
    if (flow && flow->GetActiveStateName() == "QuickCombatView") return IdleFlowAction::EnterPlayState();
    HideLoading();
    // The loading screen has removed the HUD from the screen stack.
    HudLoadManager::RestackShownHuds();
}

void FailSceneLoad() {
    HideLoading();
    Lumox::Hub::Instance().FatalError(Localizer::GetString("ID_FSM_SCENE_LOAD_FAILED"));
}

}  // namespace game::SceneScreens
