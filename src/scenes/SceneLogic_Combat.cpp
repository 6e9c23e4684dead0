/*
 * Takes the player from a scene into a battle and back out. A request sets the state to
 * RequestingCombatTransition; the reply only grants or refuses it, and OnCombatTransition then
 * takes the battle's data and switches the view. Since push and reply can arrive in either order,
 * the reply handlers check the shared scene state before they undo or clear anything. When the
 * battle ends, OnSceneTransitionResponse records type and outcome and leads to the result screen,
 * directly or by way of a lottery or a dialogue. RequestCombatResumeToScene then asks for the way
 * back.
 */
#include "characters/control/EnemyController.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/maths/Random.h"
#include "features/alliance/data/AllianceConfig.h"
#include "features/story/DialoguePlayUtil.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "scenes/CampaignLogic.h"
#include "scenes/CombatLinks.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/SceneManager.h"
#include "scenes/SceneScreens.h"
#include "scenes/flow/GameFlowControlManager.h"
#include "scenes/npcs/NpcManager.h"
#include "service/Hub.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

constexpr int kLotterySlots = 8;

void SceneLogic::RequestCombatTransition(eBattleType battletype, const Vec3& pos, const Quat& rot,
                                         const Enemies& enemies) {
    m_PlayerEntry = {pos, rot};
    List group;
    for (const Ref<EnemyController>& enemy : enemies) {
        // Null references and enemies that are no longer registered here are skipped. The group
        // may end up empty, and the request is still sent.
        if (enemy && m_EnemyControllers.contains(enemy->GetName())) group.Add(enemy->GetName());
    }
    SceneState() = eSceneState::RequestingCombatTransition;
    BattleType() = battletype;
    Service().RequestCombatTransition(battletype, m_CurrentSceneId, pos, ToEuler(rot).y, group,
                                      {this, &SceneLogic::OnRequestCombatTransition});
}

void SceneLogic::RequestFastCombatTransition(eBattleType battletype, const std::string& target) {
    SceneState() = eSceneState::RequestingCombatTransition;
    Service().RequestFastCombatTransition(battletype, target, {this, &SceneLogic::OnRequestCombatTransition});
}

static bool HasBattleBegun() {
    const eSceneState state = SceneLogic::SceneState();
    // Relies on the declaration order of eSceneState: each state placed between these two counts
    // as a begun battle.
    return state >= eSceneState::CombatTransition && state <= eSceneState::SceneTransition;
}

void SceneLogic::ReturnFromRefusal() {
    BattleType() = eBattleType::None;
    // A new player's first battle has no land behind it.
    if (SceneLogicManager::GetPlayState() == "init") LeaveRefusedCombat();
    else SceneScreens::ReturnToScene();
}

void SceneLogic::OnRequestCombatTransition(Response& result) {
    if (result.fatal) {
        BattleType() = eBattleType::None;
        return ShowFailure(result);
    }
    if (result.sucessful) {
        Debug::Log("going to combat momentarily");
        // Done before the check for a begun battle, so the reply's data is kept even when the push
        // came first.
        DataLookupsCache::Instance().CacheData(result.hashtable());
    }
    // The push can overtake the reply, which must not undo it.
    if (HasBattleBegun()) return;
    if (!result.sucessful) {
        SceneState() = eSceneState::SceneLoop;
        // The HUD plays this monster's victory dialogue when it comes back.
        CampaignLogic::GetInstance().m_AttackEnemyName.clear();
        CampaignLogic::GetInstance().StopCampaignAutoPathFind(true);
        return ShowFailure(result, {this, &SceneLogic::ReturnFromRefusal});
    }
    NpcManager::StopShowFigures();
    // Only reached when the battle is granted and has not begun, so a refusal leaves the scene's
    // NPCs in place for the player's return.
    ClearSceneState();
    SceneState() = eSceneState::RequestingCombatTransition;
}

