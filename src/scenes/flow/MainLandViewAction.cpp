/*
 * Brings up the open land, or leads through its view into a battle or a challenge campaign. Level
 * and HUDs may arrive in either order: each sets its flag, and OnComplete acts on the play state
 * when both are there. If a land is needed, SceneLoadFinished loads it as a theme, and
 * InitializeScene prepares it, waits for HUDs and NPCs and then lifts the loading screen. OnExit
 * stops the tasks first and then takes the land down.
 */
#include "scenes/flow/MainLandViewAction.h"

#include "characters/looks/PartitionObject.h"
#include "content/bundles/AssetManager.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/graph/StateMachine.h"
#include "gamedata/PlayerData.h"
#include "platform/rewards/LevelRewardsManager.h"
#include "render/particles/PSPoolManager.h"
#include "scenes/CampaignLogic.h"
#include "scenes/CombatLinks.h"
#include "scenes/MainLandLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/SceneScreens.h"
#include "scenes/flow/IdleFlowAction.h"
#include "scenes/streaming/SceneLoadManager.h"
#include "service/Hub.h"
#include "shell/hooks/CampaignHooks.h"
#include "shell/hooks/LevelUpHooks.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(MainLandViewAction)

/// All lands lie in this one level.
constexpr char kMainLandLevel[] = "S002";
constexpr char kChallengeView[] = "ZVChallengeLevelView";

SceneLogic& MainLandViewAction::GetLogic() const {
    return MainLandLogic::GetInstance();
}

void MainLandViewAction::OnEnter() {
    hudLoaded = false;
    sceneLoaded = false;
    // Env isn't cleared on exit, so a later visit loads it only if it is missing, for example
    // because the first visit ended too early.
    if (!Env) RunInState(LoadSharedEnvironment());
    PartitionObject::FlushAllAndUnload();
    FlowControlAction::OnEnter();
    // Kept for the visit, so that the level's and the HUDs' callbacks decide by the same state
    // even if a new one is sent meanwhile.
    playState = SceneLogicManager::GetPlayState();
    // IdleFlowAction may have added the handler already, and a second one would report the same
    // failure twice. On later visits the list has been used up, and it is added here.
    if (!onLoadComplete()) onLoadComplete().Add(LoadCompleteExtend);
    // Needs the owner that the base's OnEnter has created. The listener lapses with the visit.
    Lumox::LevelRewardsManager::Instance().OnLevelChange.Add(
        {Visit(), [](const Lumox::LevelRewardsStatus&) { GetLevelUpHooks().show(); }});
    ReloadAudio();
}

Task MainLandViewAction::LoadSharedEnvironment() {
    AssetLoader<SceneObject> loader("EnvironmentSharedAssets", Visit(), &GetOwner());
    co_await loader;
    Env = loader.Instance();
}

void MainLandViewAction::SceneLoadFinished(SceneRootEntry& sceneRoot) {
    TakeLevel(sceneRoot);
    sceneLoaded = true;
    const bool hasLand = !GetLogic().CurrentEnvironmentName().empty();
    // "MainLand" always needs a land: without a name, LoadTheme gets "" and fails the view.
    // "VKCampaign" needs one only if a name is known, otherwise OnComplete opens the challenge
    // without a land. "Combat" and "init" go on to a battle and load none.
    const bool needsLand = playState != "Combat" && playState != "init" && (hasLand || playState != "VKCampaign");
    if (needsLand) LoadTheme(hasLand ? kMainLandLevel : "");
    OnComplete();
}

void MainLandViewAction::HudLoadComplete(bool NoError, const std::vector<std::string>& Show) {
    FlowControlAction::HudLoadComplete(NoError, Show);
    // Failed HUDs keep OnComplete from leading on. The failure itself goes to the listeners that
    // the base calls.
    hudLoaded = NoError;
    OnComplete();
}

