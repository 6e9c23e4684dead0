/*
 * Chooses the stage for a battle and runs the state in which it is fought. GetCombatSceneName maps
 * the battle's type to a level. After loading, SceneLoadFinished takes the level and requests its
 * theme, and InitializeScene waits for the main hero and the HUDs before it reports the view as
 * loaded. Entering and leaving depend on the state machine's last transition: to or from
 * kQuickCombatView, the costly parts stay in memory for the next battle.
 */
#include "scenes/flow/CombatViewAction.h"

#include "characters/cameras/GlobalCameraData.h"
#include "characters/looks/PartitionObject.h"
#include "combat/hud/ZVCombatHudController.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/graph/StateMachine.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "render/particles/PSPoolManager.h"
#include "scenes/CampaignLogic.h"
#include "scenes/CombatLinks.h"
#include "scenes/MainLandLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/SceneScreens.h"
#include "scenes/boss/UIWorldBoss.h"
#include "scenes/level/InteractableObjectManager.h"
#include "scenes/streaming/HudLoadManager.h"
#include "shell/hooks/CampaignHooks.h"
#include "shell/pools/ObjectManager.h"

namespace game {

DESCRIBE_MEMBERS(CombatViewAction)

/// The state between two battles in a row, over which stage and effects stay loaded.
constexpr std::string_view kQuickCombatView = "QuickCombatView";

static std::string GetCampaignStage(const std::string& name) {
    // An unknown campaign gives an empty name, not an error.
    const auto campaign = SceneTemplateManager::Instance().GetCampaign(name);
    return campaign ? campaign->combat_map : "";
}

std::string CombatViewAction::GetCombatSceneName() {
    const auto& templates = SceneTemplateManager::Instance();
    switch (SceneLogic::BattleType()) {
        case eBattleType::CampaignBattle: return GetCampaignStage(CampaignLogic::GetInstance().CurrentSceneName);
        case eBattleType::FastCampaignBattle: return GetCampaignStage(GetCampaignHooks().getFastCampaignName());
        case eBattleType::CityRobBattle: return CITYVIEW_COMBAT_NAME;
        case eBattleType::ArenaBattle:
        case eBattleType::ExpeditionBattle:
        case eBattleType::InfiniteChallenge: {
            // Another call may pick another map, so whoever needs the same stage again must keep
            // the result.
            const auto map = templates.GetRandomCombatMap();
            return map ? map->name : "";
        }
        case eBattleType::BossBattle: {
            const int32_t activity = UIWorldBoss::Id();
            // Without an activity the boss has its fixed stage. Otherwise the map of the
            // activity's first level counts, with the fixed stage again as the fallback if there
            // are no levels or the map is empty.
            if (activity == 0) return BOSS_COMBAT_NAME;
            const auto levels = EventTemplateManager::Instance().GetSpecialActivityLevels(activity);
            return levels.empty() || levels[0]->map.empty() ? BOSS_COMBAT_NAME : levels[0]->map;
        }
        default: {
            const auto land = templates.GetMainLand(MainLandLogic::GetInstance().CurrentSceneName);
            return land ? land->combat_map : "";
        }
    }
}

void CombatViewAction::OnEnter() {
    // Coming from a quick battle, the loaded parts are kept for reuse; from any other state they
    // are flushed to free memory.
    if (GetMachine().GetLastTransition().from != kQuickCombatView) PartitionObject::FlushAllAndUnload();
    FlowControlAction::OnEnter();
    ReloadAudio();
}

void CombatViewAction::InitializeCamera() {
    GlobalCameraData::LoadCameraData(GlobalCameraData::COMBAT_VIEW_CAMERA);
}

void CombatViewAction::SceneLoadFinished(SceneRootEntry& sceneRoot) {
    TakeLevel(sceneRoot);
    ObjectManager::ResetGameState(*sceneRoot.GetRoot());
    InteractableObjectManager::Instance().SetParent(sceneRoot.GetRoot());
    const std::string& stage = SceneLogic::BattleSceneName();
    // An empty stage name falls back to the default stage, so there is a theme to load in any
    // case.
    LoadTheme(stage.empty() ? DEFAULT_COMBAT_NAME : stage);
}

Task CombatViewAction::InitializeScene(Ref<SceneRootEntry> theme) {
    m_SceneRootEntry->ShowLevel();
    // The boss view enlarges the stage's "Geometry", but the scenery is a level of its own.
    if (const SceneObject* geometry = m_SceneRootEntry->GetRoot()->FindName("Geometry"))
        theme->GetRoot()->SetLocalScale(geometry->GetLocalScale());
    while (!SceneLogic::MainHeroLoadComplete()) co_await NextFrame();
    // Reached only when the main hero has loaded, which the loop above checks once per frame.
    SetShadowQuality(*theme);
    co_await WaitForHuds();
    SceneScreens::HideLoading();
    // Lets one frame pass without the loading screen before the battle's listeners are told that
    // the view is ready.
    co_await NextFrame();
    GetCombatLinks().onCombatViewLoaded();
    SceneLogicManager::CurrentSceneLogic().OnCombatViewLoaded();
    QZ::Debug::Log("To initialize scene.");
}

void CombatViewAction::OnExit() {
    FlowControlAction::OnExit();
    // Stands before the test below because combat has to end on both paths, even if another battle
    // follows at once.
    GetCombatLinks().exitCombat();
    if (GetMachine().GetLastTransition().to == kQuickCombatView) {
        // Unlike the stage, a combat HUD serves only one battle.
        HudLoadManager::DestroyHud(ZVCombatHudController::kViewName);
        // Skips the cleanup below, so theme, shared effects and combat effects stay loaded for the
        // next battle.
        return;
    }
    DestroyTheme();
    ReleaseSharedEffects();
    // The pools may be gone already on exit, hence the test.
    if (auto* pools = PSPoolManager::Instance()) pools->UnloadStandardCombatFX();
}

}  // namespace game
