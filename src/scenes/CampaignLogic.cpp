/*
 * Moves the player into and out of campaigns, and steers the automatic walk from monster to
 * monster. A create request leads to an enter request, whose reply replaces the cached scene data
 * and goes on to OnSceneEnter; leaving goes through the loading screen and OnLeft. Creating and
 * leaving set SceneState to RequestingScene, and a failure leads to CancelRequest, which puts the
 * former state back. The walk depends on m_CampaignAutoPathFind: while it is on, a finished NPC
 * spawn or a resume picks the nearest enemy anew.
 */
#include "scenes/CampaignLogic.h"

#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/EnemyController.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "features/guide/GuideManager.h"
#include "features/story/DialoguePlayUtil.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "scenes/MainLandLogic.h"
#include "scenes/SceneEvents.h"
#include "scenes/SceneManager.h"
#include "scenes/SceneScreens.h"
#include "scenes/paths/AutoPathMove.h"
#include "shell/boot/GamePart.h"
#include "shell/events/EventManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CampaignLogic)

constexpr std::string_view kNoSession = "Wrong campaign session data format in response to campaign start request.";

static Global<Ref<CampaignLogic>> instance;
static const GamePart part(eGamePart::Campaign, {.exit = CampaignLogic::Dispose});

CampaignLogic& CampaignLogic::GetInstance() {
    if (*instance) return **instance;
    auto& logic = SceneObject::Create("_CampaignLogic").Add<CampaignLogic>();
    *instance = &logic;
    // Runs after the instance is stored, so that a call of GetInstance from within Initialize
    // finds this object instead of creating a second one.
    logic.Initialize();
    return logic;
}

CampaignLogic* CampaignLogic::Find() {
    return instance->Get();
}

void CampaignLogic::Dispose() {
    // Comes before the check, so the state is reset even if no campaign logic was ever created.
    SceneState() = eSceneState::NoneScene;
    if (!*instance) return;
    (*instance)->StopTasks();
    Destroy(&(*instance)->GetSceneObject());
    *instance = nullptr;
}

void CampaignLogic::CleanCampaignData() {
    DataLookupsCache::Instance().CacheData(Table{{"campaigns", Table{{"npc_list", Value()}, {"pl", Value()}}}});
}

void CampaignLogic::BeginRequest() {
    // A second request during the first must not save RequestingScene as the former state, or
    // CancelRequest would restore exactly that and the scene would stay locked in a request.
    if (SceneState() != eSceneState::RequestingScene) stateBeforeRequest = SceneState();
    SceneState() = eSceneState::RequestingScene;
}

void CampaignLogic::CancelRequest() {
    // If something else has changed the state since the request, that newer state stands, and only
    // the screen is given back.
    if (SceneState() == eSceneState::RequestingScene) SceneState() = stateBeforeRequest;
    SceneScreens::ReturnToScene();
}

void CampaignLogic::RejectSession(std::string_view fault) {
    Debug::LogError("{0}", fault);
    ShowAlert("ID_SCENE_ENTER_FAILED", {this, &CampaignLogic::CancelRequest});
}

void CampaignLogic::RequestCreateCampaign(const std::string& campaignName) {
    BeginRequest();
    Service().RequestCreateCampaign(campaignName, {this, &CampaignLogic::OnCreateCampaign});
}

void CampaignLogic::OnCreateCampaign(Response& response) {
    Debug::Log("OnCreateCampaign: {0}", response.text);
    if (!response.sucessful) return ShowFailure(response, {this, &CampaignLogic::CancelRequest});
    const Value& session = Dot::Find("campaigns", response.hashtable());
    if (!session.As<Table>()) return RejectSession(kNoSession);
    // The new campaign is entered with the name and id from the reply, not with the requested
    // name. The state is still RequestingScene from the create request.
    RequestEnterCampaign(Dot::String("name", session, ""), Dot::Long("id", session, 0));
}

void CampaignLogic::RequestEnterCampaign(const std::string& campaignName, int64_t campaignId) {
    Service().RequestEnterCampaign(campaignName, campaignId, {this, &CampaignLogic::OnCampaignEnter});
}

/// Empty if the reply leads into the campaign.
static std::string GetEntryError(const Lumox::Response& response) {
    // A server error takes precedence over a missing session, so the caller gets the more exact
    // text.
    if (response.error) return response.error.ToText();
    return Dot::Find("campaigns", response.hashtable()).As<Table>() ? "" : std::string(kNoSession);
}

void CampaignLogic::RequestEnterAllianceCampaign(const std::string& campaignName, int64_t campaignId,
                                                 const Action<std::string>& callback) {
    const auto onReply = [this, callback](Response& response) {
        // Runs on success and on failure alike, and before OnCampaignEnter, which closes the open
        // screens on success and shows the failure otherwise.
        callback(GetEntryError(response));
        OnCampaignEnter(response);
    };
    Service().RequestEnterAllianceCampaign(campaignName, campaignId, {this, onReply});
}

