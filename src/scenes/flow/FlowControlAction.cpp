/*
 * Loads what a view needs when its flow state is entered and hands the results to overridable
 * steps. OnEnter starts a task that applies the device's profile, sets the camera, and requests
 * first the level and then the HUDs under the state's name. Tasks and load callbacks belong to one
 * Tracked object per visit, which OnExit destroys, so late results don't reach a view that was
 * left. ThemedViewAction adds a second stage: LoadTheme asks a loader inside the level for a
 * theme, and InitializeScene runs as a task once that has arrived.
 */
#include "scenes/flow/FlowControlAction.h"

#include "content/assets/Bundles.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/graph/StateMachine.h"
#include "engine/scene/Layers.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/looks/Light.h"
#include "engine/stage/looks/Rendering.h"
#include "render/particles/PSPoolManager.h"
#include "scenes/SceneScreens.h"
#include "scenes/streaming/HudLoadManager.h"
#include "scenes/streaming/SceneLoadManager.h"
#include "scenes/streaming/ThemeLoadManager.h"
#include "service/Hub.h"
#include "shell/hierarchy/AudioHierarchyHelper.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "shell/performance/PerformanceManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(FlowControlAction)
DESCRIBE_MEMBERS(ThemedViewAction)

constexpr float kEffectCullingDistance = 30;

// The list is shared by all views. A listener belongs to no particular view: whichever view next
// finishes its HUDs calls it.
FlowControlAction::HudLoadCompleteExtend& FlowControlAction::onLoadComplete() {
    static Global<HudLoadCompleteExtend> listeners(Lifetime::Account);
    return *listeners;
}

void FlowControlAction::OnEnter() {
    RunInState(StartInitialize());
}

// The tasks are stopped while their owner still exists. After the reset, Visit() is null until
// RunInState creates the owner of the next visit.
void FlowControlAction::OnExit() {
    if (visit) StopTasksOf(visit.get());
    visit.reset();
}

// The owner is created on first use, so a subclass may start tasks before it calls the base's
// OnEnter, and both then share one owner. Visit() is null before the first call.
void FlowControlAction::RunInState(Task task) {
    if (!visit) visit = std::make_unique<Tracked>();
    engine::StartTask(std::move(task), visit.get());
}

static void ApplyEnvironment(const EnvironmentInfo& environment) {
    Rendering& rendering = GetRendering();
    rendering.shaderDetail = environment.lod;
    rendering.bonesPerVertex = int(environment.blendWeights);
    rendering.anisotropicFiltering = int(environment.aniso);
}

// The first wait lets the rest of a subclass's OnEnter run before anything is requested.
Task FlowControlAction::StartInitialize() {
    co_await EndOfFrame();
    const std::string view = GetState().name;
    const Ref<const Tracked> owner = Visit();
    // Without a profile for this view, rendering keeps the settings it had.
    if (const auto* environment = PerformanceManager::Instance().UseScene(view)) ApplyEnvironment(*environment);
    InitializeCamera();
    SceneLoadManager::LoadOTALevelGroupAsync(
        view, {Visit(), [this] { SceneLoadBegin(); }}, {Visit(), [this] { SceneLoadFailed(); }},
        {Visit(), [this](int32_t loaded, int32_t total) { SceneLoadLoading(loaded, total); }},
        {Visit(), [this](SceneRootEntry& level) { SceneLoadFinished(level); }});
    // A level that is there already may report inside the call above, and its callback may leave
    // the state. The owner is gone then, and so is the visit that the HUDs would be loaded for.
    if (!owner) co_return;
    const auto onHuds = [this](bool noError, const std::vector<std::string>& shown) {
        HudLoadComplete(noError, shown);
    };
    HudLoadManager::LoadHudAsync(view, {Visit(), onHuds});
}

Task FlowControlAction::WaitForHuds() {
    // A level that was loaded already reports before its HUDs are requested, while Completed is still the last view's.
    co_await NextFrame();
    while (!HudLoadManager::Completed()) co_await NextFrame();
}

void FlowControlAction::HudLoadComplete(bool NoError, const std::vector<std::string>& Show) {
    Debug::Log("[{0}]HudLoadComplete: result = {1}", GetState().name, NoError);
    if (Show.empty()) Debug::Log("[{0}]HudLoadComplete: There is nothing to show.", GetState().name);
    for (const std::string& name : Show) {
        const HudRootEntry* hud = HudLoadManager::GetHudRoot(name);
        if (!hud) continue;
        // Widgets look for their panel and root when they are enabled.
        if (hud->GetRoot())
            UIHierarchyHelper::Instance()->Place(*hud->GetRoot(), eUIType::HUD_Dynamic, ScreenSide::Center);
        hud->Show();
    }
    HudLoadManager::RestackShownHuds();
    // The list is emptied before it is called, so a listener that is added during the call waits
    // for the next load instead of being lost.
    const HudLoadCompleteExtend listeners = std::exchange(onLoadComplete(), {});
    listeners(NoError);
}