void SceneLogic::RequestResumeCombat(int64_t combat_session_id) {
    GetCombatLinks().logResumeCombat(combat_session_id);
    // A negative id is logged but never requested, and the scene state stays as it was.
    if (combat_session_id < 0) return;
    SceneState() = eSceneState::RequestingCombatTransition;
    const auto onReply = [this, combat_session_id](Response& result) { OnResumeCombat(combat_session_id, result); };
    Service().ResumeCombat(combat_session_id, {this, onReply});
}

void SceneLogic::OnResumeCombat(int64_t combatId, Response& result) {
    // Nothing to do on success, since the battle itself starts through OnCombatTransition.
    if (result.sucessful) return;
    // "combatOver" means there is no battle left to resume, so it is handled by leaving that
    // battle, without a failure notice. Every other error shows the notice, with
    // LeaveRefusedCombat as the follow-up.
    if (result.error.ToText() != "combatOver") return ShowFailure(result, {this, &SceneLogic::LeaveRefusedCombat});
    GetCombatLinks().leaveEndedCombat(combatId);
}

void SceneLogic::LeaveRefusedCombat() {
    // Checked here and again in the reply, because the battle can begin while the notice is open
    // or while the server is answering.
    if (HasBattleBegun()) return;
    const auto onReply = [this](Response& result) {
        // The battle's push may have come meanwhile, or still be on its way. The loading screen limits that wait.
        if (HasBattleBegun() || Dot::String("playstate.state", result.hashtable(), "") == "Combat") return;
        if (result.sucessful) return LeaveForMainLand(result, "LeaveRefusedCombat");
        // There is no scene behind the loading screen to give back.
        if (!result.dropped) SceneScreens::FailSceneLoad();
    };
    Service().RequestCombatResumeToScene({this, onReply});
}

void SceneLogic::OnCombatTransition(const Value& transition_data) {
    SceneState() = eSceneState::CombatTransition;
    const auto* data = transition_data.As<Table>();
    if (!data) {
        Debug::LogError("Combat transition data is null!!!");
        return SceneScreens::FailSceneLoad();
    }
    // Stopped before the map is cleared; a spawn still running could otherwise add NPCs to it
    // afterwards.
    spawning.Stop();
    m_EnemyControllers.clear();
    // The data has to be in place before the event below switches to the view that uses it.
    GetCombatLinks().setCombatData(*data);
    SendGameFlowEvent("GoToCombatView");
}

void SceneLogic::OnCombatViewLoaded() {
    // Moves on only from CombatTransition, so a view that finishes loading in another state
    // doesn't overwrite that state.
    if (SceneState() == eSceneState::CombatTransition) SceneState() = eSceneState::CombatLoop;
}

void SceneLogic::GoToQuickCombatView() {
    // Checked before the state changes; otherwise the scene would wait for a battle that no event
    // is going to open.
    if (!GameFlowControlManager::Instance()) return;
    SceneState() = eSceneState::RequestingCombatTransition;
    SendGameFlowEvent("GoToQuickCombatView");
}

// A flag that can't be parsed is logged and counts as false, so an unreadable "isCombatWon" is
// recorded as a loss.
static bool ReadFlag(const Value& flag, std::string_view name) {
    const auto parsed = ParseBool(flag.ToText());
    if (!parsed) Debug::LogError("error format data for campaign transition data: {0}", name);
    return parsed.value_or(false);
}

void SceneLogic::OnSceneTransitionResponse(const Value& result) {
    const auto* outcome = result.As<Table>();
    if (!outcome) return;
    // Type and outcome are stored first because ShowRating reads both. If a key is absent, the
    // previous value stays.
    BattleType() = Dot::Enum("combatType", result, BattleType());
    if (outcome->Contains("isCombatWon"))
        m_CombatOutCome = ReadFlag((*outcome)["isCombatWon"], "isWon") ? eCombatOutcome::Win : eCombatOutcome::Lose;
    // StayAfterBattle later relies on SceneTransition to know that a result screen is there to go
    // back to.
    if (SceneState() == eSceneState::CombatLoop) SceneState() = eSceneState::SceneTransition;
    if (!outcome->Contains("isCampaignFinished")) return ShowRating(false);

    const bool isFinished = ReadFlag((*outcome)["isCampaignFinished"], "isCampaignFinished");
    // A won buff takes precedence over the end dialogue; 0 or a missing entry means that there is
    // no lottery.
    const int32_t wonBuff = Dot::Integer("combat.buff.spinId", GetPlayerData(), 0);
    if (wonBuff > 0) ShowBuffLottery(wonBuff);
    else if (isFinished) PlayEndDialogue(Dot::String("campaigns.name", result, ""));
    else ShowRating(false);
}

