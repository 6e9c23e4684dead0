/*
 * Carries out the flow's smaller states. The city prepares itself after its level and HUDs, the
 * inventory adds a tooltip container to the usual loading, and the step between two battles waits
 * for the old stage to clear. The audio action sets its loops on entry and clears them on exit.
 * The tasks and the asset callback belong to the visit, so they end with the state.
 */
#include "scenes/flow/ViewActions.h"

#include "characters/cameras/GlobalCameraData.h"
#include "content/bundles/AssetManager.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/graph/StateMachine.h"
#include "scenes/CombatLinks.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneScreens.h"
#include "scenes/city/CityViewController.h"
#include "scenes/city/CityViewLogic.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "shell/hooks/CampaignHooks.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CityViewAction)
DESCRIBE_MEMBERS(MapViewAction)
DESCRIBE_MEMBERS(InventoryViewAction)
DESCRIBE_MEMBERS(QuickCombatViewAction)
DESCRIBE_MEMBERS(SceneAudioAction, _musicLoopEvent, _musicLoopVariable, _ambientLoopEvent, _ambientLoopVariable, _play)
DESCRIBE_MEMBERS(SceneViewAction)

void CityViewAction::InitializeCamera() {
    GlobalCameraData::LoadCameraData(GlobalCameraData::CITY_VIEW_CAMERA);
}

// Doesn't call the base, which would hide the loading screen now: InitializeScene does so when the
// city is ready.
void CityViewAction::SceneLoadFinished(SceneRootEntry& sceneRoot) {
    Debug::Log("[CityViewAction]SceneLoadFinished");
    sceneRoot.ShowLevel();
    SetShadowQuality(sceneRoot);
    RunInState(InitializeScene());
}

Task CityViewAction::InitializeScene() {
    Debug::Log("To initialize city scene.");
    co_await WaitForHuds();
    GetMachine().SendEvent("CityViewLoaded");
    CityViewController* city = CityViewController::Instance();
    // The controller is looked up only after the level is shown and the HUDs are in. Without one
    // there is no city to set up, and the load fails.
    if (!city) co_return SceneScreens::FailSceneLoad();
    city->Init();
    GlobalMenuManager::PopCaches();
    CityViewLogic::GetInstance().OnSceneViewLoaded();
    // A queued battle leads on behind the loading screen, and ends this task.
    co_await NextFrame();
    SceneScreens::HideLoading();
}

void CityViewAction::OnExit() {
    if (auto* logic = CityViewLogic::Find()) logic->ClearCityView();
    FlowControlAction::OnExit();
}

void MapViewAction::InitializeCamera() {
    GlobalCameraData::LoadCameraData(GlobalCameraData::MAP_VIEW_CAMERA);
}

void InventoryViewAction::OnEnter() {
    FlowControlAction::OnEnter();
    // The base requests the level only after the end of the frame, so this comes before
    // SceneLoadFinished hides the screen again.
    SceneScreens::ShowLoading();
    const auto onLoaded = [this](std::string name, SceneObject* container, bool) { DownloadResult(name, container); };
    AssetManager::GetAsset<SceneObject>("TooltipContainer", {Visit(), onLoaded});
}

void InventoryViewAction::DownloadResult(const std::string& name, SceneObject* container) {
    Debug::Log("[Asset]DownloadResult: assetname = {0}, bSuccessed = {1}", name, container != nullptr);
    // A missing container is logged but doesn't fail the view.
    if (!container) return Debug::LogError("{0} Load Failed!", name);
    UIHierarchyHelper::Instance()->Place(*container, eUIType::Dynamic, ScreenSide::Center);
    ToolTipContainer = container;
}

void InventoryViewAction::SceneLoadFinished(SceneRootEntry& sceneRoot) {
    FlowControlAction::SceneLoadFinished(sceneRoot);
    SetShadowQuality(sceneRoot);
}

// The base goes first: once the visit has ended, no late download can store a new container after
// this one is destroyed.
void InventoryViewAction::OnExit() {
    FlowControlAction::OnExit();
    if (auto* stack = UIStack::Instance()) stack->ShowLoadingScreen({}, false, false, false);
    Destroy(ToolTipContainer.Get());
    ToolTipContainer = nullptr;
}

Task QuickCombatViewAction::StartNextBattle() {
    Answer<> isCovered;
    UIStack::Instance()->ShowLoadingScreen(isCovered.Callback(), false, false, false);
    // The old stage is left alone until the screen covers it. The next battle then waits until the
    // last one's challengers are gone.
    co_await isCovered;
    while (GetCombatLinks().areChallengersOnStage()) co_await NextFrame();
    if (SceneLogic::BattleType() == eBattleType::InfiniteChallenge) GetCampaignHooks().startInfiniteChallenge();
    else GetCampaignHooks().fightFastCampaign();
}

// The stop events are posted under the names the fields hold at exit. Changing a name, or clearing
// _play, while the state is active would leave the started loop running. Without _play only the
// variables change.
void SceneAudioAction::Switch(bool on) {
    _musicLoopVariable.Set(on ? _musicLoopEvent : "");
    _ambientLoopVariable.Set(on ? _ambientLoopEvent : "");
    if (!_play) return;
    if (!_musicLoopEvent.empty()) CorvaneAudio::PostGlobalMusicEvent(_musicLoopEvent, on);
    if (!_ambientLoopEvent.empty()) CorvaneAudio::PostAmbientSoundEvent(_ambientLoopEvent, on);
}

}  // namespace game