void CampaignLogic::OnCampaignEnter(Response& response) {
    if (!response.sucessful) return ShowFailure(response, {this, &CampaignLogic::CancelRequest});
    Debug::Log("OnCampaignEnter: {0}", response.text);
    if (!response.hashtable()) return RejectSession("Campaign session data in DB is null.");
    // Without a session the player stays in the running scene, whose data must stay too.
    const Value session = Dot::Find("campaigns", response.hashtable());
    if (!session.As<Table>()) return RejectSession(kNoSession);
    // Both cleanings must precede the caching of the reply: done afterwards, they would wipe the
    // NPCs and players that it has just brought.
    CleanCampaignData();
    MainLandLogic::CleanMainLandData();
    DataLookupsCache::Instance().CacheData(response.hashtable());
    // The screen from which the player enters would cover the scene.
    if (auto* menus = GlobalMenuManager::Instance()) menus->CloseAllOpeningUI();
    OnSceneEnter(session);
}

void CampaignLogic::RequestQuitCampaign() {
    BeginRequest();
    // Handed to ShowLoading rather than run here, so SceneId and the player's entry are still
    // intact until the loading screen calls it.
    const auto ask = [this] {
        Service().RequestQuitAllianceCampaign(SceneId(), {this, &CampaignLogic::OnQuitCampaign});
        m_PlayerEntry = {};
    };
    SceneScreens::ShowLoading({this, ask});
}

void CampaignLogic::RequestLoginDataInGuide() {
    BeginRequest();
    const auto ask = [this] {
        Service().RequestLoginData({this, &CampaignLogic::OnRequestLoginDataInGuide});
        m_PlayerEntry = {};
    };
    SceneScreens::ShowLoading({this, ask});
}

void CampaignLogic::OnRequestLoginDataInGuide(Response& response) {
    OnLeft(response, "OnRequestLoginDataInGuide", {this, &CampaignLogic::FixGuide});
}

void CampaignLogic::OnLeft(Response& response, std::string_view caller, const Action<>& onMerged) {
    // Three ways out: a success leaves for the main land and passes on onMerged; a fatal failure
    // quits the scene first and then shows the error; any other failure only shows it, and
    // CancelRequest keeps the player in the campaign.
    if (response.sucessful) return LeaveForMainLand(response, caller, onMerged);
    if (response.fatal) {
        OnQuitScene();
        Debug::LogWarning("{0}: Fail to quit campaign!", caller);
    }
    ShowFailure(response, {this, &CampaignLogic::CancelRequest});
}

void CampaignLogic::FixGuide() {
    GuideManager::Instance().FixCampaginDefeatGuide();
}

void CampaignLogic::ShowMonsterVictoryDialogue() {
    // Taking the name clears it, so one encounter gives at most one dialogue, even if this
    // function is called again.
    const std::string monster = std::exchange(m_AttackEnemyName, "");
    if (monster.empty()) return;
    const auto encounter = SceneTemplateManager::Instance().GetEncounter(CurrentSceneName, monster);
    // An encounter without a dialogue has 0 here, and nothing is played.
    if (encounter && encounter->victory_dialogue > 0) DialoguePlayUtil::Instance().Play(encounter->victory_dialogue);
}

void CampaignLogic::OnNpcSpawnFinish() {
    SceneLogic::OnNpcSpawnFinish();
    // Has to wait for the spawn, because the search for the nearest enemy needs the monsters on
    // the stage. This is also how a walk that was switched on earlier gets going in a new scene.
    ResumeCampaignAutoPathFind();
    if (auto* player = PlayerManager::LocalPlayerController()) player->EnableMoveDirection();
}

static void StopPlayer() {
    const PlayerController* player = PlayerManager::LocalPlayerController();
    if (!player) return;
    // Both targets have to go: with only one of them cleared, the player would still have
    // somewhere to head for.
    player->TargetingComponent()->SetMovementTarget(std::nullopt);
    player->TargetingComponent()->SetAttackTarget(nullptr);
}

void CampaignLogic::StartCampaignAutoPathFind(bool immediately) {
    // A repeated start does nothing. With immediately false only the switch is turned on, and the
    // walk begins at the next resume or finished spawn.
    if (std::exchange(m_CampaignAutoPathFind, true)) return;
    if (immediately) StartCampaignMonsterAutoFinding();
}

void CampaignLogic::StopCampaignAutoPathFind(bool immediately) {
    // The event is raised only when the walk was really on, so listeners don't hear of a stop
    // without a start.
    if (!std::exchange(m_CampaignAutoPathFind, false)) return;
    EventManager::Raise(AutoPathEvent{.state = false});
    AutoPathMove::ShowAutoPathMove(false);
    if (immediately) StopPlayer();
}

// Unlike a stop, this raises no event and leaves the switch on, which is what lets
// ResumeCampaignAutoPathFind take up the walk again. Navigation stays disabled until then.
void CampaignLogic::PauseCampaignAutoPathFind() {
    if (!m_CampaignAutoPathFind) return;
    AutoPathMove::ShowAutoPathMove(false);
    StopPlayer();
    PlayerController::LocalPlayerDisableNavigation();
}

void CampaignLogic::ResumeCampaignAutoPathFind() {
    if (!m_CampaignAutoPathFind) return;
    PlayerController::LocalPlayerEnableNavigation();
    StartCampaignMonsterAutoFinding();
}

void CampaignLogic::StartCampaignMonsterAutoFinding() {
    // With no enemy left the current target and the display stay as they are, and the switch stays
    // on for the next spawn.
    const EnemyController* monster = GetNearestEnemy();
    if (!monster) return;
    PlayerManager::LocalPlayerController()->TargetingComponent()->SetAttackTarget(&monster->GetSceneObject());
    AutoPathMove::ShowAutoPathMove(true);
}

}  // namespace game
