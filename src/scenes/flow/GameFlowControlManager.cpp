/*
 * Keeps the flow's manager reachable while the game runs, and passes named events on to its state
 * machine. A login step loads the configurations of HUDs and levels that the views' loads rely on.
 * When the game part ends, EndFlow stops the machine before it removes the HUDs and levels.
 */
#include "scenes/flow/GameFlowControlManager.h"

#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "scenes/SceneLogic.h"
#include "scenes/streaming/HudLoadManager.h"
#include "scenes/streaming/SceneLoadManager.h"
#include "shell/boot/DesignResolution.h"
#include "shell/boot/GamePart.h"
#include "shell/boot/StateStep.h"
#include "shell/performance/PerformanceManager.h"
#include "ui/common/messages/MessageTemplateManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(GameFlowControlManager, m_StateMachine)

static Global<Ref<GameFlowControlManager>> instance;

// Both loads start before the first wait and so run side by side. A load that has ended already
// isn't awaited. Success is judged by the managers' IsReady, not by the end of the tasks.
static Task LoadConfigs(Action<bool> done) {
    const TaskHandle huds = HudLoadManager::LoadConfigAsync();
    const TaskHandle levels = SceneLoadManager::LoadConfigAsync();
    if (huds.IsRunning()) co_await huds;
    if (levels.IsRunning()) co_await levels;
    done(HudLoadManager::IsReady() && SceneLoadManager::IsReady());
}
static const StateStep configs(eGameState::Login, "load configurations",
                               [](const Action<bool>& done) { Coroutines::Run(LoadConfigs(done)); });

// May run without a manager, so both the instance and its machine are checked.
static void EndFlow() {
    // The view leaves its state while its level is still there.
    if (*instance && (*instance)->m_StateMachine) (*instance)->m_StateMachine->SetEnabled(false);
    *instance = nullptr;
    MessageTemplateManager::Instance().isSceneLoop.Clear();
    HudLoadManager::DestroyAllHud();
    SceneLoadManager::DestroyAllLevel();
}
static const GamePart levels(eGamePart::Levels, {.exit = EndFlow});

GameFlowControlManager* GameFlowControlManager::Instance() {
    return instance->Get();
}

void GameFlowControlManager::OnCreated() {
    *instance = this;
    MessageTemplateManager::Instance().isSceneLoop = [] { return SceneLogic::SceneState() == eSceneState::SceneLoop; };
}

// Runs on gaining and on losing the focus alike, and changes nothing outside of the scene loop.
void GameFlowControlManager::OnFocusChanged(bool) {
    const EnvironmentInfo* environment = PerformanceManager::Instance().CurrentEnvironmentInfo();
    const bool isWalking = SceneLogic::SceneState() == eSceneState::SceneLoop;
    if (isWalking && environment && environment->slowDevice) setDesignContentScale(1334, 750);
}

// The state's name is taken before the event, which may change the state. An event that leads
// nowhere still overwrites m_PrevStateName, which then equals the active state.
void GameFlowControlManager::SendEvent(const std::string& eventName) {
    if (!m_StateMachine)
        return Debug::LogError("[GameFlowControlManager]SendEvent: The state machine failed to be initialized.");
    m_PrevStateName = m_StateMachine->GetActiveStateName();
    m_StateMachine->SendEvent(eventName);
}

}  // namespace game