static void OpenChallengeCampaign() {
    const Value challenge = Dot::Find("playstate.VKCampaign", GetPlayerData());
    // Reading the flag also resets it, so the next visit counts as an ordinary one.
    const bool isFirst = std::exchange(IdleFlowAction::IsFirstOpenVKCampaign(), false);
    const int32_t level = Dot::Integer("VKlevel", challenge, -1);
    if (!challenge.As<Table>() || level < 0) {
        Debug::LogError("The play state VKCampaign names no level: its screen isn't opened");
        // There is no land behind the loading screen then.
        if (isFirst) SceneScreens::FailSceneLoad();
        return;
    }
    GetCampaignHooks().setChallengeLevel(level);
    // With a land, InitializeScene takes up the cached menu through PopCaches and lifts the
    // loading screen. On a first opening without a land it never runs, so both happen right here.
    if (!isFirst) return GlobalMenuManager::PushCache(kChallengeView);
    GlobalMenuManager::Instance()->Open(kChallengeView, level);
    SceneScreens::HideLoading();
}

static void StartFirstBattle() {
    GetCombatLinks().useBossCamera();
    MainLandLogic::GetInstance().RequestFastCombatTransition(eBattleType::FastCampaignBattle, "1_1");
}

void MainLandViewAction::ResumeCombat() {
    // A missing id reads as -1, while 0 counts as a valid battle.
    const int64_t combatId = Dot::Long("playstate.Combat.combat_id", GetPlayerData(), -1);
    if (combatId >= 0) return GetLogic().RequestResumeCombat(combatId);
    Debug::LogError("The play state Combat names no battle: the session ends");
    SceneScreens::FailSceneLoad();
}

// Level and HUDs both call this, and the earlier one ends at the test. Play states not named here
// need nothing more, since InitializeScene finishes the view.
void MainLandViewAction::OnComplete() {
    if (!sceneLoaded || !hudLoaded) return;
    if (playState == "VKCampaign") OpenChallengeCampaign();
    else if (playState == "Combat") ResumeCombat();
    else if (playState == "init") SceneScreens::ShowLoading({Visit(), StartFirstBattle});
}

Task MainLandViewAction::InitializeScene(Ref<SceneRootEntry> theme) {
    Debug::Log("MainLandViewAction: To initialize mainland scene.");
    SceneLoadManager::RecordLoadTime("SceneLoadOver");
    const std::string campaign = GetMachine().GetVariable<std::string>("SelectedCampaignID").Get();
    // The doubled braces come out as single ones: the campaign C1 gives {campaignID : "C1"}.
    if (!campaign.empty()) CampaignLogic::GetInstance().SetCampaignData(Format("{{campaignID : \"{0}\"}}", campaign));
    // SceneLoadFinished has left the level unshown, so it appears only now that its theme is
    // there.
    m_SceneRootEntry->ShowLevel();
    SetShadowQuality(*theme);
    SetLayerMask(*theme);
    PSPoolManager::Instance()->LoadStandardMainlandFX();

    co_await WaitForHuds();
    SceneLoadManager::RecordLoadTime("HudLoadOver");
    PartitionObject::FlushAllAndUnload();
    GlobalMenuManager::PopCaches();
    GetLevelUpHooks().queue();
    MainLandLogic::GetInstance().FreshMapName();
    GetLogic().OnSceneViewLoaded();

    while (!SceneLogic::FuncNpcLoadCompleted()) co_await NextFrame();
    SceneLoadManager::RecordLoadTime("FuncNpcLoadOver");
    MainLandLogic::GetInstance().RobDartFight();
    co_await NextFrame();
    SceneScreens::HideLoading();
    SceneLoadManager::RecordLoadTime("LoadOver");
    SceneLoadManager::PrintMainLandTimeStat();
}

bool MainLandViewAction::OnEnemyInRange(EnemyController& enemy) {
    // The base then remembers the enemy as met, and doesn't offer it again until it has been out
    // of range.
    AttackEnemyImediatly(enemy, eBattleType::HantBattle);
    return true;
}

void MainLandViewAction::OnExit() {
    FlowControlAction::OnExit();
    if (auto* logic = MainLandLogic::Find()) {
        if (SceneLogic::IsInScene()) logic->OnExitSceneView();
        logic->DestroyDynamicObjects();
    }
    DestroyTheme();
    // A transition back to this same state keeps the shared effects, since the view would need
    // them again at once.
    if (GetMachine().GetLastTransition().to == GetState().name) return;
    ReleaseSharedEffects();
    if (auto* pools = PSPoolManager::Instance()) pools->UnloadStandardMainlandFX();
}

}  // namespace game
