/*
 * Runs the state in which the player walks through a campaign scene. Once the level is loaded,
 * SceneLoadFinished takes it and requests the theme that the logic names; InitializeScene then
 * shows the level, waits for HUDs and characters and lifts the loading screen. From there an enemy
 * in range can start a battle, while dialogues pause and resume the automatic walk.
 */
#include "scenes/flow/CampaignViewAction.h"

#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/EnemyController.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/looks/PartitionObject.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/story/DialoguePlayUtil.h"
#include "render/particles/PSPoolManager.h"
#include "scenes/CampaignLogic.h"
#include "scenes/MainLandLogic.h"
#include "scenes/SceneScreens.h"
#include "scenes/paths/AutoPathMove.h"
#include "shell/events/EventManager.h"
#include "shell/events/StoryEvents.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(CampaignViewAction)

SceneLogic& CampaignViewAction::GetLogic() const {
    return CampaignLogic::GetInstance();
}

SceneLogic& CampaignViewAction::GetLogicFor(eBattleType battletype) const {
    // Just the alliance campaign's battles belong to the campaign's logic; other types go to the
    // main land's.
    if (battletype == eBattleType::AllianceCampaignBattle) return GetLogic();
    return MainLandLogic::GetInstance();
}

static void OnDialogue(const OnDialogueEvent& event) {
    if (event.state) CampaignLogic::GetInstance().PauseCampaignAutoPathFind();
    else CampaignLogic::GetInstance().ResumeCampaignAutoPathFind();
}

void CampaignViewAction::OnEnter() {
    AutoPathMove::ShowAutoPathMove(false);
    PartitionObject::FlushAllAndUnload();
    FlowControlAction::OnEnter();
    EventManager::AddListener<OnDialogueEvent>({Visit(), OnDialogue});
    ReloadAudio();
}

void CampaignViewAction::SceneLoadFinished(SceneRootEntry& sceneRoot) {
    TakeLevel(sceneRoot);
    LoadTheme(GetLogic().CurrentEnvironmentName());
}

Task CampaignViewAction::InitializeScene(Ref<SceneRootEntry> theme) {
    QZ::Debug::Log("To initialize campaign scene.");
    m_SceneRootEntry->ShowLevel();
    SetShadowQuality(*theme);
    SetLayerMask(*theme);
    PSPoolManager::Instance()->LoadStandardCampaignFX();
    co_await WaitForHuds();
    GetLogic().OnSceneViewLoaded();
    while (!SceneLogic::FuncNpcLoadCompleted()) co_await NextFrame();
    // Comes last so that the loading screen covers the scene until the HUDs and NPCs are there.
    SceneScreens::HideLoading();
}

bool CampaignViewAction::OnEnemyInRange(EnemyController& enemy) {
    // No battle may start during a dialogue; false reports that the enemy wasn't engaged.
    if (DialoguePlayUtil::State()) return false;
    UIStack::Instance()->ExitStack(true);
    AttackEnemyImediatly(enemy, eBattleType::AllianceCampaignBattle);
    // Drops the walking target, so that the hero doesn't go on towards it.
    PlayerManager::LocalPlayerController()->TargetingComponent()->SetMovementTarget(std::nullopt);
    CampaignLogic::GetInstance().m_AttackEnemyName = enemy.GetName();
    return true;
}

void CampaignViewAction::OnExit() {
    AutoPathMove::ShowAutoPathMove(false);
    FlowControlAction::OnExit();
    // Uses Find and a test, as the logic may no longer exist on exit.
    if (auto* logic = CampaignLogic::Find()) {
        // The logic hears of the exit only while in a scene, but its dynamic objects are destroyed
        // in either case.
        if (SceneLogic::IsInScene()) logic->OnExitSceneView();
        logic->DestroyDynamicObjects();
    }
    DestroyTheme();
    ReleaseSharedEffects();
    if (auto* pools = PSPoolManager::Instance()) pools->UnloadStandardCampaignFX();
}

}  // namespace game
