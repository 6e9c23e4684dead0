/*
 * Owns the current state and moves the client from one to the next. Enter ends the old state,
 * installs the new one, raises the change event and then starts the new state's task. Frame, pause
 * and focus calls reach a state only while it lives. Ended states are kept until the next frame,
 * because a state may ask for its successor from within its own running code.
 */
#include "shell/boot/GameStateManager.h"

#include "content/bundles/AssetManager.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/graph/StateMachine.h"
#include "shell/boot/GameStateDownload.h"
#include "shell/boot/GameStateLoadGame.h"
#include "shell/events/EventManager.h"
#include "shell/pools/CodeObjectManager.h"

namespace game {

DESCRIBE_MEMBERS(GameStateManager)

static Global<Ref<GameStateManager>> instance;

void GameStateManager::Initialize() {
    if (Instance()) return;
    SceneObject::Create("GameStateManager").Add<GameStateManager>().SetGameState<GameStateDownload>();
}

GameStateManager* GameStateManager::Instance() {
    return instance->Get();
}

void GameStateManager::OnCreated() {
    *instance = this;
    GetSceneObject().KeepAcrossLevels();
    GetGameStateHooks().getState = {this, [this] { return std::optional(stateId); }};
    GetGameStateHooks().getFlow = {this, [this] {
                                       auto* game = GetGameState<GameStateLoadGame>();
                                       return game ? game->GetFlow() : nullptr;
                                   }};
}

void GameStateManager::OnFrame() {
    ended.clear();
    if (Life(state.get()).Lives()) state->Update();
}

void GameStateManager::OnPause(bool paused) {
    if (Life(state.get()).Lives()) state->OnPause(paused);
}

void GameStateManager::OnFocusChanged(bool hasFocus) {
    if (Life(state.get()).Lives()) state->OnFocus(hasFocus);
}

void GameStateManager::Enter(std::unique_ptr<GameState> next, eGameState id) {
    StopTasks();
    EndState();
    state = std::move(next);
    // Changed before the event is raised, so listeners that ask for the current state already get
    // the new one.
    const eGameState oldId = std::exchange(stateId, id);
    QZ::Debug::Log("Starting game state {0}", id);
    CodeObjectManager::Clear();
    // The address is a reliable mark for the comparison below: if a listener replaces this state,
    // it stays allocated in the ended list, so no newer state can get the same address.
    GameState* const entered = state.get();
    // Raised before the state starts, since its first step may already enter the next state.
    Guarded("The news of a game state",
            [&] { EventManager::Raise(GameStateChangedEvent{.oldState = oldId, .newState = id}); });
    // A listener may have entered another state meanwhile.
    if (state.get() == entered) engine::StartTask(entered->Start(), entered);
}

// Leaves the object in place, so that EndState can still destroy what it loaded and call its End.
void GameStateManager::StopState() {
    if (!state) return;
    StopTasksOf(state.get());
    // From now on, callbacks to the state are skipped.
    state->EndLife();
}

void GameStateManager::EndState() {
    if (!state) return;
    QZ::Debug::Log("Ending game state {0}", stateId);
    StopState();
    if (state->object) {
        // Copied first, because the object is gone by the time its asset is unloaded.
        const std::string name = state->object->GetName();
        DestroyNow(state->object.Get());
        VQ::AssetManager::UnloadAsset(name, true);
    }
    // End comes after the tasks are stopped and the loaded object is destroyed, so an override
    // can't count on either. Guarded keeps an error in it from preventing the move to the ended
    // list.
    Guarded("The end of the state " + ToText(stateId), [&] { state->End(); });
    ended.push_back(std::move(state));
}

bool GameStateManager::IsInCombatView() {
    const StateMachine* flow = GetGameFlow();
    return flow && flow->GetActiveStateName() == "CombatView";
}

}  // namespace game