void SceneLogic::ShowBuffLottery(int32_t wonBuff) {
    // Resets the cached id so that the next battle's result doesn't open the lottery again for the
    // same win. The caller has already read the value.
    DataLookupsCache::Instance().CacheData("combat.buff.spinId", 0);
    std::vector<int32_t> buffs;
    for (const auto& [id, buff] : AllianceConfig::GetAllBuff()) buffs.push_back(id);
    if (buffs.empty()) return ShowRating(true);
    // The prize is already decided; chance only picks the slot that shows it. With wonSlot 3,
    // entry 3 holds wonBuff and the other seven are random ids, which may repeat.
    const int wonSlot = GetRandom().Range(0, kLotterySlots);
    List slots;
    for (int slot = 0; slot < kLotterySlots; ++slot)
        slots.Add(slot == wonSlot ? wonBuff : buffs[GetRandom().Range(0, int(buffs.size()))]);
    // The result screen waits until the lottery calls endAction.
    const ValueFunction onEnd{this, [this](const std::vector<Value>&) {
                                  ShowRating(true);
                                  return Value();
                              }};
    GlobalMenuManager::Instance()->Open(
        "AllianceLotteryUI",
        Table{{"itemDatas", slots}, {"gotIndex", wonSlot}, {"isBuff", true}, {"endAction", onEnd}});
}

void SceneLogic::PlayEndDialogue(const std::string& campaignName) {
    const auto campaign = campaignName.empty() ? nullptr : SceneTemplateManager::Instance().GetCampaign(campaignName);
    // An empty name, an unknown campaign and a campaign without a dialogue all go straight to the
    // rating, so the result screen is never skipped.
    if (!campaign || campaign->end_dialogue == 0) return ShowRating(true);
    DialoguePlayUtil::Instance().Play(campaign->end_dialogue, {this, [this] { ShowRating(true); }});
}

void SceneLogic::ShowRating(bool isCampaignFinished) const {
    GetCombatLinks().showBattleResult(BattleType(), m_CombatOutCome, isCampaignFinished);
}

void SceneLogic::RequestCombatResumeToScene() {
    // The request goes out from the loading screen's callback rather than directly. Resetting
    // m_PlayerEntry sets its position to zero, which counts as no position.
    const auto ask = [this] {
        Service().RequestCombatResumeToScene({this, &SceneLogic::OnCombatResumeToScene});
        m_PlayerEntry = {};
    };
    SceneScreens::ShowLoading({this, ask});
}

static void StayAfterBattle() {
    // Only the result screen lets the player try again. Without one, there is nothing behind the loading screen.
    if (SceneLogic::SceneState() == eSceneState::SceneTransition) SceneScreens::HideLoading();
    else SceneScreens::FailSceneLoad();
}

void SceneLogic::OnCombatResumeToScene(Response& result) {
    if (result.sucessful) return LeaveForMainLand(result, "OnCombatResumeToScene");
    if (result.fatal) {
        OnQuitScene();
        Debug::LogWarning("OnCombatResumeToScene: Fail to Resume!");
    }
    ShowFailure(result, StayAfterBattle);
}

void SceneLogic::DoDelayCombatTransition(int32_t waitTime, int32_t overTime, const Action<bool>& result) {
    // The limit is raised to at least the waiting time: a wait of 10 with a limit of 5 gives 10,
    // while a limit of 30 stays 30.
    Service().StartDoCombatQueue(waitTime, std::max(overTime, waitTime), result);
}

}  // namespace game