void FlowControlAction::LoadCompleteExtend(bool NoError) {
    if (NoError) return;
    Debug::LogError("资源加载错误");
    Lumox::Hub::Instance().FatalError("资源加载错误");
}

void FlowControlAction::SceneLoadFinished(SceneRootEntry& sceneRoot) {
    sceneRoot.ShowLevel();
    SceneScreens::HideLoading();
}

void FlowControlAction::SceneLoadFailed() {
    Debug::LogError("[FlowControlAction]SceneLoadFailed: Fsm.ActiveStateName = {0}", GetState().name);
    SceneScreens::HideLoading();
    FatalError(Localizer::GetString("ID_FSM_SCENE_LOAD_FAILED"));
}

void FlowControlAction::FatalError(const std::string& error) {
    Lumox::Hub::Instance().FatalError(error);
}

// Switches the lights' whole objects, not just their shadows. The level must be loaded, since its
// root is dereferenced.
void FlowControlAction::SetShadowQuality(const SceneRootEntry& sceneRoot) {
    const EnvironmentInfo* environment = PerformanceManager::Instance().CurrentEnvironmentInfo();
    if (!environment || !sceneRoot.IsLoaded()) return;
    for (Light* light : sceneRoot.GetRoot()->GetAllBelow<Light>(Search::All))
        light->GetSceneObject().SetActive(environment->shadowQuality == eSHADOW_QUALITY::On);
}

void FlowControlAction::SetLayerMask(const SceneRootEntry& sceneRoot) {
    const EnvironmentInfo* environment = PerformanceManager::Instance().CurrentEnvironmentInfo();
    if (!environment || !sceneRoot.IsLoaded()) return;
    for (Camera* camera : sceneRoot.GetRoot()->GetAllBelow<Camera>(Search::All)) {
        // Only takes layers away: a mask of binary 1111 with hidden layers 0100 becomes 1011.
        // Layers that the camera hides already stay hidden, and a second run changes nothing.
        camera->cullingMask &= ~environment->hiddenLayers;
        camera->cullingDistances = {};
        camera->cullingDistances.at(FindLayer("TransparentFX")) = kEffectCullingDistance;
    }
}

// Must run before LoadTheme. A level without a loader isn't noticed here, but makes LoadTheme fail
// the view.
void ThemedViewAction::TakeLevel(SceneRootEntry& sceneRoot) {
    m_SceneRootEntry = &sceneRoot;
    m_ThemeLoadManager = sceneRoot.GetComponentInChildren<ThemeLoadManager>();
}

// The file's name follows from the level's: "S002" asks for "S002.kelda.json". InitializeScene is
// started through RunInState, so leaving the state stops it halfway, too.
void ThemedViewAction::LoadTheme(const std::string& levelName) {
    if (!m_ThemeLoadManager || levelName.empty()) return InitializeSceneFailed();
    m_ThemeLoadManager->LoadOTALevelAsync(
        levelName, levelName + ".kelda.json", {}, {Visit(), [this] { InitializeSceneFailed(); }}, {},
        {Visit(), [this](SceneRootEntry& theme) { RunInState(InitializeScene(&theme)); }});
}

void ThemedViewAction::InitializeSceneFailed() {
    Debug::LogError("[{0}]InitializeSceneFailed: Fsm.ActiveStateName = {1}", GetClass().name, GetState().name);
    SceneScreens::HideLoading();
    FatalError(Localizer::GetString("ID_FSM_SCENE_LOAD_FAILED"));
}

void ThemedViewAction::DestroyTheme() {
    // There is no loader yet if the view is left before its level has arrived.
    if (m_ThemeLoadManager) m_ThemeLoadManager->DestroyCurrentLevel();
}

void ThemedViewAction::ReloadAudio() {
    if (auto* sounds = AudioHierarchyHelper::Instance()) sounds->Reload();
}

void ThemedViewAction::ReleaseSharedEffects() {
    if (auto* pools = PSPoolManager::Instance()) pools->Clean(Persistence::Temporary);
    Assets::UnloadBundle("SpiritAnimaFx");
    Assets::UnloadBundle("CharacterSharedAssets");
}

}  // namespace game
